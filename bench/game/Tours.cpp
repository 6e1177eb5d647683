// Visits all screens, to measure how long each takes to open and what stays in memory.

#include <malloc.h>

#include "bench/FullBattle.h"
#include "bench/Times.h"
#include "engine/Census.h"
#include "tests/game/Tour.h"
#include "tests/screens/battle/Battles.h"
#include "ui/scene/StartBattle.h"

namespace kelvara {
namespace {

/// Microseconds until the screen is at rest, including the time to rebuild it.
double timeToOpen(Game& game, const Stop& stop) {
  if (game.layer() == LayerId::Battle) finishBattle(game);
  game.open(stop.layer == LayerId::Main ? LayerId::Mail : LayerId::Main);
  game.scene().clearLayer(stop.layer);
  if (!stop.subscreen) return microseconds([&] { visit(game, stop); });
  visit(game, {.page = stop.page});
  return microseconds([&] {
    EventHub::open(*stop.subscreen);
    game.settle();
  });
}

void printSlowestScreens(Stage::Pictures pictures) {
  constexpr int kTurns = 7, kNamed = 5;
  Game game(pictures);
  readyForTour(game);
  std::vector<std::pair<double, std::string>> screens;
  for (const Stop& stop : tourStops()) {
    std::vector<double> times;
    for (int turn = 0; turn < kTurns; ++turn) times.push_back(timeToOpen(game, stop));
    screens.emplace_back(median(times), stop.name);
  }
  std::ranges::sort(screens, std::greater());
  for (const auto& [time, name] : screens | std::views::take(kNamed))
    fmt::print("{}: {:.0f} us, {:.2f} of a frame\n", name, time,
               time / 1e6 / Director::kFrameInterval);
}

/// Nothing is drawn or decoded. The aim is one frame's time.
TEST(Speed, SlowestScreens) { printSlowestScreens(Stage::Without); }
/// With pictures, since players wait for them too: every change of screen drops the old ones.
TEST(Speed, SlowestScreensWithTheirPictures) { printSlowestScreens(Stage::With); }

struct Holdings {
  double bytes, nodes;
};

/// What the whole process holds, including the local server, but not the sounds that the fixture
/// has recorded.
Holdings holdings(Game& game) {
  game.sound->heard();
  const auto heap = mallinfo2();
  return {static_cast<double>(heap.uordblks + heap.hblkhd), static_cast<double>(liveNodes())};
}

/// After 20 tours and 100 battles, against the end of the second tour. The aim is at most 1.05.
TEST(Speed, WhatStaysBehind) {
  constexpr int kTours = 20, kBattlesBeforeEach = 5;
  Game game(Stage::With);
  readyForTour(game);
  std::vector<Holdings> after;
  for (int tour = 0; tour < kTours; ++tour) {
    for (int battle = 0; battle < kBattlesBeforeEach; ++battle) {
      startReplay(fullBattle(tour * kBattlesBeforeEach + battle), ReplayOrigin::Settings);
      playBattle(game);
      ASSERT_FALSE(HasFailure()) << testing::PrintToString(game.texts());
      ASSERT_NO_FATAL_FAILURE(leaveBattle(game));
    }
    for (const Stop& stop : tourStops()) {
      visit(game, stop);
      if (game.layer() == LayerId::Battle) finishBattle(game);
      game.open(LayerId::Main);
    }
    after.push_back(holdings(game));
  }
  const Holdings &early = after[1], &late = after.back();
  fmt::print("memory: {:.0f} kB at the end, {:.0f} kB after two tours; ratio {:.3f}\n",
             late.bytes / 1e3, early.bytes / 1e3, late.bytes / early.bytes);
  fmt::print("nodes: {} at the end, {} after two tours; ratio {:.3f}\n", late.nodes, early.nodes,
             late.nodes / early.nodes);
}

}  // namespace
}  // namespace kelvara
