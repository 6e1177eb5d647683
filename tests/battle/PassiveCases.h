#pragma once

#include <functional>
#include <initializer_list>
#include <string>
#include <vector>

#include "tests/battle/BattleFixture.h"

namespace kelvara {

/// What happens to a few cards, and all that follows from it.
struct PassiveCase {
  const char* what;
  TestSetup setup;
  std::function<void(TestBattle&)> play;
  const char* events;  // as the fixture writes them
  const char* cards;   // the first fields: attack/HP and type=value for each affliction
  int32_t rolls = 0;
};

inline std::string valuesOf(const BattleCard& card) {
  constexpr const char* kZones[] = {"deck", "hand", "", "dead", "gone"};
  if (card.state != BattleCard::OnField) return kZones[card.state];
  std::string text = fmt::format("{}/{}", card.getAttack(), card.getHP());
  for (int32_t type = 0; type < affliction::Count; ++type)
    if (const int32_t value = card.getAffliction(type)) text += fmt::format(" {}={}", type, value);
  return text;
}

inline void checkPassives(std::initializer_list<PassiveCase> cases) {
  for (const PassiveCase& one : cases) {
    SCOPED_TRACE(one.what);
    TestBattle battle(one.setup);
    one.play(battle);
    battle.settle();
    EXPECT_EQ(battle.events(), one.events);
    EXPECT_EQ(battle->getRollsDrawn(), one.rolls);
    std::vector<std::string> down, up;
    for (size_t i = 0; i < one.setup.down.size(); ++i) down.push_back(valuesOf(battle.down(i)));
    for (size_t i = 0; i < one.setup.up.size(); ++i) up.push_back(valuesOf(battle.up(i)));
    EXPECT_EQ(fmt::format("{} : {}", fmt::join(down, ", "), fmt::join(up, ", ")), one.cards);
  }
}

// The first card of the local side acts.
inline void hit(TestBattle& battle) { battle.attack(battle.down(), battle.up()); }
inline void cast(TestBattle& battle) { battle.cast(battle.down()); }

}  // namespace kelvara
