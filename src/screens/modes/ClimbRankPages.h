#pragma once

#include "screens/rankings/RankingLayer.h"
#include "screens/rankings/RuleLayer.h"

// The rankings of smash and rog across all servers, and their rules.

namespace kelvara {

struct SmashRankLayer : RankingLayer {
  SmashRankLayer();
};

struct SmashRankRuleLayer : RuleLayer {
  SmashRankRuleLayer();
};

struct RogRankLayer : RankingLayer {
  RogRankLayer();
};

struct RogRankRuleLayer : RuleLayer {
  RogRankRuleLayer();
};

}  // namespace kelvara
