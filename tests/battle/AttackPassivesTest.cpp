#include "tests/battle/PassiveCases.h"

namespace kelvara {
namespace {

void playTurn(TestBattle& battle) { battle.playTo(2); }

TEST(AttackPassives, Cases) {
  checkPassives({
      {.what = "a second attack, and no third",
       .setup = {.down = {{.skills = {{260, {100}}}}}, .up = {{}}},
       .play = playTurn,
       .events = "5; 11 d1>u1; 11 d1>u1; 5",
       .cards = "100/1000 : 100/800",
       .rolls = 1},
      {.what = "none without a card opposite, nor a roll for it",
       .setup = {.down = {{}, {.skills = {{260, {100}}}}}, .up = {{}}},
       .play = playTurn,
       .events = "5; 11 d1>u1; 0 d2; 5",
       .cards = "100/1000, 100/1000 : 100/900"},
      {.what = "rest after the attack, for those that need it",
       .setup = {.down = {{.skills = {{261, {100, 50}}}}, {.skills = {{261, {100, 50}}}}},
                 .up = {{}}},
       .play =
           [](TestBattle& battle) {
             battle.down(0).receiveDamage(500);
             battle.playTo(2);
           },
       .events = "5; 11 d1>u1; 31>d1; 0 d2; 5",
       .cards = "100/550, 100/1000 : 100/900",
       .rolls = 1},
      {.what = "the whole field, the card opposite first",
       .setup = {.down = {{.attack = 0}, {.skills = {{270, {50, 1}}}}},
                 .up = {{}, {}, {}},
                 .rolls = {50}},
       .play = playTurn,
       .events = "5; 11 d1>u1; 47 d2>u2=1; 47 d2>u1,u3; 5",
       .cards = "0/1000, 100/1000 : 100/900, 100/900, 100/900",
       .rolls = 1},
      {.what = "a plain attack when the roll fails",
       .setup = {.down = {{.skills = {{270, {50, 0}}}}}, .up = {{}, {}}, .rolls = {51}},
       .play = playTurn,
       .events = "5; 11 d1>u1; 5",
       .cards = "100/1000 : 100/900, 100/1000",
       .rolls = 1},
      {.what = "no attack at all when the condition fails",
       .setup = {.down = {{.skills = {{.type = 270, .values = {50, 0}, .condition = "a9"}}}},
                 .up = {{}}},
       .play = playTurn,
       .events = "5; 5",
       .cards = "100/1000 : 100/1000"},
      {.what = "nobody opposite: the player, whatever the roll",
       .setup = {.down = {{.attack = 0}, {.skills = {{270, {100, 1}}}}}, .up = {{}}},
       .play = playTurn,
       .events = "5; 11 d1>u1; 0 d2; 5",
       .cards = "0/1000, 100/1000 : 100/1000",
       .rolls = 1},
      {.what = "one card dodges, the other is hit: one rise of attack",
       .setup = {.down = {{.skills = {{270, {100, 0}}, {252, {10}}}}},
                 .up = {{.skills = {{203, {100}}}}, {}}},
       .play = cast,
       .events = "47 d1>u1=1; 47 d1>u2; 48>d1",
       .cards = "110/1000 : 100/1000, 100/900",
       .rolls = 2},
      {.what = "a card that hits nobody gains nothing",
       .setup = {.down = {{.skills = {{270, {100, 0}}, {252, {10}}}}},
                 .up = {{.skills = {{203, {100}}}}}},
       .play = cast,
       .events = "47 d1>u1=1; 47 d1",
       .cards = "100/1000 : 100/1000",
       .rolls = 2},
  });
}

}  // namespace
}  // namespace kelvara
