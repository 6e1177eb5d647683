#pragma once

#include "screens/cards/CatalogueLayer.h"
#include "screens/rankings/RankingLayer.h"
#include "screens/rankings/RuleLayer.h"

// The screens that the buttons of the cross-server arena open.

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
