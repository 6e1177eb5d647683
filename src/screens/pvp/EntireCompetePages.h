#pragma once

#include "screens/cards/CatalogueLayer.h"
#include "screens/rankings/RankingLayer.h"
#include "screens/rankings/RuleLayer.h"

// What lies behind the buttons of the arena across servers.

namespace kelvara {

struct EntireCompeteRankLayer : RankingLayer {
  EntireCompeteRankLayer();
};

struct EntireCompeteRankRuleLayer : RuleLayer {
  EntireCompeteRankRuleLayer();
};

/// The cards that the running mode admits.
struct EntireCompeteCardLayer : CatalogueLayer {
  EntireCompeteCardLayer();
};

}  // namespace kelvara
