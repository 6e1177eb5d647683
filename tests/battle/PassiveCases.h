#pragma once

#include <algorithm>
#include <functional>
#include <initializer_list>
#include <string>
#include <vector>

#include "base/Lookup.h"
#include "tests/battle/BattleFixture.h"

namespace kelvara {

/// Something that happens to a few cards, and everything that must follow from it.
struct PassiveCase {
  const char* what;
  TestSetup setup;
  std::function<void(TestBattle&)> play;
  const char* events;  // as `TestBattle::events` gives them
  const char* cards;   // those of `down` and `up` afterwards, see `valuesOf`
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

/// In the form of `PassiveCase::cards`.
inline std::string cardsOf(const PassiveCase& one, const TestBattle& battle) {
  std::vector<std::string> down, up;
  for (size_t i = 0; i < one.setup.down.size(); ++i) down.push_back(valuesOf(battle.down(i)));
  for (size_t i = 0; i < one.setup.up.size(); ++i) up.push_back(valuesOf(battle.up(i)));
  return fmt::format("{} : {}", fmt::join(down, ", "), fmt::join(up, ", "));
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

inline std::string endAfter(void (*change)(TestCard&), PassiveCase one) {
  for (auto* side : {&one.setup.down, &one.setup.up}) std::ranges::for_each(*side, change);
  TestBattle battle(one.setup);
  one.play(battle);
  battle.settle();
  return battle.events() + " / " + cardsOf(one, battle);
}

inline void checkPassives(std::initializer_list<PassiveCase> cases) {
  for (const PassiveCase& one : cases) {
    SCOPED_TRACE(one.what);
    TestBattle battle(one.setup);
    one.play(battle);
    battle.settle();
    EXPECT_EQ(battle.events(), one.events);
    EXPECT_EQ(battle->getRollsDrawn(), one.rolls);
    EXPECT_EQ(cardsOf(one, battle), one.cards);
    // A passive whose condition isn't met must change nothing.
    EXPECT_EQ(endAfter(failConditions, one), endAfter(removeAsking, one))
        << "a new passive that asks for its condition belongs in `kAsking`";
  }
}

// The first card of the local side acts.
inline void hit(TestBattle& battle) { battle.attack(battle.down(), battle.up()); }
inline void cast(TestBattle& battle) { battle.cast(battle.down()); }

}  // namespace kelvara
