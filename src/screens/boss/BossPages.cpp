#include "screens/boss/BossPages.h"

#include "config/BossConfig.h"
#include "net/messages/BossMessages.h"

namespace kelvara {

namespace {

constexpr int kMinute = 61, kMoment = 11;  // seconds for which a reply is reused

// --- The boss of the day

template <auto text, auto reward>
Rules dailyRules() {
  const auto& event = BossConfigManager::instance().config;
  return event ? Rules{*event.*text, *event.*reward} : Rules{.hasTitle = false};
}

constexpr RuleKind kDailyRules{
    .place = {.hidesBackground = true, .restoresBackground = true},
    .tab = {"tlt_bonus2", dailyRules<&BossConfig::weekdesc, &BossConfig::weekReward>,
            "BOSS_WEEK_AWD"},
    .secondTab = {"tlt_bonus1", dailyRules<&BossConfig::eventdesc, &BossConfig::reward>,
                  "BOSS_CURRENT_AWD"}};

std::string dailyPoints(int64_t points) { return str("BOSS_ALL_PTS", points); }

template <class WeekRequest, class EventRequest, int weekSeconds>
constexpr RankingKind kDailyRanking{
    .tab = {"tlt_rank2", fetchRanking<WeekRequest>, weekSeconds, "BOSS_WEEK_RNK"},
    .secondTab = {"tlt_rank1", fetchRanking<EventRequest>, kMinute, "BOSS_CURRENT_RNK"},
    .columns = {kPointsColumns, dailyPoints}};

// --- The guild's boss

Rules guildRules() {
  const auto& event = GuildBossConfigManager::instance().config;
  return event ? Rules{event->eventdesc, event->reward, event->slayReward}
               : Rules{.hasTitle = false};
}

constexpr RuleKind kGuildRules{.tab = {"tlt_bonus1", guildRules}};

std::string guildPoints(int64_t points) { return str("PVP_ALL_PTS", points); }

constexpr auto kGuildTexts = table(rankText(RankColumns::Name, 24, {220, 82}).colour(kGold),
                                   rankText(RankColumns::Level, 24, {220, 50}),
                                   rankText(RankColumns::Points, 20, {220, 20}));
constexpr auto kGuildColumns = table(kRankHead.at({105, 20}), kGuildTexts);
constexpr auto kLastGuildColumns = table(kRankHead, kGuildTexts);

constexpr RankingKind kGuildRanking{
    .tab = {"tlt_rank1", fetchRanking<MessageGuildBossTop10>, kMinute},
    .columns = {kGuildColumns, guildPoints}};

constexpr RankingKind kLastGuildRanking{
    .tab = {"tlt_shangqihuigu", fetchRanking<MessageGuildBossLastTop10>, kMinute},
    .columns = {kLastGuildColumns, guildPoints, kPointsColumns}};

}  // namespace

DailyBossRuleLayer::DailyBossRuleLayer() : RuleLayer(kDailyRules) {}
DailyBossTop10Layer::DailyBossTop10Layer()
    : RankingLayer(kDailyRanking<MessageBossWeekTop10, MessageBossTop10, kMoment>) {}
DailyBossLastTop10Layer::DailyBossLastTop10Layer()
    : RankingLayer(kDailyRanking<MessageBossLastWeekTop10, MessageBossLastTop10, kMinute>) {}

GuildBossRuleLayer::GuildBossRuleLayer() : RuleLayer(kGuildRules) {}
GuildBossTop10Layer::GuildBossTop10Layer() : RankingLayer(kGuildRanking) {}
GuildBossLastTop10Layer::GuildBossLastTop10Layer() : RankingLayer(kLastGuildRanking) {}

}  // namespace kelvara
