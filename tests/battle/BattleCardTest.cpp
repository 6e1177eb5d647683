#include "battle/VictoryCheck.h"
#include "tests/battle/BattleCases.h"

namespace kelvara {
namespace {

void hurt(TestBattle& battle) { battle.down().receiveDamage(500); }

TEST(BattleCard, DamageTakesItsPath) {
  checkPassives({
      {"guards reduce a hit one after the other, and the attacker drains half of what is left",
       {.down = {{.attack = 1000, .skills = {{250, {50, 100, 0}}}}},
        .up = {{.skills = {{206, {100, 100}}, {200, {50, 100}}, {207, {300, 100}}}}}},
       [](auto& battle) { hurt(battle), hit(battle); },
       "11 d1>u1; 28 u1>u1; 28 u1>u1; 28 u1>u1; 12>u1; 31 d1>d1",
       "d1 hp 525, u1 hp 950",
       4},
      {"a shield absorbs its part before the guards act",
       {.down = {{}}, .up = {{.skills = {{200, {50, 100}}}}}},
       [](auto& battle) { battle.up().setShield(30), hit(battle); },
       "11 d1>u1; 28 u1>u1; 12>u1",
       "u1 hp 965",
       1},
      {"no-passive disables dodges and guards",
       {.down = {{}}, .up = {{.skills = {{203, {100}}, {200, {50, 100}}}}}},
       [](auto& battle) {
         battle.up().receiveAffliction(affliction::NoPassive, 1);
         hit(battle);
       },
       "11 d1>u1",
       "u1 hp 900 no-passive 1"},
      {"absorbing and dodging each take a roll, and an absorbed hit still raises attack",
       {.down = {{.skills = {{252, {7}}}}},
        .up = {{.skills = {{330, {50, 50}}, {203, {49}}}}},
        .rolls = {50, 50}},
       hit,
       "11 d1>u1; 50>u1; 48>d1",
       "d1 attack 107",
       2},
      {"the attacker drains half of what the covering card lost",
       {.down = {{.skills = {{250, {50, 100, 0}}}}},
        .up = {{.skills = {{220, {100, 2, 50}}}}, {.hp = 2000}}},
       [](auto& battle) { hurt(battle), hit(battle); },
       "11 d1>u1; 11>u2; 31 d1>d1",
       "d1 hp 525, u2 hp 1950",
       2},
      {"magic damage is reduced by a guard, then raised by its caster, who drains half of it",
       {.down = {{.skills = {{1, {100, 0, 0, 100}}, {237, {50}}, {236, {50, 100, 0}}}}},
        .up = {{.skills = {{231, {50}}, {233, {20}}}}},
        .rolls = {100, 51, 50}},
       [](auto& battle) { hurt(battle), cast(battle); },
       "16 d1>u1; 36 u1>u1; 12>u1; 31 d1>d1",
       "d1 hp 560, u1 hp 880",
       3},
      {"no-passive disables a ward, but not a weakness to magic",
       {.down = {{.skills = {{1, {100, 0, 0, 100}}}}}, .up = {{.skills = {{230}, {235, {50}}}}}},
       [](auto& battle) {
         battle.up().receiveAffliction(affliction::NoPassive, 1);
         cast(battle);
       },
       "16 d1>u1; 12>u1",
       "u1 hp 850 no-passive 1",
       1},
      {"a percentage defence reduces percentage damage, and stops executions",
       {.down = {{.skills = {{12, {50, 0, 1, 1, 0, 0, 100}}}}}, .up = {{.skills = {{340, {300}}}}}},
       [](auto& battle) {
         cast(battle);
         EXPECT_EQ(battle.up().receiveDamageExecute(), 0);
       },
       "30 d1>u1",
       "u1 hp 850",
       1},
  });
}

TEST(BattleCard, ValuesStayInTheirBounds) {
  TestBattle battle({.down = {{}}, .up = {{}}});
  BattleCard& card = battle.down();
  card.addAttackBonusOneTurn(-500);
  EXPECT_EQ(card.getAttack(), 0);
  card.hpChangeTo(0);
  EXPECT_EQ(card.getHP(), 1);

  card.setShield(20);
  card.setShield(10);
  EXPECT_EQ(card.getShield(), 20);
  battle.playTo(1);
  card.setShield(10);
  EXPECT_EQ(card.getShield(), 10);

  card.hpMaxChange(-5000);
  EXPECT_EQ(card.getState(), BattleCard::Dead);
}

TEST(BattleCard, AfflictionsTakeTheCardsOwnTurns) {
  TestBattle battle({.down = {{}, {.attack = 0}}, .up = {{.attack = 0}, {.attack = 0}}});
  BattleCard& card = battle.down();
  battle.playTo(2);
  card.receiveAffliction(affliction::Stun, 1);
  card.receiveAffliction(affliction::Poison, 7);
  card.receiveAffliction(affliction::Bomb, 501);
  battle.events();
  battle.playTo(4);
  EXPECT_EQ(battle.events(), "11 u1>d1; 11 u2>d2; 5; 44>d1; 12>d1; 11 d2>u2; 5");
  battle.playTo(6);
  EXPECT_EQ(battle.events(), "11 u1>d1; 11 u2>d2; 5; 11 d1>u1; 44>d1; 41>d1,d2; 11 d2>u2; 5");
  EXPECT_EQ(card.getHP(), 981);
  EXPECT_EQ(battle.down(1).getHP(), 995);
}

TEST(BattleCard, AfflictionsLandByTheirRules) {
  TestBattle battle({.down = {{}, {.skills = {{340, {300}}}}, {}}});
  battle.down(2).receiveDamageExecute();
  struct Case {
    size_t card;
    affliction::Type type;
    int32_t first, second, value;
  };
  for (const auto& [card, type, first, second, value] : {
           Case{0, affliction::Fire, 5, 9, 9},
           Case{0, affliction::Poison, 9, 5, 9},
           Case{0, affliction::Bomb, 502, 903, 502},
           Case{1, affliction::Stun, 1, 1, 0},  // behind a percentage defence
           Case{1, affliction::Wound, 30, 0, 30},
           Case{2, affliction::Wound, 30, 0, 0},  // dead
           Case{2, affliction::Curse, 1, 1, 1},
       }) {
    battle.down(card).receiveAffliction(type, first);
    battle.down(card).receiveAffliction(type, second);
    EXPECT_EQ(battle.down(card).getAffliction(type), value) << card << " " << type;
  }
}

TEST(Skill, FiringCodesCountTheTurnsOfTheCard) {
  const std::pair<int32_t, const char*> cases[] = {
      {0, "......."},   {100, "xxxxxxx"}, {102, "x..x..x"},
      {200, "xxxxxxx"}, {202, "..x..x."}, {302, "..xxxxx"},
  };
  for (const auto& [code, expected] : cases) {
    TestBattle battle(
        {.down = {{.attack = 0, .skills = {{56, {1, code}}}}}, .up = {{}}, .rolls = {1}});
    std::string acted;
    for (int32_t turn = 1; turn < 14; turn += 2) {
      battle.playTo(turn);
      battle.events();
      battle.playTo(turn + 1);
      acted += battle.events().find("9 d1") == std::string::npos ? '.' : 'x';
    }
    EXPECT_EQ(acted, expected) << code;
  }
}

TEST(Skill, ConditionsCountTheOwnField) {
  struct Case {
    const char* condition;
    std::vector<TestCard> field;
    bool met;
    const char* events;
    int32_t stars;
  };
  const TestSkill wildcard{502, {0}}, joker{502, {1}};
  const Case cases[] = {
      {"b1", {{.stars = 4}}, true, "300 d1", 4},
      {"b2", {{}, {.female = true}}, false, "", 0},
      {"b2", {{}, {.skills = {wildcard}, .female = true, .stars = 2}}, true, "300 d1>d2", 3},
      {"a500,c1", {{}, {.skills = {wildcard}}}, false, "", 1},
      {"f5,d5", {{}, {.skills = {joker}}}, true, "", 1},
      {"d2", {{.country = 1}, {.skills = {{500, {1}}}, .country = 2}}, true, "300 d1>d2", 2},
      {"c1,e1", {{.rarity = 3}, {.skills = {{501, {1}}}}}, true, "300 d1>d2", 2},
      {"a2,b3", {{}, {}}, false, "", 1},
  };
  for (const Case& one : cases) {
    TestSetup setup{.down = one.field};
    setup.down[0].skills = {{.type = 56, .values = {1, 100}, .condition = one.condition}};
    TestBattle battle(setup);
    PrototypeSkill& skill = *battle.down().getSkills()[0];
    EXPECT_EQ(skill.checkSkillCondition(), one.met) << one.condition;
    EXPECT_EQ(battle.events(), one.events) << one.condition;
    EXPECT_EQ(skill.conditionStars, one.stars) << one.condition;
    EXPECT_EQ(skill.turnCounter, one.met ? 0 : PrototypeSkill::NeverActed) << one.condition;
  }
}

TEST(Skill, AConfigurationMayReplaceTheEvents) {
  const TestSkill own{.type = 56, .values = {1, 100}, .effect = 77, .activeEffect = 135};
  TestBattle battle({.down = {{.skills = {{56, {1, 100}}, own}}}});
  const PrototypeSkill &plain = *battle.down().getSkills()[0],
                       &other = *battle.down().getSkills()[1];
  EXPECT_EQ(std::pair(plain.getEffectID(1), plain.getEffectActiveID(2)), std::pair(1, 2));
  EXPECT_EQ(std::pair(other.getEffectID(1), other.getEffectActiveID(2)), std::pair(77, 135));
}

TEST(Skill, LentOnesEnd) {
  TestBattle battle(
      {.down = {{.attack = 0, .skills = {{56, {5, 100}}}}, {.attack = 0}},
       .up = {{.attack = 0}, {.attack = 0}},
       .skills = {{500, {56, {0, 100}}}, {501, {204, {0, 100, 2}}}, {6016, {234, {0}}}}});
  const BattlePlayer& enemy = *battle->getPlayerUp();
  battle.playTo(1);
  battle.down(0).addStrategySkill(500, 30, 0);
  battle.down(1).addStrategySkill(500, 1000, 0);  // comes too late for a card without skills
  battle.playTo(3);
  EXPECT_EQ(enemy.getPlayerHP(), 10000 - 5 - 30);
  battle.playTo(5);
  EXPECT_EQ(enemy.getPlayerHP(), 10000 - 5 - 30 - 5);
  battle.events();

  BattleCard &attacker = battle.down(), &target = battle.up();
  attacker.attackChangeTo(100);
  target.receiveAffliction(affliction::NormalDamage, 50);
  battle.attack(attacker, target);
  EXPECT_EQ(target.getHP(), 850);
  target.removeAffliction(affliction::NormalDamage);
  battle.attack(attacker, target);
  EXPECT_EQ(target.getHP(), 750);
  battle.events();

  target.addStrategySkill(501, 100, 0);
  attacker.doAttackCard(&target);
  target.removeStrategySkills();  // before it could strike back
  battle.settle();
  EXPECT_EQ(battle.events(), "11 d1>u1");
}

TEST(Skill, ALentOneThatIsTakenAwayMayStillBeWaiting) {
  const TestSkill revenge{204, {0, 100, 2}}, strike{.type = 56, .values = {5, 100}, .summon = true};
  TestBattle battle({.down = {{}}, .up = {{}}, .skills = {{500, revenge}, {501, strike}}});
  BattleCard& card = battle.up();
  card.addStrategySkill(500, 100, 0);
  card.addStrategySkill(501, 5, 0);
  card.onGotoField();
  battle.down().doAttackCard(&card);
  battle.down().doAttackCard(&card);
  card.removeStrategySkills();
  battle.settle();
  EXPECT_EQ(battle.events(), "11 d1>u1; 11 d1>u1; 11 u1>d1; 9 u1; 13");
}

TEST(VictoryCondition, JudgesTheLocalSide) {
  TestBattle battle({.down = {{.attack = 0, .country = 1},
                              {.attack = 0, .country = 2, .female = true},
                              {.attack = 0}},
                     .up = {{.attack = 0}, {.attack = 0}},
                     .downStrategy = {.type = 1, .cooldown = 90}});
  battle.playTo(20);
  battle.down(2).receiveDamageExecute();
  battle.up(0).receiveDamageExecute();
  battle->getPlayerDown()->playerReceiveDamage(5000);
  const auto holds = [&](int32_t type, int32_t value) {
    return checkVictoryCondition({.type = type, .value = value}, *battle.operator->());
  };
  struct Case {
    VictoryCondition::Type type;
    int32_t met, missed;
  };
  for (const auto& [type, met, missed] : {
           Case{VictoryCondition::OwnDeadAtMost, 1, 0},
           Case{VictoryCondition::OwnHpAtLeast, 50, 51},
           Case{VictoryCondition::RoundsAtMost, 10, 9},
           Case{VictoryCondition::EnemyCardDead, 101, 102},
           Case{VictoryCondition::OwnCardAlive, 1, 3},
           Case{VictoryCondition::StrategyIs, 1, 0},
           Case{VictoryCondition::WeiCards, 1, 2},
           Case{VictoryCondition::ShuCards, 1, 2},
           Case{VictoryCondition::WuCards, 1, 2},
           Case{VictoryCondition::QunCards, 0, 1},
           Case{VictoryCondition::FemaleCards, 1, 2},
           Case{VictoryCondition::CardsAtMost, 3, 2},
       }) {
    EXPECT_TRUE(holds(type, met)) << type;
    EXPECT_FALSE(holds(type, missed)) << type;
  }
  EXPECT_FALSE(holds(VictoryCondition::EnemyCardsGone, 0));
  EXPECT_FALSE(holds(VictoryCondition::EnemyPlayerDead, 0));
  battle.up(1).receiveDamageExecute();
  battle->getPlayerUp()->playerReceiveDamage(10000);
  EXPECT_TRUE(holds(VictoryCondition::EnemyCardsGone, 0));
  EXPECT_TRUE(holds(VictoryCondition::EnemyPlayerDead, 0));
  EXPECT_FALSE(holds(14, 0));
}

}  // namespace
}  // namespace kelvara
