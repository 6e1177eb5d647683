#include <gmock/gmock.h>

#include "battle/BattlePlayer.h"
#include "tests/battle/BattleFixture.h"

namespace kelvara {
namespace {

std::string idsOf(const CardList& cards) {
  std::string ids;
  for (const BattleCard* card : cards) ids += (ids.empty() ? "" : " ") + std::to_string(card->id);
  return ids;
}

TEST(BattlePlayer, HandAndFieldHoldFiveCards) {
  const TestCard slow{.wait = 9}, quick{.wait = 1};
  TestBattle battle(
      {.down = {{}, {}, {}, {}}, .downDeck = {slow, quick, quick, slow, slow, slow, slow}});
  BattlePlayer& side = *battle->getPlayerDown();
  for (int draws = 0; draws < 6; ++draws) side.drawCardFromDeck();
  EXPECT_EQ(idsOf(side.handCards), "11 12 13 14 15");
  EXPECT_EQ(side.handCards[0]->wait, 4);  // the draw that brought no card counts too

  battle.down(1).receiveDamageExecute();
  side.reviveCard(&battle.down(1));
  EXPECT_EQ(idsOf(side.deckCards), "2 16 17");

  side.specialSummonCard(side.handCards[3]);  // into the gap
  side.summonCard();
  EXPECT_EQ(idsOf(side.fieldCards), "1 14 3 4 12");
  EXPECT_EQ(idsOf(side.handCards), "11 13 15");
}

TEST(BattlePlayer, ExtraSkillsJoinThoseOfEveryCard) {
  TestBattle battle({.up = {{.attack = 0}},
                     .skills = {{7, {1, {10, 0, 0, 100}}}},
                     .cards = {{50, {}}, {51, {.skills = {{1, {20, 0, 0, 100}}}}}}});
  battle->getPlayerDown()->initCards({makeCard(50, 1, 1), makeCard(51, 1, 1)}, {7, 404});
  const CardList& deck = battle->getPlayerDown()->deckCards;
  EXPECT_EQ(deck[0]->getSkills().size(), 1) << "there is no skill 404";
  EXPECT_EQ(deck[1]->getSkills().size(), 2);
  battle.playTo(4);
  EXPECT_THAT(battle.events(), testing::HasSubstr("16 d50>u1; 11 d50>u1"));
}

TEST(BattlePlayer, EveryLivingCardHasItsTurnWhateverHappensBesideIt) {
  const TestCard weak{.hp = 1}, wall{.attack = 0}, spiked{.skills = {{204, {100, 100, 2}}}};
  const TestSkill eatFirst{96, {100, 0, 2, 1, 0, 1}}, conjure{94, {100, 50, 1, 0, 11, 0}};
  const std::pair<TestSetup, const char*> cases[] = {
      {{.down = {weak, {}}, .up = {spiked, wall}}, "5; 11 d1>u1; 11 u1>d1; 14 d1; 11 d2>u2; 5"},
      {{.down = {{.attack = 101}, {.skills = {eatFirst}}, {}}, .up = {wall}},
       "5; 11 d1>u1; 42 d2>d1; 14 d1; 0 d2; 0 d3; 5"},
      // A card that is conjured behind the acting one still acts, one before it doesn't.
      {{.down = {{.skills = {conjure}}}, .up = {wall}, .cards = {{50, {}}}},
       "5; 1000 d1>d50; 11 d1>u1; 0 d50; 5"},
      {{.down = {{.attack = 101}, {.skills = {eatFirst, conjure}}},
        .up = {wall},
        .cards = {{50, {}}}},
       "5; 11 d1>u1; 42 d2>d1; 14 d1; 1000 d2>d50; 0 d2; 5"},
  };
  for (const auto& [setup, events] : cases) {
    TestBattle battle(setup);
    battle.playTo(2);
    EXPECT_EQ(battle.events(), events);
  }
}

TEST(BattlePlayer, TellsWhoseTurnItIsAndBeginsAgain) {
  TestBattle battle({.down = {{}, {}}, .up = {{}}});
  BattlePlayer& side = *battle->getPlayerDown();
  EXPECT_EQ(side.getCurrentCardInBattle(), nullptr);
  for (int steps = 0; steps < 9 && side.getCurrentCardInBattle() != &battle.down(1); ++steps)
    side.execCardBattlePhase();
  EXPECT_EQ(side.getCurrentCardInBattle(), &battle.down(1));
  side.resetCardBattlePhase();
  side.execCardBattlePhase();
  EXPECT_EQ(side.getCurrentCardInBattle(), &battle.down(0));
}

TEST(BattlePlayer, OffersACardToTheAurasOfOneKind) {
  TestBattle battle({.down = {{.skills = {{300, {10, 0, 0}}, {301, {20, 0, 0}}}}, {}}, .up = {{}}});
  BattleCard& card = battle.down(1);
  const auto values = [&] { return std::pair(card.getAttack(), card.getMaxHP()); };
  EXPECT_EQ(values(), std::pair(110, 1020));
  battle->getPlayerDown()->checkAuraAttack(&card);
  EXPECT_EQ(values(), std::pair(120, 1020));
  battle->getPlayerDown()->checkAuraHp(&card);
  EXPECT_EQ(values(), std::pair(120, 1040));
}

TEST(BattlePlayer, OnlyTheStrongestChangeOfTheDamageRateCountsEachWay) {
  TestBattle battle({});
  BattlePlayer& side = *battle->getPlayerDown();
  for (int32_t change : {20, 50, -30, -10}) side.changePlayerDamageRate(change, true);
  EXPECT_EQ(side.playerReceiveDamage(1000), 1200);
  side.changePlayerDamageRate(50, false);
  EXPECT_EQ(side.playerReceiveDamage(5), 4);
  EXPECT_EQ(side.playerReceiveDamage(-10), -9);
  EXPECT_EQ(side.playerReceiveDamage(100'000), 8796);  // what was left
  EXPECT_TRUE(battle->isBattleEnd());
}

TEST(BattlePlayer, ChoosersTakeTheirRolls) {
  struct Case {
    const char* what;
    std::function<CardList(BattlePlayer&, BattleCard*)> choose;
    int32_t rolls;
    const char* chosen;  // ids
  };
  const Case cases[] = {
      {"two random cards, in field order",
       [](auto& side, auto*) { return side.chooseCardsInField(2, nullptr); }, 2, "1 2"},
      {"the whole field", [](auto& side, auto*) { return side.chooseCardsInField(3, nullptr); }, 0,
       "1 2 3"},
      {"all but one", [](auto& side, auto* card) { return side.chooseCardsInField(3, card); }, 2,
       "2 3"},
      {"a single candidate",
       [](auto& side, auto*) { return side.chooseCardsHpNotFull(5, nullptr); }, 1, "2"},
      {"no afflicted card", [](auto& side, auto*) { return side.chooseCardsAfflicted(5); }, 0, ""},
      {"one card on the field", [](auto& side, auto*) { return side.chooseOneCardInField(); }, 1,
       "2"},
      {"one card from an empty hand", [](auto& side, auto*) { return side.chooseOneCardInHand(); },
       1, ""},
      {"one card from an empty tomb", [](auto& side, auto*) { return side.chooseOneCardInDied(); },
       0, ""},
      {"one of two neighbours", [](auto& side, auto*) { return side.chooseOneNeighborCard(1); }, 1,
       "1"},
      {"the only neighbour", [](auto& side, auto*) { return side.chooseOneNeighborCard(0); }, 0,
       "2"},
      {"the card opposite and its neighbours",
       [](auto&, auto* card) {
         return card->owner->getEnemyPlayer()->chooseOppositeOrRandomCards(3, 0, card);
       },
       0, "101 102"},
      {"the longer row",
       [](auto& side, auto* card) { return side.chooseCardsMoreContinuousSideInFiled(card); }, 0,
       "1 2 3"},
  };
  for (const Case& one : cases) {
    TestBattle battle({.down = {{}, {}, {}}, .up = {{}, {}}, .rolls = {7, 4}});
    battle.down(1).receiveDamage(1);
    EXPECT_EQ(idsOf(one.choose(*battle->getPlayerDown(), &battle.down())), one.chosen) << one.what;
    EXPECT_EQ(battle->getRollsDrawn(), one.rolls) << one.what;
  }
}

TEST(BattlePlayer, KnowsItsOwnCardsWhereverTheyAre) {
  TestBattle battle({.down = {{}, {.country = 2}}, .downDeck = {{.country = 2}, {}}});
  const BattlePlayer& side = *battle->getPlayerDown();
  battle.down(1).receiveDamageExecute();
  EXPECT_EQ(idsOf(side.getAllCardsLived()), "11 12 1");
  EXPECT_EQ(idsOf(side.getAllCards(2)), "11 2");
}

TEST(BattlePlayer, ACorruptRollStillPicksACard) {
  TestBattle battle({.down = {{}, {}, {}}, .rolls = {-128, -1}});
  EXPECT_EQ(idsOf(battle->getPlayerDown()->chooseCardsInField(2, nullptr)), "2 3");
}

}  // namespace
}  // namespace kelvara
