#include "tests/battle/BattleCases.h"

namespace kelvara {
namespace {

void conjureThreeEnemies(TestBattle& battle) {
  for (int i = 0; i < 3; ++i)
    battle->getPlayerUp()->conjureCard(makeCard(50, 1, 1), &battle.up(), false);
}

TEST(GiftSkills, ChangeTheValuesOfTheirTargets) {
  check({
      {.what = "healing by percentage has a cap",
       .setup = {.down = {{.skills = {{61, {30, 2, 100, 1, 100, 0}}}}, {}}, .up = {{}}},
       .events = "26 d1>d1",
       .changes = "d1 hp 600",
       .rolls = 2,
       .prepare = [](TestBattle& battle) { battle.down().receiveDamage(500); }},
      {.what = "a die raises the attack",
       .setup = {.down = {{.skills = {{75, {100, 10, 1}}}}, {}}, .up = {{}}, .rolls = {100, 1, 47}},
       .events = "551 d1>d2=6; 48 d1>d2",
       .changes = "d2 attack 160",
       .rolls = 3},
      {.what = "a lucky caster never throws the lowest numbers",
       .setup = {.down = {{.skills = {{76, {100, 10, 1}}}}}, .up = {{}}, .rolls = {100, 48}},
       .events = "550 d1>u1=4; 24 d1>u1",
       .changes = "u1 attack 60",
       .rolls = 2,
       .prepare = [](TestBattle& battle) { battle.down().luck = 3; }},
      {.what = "unity counts dead and undrawn cards, and hides its name when it raises HP",
       .setup = {.down = {{.skills = {{.type = 79,
                                       .values = {10, 1, 1, 0, 0, 0},
                                       .nameEffect = "Unity"}}},
                          {}},
                 .up = {{}},
                 .downDeck = {{}, {}}},
       .events = "43>d1",
       .changes = "d1 hp 1300 max 1300",
       .prepare = [](TestBattle& battle) { battle.down(1).receiveDamageExecute(); }},
      {.what = "a shield grows with the caster's HP",
       .setup = {.down = {{.skills = {{80, {100, 50, 1, 1, 10}}}}, {.hp = 10}}, .up = {{}}},
       .events = "68 d1>d2",
       .changes = "d2 shield 150",
       .rolls = 1},
      {.what = "HP rises if the enemies are few, but mode 2 shows the effect for attack",
       .setup = {.down = {{.skills = {{84, {1, 50, 0, 5, 2, 0, 0}}}}, {}}, .up = {{}}},
       .events = "48>d1",
       .changes = "d1 hp 1050 max 1050"},
      {.what = "HP doesn't rise if there are too many enemies",
       .setup = {.down = {{.skills = {{84, {1, 50, 0, 5, 1, 0, 0}}}}}, .up = {{}, {}}}},
      {.what = "a drained card gives no more attack than it had",
       .setup = {.down = {{.skills = {{85, {100, 70, 2, 0, 50, 0}}}}}, .up = {{.attack = 30}, {}}},
       .events = "31 d1>u1,u2; 48>d1",
       .changes = "d1 attack 180, u1 attack 0, u2 attack 50",
       .rolls = 1},
      {.what = "a sacrifice gives more than it costs, up to a cap",
       .setup = {.down = {{.hp = 500, .skills = {{93, {150, 20, 1, 0, 1, 120, 1}}}},
                          {},
                          {.attack = 200}},
                 .up = {{}}},
       .events = "72>d1; 73 d1>d3",
       .changes = "d1 hp 400, d3 attack 320"},
      {.what = "a sacrifice costs HP even if no other card can gain from it",
       .setup = {.down = {{.skills = {{93, {150, 600, 0, 0, 1, 120, 2}}}}}, .up = {{}}},
       .events = "72>d1; 73 d1",
       .changes = "d1 hp 400"},
      {.what = "attack rises per conjured enemy, times the stars of cards that meet the condition",
       .setup = {.down = {{.skills = {{.type = 103,
                                       .values = {30, 2, 0, 3, 0},
                                       .condition = "b2",
                                       .conditionStar = true}},
                           .stars = 2},
                          {}},
                 .up = {{}},
                 .cards = {{50, {}}}},
       .events = "300 d1>d2; 48>d1",
       .changes = "d1 attack 370",
       .rolls = 3,
       .prepare = conjureThreeEnemies},
  });
}

}  // namespace
}  // namespace kelvara
