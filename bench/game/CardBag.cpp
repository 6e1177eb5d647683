// Opening the card bag with 1,000 cards against opening it with 20, until the screen is at rest and
// without drawing. The aim is at most twice as long.

#include <random>

#include "bench/Times.h"
#include "model/CardRules.h"
#include "tests/screens/cards/Collection.h"

namespace kelvara {
namespace {

constexpr int kTurns = 31, kKinds = 48, kFew = 20, kMany = 1000;

/// Every bag begins with the same cards, so that the same pictures are in sight.
std::vector<int32_t> kindsInBag(int cards) {
  std::vector<Card> sorted;
  for (int kind = 1; kind <= kKinds; ++kind) sorted.push_back(makeCard(kind, 1, 1));
  sortCards(sorted);
  std::vector<int32_t> kinds;
  for (int i = 0; i < cards; ++i)
    kinds.push_back(sorted[i < kFew ? i : kFew + i % (kKinds - kFew)].id);
  std::ranges::shuffle(kinds, std::mt19937());
  return kinds;
}

double openBag(Game& game, int cards) {
  game.open(LayerId::Mail);
  game.scene().clearLayer(LayerId::CardView);
  ownCards(game, kindsInBag(cards));
  const double time = microseconds([&] { game.open(LayerId::CardView); });
  EXPECT_FALSE(shownCards(game).empty());
  return time;
}

TEST(Speed, CardBag) {
  Game game;
  std::vector<double> full, small, ratios;
  for (int turn = 0; turn < kTurns; ++turn) {
    full.push_back(openBag(game, kMany));
    small.push_back(openBag(game, kFew));
    ratios.push_back(full.back() / small.back());
  }
  fmt::print("1,000 cards: {:.0f} us; 20 cards: {:.0f} us; ratio {:.2f}\n", median(full),
             median(small), median(ratios));
}

}  // namespace
}  // namespace kelvara
