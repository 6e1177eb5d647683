#pragma once

#include "ui/widgets/BannerMenu.h"

namespace kelvara {

/// The ways to the sales and the resets, each open from a level of its own.
struct RecycleLayer : BannerMenu {
  RecycleLayer();
  bool init() override;
};

}  // namespace kelvara
