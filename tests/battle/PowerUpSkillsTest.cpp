#include "tests/battle/BattleCases.h"

namespace kelvara {
namespace {

constexpr auto halve = [](TestBattle& battle) { battle.down().receiveDamage(500); };

TEST(PowerUpSkills, Cases) {
  check({
      {.what = "a critical hit",
       .setup = {.down = {{.attack = 301, .skills = {{40, {100, 50}}}}}, .up = {{}}},
       .events = "23 d1>d1",
       .changes = "d1 bonus 150",
       .rolls = 1},
      {.what = "a siege bonus against an unprotected player",
       .setup = {.down = {{.skills = {{41, {30, 100}}}}}},
       .events = "23 d1>d1",
       .changes = "d1 bonus 30",
       .rolls = 1},
      {.what = "no siege bonus if a card stands opposite",
       .setup = {.down = {{.skills = {{41, {30, 100}}}}}, .up = {{}}},
       .rolls = 1},
      {.what = "no bonus for a card that can't attack",
       .setup = {.down = {{.skills = {{41, {30, 100}}}}}},
       .rolls = 1,
       .prepare =
           [](TestBattle& battle) { battle.down().receiveAffliction(affliction::NoAttack, 1); }},
      {.what = "suppression looks at a card's own country only, not at those that a marker adds",
       .setup = {.down = {{.skills = {{42, {30, 2, 1}}}}}, .up = {{.skills = {{500, {2}}}}}}},
      {.what = "a suppression bonus against one country",
       .setup = {.down = {{.attack = 50, .skills = {{42, {30, 2, 1}}}}}, .up = {{.country = 2}}},
       .events = "23 d1>d1",
       .changes = "d1 bonus 15"},
      {.what = "a berserk bonus at half HP",
       .setup = {.down = {{.skills = {{57, {2, 0}}}}}, .up = {{}}},
       .events = "23 d1>d1",
       .changes = "d1 bonus 100",
       .prepare = halve},
      {.what = "a berserk bonus in proportion to the card's attack",
       .setup = {.down = {{.attack = 300, .skills = {{57, {1, 1}}}}}, .up = {{}}},
       .events = "23 d1>d1",
       .changes = "d1 bonus 150",
       .prepare = halve},
      {.what = "a power-up for each star of the cards that meet its condition",
       .setup = {.down = {{.skills = {{.type = 43,
                                       .values = {10, 0, 0, 5, 1},
                                       .condition = "b2",
                                       .conditionStar = true}},
                           .stars = 3},
                          {.stars = 4}}},
       .events = "300 d1>d2; 48>d1,d2",
       .changes = "d1 attack 170, d2 attack 170"},
      {.what = "maximum HP rises by a share of the caster's HP",
       .setup = {.down = {{.hp = 1234, .skills = {{44, {10, 100, 1, 0, 0}}}}}},
       .events = "43>d1",
       .changes = "d1 hp 1357 max 1357",
       .rolls = 1},
      {.what = "more attack for each dead card of the caster's side",
       .setup = {.down = {{.skills = {{58, {15, 0, 2, 0}}}}, {}, {.attack = 101}}},
       .events = "48 d1>d3",
       .changes = "d3 attack 116",
       .prepare = [](TestBattle& battle) { battle.down(1).receiveDamageExecute(); }},
  });
}

}  // namespace
}  // namespace kelvara
