#pragma once

#include "model/Guild.h"
#include "ui/kit/ScreenLayer.h"

namespace kelvara {

/// A page of the guild screen. All pages are on stage with the screen, but only one is visible.
class GuildPage : public ScreenLayer {
 public:
  enum Id { Info, Members, Applicants, Welfare, Shop, Instance };
  static constexpr int kCount = Instance + 1;

  /// Refreshes the page from `GuildManager`, or from the server.
  virtual void layout() = 0;
};

}  // namespace kelvara
