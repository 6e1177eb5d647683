#include "screens/modes/expedition/ExpeditionDeckNode.h"

#include "config/Lookup.h"
#include "model/ClientInfoManager.h"

namespace kelvara {

namespace {

// clang-format off
constexpr Filters::Choice kFilters[] = {
    {"SORT_WORD_ALL", CardFilter::All},
    {"SORT_WORD_S",   CardFilter::Rarity + 4},
    {"SORT_WORD_A",   CardFilter::Rarity + 3},
    {"SORT_WORD_B",   CardFilter::Rarity + 2},
    {"SORT_WORD_C",   CardFilter::Rarity + 1},
    {"SORT_WORD_D",   CardFilter::Rarity + 0},
    {"SORT_MALE",     CardFilter::Male},
    {"SORT_FEMALE",   CardFilter::Female},
    {"SORT_WORD_QUN", CardFilter::Country + 3},
};
// clang-format on

constexpr PickerKind kKind = [] {
  PickerKind kind = kCardKind;
  kind.filters.choices = kFilters;
  return kind;
}();

}  // namespace

CardSelectExpeditionLayer::CardSelectExpeditionLayer() : CardSelectLayer(kPopupShell, kKind) {}

std::optional<Card> CardSelectExpeditionLayer::findCard(int64_t id) const {
  const auto card = ExpeditionDeckSource(ClientInfoManager::instance().role).card(id);
  if (card && !countries_.empty() && !contains(countries_, card->getCountry())) return {};
  return card;
}

ExpeditionDeckNode::ExpeditionDeckNode()
    : DeckNode(std::make_unique<ExpeditionDeckSource>(ClientInfoManager::instance().role)) {}

void ExpeditionDeckNode::openCardPicker(const Task& task) {
  task->filter = CardFilter::All;
  auto* picker = make<CardSelectExpeditionLayer>();
  picker->setCountryFilter(countries_);
  showPicker(picker, task);
}

}  // namespace kelvara
