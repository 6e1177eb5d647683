#pragma once

#include "ui/widgets/BannerMenu.h"

namespace kelvara {

/// The menu of sales and resets, each of which opens at a player level of its own.
struct RecycleLayer : BannerMenu {
  RecycleLayer();
};

}  // namespace kelvara
