#include "tests/battle/BattleCases.h"

namespace kelvara {
namespace {

TEST(CriticalSkills, RaiseTheAttackWhenTheirTestHolds) {
  check({
      {.what = "a bonus with less HP than the card opposite",
       .setup = {.down = {{.hp = 999, .skills = {{59, {50, 1}}}}}, .up = {{}}},
       .events = "23 d1>d1",
       .changes = "d1 bonus 50"},
      {.what = "no bonus with equal HP",
       .setup = {.down = {{.skills = {{59, {50, 0}}}}}, .up = {{}}}},
      {.what = "no bonus for a card that can't attack",
       .setup = {.down = {{.hp = 999, .skills = {{59, {50, 1}}}}}, .up = {{}}},
       .prepare = [](TestBattle& battle) { battle.down().receiveAffliction(affliction::Stun, 1); }},
      {.what = "a bonus for every full 100 HP lost",
       .setup = {.down = {{.attack = 250, .skills = {{70, {100, 5, 1}}}}}, .up = {{}}},
       .events = "23 d1>d1",
       .changes = "d1 bonus 25",
       .prepare = [](TestBattle& battle) { battle.down().receiveDamage(250); }},
      {.what = "no bonus at full HP",
       .setup = {.down = {{.skills = {{70, {1, 5, 1}}}}}, .up = {{}}}},
      {.what = "a bonus against an afflicted card",
       .setup = {.down = {{.skills = {{81, {30}}}}}, .up = {{}}},
       .events = "23 d1",
       .changes = "d1 bonus 30",
       .prepare = [](TestBattle& battle) { battle.up().receiveAffliction(affliction::Wound, 1); }},
      {.what = "more attack for good against a female card",
       .setup = {.down = {{.skills = {{92, {20, 1, 1, 0}}}}}, .up = {{.female = true}}},
       .events = "23 d1>d1",
       .changes = "d1 attack 120"},
      {.what = "a bonus with duration 2 is only shown, here against a male card",
       .setup = {.down = {{.skills = {{92, {20, 0, 1, 2}}}}}, .up = {{}}},
       .events = "23 d1>d1"},
      {.what = "a bonus against a conjured card",
       .setup = {.down = {{.skills = {{102, {20, 0, 1}}}}}, .cards = {{50, {}}}},
       .events = "23 d1>d1",
       .changes = "d1 bonus 20",
       .prepare =
           [](TestBattle& battle) {
             battle->getPlayerUp()->conjureCard(makeCard(50, 1, 1), &battle.down(), false);
           }},
  });
}

TEST(CriticalSkills, ChangeTheAttackOfTheTurn) {
  check({
      {.what = "guards don't reduce the hit of a card that ignores them",
       .setup = {.down = {{.skills = {{95, {50, 1}}}}}, .up = {{.skills = {{200, {50, 100}}}}}},
       .play = playTurn,
       .events = "5; 23 d1>d1; 11 d1>u1; 13>d1; 5",
       .changes = "u1 hp 850"},
      {.what = "a hidden card can't be hurt, and strikes harder on its next turn",
       .setup = {.down = {{.skills = {{77, {100, 50, 0}}}}}, .up = {{}}},
       .play = [](TestBattle& battle) { battle.playTo(4); },
       .events = "5; 12>d1; 5; 11 u1>d1; 5; 23 d1>d1; 11 d1>u1; 13>d1; 5",
       .changes = "u1 hp 850",
       .rolls = 1},
  });
}

}  // namespace
}  // namespace kelvara
