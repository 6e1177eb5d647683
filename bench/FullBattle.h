#pragma once

#include <random>

#include "model/BattleReplay.h"

namespace kelvara {

/// Eight cards of the sample data against eight; another number gives other cards and rolls.
inline BattleReplay fullBattle(uint32_t number) {
  std::mt19937 random(number);
  const auto upTo = [&](uint32_t most) { return static_cast<int32_t>(1 + random() % most); };
  BattleReplay battle;
  for (BattlePlayerInfo* side : {&battle.playerInfoDown, &battle.playerInfoUp}) {
    *side = {.name = "Somebody", .level = 30, .hp = 10'000, .strategyStartTurn = 3};
    side->strategy = {.id = upTo(19), .level = 3};
    for (int i = 0; i < 8; ++i) side->cards.push_back(makeCard(upTo(48), 30, 5));
    side->icon = side->cards.front().id;
  }
  for (int i = 0; i < 256; ++i) battle.randInfo.rolls.push_back(static_cast<int8_t>(upTo(100)));
  return battle;
}

}  // namespace kelvara
