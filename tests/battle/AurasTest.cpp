#include "tests/battle/BattleCases.h"

namespace kelvara {
namespace {

/// The next card of the local deck enters the field.
BattleCard& join(TestBattle& battle) {
  BattlePlayer& side = *battle->getPlayerDown();
  side.drawCardFromDeck();
  BattleCard& card = *side.handCards.front();
  side.specialSummonCard(&card);
  battle.settle();
  return card;
}

void endAura(TestBattle& battle) {
  battle.down().receiveDamageExecute();
  battle.settle();
}

TEST(Auras, ComeAndGo) {
  const TestSkill strike{1, {10, 0, 0, 100}};
  checkPassives({
      {"a card that joins gains 116 attack, but loses 117 at the end, due to different rounding",
       {.down = {{.skills = {{300, {13, 1, 0}}}}}, .up = {{}}, .downDeck = {{.attack = 900}}},
       [](auto& battle) {
         const BattleCard& newcomer = join(battle);
         EXPECT_EQ(newcomer.getAttack(), 1016);
         endAura(battle);
       },
       "23>d1; 13; 23>d11; 13>d11; 14 d1",
       "d11 attack 899 hp 1000 max 1000, d1 dead"},
      {"percentages of HP count only whole hundreds, except for cards that join later",
       {.down = {{.skills = {{301, {10, 1, 0}}}}, {.hp = 1250}},
        .up = {{}},
        .downDeck = {{.hp = 1250}}},
       [](auto& battle) {
         const BattleCard& newcomer = join(battle);
         EXPECT_EQ(battle.down(1).getHP(), 1370);
         EXPECT_EQ(newcomer.getHP(), 1375);
         endAura(battle);
       },
       "43>d1,d2; 13; 43>d11; 13>d2,d11; 14 d1",
       "d11 attack 100 hp 1255 max 1255, d1 dead"},
      {"an owner that dies still loses what its aura gave it",
       {.down = {{.skills = {{301, {10, 1, -1, 30}}}}, {}}, .up = {{}}, .downDeck = {{}}},
       [](auto& battle) {
         EXPECT_EQ(join(battle).getHP(), 1000);
         EXPECT_EQ(battle.down().getMaxHP(), 1030);
         endAura(battle);
         EXPECT_EQ(battle.down().getMaxHP(), 1000);
       },
       "43>d1; 13>d1; 14 d1",
       "d11 attack 100 hp 1000 max 1000, d1 dead"},
      {"hits by the cards beside the owner also wound, until the aura ends",
       {.down = {{.skills = {{302, {500, 0, 30, 1}}}}, {}, {}},
        .up = {{}, {}, {}},
        .skills = {{500, {332, {0}}}}},
       [](auto& battle) {
         battle.attack(battle.down(1), battle.up(1));
         battle.attack(battle.down(2), battle.up(2));
         endAura(battle);
         battle.settle();
         battle.attack(battle.down(1), battle.up(0));
       },
       "11 d2>u2; 52>u2; 11 d3>u3; 14 d1; 11 d2>u1",
       "d1 dead, u1 hp 900, u2 hp 900 wound 30, u3 hp 900"},
      {"luck for men of the owner's country",
       {.down = {{.skills = {{303, {7, 0, 2}}}, .country = 2},
                 {.country = 2, .female = true},
                 {.country = 1}},
        .up = {{}},
        .downDeck = {{.country = 2}}},
       [](auto& battle) {
         EXPECT_EQ(join(battle).luck, 7);
         EXPECT_EQ(battle.down(0).luck, 7);
         EXPECT_EQ(battle.down(1).luck, 0);
         EXPECT_EQ(battle.down(2).luck, 0);
       },
       "",
       "d11 attack 100 hp 1000 max 1000"},
      {"with an invalid sex, only cards that join later are lucky",
       {.down = {{.skills = {{303, {7, 5, 0}}}}}, .up = {{}}, .downDeck = {{}}},
       [](auto& battle) {
         EXPECT_EQ(join(battle).luck, 7);
         EXPECT_EQ(battle.down().luck, 0);
       },
       "",
       "d11 attack 100 hp 1000 max 1000"},
      {"a skill is lent to all but conjured cards",
       {.down = {{.skills = {{304, {500, 2, 0}}}}, {}},
        .up = {{}, {}},
        .skills = {{500, strike}},
        .cards = {{50, {}}}},
       [](auto& battle) {
         const BattleCard* conjured =
             battle->getPlayerDown()->conjureCard(makeCard(50, 1, 1), &battle.down(), false);
         battle.cast(battle.down(1));
         EXPECT_TRUE(conjured->getSkills().empty());
         endAura(battle);
         EXPECT_TRUE(battle.down(1).getSkills().empty());
       },
       "16 d2>u2; 14 d1",
       "d1 dead, d50 attack 100 hp 1000 max 1000, u2 hp 990",
       1},
      {"only the strongest protection of the player counts",
       {.down = {{.skills = {{310, {30}}}}, {.skills = {{310, {20}}}}}, .up = {{}}},
       [](auto& battle) {
         EXPECT_EQ(battle->getPlayerDown()->playerReceiveDamage(100), 70);
         endAura(battle);
         EXPECT_EQ(battle->getPlayerDown()->playerReceiveDamage(100), 80);
       },
       "14 d1",
       "d1 dead, d hp 9850"},
      {"summon skills act twice",
       {.down = {{.skills = {{311, {100}}}}},
        .up = {{}, {}},
        .downDeck = {{.skills = {{.type = 1, .values = {10, 0, 0, 100}, .summon = true}, strike}}}},
       join,
       "16 d11>u2; 16 d11>u2",
       "d11 attack 100 hp 1000 max 1000, u2 hp 980",
       3},
      {"summon skills act only once if the aura failed to start",
       {.down = {{.skills = {{311, {50}}}}},
        .up = {{}, {}},
        .downDeck = {{.skills = {{.type = 1, .values = {10, 0, 0, 150}, .summon = true}}}},
        .rolls = {51}},
       join,
       "16 d11>u2",
       "d11 attack 100 hp 1000 max 1000, u2 hp 990",
       1},
  });
}

}  // namespace
}  // namespace kelvara
