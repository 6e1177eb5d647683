#pragma once

#include "ui/kit/ScreenLayer.h"

namespace kelvara {

/// Shows nothing: it asks for the player's guild, and goes on to that or to the list of all.
class GuildOpenLayer : public ScreenLayer {
 public:
  void onEnter() override;

 private:
  void goOn(int layer);
};

}  // namespace kelvara
