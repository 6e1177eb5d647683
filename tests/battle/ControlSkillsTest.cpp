#include "tests/battle/BattleCases.h"

namespace kelvara {
namespace {

TEST(ControlSkills, Cases) {
  check({
      {.what = "each card that was hit has its own chance to be stunned",
       .setup = {.down = {{.skills = {{4, {50, 3, 1, 50, 0}}}}},
                 .up = {{}, {}, {}},
                 .rolls = {51, 50}},
       .events = "19 d1>u1,u2,u3",
       .changes = "u1 hp 950, u3 hp 950 stun 1",
       .rolls = 2,
       .prepare = [](TestBattle& battle) { battle.up(1).stealth = 1; }},
      {.what = "no-attack from a skill without damage",
       .setup = {.down = {{.skills = {{5, {50, 1, 0}}}}}, .up = {{}}},
       .events = "20 d1>u1",
       .changes = "u1 no-attack 1",
       .rolls = 1},
      {.what = "an affliction for the strongest card of the caster's side",
       .setup = {.down = {{.skills = {{17, {10, 1, 0, 1, 3, 1, 100}}}}, {.attack = 200}}},
       .events = "12>d2",
       .changes = "d2 taunt 1",
       .rolls = 1},
      {.what = "an alienated card takes a roll to choose its victim only if it has two neighbours",
       .setup = {.down = {{.skills = {{10, {50, 1, 2, 10, 0}}}}},
                 .up = {{}, {}, {.attack = 55}},
                 .rolls = {1, 1, 51, 50}},
       .events = "11 u2>u3; 11 u3>u2",
       .changes = "u2 hp 995, u3 hp 990",
       .rolls = 4},
      {.what = "an alienated card without neighbours strikes its player",
       .setup = {.down = {{.skills = {{10, {100, 0, 1, 50, 1}}}}}, .up = {{}}},
       .events = "0 u1",
       .changes = "u hp 9950",
       .rolls = 1},
      {.what = "alienation never works with a cool-down: the condition check resets the counter",
       .setup = {.down = {{.skills = {{10, {101, 0, 1, 50, 1}}}}}, .up = {{}, {}}}},
      {.what = "a card is sent back to its deck, unless it has a percentage defence",
       .setup = {.down = {{.skills = {{11, {100, 2, 1, 0}}}}}, .up = {{}, {}}},
       .events = "14 u2",
       .changes = "u2 in the deck",
       .rolls = 1,
       .prepare = [](TestBattle& battle) { battle.up(0).hasPercentDefence = true; }},
      {.what = "less attack again every turn",
       .setup = {.down = {{.skills = {{7, {30, 1, 0, 100, 2}}}}}, .up = {{}}},
       .events = "24 d1>u1",
       .changes = "u1 weak 30",
       .rolls = 1},
      {.what = "less attack for good, for all enemy cards",
       .setup = {.down = {{.skills = {{8, {30}}}}}, .up = {{}, {}}},
       .events = "24 d1>u1,u2",
       .changes = "u1 attack 70, u2 attack 70"},
      {.what = "less attack by a percentage",
       .setup = {.down = {{.skills = {{16, {30, 1, 0, 1, 0}}}}}, .up = {{.attack = 250}}},
       .events = "24 d1>u1",
       .changes = "u1 attack 175"},
      {.what = "less attack for each dead enemy",
       .setup = {.down = {{.skills = {{66, {20, 3, 1, 1}}}}}, .up = {{}, {}, {}}},
       .events = "48 d1>u3",
       .changes = "u3 attack 60",
       .prepare =
           [](TestBattle& battle) {
             battle.up(0).receiveDamageExecute();
             battle.up(1).receiveDamageExecute();
           }},
  });
}

}  // namespace
}  // namespace kelvara
