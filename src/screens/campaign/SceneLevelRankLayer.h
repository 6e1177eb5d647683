#pragma once

#include "screens/campaign/ShieldedLayer.h"

namespace kelvara {

/// The best players of the story or of the tower. It asks for them, and BACK removes it.
class SceneLevelRankLayer : public ShieldedLayer {
 public:
  enum Kind : int32_t { Stars, Tower };

  SceneLevelRankLayer() : ShieldedLayer(touch::kStage) {}
  static SceneLevelRankLayer* create(Kind kind) { return make<SceneLevelRankLayer>(kind); }
  bool init(Kind kind);
};

}  // namespace kelvara
