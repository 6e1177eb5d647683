#pragma once

#include <optional>
#include <span>

#include "config/SpecialLevelShow.h"

namespace kelvara {

/// A button of the main screen, and where it leads.
struct MainButton {
  /// Names for the buttons that the screen itself has to find.
  enum Name { Other, Cards, Strategies, Mailbox, Rewards, Menu, Chat, Activities, Events };

  Name name = Other;
  int picture;
  const char* titleKey;
  int layer;
  /// Whether the player has it yet.
  bool (*exists)() = [] { return true; };
  /// Prepares the screen to which the button leads. False when the player may not enter it, and has
  /// been told why.
  bool (*gate)() = [] { return true; };
  /// The button is shown while this event runs, with a countdown.
  std::optional<QuickEventShow::Event> event = {};
};

/// The game's main functions.
std::span<const MainButton> bottomButtons();
/// Activities and events.
std::span<const MainButton> topButtons();

}  // namespace kelvara
