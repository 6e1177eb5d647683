#include "tests/battle/BattleFixture.h"

namespace kelvara {
namespace {

TEST(ExampleSkills, MagicHitsTheCardOpposite) {
  TestBattle battle({.down = {{.attack = 15, .skills = {{1, {10, 50, 0, 100}}}}},
                     .up = {{.hp = 100}},
                     .rolls = {100}});
  battle.cast(battle.down());
  EXPECT_EQ(battle.events(), "16 d1>u1");
  EXPECT_EQ(battle.up().getHP(), 83);
  EXPECT_EQ(battle->getRollsDrawn(), 1);
}

TEST(ExampleSkills, AfflictionsAreShownUpToType13) {
  TestBattle battle(
      {.down = {{.skills = {{.type = 17, .values = {5, 1, 1, 1, 0, 0, 100}, .nameEffect = "Daze"},
                            {17, {14, 1, 1, 1, 0, 0, 100}}}}},
       .up = {{}}});
  battle.cast(battle.down(), 0);
  EXPECT_EQ(battle.events(), "136>d1=10010; 19>u1");
  battle.cast(battle.down(), 1);
  EXPECT_EQ(battle.events(), "");
  EXPECT_EQ(battle.up().getAffliction(affliction::Stun), 1);
  EXPECT_EQ(battle.up().getAffliction(affliction::NoAttack2), 1);
}

TEST(ExampleSkills, GuardsChangeAHitThatIsTakenInALaterStep) {
  TestBattle battle(
      {.down = {{.attack = 7}}, .up = {{.skills = {{200, {30, 50}}}}}, .rolls = {50, 51}});
  battle.attack(battle.down(), battle.up());
  EXPECT_EQ(battle.events(), "11 d1>u1; 28 u1>u1; 12>u1");
  EXPECT_EQ(battle.up().getHP(), 996);
  battle.attack(battle.down(), battle.up());
  EXPECT_EQ(battle.events(), "11 d1>u1");
  EXPECT_EQ(battle.up().getHP(), 989);
}

TEST(ExampleSkills, RevengeStrikesTheAttackerEvenFromBehindAShield) {
  TestBattle battle({.down = {{}}, .up = {{.attack = 230, .skills = {{204, {100, 50, 2}}}}}});
  battle.up().setShield(500);
  battle.attack(battle.down(), battle.up());
  EXPECT_EQ(battle.events(), "11 d1>u1; 11 u1>d1");
  EXPECT_EQ(battle.down().getHP(), 885);
}

TEST(ExampleSkills, AurasTakeBackMoreThanTheirCapGave) {
  TestBattle battle({.down = {{.skills = {{300, {30, 1, 0, 50}}}}, {.attack = 200}}, .up = {{}}});
  EXPECT_EQ(battle.events(), "23>d1,d2");
  EXPECT_EQ(battle.down(1).getAttack(), 250);
  battle.down(0).receiveDamageExecute();
  battle.settle();
  EXPECT_EQ(battle.events(), "13>d2; 14 d1");
  EXPECT_EQ(battle.down(1).getAttack(), 190);
}

TEST(ExampleSkills, AFakeDeathLeavesTheCardAliveForTheTurn) {
  TestBattle battle({.down = {{.skills = {{338, {300}}}}}, .up = {{}}});
  BattleCard& card = battle.down();
  EXPECT_EQ(card.receiveDamage(5000), 1000);
  EXPECT_EQ(card.getHP(), 1);
  battle.settle();
  EXPECT_EQ(battle.events(), "26>d1");
  EXPECT_EQ(card.getHP(), 300);
  card.receiveDamage(5000);
  EXPECT_EQ(card.getHP(), 1);
  battle->getPlayerDown()->checkCardOnField();
  card.receiveDamage(5000);
  EXPECT_EQ(card.getState(), BattleCard::Dead);
}

TEST(ExampleSkills, ConjuredCardsAreLimitedForEachCaster) {
  TestBattle battle({.down = {{.skills = {{94, {100, 50, 1, 0, 32, 0}}}}},
                     .up = {{}},
                     .cards = {{50, {.attack = 9}}}});
  battle.cast(battle.down());
  EXPECT_EQ(battle.events(), "1000 d1>d50,d50");
  battle.cast(battle.down());
  EXPECT_EQ(battle.events(), "1000 d1>d50");
  battle.cast(battle.down());
  EXPECT_EQ(battle.events(), "");
  EXPECT_EQ(battle->getPlayerDown()->fieldCards.size(), 4);
}

}  // namespace
}  // namespace kelvara
