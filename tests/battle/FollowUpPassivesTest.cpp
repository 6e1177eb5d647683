#include "tests/battle/BattleCases.h"

namespace kelvara {
namespace {

TEST(FollowUpPassives, Cases) {
  checkPassives({
      {.what = "the side shares what a hit drains",
       .setup = {.down = {{.skills = {{250, {50, 100, 1}}}}, {}, {}}, .up = {{}}},
       .play =
           [](TestBattle& battle) {
             for (size_t i = 0; i < 3; ++i) battle.down(i).receiveDamage(100);
             hit(battle);
           },
       .events = "11 d1>u1; 31 d1>d1,d2,d3",
       .changes = "d1 hp 916, d2 hp 916, d3 hp 916, u1 hp 900",
       .rolls = 1},
      {.what = "a card at full HP takes the roll, but drains nothing",
       .setup = {.down = {{.skills = {{250, {50, 100, 0}}}}}, .up = {{}}},
       .play = hit,
       .events = "11 d1>u1",
       .changes = "u1 hp 900",
       .rolls = 1},
      {.what = "two hits drain what each of them dealt",
       .setup = {.down = {{.skills = {{250, {100, 100, 0}}}}}, .up = {{}}},
       .play =
           [](TestBattle& battle) {
             battle.down().receiveDamage(500);
             battle.down().doAttackCard(&battle.up());
             battle.down().attackChange(100);
             battle.down().doAttackCard(&battle.up());
           },
       .events = "11 d1>u1; 11 d1>u1; 31 d1>d1; 31 d1>d1",
       .changes = "d1 attack 200 hp 800, u1 hp 700",
       .rolls = 2},
      {.what = "a part of the hit reaches the player",
       .setup = {.down = {{.attack = 250, .skills = {{251, {40}}}}}, .up = {{}}},
       .play = hit,
       .events = "11 d1>u1; 1",
       .changes = "u1 hp 750, u hp 9900"},
      {.what = "no part of the hit reaches the player if the condition fails",
       .setup = {.down = {{.skills = {{.type = 251, .values = {40}, .condition = "a9"}}}},
                 .up = {{}}},
       .play = hit,
       .events = "11 d1>u1",
       .changes = "u1 hp 900"},
      {.what = "attack rises by a share of its base value, even if a guard delays the damage",
       .setup = {.down = {{.skills = {{252, {15, 1}}}}}, .up = {{.skills = {{207, {10, 100}}}}}},
       .play = hit,
       .events = "11 d1>u1; 28 u1>u1; 48>d1; 12>u1",
       .changes = "d1 attack 115, u1 hp 990",
       .rolls = 1},
      {.what = "an affliction reaches all cards of a spread attack at once",
       .setup = {.down = {{.skills = {{270, {100, 0}}, {253, {1, 30, 0}}}}},
                 .up = {{}, {.skills = {{230}}}}},
       .play = cast,
       .events = "47 d1>u1=1; 47 d1>u2; 44>u1,u2; 44; 33 u2>u2",
       .changes = "u1 hp 900 poison 30, u2 hp 900",
       .rolls = 1},
      {.what = "an affliction without magic passes the ward",
       .setup = {.down = {{.skills = {{253, {1, 30, 1}}}}}, .up = {{.skills = {{230}}}}},
       .play = hit,
       .events = "11 d1>u1; 44>u1",
       .changes = "u1 hp 900 poison 30"},
      {.what = "two passives raise magic damage in turn, and the caster drains half of it",
       .setup = {.down = {{.skills = {{1, {50, 0, 0, 100}},
                                      {237, {20}},
                                      {237, {20}},
                                      {236, {50, 100, 0}}}}},
                 .up = {{}}},
       .play =
           [](TestBattle& battle) {
             battle.down().receiveDamage(500);
             cast(battle);
           },
       .events = "16 d1>u1; 31 d1>d1",
       .changes = "d1 hp 536, u1 hp 928",
       .rolls = 2},
  });
}

}  // namespace
}  // namespace kelvara
