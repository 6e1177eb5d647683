#include "screens/modes/expedition/ExpeditionPages.h"

#include "config/ExpeditionManager.h"
#include "net/messages/TowerMessages.h"

namespace kelvara {

namespace {

Rules expeditionRules() {
  ExpeditionManager& table = ExpeditionManager::instance();
  table.getCurrentReward();
  return {table.eventdesc, table.reward};
}

constexpr RuleKind kRules{.place = {.hidesBackground = true, .restoresBackground = true},
                          .tab = {"tlt_bonuslist", expeditionRules},
                          .pointsKey = "PVP_REWARD_STARS",
                          .box = {.height = 115}};

constexpr auto kStarColumns =
    table(kRankHead, rankText(RankColumns::Level, 24, {220, 25}),
          rankText(RankColumns::Name, 24, {220, 70}).font("").colour(kAmber),
          text("TOTAL_STAR", 24, {400, 70}).anchor({0, 0}).shadow(kBlack),
          picture("UI/Scene/icn_msnStr.png", {400, 25}).anchor({0, 0}),
          rankText(RankColumns::Points, 26, {440, 23}).colour(kAmber).shadow({46, 28, 1}));

std::string starCount(int64_t stars) { return std::to_string(stars); }

template <class Request>
constexpr RankingKind starRanking(const char* titleKey) {
  return {.place = {.restoresBackground = true},
          .tab = {.titleKey = titleKey, .fetch = fetchEventRanking<Request>, .keptSeconds = 61},
          .columns = {kStarColumns, starCount}};
}

constexpr RankingKind kTop10 = starRanking<MessageExpeditionTop10>("tlt_rank");
constexpr RankingKind kLastTop10 = starRanking<MessageExpeditionLastTop10>("tlt_shangqihuigu");

}  // namespace

Ranking rankingOf(const ExpeditionRanking& reply) {
  Ranking ranking;
  for (int index = 0; const BattlePlayerInfo& player : reply.players) {
    RankRow& row = ranking.add(rankRow(player));
    if (const int32_t* stars = findAt(reply.stars, index++)) row.points = *stars;
  }
  return ranking;
}

ExpeditionRuleLayer::ExpeditionRuleLayer() : RuleLayer(kRules) {}
ExpeditionTop10Layer::ExpeditionTop10Layer() : RankingLayer(kTop10) {}
ExpeditionLastTop10Layer::ExpeditionLastTop10Layer() : RankingLayer(kLastTop10) {}

}  // namespace kelvara
