#include "screens/pvp/WeekendPages.h"

#include "config/SpecialLevelShow.h"
#include "model/Player.h"
#include "net/messages/ArenaMessages.h"
#include "ui/scene/UICommon.h"

namespace kelvara {

namespace {

Rules rules() {
  const PVPConfig* match = SpecialLevelShow::instance().getPVPConfig();
  return match ? Rules{match->desc, match->reward} : Rules{};
}

constexpr RuleKind kRules{.place = {.hidesBackground = true, .restoresBackground = true},
                          .tab = {"tlt_zouzong", rules},
                          .box = {115, 40, 570}};

std::string pointsText(int64_t points) { return str("PVP_ALL_PTS", points); }

constexpr auto kColumnsWithLineup = table(kPointsColumns, kLineupButton);

constexpr RankingKind kThisWeek{.place = {.restoresBackground = true},
                                .tab = {"tlt_rank", fetchEventRanking<MessagePVPTop10>},
                                .columns = {kColumnsWithLineup, pointsText}};

constexpr RankingKind kLastWeek{
    .place = {.restoresBackground = true},
    .tab = {"tlt_shangqihuigu", fetchEventRanking<MessagePVPLastTop10>},
    .columns = {.table = kPointsColumns, .pointsText = pointsText, .ownRowY = 0}};

}  // namespace

WeekendPVPRuleLayer::WeekendPVPRuleLayer() : RuleLayer(kRules) {}

WeekendPVPTop10Layer::WeekendPVPTop10Layer() : RankingLayer(kThisWeek) {}

void WeekendPVPTop10Layer::onRanking(const Ranking& reply) {
  for (const RankRow& row : reply.rows)
    if (row.name == player().name && row.rank) role().pvpEvent.rank = *row.rank;
}

WeekendPVPLastTop10Layer::WeekendPVPLastTop10Layer() : RankingLayer(kLastWeek) {}

bool WeekendPVPLastTop10Layer::renew() {
  return ranking().rows.empty() || !DateTime::isSameDay(client().arena.top10Time, DateTime::now());
}

void WeekendPVPLastTop10Layer::onRanking(const Ranking& reply) {
  client().arena.top10Time = DateTime::now();
  if (reply.rows.empty()) UICommon::tell(str("NOT_FIND_LAST_PVP_TOP10"));
}

}  // namespace kelvara
