#pragma once

#include "ui/kit/ScreenLayer.h"

namespace kelvara {

/// Shows nothing: it fetches the player's guild and goes on to it, or to the list of all guilds.
class GuildOpenLayer : public ScreenLayer {
 public:
  void onEnter() override;

 private:
  void goOn(int layer);
};

}  // namespace kelvara
