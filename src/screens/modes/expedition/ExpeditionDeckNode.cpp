#include "screens/modes/expedition/ExpeditionDeckNode.h"

#include "base/Lookup.h"
#include "model/Player.h"
#include "screens/cards/CardFilters.h"

namespace kelvara {

namespace {

constexpr PickerKind kKind = [] {
  PickerKind kind = kCardKind;
  kind.filters.choices = cardFilters::kOfExpedition;
  return kind;
}();

}  // namespace

CardSelectExpeditionLayer::CardSelectExpeditionLayer() : CardSelectLayer(kPopupShell, kKind) {}

std::optional<Card> CardSelectExpeditionLayer::findCard(int64_t id) const {
  const auto card = ExpeditionDeckSource(role()).card(id);
  if (card && !countries_.empty() && !contains(countries_, card->getCountry())) return {};
  return card;
}

ExpeditionDeckNode::ExpeditionDeckNode()
    : DeckNode(std::make_unique<ExpeditionDeckSource>(role())) {}

void ExpeditionDeckNode::openCardPicker(const Task& task) {
  auto* picker = make<CardSelectExpeditionLayer>();
  picker->setCountryFilter(countries_);
  showPicker(picker, task);
}

}  // namespace kelvara
