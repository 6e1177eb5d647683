#include "tests/battle/BattleCases.h"

namespace kelvara {
namespace {

TEST(AvoidPassives, Cases) {
  checkPassives({
      {.what = "each dodge skill takes a roll, and one success is enough",
       .setup = {.down = {{}},
                 .up = {{.skills = {{203, {50}}, {203, {20}}, {203, {10}}}}},
                 .rolls = {51, 20, 11}},
       .play = hit,
       .events = "11 d1>u1",
       .rolls = 3},
      {.what = "a hit that can't be dodged takes no roll",
       .setup = {.down = {{}}, .up = {{.skills = {{203, {100}}}}}},
       .play =
           [](TestBattle& battle) {
             battle.down().ignoreDodge = true;
             hit(battle);
           },
       .events = "11 d1>u1",
       .changes = "u1 hp 900"},
      {.what = "if its condition fails, a dodge repeats its last result until a roll fails",
       .setup = {.down = {{}},
                 .up = {{.skills = {{.type = 203,
                                     .values = {50},
                                     .condition = "a102",
                                     .nameEffect = "Dodge"}}},
                        {}},
                 .rolls = {50, 50, 51}},
       .play =
           [](TestBattle& battle) {
             hit(battle);
             battle.up(1).receiveDamageExecute();
             for (int i = 0; i < 2; ++i) hit(battle);
           },
       .events = "11 d1>u1; 300 u1>u2; 136>u1=11010; 11 d1>u1; 14 u2; 11 d1>u1",
       .changes = "u1 hp 900, u2 dead",
       .rolls = 3},
      {.what = "a ward against certain kinds of spell lets damage through",
       .setup = {.down = {{.skills = {{7, {50, 1, 0, 100, 0}}, {1, {100, 0, 0, 100}}}}},
                 .up = {{.skills = {{230, {10, 7}}}}}},
       .play =
           [](TestBattle& battle) {
             battle.cast(battle.down(), 0);
             battle.cast(battle.down(), 1);
           },
       .events = "24 d1>u1; 33 u1>u1; 16 d1>u1",
       .changes = "u1 hp 900",
       .rolls = 2},
      {.what = "a magic dodge avoids damage, but not afflictions",
       .setup = {.down = {{.skills = {{17, {1, 30, 1, 1, 0, 0, 100}}, {1, {100, 0, 0, 100}}}}},
                 .up = {{.skills = {{231, {100}}}}}},
       .play =
           [](TestBattle& battle) {
             battle.cast(battle.down(), 0);
             battle.cast(battle.down(), 1);
           },
       .events = "44>u1; 16 d1>u1",
       .changes = "u1 poison 30",
       .rolls = 3},
      {.what = "an affliction that the guard doesn't list lands in a later step",
       .setup = {.down = {{}}, .up = {{.skills = {{241, {5, 7}}}}}},
       .play =
           [](TestBattle& battle) {
             battle.up().beginReceiveAffliction(affliction::Poison, 30, nullptr, true);
             EXPECT_EQ(battle.up().getAffliction(affliction::Poison), 0);
             battle.up().beginReceiveAffliction(affliction::Stun, 1, nullptr, true);
           },
       .events = "33 u1>u1; 13>u1",
       .changes = "u1 poison 30"},
      {.what = "a guard against afflictions stops none if its condition fails",
       .setup = {.down = {{}},
                 .up = {{.skills = {{.type = 241, .values = {5}, .condition = "a9"}}}}},
       .play =
           [](TestBattle& battle) {
             battle.up().beginReceiveAffliction(affliction::Stun, 1, nullptr, true);
           },
       .changes = "u1 stun 1"},
      {.what = "a ward against spells without damage",
       .setup = {.down = {{.skills = {{7, {50, 1, 0, 100, 0}}}}}, .up = {{.skills = {{240}}}}},
       .play = cast,
       .events = "24 d1>u1",
       .rolls = 1},
      {.what = "an affliction that isn't magic passes every guard",
       .setup = {.down = {{}}, .up = {{.skills = {{241}, {230}, {240}}}}},
       .play =
           [](TestBattle& battle) {
             battle.up().beginReceiveAffliction(affliction::Poison, 30, nullptr, false);
           },
       .changes = "u1 poison 30"},
  });
}

}  // namespace
}  // namespace kelvara
