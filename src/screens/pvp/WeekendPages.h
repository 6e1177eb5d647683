#pragma once

#include "screens/rankings/RankingLayer.h"
#include "screens/rankings/RuleLayer.h"

// The pages that the event hub shows instead of the weekend match.

namespace kelvara {

struct WeekendPVPRuleLayer : RuleLayer {
  WeekendPVPRuleLayer();
};

/// Also updates the player's rank if their name is in the list.
class WeekendPVPTop10Layer : public RankingLayer {
 public:
  WeekendPVPTop10Layer();

 private:
  void onRanking(const Ranking& reply) override;
};

/// Keeps its rows if it is entered again on the same day.
class WeekendPVPLastTop10Layer : public RankingLayer {
 public:
  WeekendPVPLastTop10Layer();

 private:
  bool renew() override;
  void onRanking(const Ranking& reply) override;
};

}  // namespace kelvara
