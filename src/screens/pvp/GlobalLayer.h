#pragma once

#include "screens/rankings/RankingLayer.h"
#include "screens/rankings/RuleLayer.h"

namespace kelvara {

/// The ranking across servers by points from the daily boss. Its rules replace the list, and BACK
/// returns from them to the list.
class GlobalLayer : public ReturnLayer {
 public:
  GlobalLayer() : ReturnLayer(LayerId::Global, LayerId::Main, "tlt_globalRank2") {}
  bool init() override;
  void onReturn() override;

 private:
  void showPage(bool rules);

  bool showsRules_ = false;
};

struct GlobalRankLayer : RankingLayer {
  GlobalRankLayer();
};

struct GlobalRankRuleLayer : RuleLayer {
  GlobalRankRuleLayer();
};

}  // namespace kelvara
