#include "server/Rankings.h"

#include "net/BattleRules.h"
#include "server/Rivals.h"

namespace kelvara {

BattlePlayerInfo playerSide(GameWorld& world) {
  const Role& role = world.role();
  BattlePlayerInfo side = localSide(role, deckAt(role.decks.decks, role.decks.current));
  side.serverId = 1;
  return side;
}

std::vector<PlayerInfoTop10> topTen(GameWorld& world, int64_t points, int64_t best) {
  constexpr int32_t kRows = 10;
  std::vector<PlayerInfoTop10> rows;
  for (int32_t place = 1; place <= kRows; ++place)
    rows.push_back({.points = rivalPoints(place, best), .player = rival(place)});
  if (const int32_t place = placeByPoints(points, best); points > 0 && place <= kRows) {
    rows.pop_back();
    rows.insert(rows.begin() + place - 1, {.points = points, .player = playerSide(world)});
  }
  return rows;
}

std::vector<GlobalRankRecord> globalTopTen(GameWorld& world, int64_t points, int64_t best) {
  constexpr int32_t kLevelsPerVip = 4;
  std::vector<GlobalRankRecord> records;
  for (const PlayerInfoTop10& row : topTen(world, points, best)) {
    const BattlePlayerInfo& side = row.player;
    const bool isPlayer = side.name == world.base().name;
    records.push_back({.name = side.name,
                       .serverId = side.serverId,
                       .icon = side.icon,
                       .level = side.level,
                       .vip = isPlayer ? world.base().vipLevel : side.level / kLevelsPerVip + 2,
                       .points = row.points});
  }
  return records;
}

}  // namespace kelvara
