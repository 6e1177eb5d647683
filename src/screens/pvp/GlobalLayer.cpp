#include "screens/pvp/GlobalLayer.h"

#include "config/BossConfig.h"
#include "net/messages/ArenaMessages.h"
#include "ui/kit/Furniture.h"

namespace kelvara {

namespace {

enum Id { Rule };

constexpr RankingKind kRanking{
    .tab = {.fetch = fetchRanking<MessageGlobalRank>},
    .columns = {kServerColumns, [](int64_t n) { return str("BOSS_PTS", n); }}};

Rules rules() {
  const auto& event = BossConfigManager::instance().config;
  return event ? Rules{event->globaldesc, event->globalReward} : Rules{};
}

constexpr RuleKind kRules{.tab = {.rules = rules}, .icons = RewardIcons::Three};

}  // namespace

GlobalRankLayer::GlobalRankLayer() : RankingLayer(kRanking) {}
GlobalRankRuleLayer::GlobalRankRuleLayer() : RuleLayer(kRules) {}

bool GlobalLayer::init() {
  elements_.build(this, cornerButton(Rule, "RULE").shadow(kBlack));
  elements_.onClick(Rule, [this] { showPage(true); });
  showPage(false);
  return true;
}

void GlobalLayer::onReturn() {
  if (showsRules_)
    showPage(false);
  else
    ReturnLayer::onReturn();
}

void GlobalLayer::showPage(bool rules) {
  showsRules_ = rules;
  elements_.setVisible(Rule, !rules);
  PaperPage* page =
      rules ? static_cast<PaperPage*>(make<GlobalRankRuleLayer>()) : make<GlobalRankLayer>();
  page->showReturnButton(false);
  page_.open(this, page);
}

}  // namespace kelvara
