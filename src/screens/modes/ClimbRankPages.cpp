#include "screens/modes/ClimbRankPages.h"

#include "config/SmashRog.h"
#include "net/messages/SmashRogMessages.h"

namespace kelvara {

namespace {

/// The text is a prefix: it has no placeholder for the number.
std::string progressText(int64_t floor) { return str("SMASH_PROGRESS") + std::to_string(floor); }

template <class Request>
constexpr RankingKind rankingKind(int self, int back, int ruleLayer) {
  return {.place = {self, back},
          .tab = {"tlt_rank", fetchRanking<Request>},
          .columns = {kServerColumns, progressText},
          .ruleLayer = ruleLayer};
}

template <class Manager>
Rules rules() {
  const auto& event = Manager::instance().config;
  return event ? Rules{event->desc, event->reward} : Rules{};
}

template <class Manager>
constexpr RuleKind ruleKind(const RankingKind& ranking) {
  return {.place = {ranking.ruleLayer, ranking.place.self},
          .tab = {"tlt_rank", rules<Manager>},
          .pointsKey = "SMASH_FLOOR2",
          .icons = RewardIcons::Three};
}

constexpr RankingKind kSmash =
    rankingKind<MessageSmashRank>(LayerId::SmashRank, LayerId::Smash, LayerId::SmashRankRule);
constexpr RankingKind kRog =
    rankingKind<MessageRogRank>(LayerId::RogRank, LayerId::Rog, LayerId::RogRankRule);
constexpr RuleKind kSmashRules = ruleKind<SmashManager>(kSmash);
constexpr RuleKind kRogRules = ruleKind<RogManager>(kRog);

}  // namespace

SmashRankLayer::SmashRankLayer() : RankingLayer(kSmash) {}
SmashRankRuleLayer::SmashRankRuleLayer() : RuleLayer(kSmashRules) {}
RogRankLayer::RogRankLayer() : RankingLayer(kRog) {}
RogRankRuleLayer::RogRankRuleLayer() : RuleLayer(kRogRules) {}

}  // namespace kelvara
