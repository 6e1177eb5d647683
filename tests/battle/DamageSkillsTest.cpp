#include "tests/battle/BattleCases.h"

namespace kelvara {
namespace {

TEST(DamageSkills, Cases) {
  check({
      {.what = "a spell on the card opposite does nothing if there is none",
       .setup = {.down = {{.skills = {{1, {10, 50, 0, 100}}}}}, .up = {{}, {}}},
       .rolls = 1,
       .prepare = [](TestBattle& battle) { battle.up().receiveDamageExecute(); }},
      {.what = "two random cards, in field order",
       .setup = {.down = {{.skills = {{2, {10, 50, 2, 100}}}}},
                 .up = {{}, {}, {}},
                 .rolls = {100, 7, 4}},
       .events = "17 d1>u1,u2",
       .changes = "u1 hp 940, u2 hp 940",
       .rolls = 3},
      {.what = "damage to all cards: 13% of 900 attack is 116 in single precision",
       .setup = {.down = {{.attack = 900, .skills = {{6, {0, 13}}}}}, .up = {{}, {}}},
       .events = "17 d1>u1,u2",
       .changes = "u1 hp 884, u2 hp 884"},
      {.what = "divine damage by the target's HP, with a cap",
       .setup = {.down = {{.skills = {{12, {50, 1, 2, 1, 1, 300, 100}}}}}, .up = {{}, {.hp = 400}}},
       .events = "30 d1>u1,u2",
       .changes = "u1 hp 700, u2 hp 200",
       .rolls = 1},
      {.what = "divine damage by the caster's attack",
       .setup = {.down = {{.attack = 200, .skills = {{12, {50, 0, 1, 2, 0, 0, 100}}}}}, .up = {{}}},
       .events = "30 d1>u1",
       .changes = "u1 hp 900",
       .rolls = 1},
      {.what = "psychic damage ignores wards, and is higher against a card that has one",
       .setup = {.down = {{.skills = {{18, {100, 0, 50, 2, 1, 100}}}}},
                 .up = {{.skills = {{230, {100}}}}, {}}},
       .events = "74 d1>u1,u2",
       .changes = "u1 hp 850, u2 hp 900",
       .rolls = 1},
      {.what = "fire takes no roll for a card that it doesn't reach",
       .setup = {.down = {{.skills = {{3, {10, 0, 3, 50, 7, 1}}}}},
                 .up = {{}, {}, {}},
                 .rolls = {50, 51}},
       .events = "41 d1>u1,u2,u3",
       .changes = "u2 fire 7 hp 990, u3 hp 990",
       .rolls = 2,
       .prepare = [](TestBattle& battle) { battle.up(0).stealth = 1; }},
      {.what = "poison without fixed damage doesn't hurt",
       .setup = {.down = {{.skills = {{13, {0, 80, 1, 100, 7, 0}}}}}, .up = {{}}},
       .events = "44 d1>u1",
       .changes = "u1 poison 7",
       .rolls = 1},
      {.what = "terror passes on the caster's own damage, up to a cap",
       .setup = {.down = {{.skills = {{15, {150, 20, 1, 1, 0, 250}}}}}, .up = {{}}},
       .events = "13>d1; 41 d1>u1",
       .changes = "d1 hp 800, u1 hp 750"},
      {.what = "an execution finds weak cards only",
       .setup = {.down = {{.skills = {{14, {30, 1, 0}}}}}, .up = {{}, {}, {}}},
       .events = "42 d1>u2; 14 u2",
       .changes = "u2 dead",
       .rolls = 1,
       .prepare =
           [](TestBattle& battle) {
             battle.up(0).receiveDamage(699);
             battle.up(1).receiveDamage(700);
           }},
      {.what = "an execution without a weak card",
       .setup = {.down = {{.skills = {{14, {30, 1, 0}}}}}, .up = {{}}}},
  });
}

}  // namespace
}  // namespace kelvara
