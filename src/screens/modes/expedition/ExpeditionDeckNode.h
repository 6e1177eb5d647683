#pragma once

#include <vector>

#include "screens/cards/CardSelectLayer.h"
#include "screens/deck/DeckNode.h"

namespace kelvara {

/// The picker for a slot of an expedition deck: cards of the battlefield's countries, with their
/// wounds.
class CardSelectExpeditionLayer : public CardSelectLayer {
 public:
  CardSelectExpeditionLayer();

  /// To be called before the popup enters. Without countries it lists all cards.
  void setCountryFilter(std::vector<int32_t> countries) { countries_ = std::move(countries); }

 private:
  std::optional<Card> findCard(int64_t id) const override;

  std::vector<int32_t> countries_;
};

/// The deck of one battlefield.
class ExpeditionDeckNode : public DeckNode {
 public:
  ExpeditionDeckNode();
  bool init() { return DeckNode::init({.band = touch::kStage, .dragsInTutorial = false}); }

  void setCountryFilter(std::vector<int32_t> countries) { countries_ = std::move(countries); }
  using DeckView::content;

 private:
  void openCardPicker(const Task& task) override;
  bool allowsStartTurn() override { return DeckView::allowsStartTurn(); }

  std::vector<int32_t> countries_;
};

}  // namespace kelvara
