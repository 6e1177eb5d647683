#pragma once

#include <optional>
#include <span>

#include "config/SpecialLevelShow.h"

namespace kelvara {

/// A button of the main screen, and where it leads.
struct MainButton {
  /// Those that the screen has more to do with.
  enum Name { Other, Cards, Strategies, Mailbox, Rewards, Menu, Chat, Activities, Events };

  Name name = Other;
  int picture;
  const char* titleKey;
  int layer;
  /// Asked once, when the screen is built.
  bool (*exists)() = [] { return true; };
  /// Makes the way ready. False when it is barred, which the player has been told.
  bool (*gate)() = [] { return true; };
  /// While that runs the button is shown, with a countdown.
  std::optional<QuickEventShow::Event> event = {};
};

/// The game's main functions.
std::span<const MainButton> bottomButtons();
/// Activities and events.
std::span<const MainButton> topButtons();

}  // namespace kelvara
