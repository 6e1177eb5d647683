#include "tests/battle/BattleCases.h"

namespace kelvara {
namespace {

TEST(RepeatSkills, ChangeWaitsAndCopy) {
  const auto draw = [](TestBattle& battle) {
    battle->getPlayerDown()->drawCardFromDeck();
    battle->getPlayerUp()->drawCardFromDeck();
  };
  check({
      {.what = "a card with no wait left is summoned at once",
       .setup = {.down = {{.skills = {{62, {100, 5, 0}}}}}, .up = {{}}, .downDeck = {{.wait = 3}}},
       .events = "55 d1>d11; 12 d1>d11; 14 d11>d11",
       .changes = "d11 attack 100 hp 1000 max 1000",
       .rolls = 1,
       .prepare = draw},
      {.what = "an enemy card waits longer",
       .setup = {.down = {{.skills = {{63, {100, 2, 2}}}}}, .up = {{}}, .upDeck = {{.wait = 3}}},
       .events = "55 d1>u11; 12 d1>u11",
       .changes = "u11 wait 5",
       .rolls = 2,
       .prepare = draw},
      {.what = "a copied attack is at most five times the caster's own",
       .setup = {.down = {{.skills = {{64, {100, 0}}}}}, .up = {{.attack = 900, .hp = 2000}}},
       .events = "62>d1; 13>d1",
       .changes = "d1 attack 500",
       .rolls = 1},
      {.what = "of attack and HP, only what is higher than the caster's own is copied",
       .setup =
           {.down = {{.attack = 200, .skills = {{64, {100, 2, 3, 2}}}}, {.hp = 1200}, {.hp = 3500}},
            .up = {{}}},
       .events = "62>d1; 13>d1",
       .changes = "d1 hp 3000 max 3000",
       .rolls = 1},
      {.what = "a copied skill has no cool-down; skills that copy or hide aren't copied",
       .setup = {.down = {{.skills = {{65, {100, 1, 0}}}}},
                 .up = {{.skills = {{65, {100, 0, 0}}, {77, {100, 1, 0}}}},
                        {.skills = {{1, {50, 0, 0, 250}}}}}},
       .events = "60>d1; 16 d1>u1",
       .changes = "u1 hp 950",
       .rolls = 4},
  });
}

TEST(RepeatSkills, TheSecondPassBeginsWithTheSecondSkill) {
  const auto strike = [](int32_t effect) {
    return TestSkill{.type = 1, .values = {1, 0, 0, 100}, .effect = effect};
  };
  const TestSkill again{.type = 101, .values = {100}, .nameEffect = "Again"};
  check({
      {.what = "a repeating skill in the middle of the others",
       .setup = {.down = {{.attack = 0, .skills = {strike(901), strike(902), again, strike(903)}}},
                 .up = {{}}},
       .play = playTurn,
       .events = "5; 901 d1>u1; 902 d1>u1; 136>d1=10012; 902 d1>u1; 903 d1>u1; 11 d1>u1; 5",
       .changes = "u1 hp 996",
       .rolls = 5},
      {.what = "a repeating skill that comes first works only every other turn",
       .setup = {.down = {{.attack = 0, .skills = {again, strike(901)}}}, .up = {{.attack = 0}}},
       .play = [](TestBattle& battle) { battle.playTo(4); },
       .events = "5; 136>d1=10010; 901 d1>u1; 11 d1>u1; 5; 11 u1>d1; 5; 901 d1>u1; 11 d1>u1; 5",
       .changes = "u1 hp 998",
       .rolls = 3},
  });
}

}  // namespace
}  // namespace kelvara
