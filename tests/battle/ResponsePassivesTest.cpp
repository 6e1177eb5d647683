#include "tests/battle/BattleCases.h"

namespace kelvara {
namespace {

int32_t hitPlayer(TestBattle& battle) { return battle->getPlayerDown()->playerReceiveDamage(100); }

TEST(ResponsePassives, AnswerBlows) {
  const TestSkill strike{1, {40, 0, 0, 150}}, stun{17, {5, 1, 1, 1, 0, 0, 150}},
      bomb{17, {2, 502, 1, 1, 0, 0, 150}};
  checkPassives({
      {"an absorbed hit heals",
       {.down = {{.attack = 301}}, .up = {{.skills = {{330, {50, 100}}}}}},
       [](auto& battle) {
         battle.up().receiveDamage(500);
         hit(battle);
       },
       "11 d1>u1; 50>u1",
       "u1 hp 650",
       1},
      {"an absorbed hit may raise attack instead of healing",
       {.down = {{}}, .up = {{.skills = {{330, {50, 60, 0, 0}}}}}, .rolls = {60}},
       hit,
       "11 d1>u1; 50>u1",
       "u1 attack 150",
       1},
      {"no roll if there is no damage to absorb",
       {.down = {{.attack = 0}}, .up = {{.skills = {{330, {50, 100}}}}}},
       hit,
       "11 d1>u1"},
      {"a skill that absorbs only women's hits takes its roll for a man's hit too",
       {.down = {{}}, .up = {{.skills = {{330, {50, 100, 0, 1}}}}}},
       hit,
       "11 d1>u1",
       "u1 hp 900",
       1},
      {"a skill that absorbs only men's magic doesn't absorb magic without a caster",
       {.down = {{.skills = {strike}}}, .up = {{.skills = {{331, {50, 100, 0, 0}}}}}},
       [](auto& battle) {
         cast(battle);
         battle.up().beginReceiveMagicDamage(nullptr, 300);
       },
       "16 d1>u1; 50>u1",
       "u1 attack 120 hp 700",
       2},
      {"hits wound and curse",
       {.down = {{.skills = {{332, {30}}, {336}}}}, .up = {{}}},
       hit,
       "11 d1>u1; 52>u1; 53>u1",
       "u1 curse 1 hp 900 wound 30"},
      {"a share of the damage heals the player",
       {.down = {{.skills = {{343, {50, 70}}}}}, .up = {{}}, .rolls = {70, 71}},
       [](auto& battle) {
         hitPlayer(battle);
         hit(battle);
         hit(battle);
       },
       "11 d1>u1; 2 d1; 11 d1>u1",
       "d hp 9950, u1 hp 800",
       2},
      {"the first card that succeeds covers its player",
       {.down = {{.skills = {{342, {50}}}},
                 {.skills = {{342, {50, 30}}}},
                 {.skills = {{342, {100}}}}},
        .up = {{}},
        .rolls = {51, 50}},
       [](auto& battle) { EXPECT_EQ(hitPlayer(battle), -1); },
       "13>d2",
       "d2 hp 930",
       2},
      {"a card with no-passive doesn't cover its player",
       {.down = {{.skills = {{342, {100}}}}}, .up = {{}}},
       [](auto& battle) {
         battle.down().receiveAffliction(affliction::NoPassive, 1);
         EXPECT_EQ(hitPlayer(battle), 100);
       },
       "",
       "d1 no-passive 1, d hp 9900"},
      {"a stun goes back to its caster",
       {.down = {{.skills = {stun}}},
        .up = {{.skills = {{.type = 345, .values = {100}, .nameEffect = "Return"}}}}},
       cast,
       "19>u1; 136>u1=11010; 37 u1>u1; 13>d1",
       "d1 stun 1",
       1},
      {"a bomb that goes back doesn't replace the one its caster has",
       {.down = {{.skills = {bomb}}}, .up = {{.skills = {{345, {100}}}}}},
       [](auto& battle) {
         battle.down().receiveAffliction(affliction::Bomb, 101);
         cast(battle);
       },
       "12>u1; 37 u1>u1; 13>d1",
       "d1 bomb 101",
       1},
      {"an affliction that comes with a hit doesn't go back",
       {.down = {{.skills = {{336}}}}, .up = {{.skills = {{345, {100}}}}}},
       hit,
       "11 d1>u1; 53>u1",
       "u1 curse 1 hp 900",
       1},
  });
}

}  // namespace
}  // namespace kelvara
