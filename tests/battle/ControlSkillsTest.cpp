#include "tests/battle/SkillCases.h"

namespace kelvara {
namespace {

TEST(ControlSkills, Cases) {
  check({
      {.what = "a stun after a hit, by a roll for each card that was hit",
       .setup = {.down = {{.skills = {{4, {50, 3, 1, 50, 0}}}}},
                 .up = {{}, {}, {}},
                 .rolls = {51, 50}},
       .events = "19 d1>u1,u2,u3",
       .rolls = 2,
       .changes = "u1 100 950/1000, u3 100 950/1000 5:1",
       .prepare = [](TestBattle& battle) { battle.up(1).stealth = 1; }},
      {.what = "no-attack without a hit",
       .setup = {.down = {{.skills = {{5, {50, 1, 0}}}}}, .up = {{}}},
       .events = "20 d1>u1",
       .rolls = 1,
       .changes = "u1 100 1000/1000 3:1"},
      {.what = "an affliction for the strongest own card",
       .setup = {.down = {{.skills = {{17, {10, 1, 0, 1, 3, 1, 100}}}}, {.attack = 200}}},
       .events = "12>d2",
       .rolls = 1,
       .changes = "d2 200 1000/1000 10:1"},
      {.what = "two alienated cards: the middle one takes a roll for its victim, the last has one",
       .setup = {.down = {{.skills = {{10, {50, 1, 2, 10, 0}}}}},
                 .up = {{}, {}, {.attack = 55}},
                 .rolls = {1, 1, 51, 50}},
       .events = "11 u2>u3; 11 u3>u2",
       .rolls = 4,
       .changes = "u2 100 995/1000, u3 55 990/1000"},
      {.what = "an alienated card without neighbours strikes its player",
       .setup = {.down = {{.skills = {{10, {100, 0, 1, 50, 1}}}}}, .up = {{}}},
       .events = "0 u1",
       .rolls = 1,
       .changes = "u 9950"},
      {.what = "alienation by a cool-down never works, since the condition restarts it",
       .setup = {.down = {{.skills = {{10, {101, 0, 1, 50, 1}}}}}, .up = {{}, {}}},
       .events = ""},
      {.what = "back to the deck, but not from behind a percentage defence",
       .setup = {.down = {{.skills = {{11, {100, 2, 1, 0}}}}}, .up = {{}, {}}},
       .events = "14 u2",
       .rolls = 1,
       .changes = "u2 -",
       .prepare = [](TestBattle& battle) { battle.up(0).hasPercentDefence = true; }},
      {.what = "less attack anew every turn",
       .setup = {.down = {{.skills = {{7, {30, 1, 0, 100, 2}}}}}, .up = {{}}},
       .events = "24 d1>u1",
       .rolls = 1,
       .changes = "u1 100 1000/1000 9:30"},
      {.what = "less attack for good, for all",
       .setup = {.down = {{.skills = {{8, {30}}}}}, .up = {{}, {}}},
       .events = "24 d1>u1,u2",
       .changes = "u1 70 1000/1000, u2 70 1000/1000"},
      {.what = "less attack by a percentage",
       .setup = {.down = {{.skills = {{16, {30, 1, 0, 1, 0}}}}}, .up = {{.attack = 250}}},
       .events = "24 d1>u1",
       .changes = "u1 175 1000/1000"},
      {.what = "less attack for each dead enemy",
       .setup = {.down = {{.skills = {{66, {20, 3, 1, 1}}}}}, .up = {{}, {}, {}}},
       .events = "48 d1>u3",
       .changes = "u3 60 1000/1000",
       .prepare =
           [](TestBattle& battle) {
             battle.up(0).receiveDamageExecute();
             battle.up(1).receiveDamageExecute();
           }},
  });
}

}  // namespace
}  // namespace kelvara
