#include "Samples.h"
#include "model/RoleChanges.h"

namespace kelvara {
namespace {

TEST(RoleChanges, RewardsReplaceCardsAndAddToItems) {
  Role role;
  role.base.gold = 5;
  role.cards[kCard.uid].level = 1;
  role.cardPieces[7] = {7, 5};

  RoleBase base;
  base.gold = 100;
  GeneralRewardsReturn rewards;
  rewards.gold = 95;  // the new base record holds it already
  Card card = kCard, pieces = kCard;
  card.extraFlag = 0, pieces.extraFlag = 3, ++pieces.uid;
  rewards.cards = {card, pieces}, rewards.strategies = {kStrategy};
  rewards.cardPieces = {{7, 3}, {8, 1}}, rewards.runes = {{5, 1}, {5, 1}};
  rewards.strategyPieces = {{1, 11}}, rewards.inscriptions = {{2, 12}}, rewards.skins = {{3, 13}};
  rewards.cardEvolvePills = {{4, 14}}, rewards.festivalMoney = {{0, 15}};
  applyReward(role, base, rewards);

  Role expected;
  expected.base.gold = 100;
  expected.cards[card.uid] = card, expected.guideCards = {card.id};
  expected.strategies[kStrategy.uid] = kStrategy;
  expected.cardPieces = {{7, {7, 8}}, {8, {8, 1}}}, expected.runes[5] = {5, 2};
  expected.strategyPieces[1] = {1, 11}, expected.inscriptions[2] = {2, 12};
  expected.skins[3] = {3, 13}, expected.evolvePills[4] = {4, 14};
  expected.festivalMoney[0] = {0, 15};
  EXPECT_EQ(role, expected);
}

TEST(RoleChanges, TouchOnlyWhatTheReplyNames) {
  Role role;
  role.runes[1] = {1, 2};
  role.levelProgress[3].exploreCount = 9;
  role.decks.decks[3].cards = role.decks.decks[4].cards = {12, 11, 12};
  Role expected = role;

  takeItem(role.runes, 1, 2);
  takeItem(role.runes, 2);
  expected.runes[1].count = 0;

  LevelProcess level;
  level.id = 3, level.chancesLeft = 4;
  putRecord(role.levelProgress, level);
  expected.levelProgress[3] = level;

  removeCardFromDecks(role.decks, 12, {3, 40, -1});
  expected.decks.decks[3].cards = {0, 11, 0};
  EXPECT_EQ(role, expected);
}

}  // namespace
}  // namespace kelvara
