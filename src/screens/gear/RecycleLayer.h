#pragma once

#include "ui/kit/ReturnLayer.h"

namespace kelvara {

/// The ways to the sales and the resets, each open from a level of its own.
class RecycleLayer : public ReturnLayer {
 public:
  RecycleLayer() : ReturnLayer(LayerId::Recycle, LayerId::Main, "tlt_recycle") {}
  bool init() override;
  void onEnter() override;

  /// The entries come in from the right, the top one first.
  void setAnimatePosition(float t) override;
};

}  // namespace kelvara
