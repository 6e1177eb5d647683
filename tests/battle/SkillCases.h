#pragma once

#include <algorithm>
#include <functional>
#include <string>
#include <utility>
#include <vector>

#include "tests/battle/BattleFixture.h"

namespace kelvara {

/// What the first skill of the first local card does, in one line.
struct SkillCase {
  const char* what;
  TestSetup setup;
  std::string events;     // as `TestBattle::events` gives them
  int32_t rolls = 0;      // taken
  std::string changes;    // each card and player that is no longer the same, see `describe`
  int32_t casts = 1;      // one after the other
  int32_t untilTurn = 0;  // plays whole turns up to this one instead of casting
  std::function<void(TestBattle&)> prepare = {};
};

/// "attack+bonus hp/maximum", then "shield n" and "type:value" for each affliction; in hand its
/// wait; "-" anywhere else.
inline std::string describe(const BattleCard& card) {
  if (card.state == BattleCard::InHand) return fmt::format("wait {}", card.wait);
  if (card.state != BattleCard::OnField) return "-";
  const int32_t attack = card.getAttackWithoutBonus(), bonus = card.getAttack() - attack;
  std::string text = fmt::format("{}{} {}/{}", attack, bonus ? fmt::format("{:+}", bonus) : "",
                                 card.getHP(), card.getMaxHP());
  if (card.getShield() > 0) text += fmt::format(" shield {}", card.getShield());
  for (int32_t type = 0; type < affliction::Count; ++type)
    if (const int32_t value = card.getAffliction(type)) text += fmt::format(" {}:{}", type, value);
  return text;
}

/// Describes each side: its own cards, the conjured ones, then the player.
inline std::vector<std::pair<const void*, std::string>> describe(TestBattle& battle) {
  std::vector<std::pair<const void*, std::string>> all;
  for (const BattlePlayer* side : {battle->getPlayerDown(), battle->getPlayerUp()}) {
    const char letter = side->isPlayerDown() ? 'd' : 'u';
    for (const CardList& cards : {side->ownCards, side->conjuredCards})
      for (const BattleCard* card : cards)
        all.emplace_back(card, fmt::format("{}{} {}", letter, card->id % 100, describe(*card)));
    all.emplace_back(side, fmt::format("{} {}", letter, side->getPlayerHP()));
  }
  return all;
}

/// Without the card that its condition asks for, the skill does nothing.
inline void checkUnmet(SkillCase one) {
  one.setup.down[0].skills[0].condition = "a999";
  TestBattle battle(one.setup);
  if (one.prepare) one.prepare(battle);
  battle.settle();
  battle.events();
  const auto before = describe(battle);
  battle.cast(battle.down());
  EXPECT_EQ(battle.events(), "");
  EXPECT_EQ(describe(battle), before);
}

inline void check(const std::vector<SkillCase>& cases) {
  for (const SkillCase& one : cases) {
    SCOPED_TRACE(one.what);
    TestBattle battle(one.setup);
    if (one.prepare) one.prepare(battle);
    battle.settle();
    battle.events();
    const auto before = describe(battle);
    const int32_t rolls = battle->getRollsDrawn();
    if (one.untilTurn > 0) {
      battle.playTo(one.untilTurn);
    } else {
      for (int32_t i = 0; i < one.casts; ++i) battle.cast(battle.down());
    }
    std::string changes;
    for (const auto& now : describe(battle))
      if (std::ranges::find(before, now) == before.end())
        changes += (changes.empty() ? "" : ", ") + now.second;
    EXPECT_EQ(battle.events(), one.events);
    EXPECT_EQ(battle->getRollsDrawn() - rolls, one.rolls);
    EXPECT_EQ(changes, one.changes);
    if (one.setup.down[0].skills[0].type != CopySkillType) checkUnmet(one);  // copying never checks
  }
}

}  // namespace kelvara
