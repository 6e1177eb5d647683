#pragma once

#include "screens/rankings/RankingLayer.h"
#include "screens/rankings/RuleLayer.h"
#include "ui/widgets/HelpLayer.h"

// The pages that the event hub shows instead of the expedition's own.

namespace kelvara {

struct ExpeditionRanking;

/// A player for whom the reply has no stars is listed without them.
Ranking rankingOf(const ExpeditionRanking& reply);

struct ExpeditionHelpLayer : HelpPageLayer {
  ExpeditionHelpLayer() { HelpPageLayer::setParam("Expedition"); }
};

struct ExpeditionRuleLayer : RuleLayer {
  ExpeditionRuleLayer();
};

struct ExpeditionTop10Layer : RankingLayer {
  ExpeditionTop10Layer();
};

struct ExpeditionLastTop10Layer : RankingLayer {
  ExpeditionLastTop10Layer();
};

}  // namespace kelvara
