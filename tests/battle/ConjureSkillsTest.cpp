#include "config/CardPool.h"
#include "tests/battle/BattleCases.h"

namespace kelvara {
namespace {

TEST(ConjureSkills, MakeCardsOnAField) {
  check({
      {.what = "cards conjured for the enemy count towards the caster's limit",
       .setup = {.down = {{.skills = {{105, {100, 50, 1, 0, 23, 0}}}}},
                 .up = {{}},
                 .cards = {{50, {.attack = 9}}}},
       .play =
           [](TestBattle& battle) {
             for (int i = 0; i < 2; ++i) cast(battle);
           },
       .events = "1000 d1>u50,u50",
       .changes = "u50 attack 9 hp 1000 max 1000, u50 attack 9 hp 1000 max 1000",
       .rolls = 1},
      {.what = "a random card of a country",
       .setup = {.down = {{.skills = {{98, {100, 3, 4, 2, 1, 0}}}}},
                 .up = {{}},
                 .rolls = {100, 3},
                 .cards = {{50, {.country = 3}}, {51, {.attack = 9, .country = 3}}}},
       .events = "1000 d1>d51",
       .changes = "d51 attack 9 hp 1000 max 1000",
       .rolls = 2},
      {.what = "a copy of a dead enemy",
       .setup = {.down = {{.skills = {{99, {100, 0}}}}}, .up = {{}, {.attack = 7}}},
       .events = "1001 d1>d2",
       .changes = "d2 attack 7 hp 1000 max 1000",
       .rolls = 2,
       .prepare = [](TestBattle& battle) { battle.up(1).receiveDamageExecute(); }},
      {.what = "no copy without a dead card",
       .setup = {.down = {{.skills = {{99, {100, 1}}}}}, .up = {{}}},
       .rolls = 1},
      {.what = "a weakened copy of an enemy card keeps the full maximum HP",
       .setup = {.down = {{.skills = {{100, {100, 0, 1}}}}}, .up = {{}}},
       .events = "1000 d1>d1",
       .changes = "d1 attack 1 hp 1 max 1000",
       .rolls = 1},
      {.what = "on a full field nothing is conjured, and no roll is taken",
       .setup = {.down = {{.skills = {{100, {100, 0, 0}}}}, {}, {}, {}, {}}, .up = {{}}}},
  });
}

}  // namespace
}  // namespace kelvara
