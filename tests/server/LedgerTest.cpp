#include <gtest/gtest.h>

#include "base/Files.h"
#include "config/ConfigManager.h"
#include "model/RoleChanges.h"
#include "server/Ledger.h"

namespace kelvara {
namespace {

struct Ledger : testing::Test {
  Ledger() {
    files->setResourcePath(PROJECT_DIR "/sample/data");
    world.emplace();
  }
  Installed<Files> files;
  Installed<ConfigManager> tables;
  std::optional<GameWorld> world;
};

TEST_F(Ledger, WhatIsGrantedIsWhatTheClientAdds) {
  Role client = world->role() = world->newcomer;
  GeneralRewards rewards;
  rewards.pushMoney(30);
  rewards.pushAP(500);
  rewards.pushExp(tables->getRoleExp(1)->exp + tables->getRoleExp(2)->exp + 1);
  rewards.pushCard({.id = 7}, 2);
  rewards.pushRuneInstance({5001, 3});
  const GeneralRewardsReturn gains = grant(*world, rewards);
  applyReward(client, world->base(), gains);

  EXPECT_TRUE(client == world->role());
  EXPECT_EQ(client.base.money, world->newcomer.base.money + 30);
  EXPECT_EQ(client.base.ap, world->newcomer.base.ap + 500);
  EXPECT_EQ(std::pair(client.base.level, client.base.exp), std::pair(3, 1));
  EXPECT_EQ(client.cards.size(), world->newcomer.cards.size() + 2);
  EXPECT_EQ(client.runes[5001].count, 3);
}

TEST_F(Ledger, ExperienceStopsWithTheLastLevel) {
  const RoleBase& base = (world->role() = world->newcomer).base;
  GeneralRewards plenty;
  plenty.pushExp(1'000'000);
  for (int times = 0; times < 2; ++times) grant(*world, plenty);
  EXPECT_EQ(base.level, tables->getRoleMaxLevel() - 1);
  EXPECT_EQ(base.exp, tables->getRoleExp(base.level)->exp)
      << "the experience bar stays full at the last level";
}

TEST_F(Ledger, ADeckSlotComesAtTheLevelThatTheEditorNames) {
  RoleBase& base = (world->role() = world->newcomer).base;
  while (base.deckSlots == world->newcomer.base.deckSlots) {
    GeneralRewards oneLevel;
    oneLevel.pushExp(tables->getRoleExp(base.level)->exp);
    grant(*world, oneLevel);
  }
  EXPECT_EQ(base.level, 9) << "record 8, the first with five deck slots, says what level 9 brings";
}

TEST_F(Ledger, CardsFollowTheTablesWhenTheirPlayerComesBack) {
  Role& role = world->role();
  const Card card = role.cards.at(101), gone{.uid = 900, .id = 9999, .attack = 5, .hp = 6};
  role.cards[gone.uid] = gone;
  role.rog.cards = role.expedition.woundedCards = {card};
  role.expedition.woundedCards[0].hp = 1;

  ConfigTables changed = tables->all();
  for (CardConfig& kind : changed.cards) kind.attack += 10, kind.hp += 20;
  const Installed<ConfigManager> next(changed);
  switchTo(*world, enrolPlayer(*world));
  const auto strengths = [](const Card& each) { return std::pair(each.attack, each.hp); };
  const std::pair grown(card.attack + 10, card.hp + 20);
  EXPECT_EQ(strengths(role.cards[101]), grown);
  EXPECT_EQ(strengths(role.rog.cards.at(0)), grown);
  EXPECT_EQ(strengths(role.expedition.woundedCards.at(0)), std::pair(grown.first, 1.0f));
  EXPECT_EQ(role.cards[gone.uid], gone);
}

}  // namespace
}  // namespace kelvara
