#include "tests/battle/BattleCases.h"

namespace kelvara {
namespace {

TEST(AttackPassives, Cases) {
  checkPassives({
      {.what = "a second attack, and no third",
       .setup = {.down = {{.skills = {{260, {100}}}}}, .up = {{}}},
       .play = playTurn,
       .events = "5; 11 d1>u1; 11 d1>u1; 5",
       .changes = "u1 hp 800",
       .rolls = 1},
      {.what = "no second attack without a card opposite, and no roll for it",
       .setup = {.down = {{}, {.skills = {{260, {100}}}}}, .up = {{}}},
       .play = playTurn,
       .events = "5; 11 d1>u1; 0 d2; 5",
       .changes = "u1 hp 900, u hp 9900"},
      {.what = "a card heals itself after its attack, unless it has full HP",
       .setup = {.down = {{.skills = {{261, {100, 50}}}}, {.skills = {{261, {100, 50}}}}},
                 .up = {{}}},
       .play =
           [](TestBattle& battle) {
             battle.down(0).receiveDamage(500);
             battle.playTo(2);
           },
       .events = "5; 11 d1>u1; 31>d1; 0 d2; 5",
       .changes = "d1 hp 550, u1 hp 900, u hp 9900",
       .rolls = 1},
      {.what = "an attack on the whole field hits the card opposite first",
       .setup = {.down = {{.attack = 0}, {.skills = {{270, {50, 1}}}}},
                 .up = {{}, {}, {}},
                 .rolls = {50}},
       .play = playTurn,
       .events = "5; 11 d1>u1; 47 d2>u2=1; 47 d2>u1,u3; 5",
       .changes = "u1 hp 900, u2 hp 900, u3 hp 900",
       .rolls = 1},
      {.what = "a plain attack when the roll fails",
       .setup = {.down = {{.skills = {{270, {50, 0}}}}}, .up = {{}, {}}, .rolls = {51}},
       .play = playTurn,
       .events = "5; 11 d1>u1; 5",
       .changes = "u1 hp 900",
       .rolls = 1},
      {.what = "no attack at all when the condition fails",
       .setup = {.down = {{.skills = {{.type = 270, .values = {50, 0}, .condition = "a9"}}}},
                 .up = {{}}},
       .play = playTurn,
       .events = "5; 5"},
      {.what = "without a card opposite, the player is hit even if the roll succeeds",
       .setup = {.down = {{.attack = 0}, {.skills = {{270, {100, 1}}}}}, .up = {{}}},
       .play = playTurn,
       .events = "5; 11 d1>u1; 0 d2; 5",
       .changes = "u hp 9900",
       .rolls = 1},
      {.what = "attack rises once if one card is hit and another dodges",
       .setup = {.down = {{.skills = {{270, {100, 0}}, {252, {10}}}}},
                 .up = {{.skills = {{203, {100}}}}, {}}},
       .play = cast,
       .events = "47 d1>u1=1; 47 d1>u2; 48>d1",
       .changes = "d1 attack 110, u2 hp 900",
       .rolls = 2},
      {.what = "attack doesn't rise if the only target dodges",
       .setup = {.down = {{.skills = {{270, {100, 0}}, {252, {10}}}}},
                 .up = {{.skills = {{203, {100}}}}}},
       .play = cast,
       .events = "47 d1>u1=1; 47 d1",
       .rolls = 2},
  });
}

}  // namespace
}  // namespace kelvara
