#pragma once

#include "screens/rankings/RankingLayer.h"
#include "screens/rankings/RuleLayer.h"

// The screens that the event hub shows instead of a boss's page.

namespace kelvara {

struct DailyBossRuleLayer : RuleLayer {
  DailyBossRuleLayer();
};

struct DailyBossTop10Layer : RankingLayer {
  DailyBossTop10Layer();
};

struct DailyBossLastTop10Layer : RankingLayer {
  DailyBossLastTop10Layer();
};

struct GuildBossRuleLayer : RuleLayer {
  GuildBossRuleLayer();
};

struct GuildBossTop10Layer : RankingLayer {
  GuildBossTop10Layer();
};

struct GuildBossLastTop10Layer : RankingLayer {
  GuildBossLastTop10Layer();
};

}  // namespace kelvara
