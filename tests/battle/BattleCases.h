#pragma once

#include <algorithm>
#include <functional>
#include <string>
#include <utility>
#include <vector>

#include "base/Lookup.h"
#include "tests/battle/BattleFixture.h"

namespace kelvara {

// The first card of the local side acts.
inline void hit(TestBattle& battle) { battle.attack(battle.down(), battle.up()); }
inline void cast(TestBattle& battle) { battle.cast(battle.down()); }

inline void playTurn(TestBattle& battle) { battle.playTo(2); }

/// Something that happens in a battle, and everything that must follow from it.
struct BattleCase {
  const char* what;
  TestSetup setup;
  std::function<void(TestBattle&)> play = cast;
  std::string events = {};                        // as `TestBattle::events` gives them
  std::string changes = {};                       // as `TestBattle::changes` gives them
  int32_t rolls = 0;                              // taken
  std::function<void(TestBattle&)> prepare = {};  // its own events, changes and rolls don't count
};

/// The events and changes, and the number of rolls.
inline std::pair<std::string, int32_t> resultOf(const BattleCase& one) {
  TestBattle battle(one.setup);
  int32_t rolls = 0;
  if (one.prepare) {
    one.prepare(battle);
    battle.settle();
    battle.events(), battle.changes();
    rolls = battle->getRollsDrawn();
  }
  one.play(battle);
  battle.settle();
  const std::string events = battle.events();
  return {events + " / " + battle.changes(), battle->getRollsDrawn() - rolls};
}

/// Gives its passives a condition that is never met: a card that nobody has.
inline void failConditions(TestCard& card) {
  constexpr int32_t kApart[] = {241, 251, 270};  // their failed conditions have cases of their own
  for (TestSkill& skill : card.skills)
    if (skill.type >= 200 && !contains(kApart, skill.type)) skill.condition = "a999";
}

/// Removes the passives that check their condition. The other kinds never do.
inline void removeAsking(TestCard& card) {
  constexpr int32_t kAsking[] = {200, 202, 203, 204, 205, 206, 207, 208, 220, 221, 230,
                                 231, 232, 233, 236, 240, 250, 252, 253, 261, 337};
  std::erase_if(card.skills, [&](auto& skill) { return contains(kAsking, skill.type); });
}

inline std::string resultAfter(void (*change)(TestCard&), BattleCase one) {
  for (auto* side : {&one.setup.down, &one.setup.up}) std::ranges::for_each(*side, change);
  return resultOf(one).first;
}

/// Without the card that its condition asks for, the first skill does nothing.
inline void checkUnmetSkill(BattleCase one) {
  TestSkill& skill = one.setup.down[0].skills[0];
  if (skill.type == CopySkillType) return;  // copying never checks
  skill.condition = "a999";
  one.play = cast;
  EXPECT_EQ(resultOf(one).first, " / ");
}
inline void checkUnmetPassives(BattleCase one) {
  EXPECT_EQ(resultAfter(failConditions, one), resultAfter(removeAsking, one))
      << "a new passive that checks its condition belongs in `kAsking`";
}

inline void check(const std::vector<BattleCase>& cases,
                  void (*checkUnmet)(BattleCase) = checkUnmetSkill) {
  for (const BattleCase& one : cases) {
    SCOPED_TRACE(one.what);
    EXPECT_EQ(resultOf(one), std::pair(one.events + " / " + one.changes, one.rolls));
    checkUnmet(one);
  }
}
inline void checkPassives(const std::vector<BattleCase>& cases) {
  check(cases, checkUnmetPassives);
}

}  // namespace kelvara
