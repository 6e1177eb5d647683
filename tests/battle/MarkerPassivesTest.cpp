#include "tests/battle/BattleCases.h"

namespace kelvara {
namespace {

TEST(MarkerPassives, ShapeTheirCard) {
  checkPassives({
      {"markers keep a card's hits from being dodged, reduced, countered or reflected",
       {.down = {{.skills = {{334}, {349}, {350}}}},
        .up = {{.skills =
                    {{203, {100}}, {200, {30, 100}}, {204, {100, 50, 2}}, {205, {100, 50, 2}}}}}},
       hit,
       "11 d1>u1",
       "u1 hp 900"},
      {"a percentage defence reduces percentage damage, and stops executions and stuns",
       {.down = {{.hp = 3000, .skills = {{340, {1000}}}}}, .up = {{}}},
       [](auto& battle) {
         battle.down().receiveDamagePercent(50);
         battle.down().receiveDamageExecute();
         for (int32_t type : {affliction::Stun, affliction::NoPassive, affliction::Poison})
           battle.down().receiveAffliction(type, 1);
       },
       "",
       "d1 hp 2500 poison 1"},
      {"a percentage defence of 0 doesn't reduce percentage damage",
       {.down = {{.skills = {{340, {0}}}}}, .up = {{}}},
       [](auto& battle) { battle.down().receiveDamagePercent(50); },
       "",
       "d1 hp 500"},
      {"for conditions, a card may belong to several countries and to both sexes",
       {.down = {{.skills = {{.type = 1, .values = {10, 0, 0, 150}, .condition = "b2,c1,d2"}},
                  .country = 3},
                 {.skills = {{500, {1}}, {500, {3}}, {501, {0}}}, .country = 2, .female = true}},
        .up = {{}}},
       cast,
       "300 d1>d2; 16 d1>u1",
       "u1 hp 990"},
      {"a wildcard meets all conditions",
       {.down = {{.skills = {{.type = 1, .values = {10, 0, 0, 150}, .condition = "c5,e5"}}},
                 {.skills = {{502, {1}}}}},
        .up = {{}}},
       cast,
       "16 d1>u1",
       "u1 hp 990"},
      {"a rune changes attack and HP before the battle",
       {.down = {{.attack = 1000, .hp = 2000, .rune = 500}},
        .up = {{}},
        .skills = {{500, {506, {1, 15, -10}}}}},
       [](auto& battle) {
         EXPECT_EQ(battle.down().getAttack(), 1150);
         EXPECT_EQ(battle.down().getHP(), 1800);
       }},
  });
}

}  // namespace
}  // namespace kelvara
