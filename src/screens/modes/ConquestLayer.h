#pragma once

#include "ui/widgets/BannerMenu.h"

namespace kelvara {

/// The menu of battle modes.
struct ConquestLayer : BannerMenu {
  ConquestLayer();
  bool init() override;
};

}  // namespace kelvara
