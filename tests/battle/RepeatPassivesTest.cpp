#include "tests/battle/BattleCases.h"

namespace kelvara {
namespace {

TEST(RepeatPassives, ActAgain) {
  const TestSkill strike{1, {10, 0, 0, 150}};
  checkPassives({
      {"one successful roll gives three attacks in that turn",
       {.down = {{.skills = {{262, {30}}}}}, .up = {{.attack = 0}}, .rolls = {30, 31}},
       [](auto& battle) { battle.playTo(4); },
       "5; 11 d1>u1; 11 d1>u1; 11 d1>u1; 5; 11 u1>d1; 5; 11 d1>u1; 5",
       "u1 hp 600",
       2},
      {"no third attack if no card is left opposite",
       {.down = {{.skills = {{262, {100}}}}}, .up = {{.hp = 150}, {}}},
       playTurn,
       "5; 11 d1>u1; 11 d1>u1; 14 u1; 5",
       "u1 dead",
       1},
      {"magic skills act twice, never three times",
       {.down = {{.skills = {strike, {344, {100}}}}}, .up = {{}}},
       playTurn,
       "5; 16 d1>u1; 16 d1>u1; 11 d1>u1; 5",
       "u1 hp 880",
       1},
      {"a card that is hit casts a skill",
       {.down = {{.skills = {{.type = 347, .values = {100, 500}, .nameEffect = "Answer"}}}},
        .up = {{}},
        .skills = {{500, strike}}},
       [](auto& battle) { battle.attack(battle.up(), battle.down()); },
       "11 u1>d1; 136>d1=10010; 16 d1>u1",
       "d1 hp 900, u1 hp 990",
       1},
      {"a card that is hit by magic casts a skill",
       {.down = {{.skills = {{348, {150, 500}}}}},
        .up = {{.skills = {strike}}},
        .skills = {{500, strike}}},
       [](auto& battle) { battle.cast(battle.up()); },
       "16 u1>d1; 16 d1>u1",
       "d1 hp 990, u1 hp 990"},
  });
}

}  // namespace
}  // namespace kelvara
