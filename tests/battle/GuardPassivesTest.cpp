#include "tests/battle/BattleCases.h"

namespace kelvara {
namespace {

TEST(GuardPassives, Cases) {
  checkPassives({
      {.what = "limit, percentage and fixed cut act in this order",
       .setup = {.down = {{.attack = 1000}},
                 .up = {{.skills = {{206, {100, 100}}, {200, {50, 100}}, {207, {300, 100}}}}}},
       .play = hit,
       .events = "11 d1>u1; 28 u1>u1; 28 u1>u1; 28 u1>u1; 12>u1",
       .changes = "u1 hp 950",
       .rolls = 3},
      {.what = "a guard against one country takes no roll for attackers of another",
       .setup = {.down = {{.country = 1}}, .up = {{.skills = {{200, {30, 100, 2}}}}}},
       .play = hit,
       .events = "11 d1>u1",
       .changes = "u1 hp 900"},
      {.what = "a hit that ignores guards still does extra damage to a vulnerable card",
       .setup = {.down = {{}}, .up = {{.skills = {{206, {50, 100}}, {234, {20, 5}}}}}},
       .play =
           [](TestBattle& battle) {
             battle.down().ignoreReduce = true;
             hit(battle);
           },
       .events = "11 d1>u1; 12>u1",
       .changes = "u1 hp 880"},
      {.what = "more damage from female cards only",
       .setup = {.down = {{}}, .up = {{.skills = {{234, {50, 1}}}}}},
       .play = hit,
       .events = "11 d1>u1",
       .changes = "u1 hp 900"},
      {.what = "guards against magic show themselves before the damage",
       .setup = {.down = {{.skills = {{1, {200, 0, 0, 100}}}}},
                 .up = {{.skills = {{235, {50}}, {233, {30, 1}}, {233, {10}}}}}},
       .play = cast,
       .events = "16 d1>u1; 36 u1>u1; 36 u1>u1; 12>u1",
       .changes = "u1 hp 800",
       .rolls = 1},
      {.what = "divine damage is raised only if it comes from a card",
       .setup = {.down = {{}}, .up = {{.skills = {{238, {50}}}}}},
       .play =
           [](TestBattle& battle) {
             battle.up().receiveDivineDamage(100, &battle.down());
             battle.up().receiveDamagePercent(10);
           },
       .changes = "u1 hp 750"},
  });
}

}  // namespace
}  // namespace kelvara
