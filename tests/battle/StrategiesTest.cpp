#include "tests/battle/PassiveCases.h"

namespace kelvara {
namespace {

void fire(TestBattle& battle) { battle->getPlayerDown()->strategy->exec(); }

TEST(Strategies, Cases) {
  checkPassives({
      {.what = "an affliction for each card that the roll hits",
       .setup = {.down = {{}},
                 .up = {{}, {}, {}},
                 .rolls = {50, 51, 1},
                 .downStrategy = {.type = 17, .value = 50, .rarity = 2}},
       .play = fire,
       .events = "4; 52>u1,u2,u3",
       .cards = "100/1000 : 100/1000 6=80, 100/1000, 100/1000 6=80",
       .rolls = 3},
      {.what = "less attack, but not behind a ward",
       .setup = {.down = {{}},
                 .up = {{}, {.skills = {{230}}}},
                 .downStrategy = {.type = 5, .value = 120, .rarity = 3}},
       .play = fire,
       .events = "24>u1,u2; 33 u2>u2",
       .cards = "100/1000 : 0/1000, 100/1000"},
      {.what = "a roll to pick each afflicted card, and one to heal it",
       .setup = {.down = {{}, {}, {}},
                 .up = {{}},
                 .rolls = {2, 2, 50, 51},
                 .downStrategy = {.type = 9, .value = 50}},
       .play =
           [](TestBattle& battle) {
             battle.down(0).receiveAffliction(affliction::Poison, 7);
             battle.down(2).receiveAffliction(affliction::Poison, 7);
             fire(battle);
           },
       .events = "8; 45>d1,d3",
       .cards = "100/1000, 100/1000, 100/1000 1=7 : 100/1000",
       .rolls = 4},
      {.what = "death to the weak, unless a ward saves them",
       .setup = {.down = {{}},
                 .up = {{.hp = 300}, {.hp = 301}, {.hp = 200, .skills = {{230}}}},
                 .downStrategy = {.type = 13, .value = 300}},
       .play = fire,
       .events = "8; 42>u1,u3; 33 u3>u3; 14 u1",
       .cards = "100/1000 : dead, 100/301, 100/200"},
      {.what = "nobody to poison",
       .setup = {.down = {{}}, .downStrategy = {.type = 12, .value = 5}},
       .play = fire,
       .events = "8",
       .cards = "100/1000 : "},
      {.what = "the slowest card comes at once",
       .setup = {.downDeck = {{.wait = 9}}, .downStrategy = {.type = 11}},
       .play =
           [](TestBattle& battle) {
             fire(battle);  // with an empty hand
             battle.playTo(1);
             fire(battle);
             EXPECT_EQ(battle->getPlayerDown()->fieldCards.size(), 1);
           },
       .events = "8; 5; 8; 14 d11",
       .cards = " : "},
      {.what = "a skill with the strategy's strength for every card",
       .setup = {.down = {{}, {}},
                 .up = {{}},
                 .skills = {{700, {252, {1}}}},
                 .downStrategy = {.type = 20, .value = 50, .skillId = 700, .skillValueSlot = 0}},
       .play =
           [](TestBattle& battle) {
             fire(battle);
             hit(battle);
           },
       .events = "8; 11 d1>u1; 48>d1",
       .cards = "150/1000, 100/1000 : 100/900"},
      {.what = "of two equal walls one counts",
       .setup = {.down = {{}}, .up = {{}}, .downStrategy = {.type = 7, .value = 30}},
       .play =
           [](TestBattle& battle) {
             fire(battle);
             fire(battle);
             EXPECT_EQ(battle->getPlayerDown()->playerReceiveDamage(100), 70);
           },
       .events = "8; 8",
       .cards = "100/1000 : 100/1000"},
  });
}

}  // namespace
}  // namespace kelvara
