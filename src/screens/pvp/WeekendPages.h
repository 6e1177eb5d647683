#pragma once

#include "screens/rankings/RankingLayer.h"
#include "screens/rankings/RuleLayer.h"

// What the event hub shows in place of the weekend match.

namespace kelvara {

struct WeekendPVPRuleLayer : RuleLayer {
  WeekendPVPRuleLayer();
};

/// Also takes the player's rank from the list, where it finds his name.
class WeekendPVPTop10Layer : public RankingLayer {
 public:
  WeekendPVPTop10Layer();

 private:
  void onRanking(const Ranking& reply) override;
};

/// Keeps its rows for the rest of the day.
class WeekendPVPLastTop10Layer : public RankingLayer {
 public:
  WeekendPVPLastTop10Layer();

 private:
  bool renew() override;
  void onRanking(const Ranking& reply) override;
};

}  // namespace kelvara
