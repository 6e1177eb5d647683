#pragma once

#include "model/Card.h"
#include "ui/kit/ReturnLayer.h"

namespace kelvara {

class FilterButton;

/// The bag of card pieces, where enough pieces of one kind can be combined into a card.
class CardPieceViewLayer : public ReturnLayer {
 public:
  CardPieceViewLayer() : ReturnLayer(LayerId::CardPieceView, LayerId::Main, "tlt_cardpiece") {}
  bool init() override;
  void onEnter() override;
  void onExit() override;

  /// Rebuilds the list and scrolls to its top.
  void setFilter(int32_t filter);

 private:
  void showPiece(Elements& cell, int32_t cardId);
  void onCardBtnClicked(int32_t cardId);
  void onWebExcange(const Card& card);

  FilterButton* filterButton_ = nullptr;  // a child
  PopupSlot<Node> detail_;
};

}  // namespace kelvara
