#include "tests/battle/BattleCases.h"

namespace kelvara {
namespace {

void fire(TestBattle& battle) { battle->getPlayerDown()->strategy->exec(); }

TEST(Strategies, Cases) {
  checkPassives({
      {.what = "each enemy card takes its own roll for the affliction",
       .setup = {.down = {{}},
                 .up = {{}, {}, {}},
                 .rolls = {50, 51, 1},
                 .downStrategy = {.type = 17, .value = 50, .rarity = 2}},
       .play = fire,
       .events = "4; 52>u1,u2,u3",
       .changes = "u1 wound 80, u3 wound 80",
       .rolls = 3},
      {.what = "less attack, but not behind a ward",
       .setup = {.down = {{}},
                 .up = {{}, {.skills = {{230}}}},
                 .downStrategy = {.type = 5, .value = 120, .rarity = 3}},
       .play = fire,
       .events = "24>u1,u2; 33 u2>u2",
       .changes = "u1 bonus -100"},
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
       .changes = "d3 poison 7",
       .rolls = 4},
      {.what = "death to the weak, unless a ward saves them",
       .setup = {.down = {{}},
                 .up = {{.hp = 300}, {.hp = 301}, {.hp = 200, .skills = {{230}}}},
                 .downStrategy = {.type = 13, .value = 300}},
       .play = fire,
       .events = "8; 42>u1,u3; 33 u3>u3; 14 u1",
       .changes = "u1 dead"},
      {.what = "nobody to poison",
       .setup = {.down = {{}}, .downStrategy = {.type = 12, .value = 5}},
       .play = fire,
       .events = "8"},
      {.what = "the slowest card in the hand enters the field at once",
       .setup = {.downDeck = {{.wait = 9}}, .downStrategy = {.type = 11}},
       .play =
           [](TestBattle& battle) {
             fire(battle);  // with an empty hand
             battle.playTo(1);
             fire(battle);
           },
       .events = "8; 5; 8; 14 d11",
       .changes = "d11 attack 100 hp 1000 max 1000"},
      {.what = "every card is lent a skill with the strategy's strength",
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
       .changes = "d1 attack 150, u1 hp 900"},
      {.what = "protecting the player twice with the same strength adds nothing",
       .setup = {.down = {{}}, .up = {{}}, .downStrategy = {.type = 7, .value = 30}},
       .play =
           [](TestBattle& battle) {
             fire(battle);
             fire(battle);
             battle->getPlayerDown()->playerReceiveDamage(100);
           },
       .events = "8; 8",
       .changes = "d hp 9930"},
  });
}

}  // namespace
}  // namespace kelvara
