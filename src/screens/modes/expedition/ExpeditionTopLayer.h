#pragma once

#include "engine/Layer.h"
#include "ui/kit/Elements.h"

namespace kelvara {

/// The player's level, experience and PP, and the time until that is full. It hangs from its
/// origin.
class ExpeditionTopLayer : public Layer {
 public:
  bool init();
  void onEnter() override;

 private:
  void refresh(float dt);
  void showGauge(int label, int bar, int32_t value, int32_t full);

  Elements elements_;
};

}  // namespace kelvara
