#include "screens/cards/StrategySelectLayer.h"

#include "base/Lookup.h"
#include "model/CardRules.h"
#include "model/Player.h"
#include "screens/cards/StrategyDetailLayer.h"
#include "ui/kit/Texts.h"

namespace kelvara {

namespace {

enum Id { Exp };

constexpr auto kExpTip =
    picture("UI/Common/img_tipBgS.png", {320, 165}).holding(text(Exp, 24, {103, 25}));

/// BACK must not return the current strategy as a pick: the deck would remove it.
constexpr PickerKind kForDeck = [] {
  PickerKind kind = kStrategyKind.as(LayerId::StrategyDeckSelect, "tlt_bingfaSelect");
  kind.restoresOnBack = false;
  return kind;
}();

/// The strategies with these ids that the player owns.
std::vector<Strategy> strategiesOf(const std::set<int64_t>& uids) {
  std::vector<Strategy> strategies;
  for (const int64_t uid : uids)
    if (Strategy owned; client().getStrategyInfo(uid, owned)) strategies.push_back(owned);
  return strategies;
}

}  // namespace

std::vector<Strategy> StrategySelectLayer::findStrategies() const {
  return strategiesOf(info().candidates);
}

StrategyScrollView* StrategySelectLayer::createList() {
  std::vector<Strategy> strategies = findStrategies();
  sortStrategies(strategies);
  return StrategyScrollView::create(std::move(strategies), band());
}

DetailPopup* StrategySelectLayer::createDetail(int64_t id, bool) {
  const std::vector<Strategy> strategies = findStrategies();
  const Strategy* strategy = findBy(strategies, &Strategy::uid, id);
  return strategy ? make<StrategyDetailLayer>(*strategy) : nullptr;
}

void StrategySelectLayer::updateInfo() {
  elements_.clear();
  if (info().mode != CardSelectInfo::PickMaterials) return;
  elements_.build(this, kExpTip);
  elements_.setText(Exp, str("CARDGROWUP_EXP", strategySupplyExp(role(), info().selected)));
}

StrategyDeckSelectLayer::StrategyDeckSelectLayer(const PickerShell& shell)
    : StrategySelectLayer(shell, kForDeck) {}

std::vector<Strategy> StrategyDeckSelectLayer::findStrategies() const {
  std::set<int64_t> uids;
  client().getAllStrategies(uids);
  return strategiesOf(uids);
}

StrategyScrollView* StrategyDeckSelectLayer::createList() {
  StrategyScrollView* list = StrategySelectLayer::createList();
  list->offerForDeck(valueOr(findAt(entrySelection(), 0)),
                     [this](int64_t uid, int64_t button) { pick(uid, button); });
  return list;
}

void StrategyViewLayer::fillBag(CardSelectInfo& bag) {
  for (const auto& [uid, strategy] : role().strategies) {
    bag.candidates.insert(uid);
    if (const auto level = lockingLevel(strategy, player()))
      bag.disabled[uid] = DisableReason::with(DisableReason::SlotLocked, *level);
  }
}

}  // namespace kelvara
