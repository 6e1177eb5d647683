#include "screens/deck/DeckNode.h"

#include "model/Player.h"
#include "screens/cards/CardDetailLayer.h"
#include "screens/deck/RogPickers.h"

namespace kelvara {

DeckNode::DeckNode() : DeckNode(std::make_unique<DeckSource>(role())) {}

void DeckNode::onRefreshed() {
  if (told_) told_();
}

RogDeckNode::RogDeckNode() : DeckNode(std::make_unique<RogDeckSource>(role())) {}

void RogDeckNode::openCardPicker(const Task& task) {
  showPicker(make<RogDeckCardSelectLayer>(), task);
}

void RogDeckNode::openStrategyPicker(const Task& task) {
  showPicker(make<RogDeckStrategySelectLayer>(), task);
}

void RogDeckNode::prepareDetail(CardDetailDeckLayer& detail) {
  DeckNode::prepareDetail(detail);
  detail.hideSkinButton();
}

}  // namespace kelvara
