#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "screens/EventHub.h"
#include "tests/game/Game.h"

// The way to every screen that a player who is logged in can see:
//
//   Game game;
//   readyForTour(game);
//   for (const Stop& stop : tourStops()) {
//     visit(game, stop);
//     game.open(LayerId::Main);
//   }

namespace kelvara {

struct Stop {
  std::string name;  // "screen-004", "page-02" or "subscreen-07", after its id
  int layer = LayerId::WorkdayEvent;
  // Within the event hub.
  int page = HubPage::None;
  std::optional<HubScreen> subscreen = {};
};

/// All screens except the two at the start, then the pages and sub-screens of the event hub.
std::vector<Stop> tourStops();

/// Gives the veteran a guild, battles to look back on and an hour at which most events run, and
/// opens the main screen.
void readyForTour(Game& game);
/// Prepares and requests the stop's screen as its opener would, without running a frame. For a
/// sub-screen, that is only the page from which it is opened.
void headFor(Game& game, const Stop& stop);
/// Goes all the way to the stop, until the game rests and no notice is open.
void visit(Game& game, const Stop& stop);

/// How many nodes of each class the open screen has, the hidden ones too.
using Census = std::map<std::string, int>;
Census censusOfScreen(Game& game);

}  // namespace kelvara
