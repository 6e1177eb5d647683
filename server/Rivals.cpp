#include "server/Rivals.h"

#include <random>

#include "config/Tables.h"

namespace kelvara {

namespace {

// The sizes of these lists have no common divisor, so that no name comes twice.
constexpr const char* kNameStarts[] = {"Ash",   "Brine", "Oak",   "Dune",   "Thorn", "Moss",
                                       "Frost", "Reed",  "Amber", "Cinder", "Crow"};
constexpr const char* kNameEnds[] = {"fell", "ward", "wyn", "ric", "vale", "hart", "brook"};
static_assert(std::size(kNameStarts) * std::size(kNameEnds) >= kRivals);

constexpr int32_t kIdBeforeFirst = 2000;
constexpr int32_t kLowestLevel = 10;

/// Splits the collection, from the dearest card to the cheapest, into as many parts as there are
/// slots, and takes a card from each. The better the place, the dearer the card.
std::vector<Card> deckOf(int32_t place, int32_t level, const DeckRule& admits) {
  std::vector<int32_t> ids;
  tables().getCardGuideList(ids);
  // Rivals choose differently among cards of the same cost, and among countries.
  std::ranges::shuffle(ids, std::mt19937(place));
  std::vector<Card> collection;
  for (const int32_t id : ids)
    collection.push_back(makeCard(id, level - kLowestLevel + 1, 1 + level / 25));
  std::ranges::stable_sort(collection, std::greater{}, &Card::getCost);

  std::vector<Card> cards;  // those that the rule admits together
  for (const Card& card : collection) {
    cards.push_back(card);
    if (admits && !admits(cards)) cards.pop_back();
  }
  const size_t slots = std::min<size_t>(std::min(3 + level / 14, 8), cards.size());
  std::vector<Card> deck;
  for (size_t part = 0; part < slots; ++part)
    deck.push_back(cards[(part * kRivals + place - 1) * cards.size() / (slots * kRivals)]);
  return deck;
}

}  // namespace

BattlePlayerInfo rival(int32_t place, const DeckRule& admits) {
  place = std::clamp(place, 1, kRivals);
  const int32_t level = kLowestLevel + kRivals - place;
  BattlePlayerInfo side{.name = nameOfRival(place),
                        .playerId = kIdBeforeFirst + place,
                        .level = level,
                        .hp = tables().getRoleExp(level)->hp,
                        .strategyStartTurn = 3,
                        .serverId = 1,  // the only one in the list of servers
                        .strategy = {.id = 1 + place % 12, .level = level / 4},
                        .cards = deckOf(place, level, admits)};
  side.icon = side.cards.empty() ? 1 : side.cards[place % side.cards.size()].id;
  return side;
}

std::string nameOfRival(int32_t place) {
  return std::string(kNameStarts[place % std::size(kNameStarts)]) +
         kNameEnds[place % std::size(kNameEnds)];
}

int32_t placeOfRival(const BattlePlayerInfo& rival) { return rival.playerId - kIdBeforeFirst; }

int64_t rivalPoints(int32_t place, int64_t best) { return best * (kRivals + 1 - place) / kRivals; }

int32_t placeByPoints(int64_t points, int64_t best) {
  int32_t place = 1;
  while (place <= kRivals && rivalPoints(place, best) >= points) ++place;
  return place;
}

}  // namespace kelvara
