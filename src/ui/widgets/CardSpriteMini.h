#pragma once

#include "model/Card.h"
#include "ui/kit/TouchIcon.h"

namespace kelvara {

/// The small square portrait of a card. Its anchor is its middle.
class CardSpriteMini : public TouchIcon {
 public:
  enum Style : int { WithStars, WithPieceTag, PlainBorder, Bare };

  static CardSpriteMini* create(const Card& card, int style) {
    return make<CardSpriteMini>(card, style);
  }
  static CardSpriteMini* create(int cardId, int style) { return create(cardId, 1, 1, style); }
  static CardSpriteMini* create(int cardId, int level, int stars, int style);
  bool init(const Card& card, int style);

  void setStarsVisible(bool visible) { stars_->setVisible(visible); }

  const Card& card() const { return card_; }
  bool isTouchInside(const Touch& touch) const override { return picture_->isHit(touch.location); }

 private:
  Card card_;
  Node *picture_ = nullptr, *stars_ = nullptr;  // children
};

}  // namespace kelvara
