#include "tests/battle/BattleCases.h"

namespace kelvara {
namespace {

TEST(ReactionPassives, Cases) {
  checkPassives({
      {.what = "a stunned card doesn't strike back, but still reflects",
       .setup = {.down = {{.attack = 200}},
                 .up = {{.skills = {{204, {100, 50, 2}}, {205, {100, 30, 1, 2}}}}}},
       .play =
           [](TestBattle& battle) {
             battle.up().receiveAffliction(affliction::Stun, 1);
             hit(battle);
           },
       .events = "11 d1>u1; 49 u1>d1",
       .changes = "d1 hp 940, u1 hp 800 stun 1",
       .rolls = 1},
      {.what = "a shield that absorbs a whole hit stops reflection and cover, but not revenge",
       .setup = {.down = {{}},
                 .up = {{.attack = 150,
                         .skills = {{208, {10, 2}},
                                    {204, {100, 20, 2}},
                                    {205, {100, 30, 1, 2}},
                                    {220, {100, 0}}}},
                        {}}},
       .play =
           [](TestBattle& battle) {
             battle.up().setShield(100);
             hit(battle);
           },
       .events = "11 d1>u1; 48>u1; 11 u1>d1",
       .changes = "d1 hp 967, u1 attack 165",
       .rolls = 1},
      {.what = "magic is reflected",
       .setup = {.down = {{.skills = {{1, {100, 0, 0, 100}}}}},
                 .up = {{.skills = {{232, {100, 50, 1}}}}}},
       .play = cast,
       .events = "16 d1>u1; 37 u1>u1; 13>d1",
       .changes = "d1 hp 950, u1 hp 900",
       .rolls = 2},
      {.what = "magic without damage takes the roll, but isn't reflected",
       .setup = {.down = {{.skills = {{1, {0, 0, 0, 100}}}}},
                 .up = {{.skills = {{232, {100, 50, 0}}}}}},
       .play = cast,
       .events = "16 d1>u1",
       .rolls = 2},
      {.what = "another card takes the hit, reduced by a percentage",
       .setup = {.down = {{}}, .up = {{.skills = {{220, {100, 0, 30}}}}, {}}},
       .play = hit,
       .events = "11 d1>u1; 11>u2",
       .changes = "u2 hp 930",
       .rolls = 2},
      {.what = "a card alone has no cover",
       .setup = {.down = {{}}, .up = {{.skills = {{220, {100, 0}}, {221, {60, 0}}}}}},
       .play = hit,
       .events = "11 d1>u1",
       .changes = "u1 hp 900"},
      {.what = "the card with the highest HP takes the hit, even if it is the target itself",
       .setup = {.down = {{}}, .up = {{.hp = 2000, .skills = {{220, {100, 2}}}}, {}}},
       .play = hit,
       .events = "11 d1>u1; 11>u1",
       .changes = "u1 hp 1900",
       .rolls = 1},
      {.what = "a hit is shared with other cards, and what doesn't divide evenly is lost",
       .setup = {.down = {{.attack = 101}}, .up = {{.skills = {{221, {60, 0}}}}, {}, {}}},
       .play = hit,
       .events = "11 d1>u1; 13>u2,u3",
       .changes = "u1 hp 960, u2 hp 970, u3 hp 970",
       .rolls = 2},
      {.what = "a dead card returns to the hand",
       .setup = {.down = {{}}, .up = {{.hp = 50, .skills = {{202, {100}}}}}},
       .play = hit,
       .events = "11 d1>u1; 14 u1; 27>u1; 14 u1",
       .changes = "u1 in hand wait 1",
       .rolls = 1},
      {.what = "a cursed card stays dead",
       .setup = {.down = {{}}, .up = {{.hp = 50, .skills = {{202, {100}}}}}},
       .play =
           [](TestBattle& battle) {
             battle.up().receiveAffliction(affliction::Curse, 1);
             hit(battle);
           },
       .events = "11 d1>u1; 14 u1",
       .changes = "u1 dead"},
  });
}

}  // namespace
}  // namespace kelvara
