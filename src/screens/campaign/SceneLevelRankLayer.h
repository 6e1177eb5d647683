#pragma once

#include "ui/kit/ShieldedLayer.h"

namespace kelvara {

/// The best players of the story or of the tower. BACK only hides it: when it is shown again, the
/// old rows stay until the server has sent new ones.
class SceneLevelRankLayer : public ShieldedLayer {
 public:
  enum Kind : int32_t { Stars, Tower };

  SceneLevelRankLayer() : ShieldedLayer(touch::kStage) {}
  bool init(Kind kind);

  /// Shows the popup and fetches the ranking.
  void sendUpdate();

 private:
  int32_t kind_ = Stars;  // the reply may change it
};

}  // namespace kelvara
