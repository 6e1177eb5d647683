#include "tests/battle/BattleCases.h"

namespace kelvara {
namespace {

void kill(TestBattle& battle) { battle.down().receiveDamage(5000); }
void killEnemy(TestBattle& battle) { battle.up().receiveDamage(5000); }

TEST(DeathPassives, AnswerDeaths) {
  const TestSkill strike{1, {10, 0, 1, 150}};  // any one enemy
  checkPassives({
      {"the card opposite the dead one is struck",
       {.down = {{}, {.skills = {{337, {30, 1, 0}}}}}, .up = {{}, {}}},
       [](auto& battle) { battle.down(1).receiveDamage(5000); },
       "54 d2>u2; 14 d2",
       "d2 dead, u2 hp 970"},
      {"a dying card strikes nobody if no card stands opposite",
       {.down = {{}, {.skills = {{337, {30, 1, 0}}}}}, .up = {{}}},
       [](auto& battle) { battle.down(1).receiveDamage(5000); },
       "14 d2",
       "d2 dead"},
      {"a dying card has a chance to strike a random enemy",
       {.down = {{.skills = {{337, {30, 1, 1, 50}}}}}, .up = {{}, {}}, .rolls = {50, 3}},
       kill,
       "54 d1>u2; 14 d1",
       "d1 dead, u2 hp 970",
       2},
      {"a fake death strikes nobody and heals fully",
       {.down = {{.skills = {{337, {30, 1, 0}}, {338}}}}, .up = {{}}},
       kill},
      {"no-passive makes every death real",
       {.down = {{.skills = {{338}}}}, .up = {{}}},
       [](auto& battle) {
         kill(battle);
         battle.down().receiveAffliction(affliction::NoPassive, 1);
         kill(battle);
       },
       "14 d1",
       "d1 dead"},
      {"a skill is cast from the grave",
       {.down = {{.skills = {{.type = 346, .values = {50, 500}, .nameEffect = "Last word"}}}},
        .up = {{}},
        .rolls = {50},
        .skills = {{500, strike}}},
       kill,
       "136>d1=10010; 16 d1>u1; 14 d1",
       "d1 dead, u1 hp 990",
       1},
      {"an enemy's death gives attack, for good or for the turn, or HP",
       {.down = {{.attack = 250,
                  .skills = {{341, {10, 1, 0}}, {341, {7, 0, 2}}, {341, {5, 1, 1}}}}},
        .up = {{}, {}}},
       killEnemy,
       "14 u1; 70 d1>d1; 70 d1>d1; 70 d1>d1",
       "d1 attack 275 bonus 7 hp 1050 max 1050, u1 dead"},
      {"a friend's death gives nothing",
       {.down = {{}, {.skills = {{341, {10, 0, 0}}}}}, .up = {{}}},
       kill,
       "14 d1",
       "d1 dead"},
      {"a skill is cast when any card dies",
       {.down = {{}, {.skills = {{351, {100, 500}}}}}, .up = {{}, {}}, .skills = {{500, strike}}},
       [](auto& battle) {
         kill(battle);
         killEnemy(battle);
       },
       "14 d1; 16 d2>u2; 14 u1; 16 d2>u2",
       "d1 dead, u1 dead, u2 hp 980",
       2},
      {"a passive skill can't be cast when a card dies",
       {.down = {{}, {.skills = {{351, {100, 500}}}}}, .up = {{}}, .skills = {{500, {338}}}},
       [](auto& battle) {
         kill(battle);
         battle.settle();
         battle.down(1).receiveDamage(5000);
       },
       "14 d1; 14 d2",
       "d1 dead, d2 dead",
       1},
  });
}

}  // namespace
}  // namespace kelvara
