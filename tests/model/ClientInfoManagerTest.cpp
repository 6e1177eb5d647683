#include <fmt/format.h>
#include <gtest/gtest.h>

#include "ClockFixture.h"
#include "base/Host.h"
#include "base/Surroundings.h"
#include "config/CommonConfig.h"
#include "config/ConfigManager.h"
#include "config/LevelInfoManager.h"
#include "model/ClientInfoManager.h"
#include "tests/base/Channel.h"
#include "tests/config/TestFiles.h"

namespace kelvara {
namespace {

using Uids = std::set<int64_t>;
using Ids = std::set<int32_t>;

class ClientInfoTest : public ClockFixture {
 protected:
  Card& own(int64_t uid, const Card& card) {
    Card& owned = player->role.cards[uid] = card;
    owned.uid = uid;
    return owned;
  }

  Installed<CommonConfig> common;
  Installed<ClientInfoManager> player;
  Role& role = player->role;
};

TEST_F(ClientInfoTest, ServerTimeRunsWithTheDevice) {
  EXPECT_EQ(DateTime::now(), DateTime(kNow));
  ClientInfoManager::setServerTime(DateTime(kNow + 3600));
  clock->now += 100;
  EXPECT_EQ(ClientInfoManager::getServerTime(), DateTime(kNow + 3700));
  EXPECT_EQ(ClientInfoManager::getServerTime_t(), kNow + 3700);
}

TEST_F(ClientInfoTest, EnergyRegeneratesUpToTheCap) {
  ConfigTables tables;
  tables.vipLevels[0].apMax = 50;
  tables.vipLevels[0].ppMax = 10;
  const Installed<ConfigManager> config{tables};

  struct Case {
    int32_t before, secondsAgo, after, secondsAgoAfter;
  };
  for (const Case& c : {Case{10, 299, 10, 299},
                        {10, 17 * 60, 13, 2 * 60},
                        {48, 3 * 3600, 50, 0},
                        {49, 300, 50, 0},
                        {60, 9000, 60, 9000},
                        {10, -9000, 10, -9000}}) {
    SCOPED_TRACE(c.secondsAgo);
    role.base.ap = static_cast<int16_t>(c.before);
    role.base.apTime = DateTime(kNow - c.secondsAgo);
    player->updateAP();
    EXPECT_EQ(role.base.ap, c.after);
    EXPECT_EQ(role.base.apTime, DateTime(kNow - c.secondsAgoAfter));
  }
  for (const Case& c :
       {Case{0, 59 * 60, 0, 59 * 60}, {0, 3600, 1, 0}, {0, 9000, 2, 1800}, {8, 90000, 10, 0}}) {
    SCOPED_TRACE(c.secondsAgo);
    role.base.pp = c.before;
    role.base.ppTime = DateTime(kNow - c.secondsAgo);
    player->updatePP();
    EXPECT_EQ(role.base.pp, c.after);
    EXPECT_EQ(role.base.ppTime, DateTime(kNow - c.secondsAgoAfter));
  }
}

TEST_F(ClientInfoTest, RewardsReachThePlayerAndTheGuild) {
  Installed<GuildManager> guild;
  guild->members.resize(2);
  guild->members[1].roleId = 44, guild->members[1].totalContribution = 5;
  GeneralRewardsReturn rewards;
  rewards.runes = {{5, 1}}, rewards.contribute = 10;
  RoleBase base;
  base.playerId = 44;
  player->updateReward(base, rewards);
  rewards.contribute = -3;
  player->updateReward(base, rewards);

  EXPECT_EQ(role.runes[5].count, 2);
  EXPECT_EQ(guild->members[0], GuildMember{});
  EXPECT_EQ(guild->members[1].contribution, 10);
  EXPECT_EQ(guild->members[1].totalContribution, 15);
}

TEST_F(ClientInfoTest, KnowsHowMuchOfARewardIsHeld) {
  RoleBase& base = role.base;
  base.gold = 100, base.money = 101, base.token = 114, base.honor = 119, base.ap = 112;
  base.apPill = 103, base.ppPill = 113, base.tiger = 123, base.jade = 124, base.dragon = 125,
  base.crystal = 128;
  own(1, {});
  role.inscriptions[1] = {1, 115}, role.cardPieces[1] = {1, 116}, role.runes[2] = {2, 117};
  role.evolvePills[3] = {3, 118}, role.festivalMoney[4] = {4, 126}, role.skins[5] = {5, 130};

  const auto heldByType = [&](GeneralRewardInfo item) {
    std::vector<int32_t> held;
    for (item.type = -1; item.type <= 31; ++item.type)
      if (const int32_t count = player->getPlayerRewardCount(item)) held.push_back(count);
    return held;
  };
  GeneralRewardInfo item;
  EXPECT_EQ(heldByType(item), (std::vector{100, 101, 103, 113, 114, 119, 123, 124, 125, 128}));
  item.cardInstance.uid = item.inscription.id = item.cardPiece.id = 1;
  item.rune.id = 2, item.cardEvolve.type = 3, item.festivalMoney.id = 4, item.skin.id = 5;
  EXPECT_EQ(heldByType(item), (std::vector{100, 101, 103, 1, 113, 114, 115, 117, 118, 119, 123, 124,
                                           125, 126, 128, 130}));
}

TEST_F(ClientInfoTest, DeckQueriesSkipWhatIsNotOwned) {
  own(11, {.id = 1});
  own(12, {.id = 2});
  role.strategies[5].uid = 5;
  role.cards[0] = {}, role.strategies[0] = {};  // even so 0 is an empty slot
  role.decks.current = 3;
  role.decks.decks[3] = {
      .name = "", .strategy = 5, .strategyStartTurn = 6, .cards = {12, 0, 99, 11}};
  role.decks.defensiveDeck = {.name = "", .strategy = 5, .strategyStartTurn = 7, .cards = {11, 99}};

  EXPECT_EQ(player->getDeckCard(3, 3)->id, 1);
  EXPECT_EQ(player->getCurrentDeckCard(0)->id, 2);
  EXPECT_EQ(player->getCurrentDeckStrategy()->uid, 5);
  EXPECT_EQ(player->getCurrentDeckCardCount(), 4);
  EXPECT_EQ(player->getPlayerCurrentDeckInfo(), (std::vector{role.cards[12], role.cards[11]}));
  EXPECT_EQ(player->getPlayerCurrentDefDeckInfo(), (std::vector{role.cards[11]}));
  EXPECT_EQ(player->getPlayerDefStrategyInfo().uid, 5);
  EXPECT_EQ(player->getPlayerDefStrategyStartTurn(), 7);
  EXPECT_EQ(player->getPlayerCurrentStrategyStartTurn(3), 6);
  EXPECT_EQ(player->getPlayerCurrentStrategyStartTurn(40), 0);
  for (const auto& [index, slot] : {std::pair{3, 1}, {3, 2}, {3, 4}, {3, -1}, {40, 0}, {-1, 0}})
    EXPECT_EQ(player->getDeckCard(index, slot), nullptr) << index << ' ' << slot;
  EXPECT_EQ(player->getDeckCardCount(-1), 0);

  role.decks.defensiveDeck.strategy = 8;
  EXPECT_EQ(player->getPlayerDefStrategyInfo(), Strategy{});
  role.decks.current = 4'000'000'000;
  EXPECT_EQ(player->getCurrentDeckStrategy(), nullptr);
  EXPECT_EQ(player->getCurrentDeckCardCount(), 0);
  EXPECT_TRUE(player->getPlayerCurrentDeckInfo().empty());
}

TEST_F(ClientInfoTest, TutorialEndsOnce) {
  struct TutorialHost : Host {
    void logCompletedTutorialEvent(std::string_view step) override { steps += step; }
    std::string steps;
  };
  Installed<Host, TutorialHost> host;
  Installed<Surroundings, Channel> channel;
  channel->type = 10002;
  RoleBase base;
  base.tutorialProgress = 5;
  player->updatePlayerTutorialProgress(base, 103);
  for (int reply = 0; reply < 4; ++reply) player->updatePlayerTutorialProgress({}, 203);
  EXPECT_EQ(role.base.tutorialProgress, 7);
  EXPECT_TRUE(player->isTutorialFinished());
  EXPECT_EQ(host->steps, "7");
}

TEST_F(ClientInfoTest, ReportsThePlayerWithItsServer) {
  struct StoreHost : Host {
    void submitRoleData(int32_t id, std::string_view name, int32_t level, int64_t created,
                        std::string_view server, int32_t serverId) override {
      reports += fmt::format("{} {} {} {} {} {};", id, name, level, created, server, serverId);
    }
    void setAccount(std::string_view account, int32_t level, int32_t serverId) override {
      reports += fmt::format("{} {} {};", account, level, serverId);
    }
    std::string reports;
  };
  Installed<Surroundings, Channel> channel;
  Installed<Host, StoreHost> host;
  role.base.playerId = 5, role.base.name = "Li", role.base.account = "me", role.base.level = 7;
  role.base.createTime = DateTime(kNow);
  player->submitData("East", 3);
  channel->type = 62;
  player->submitData("East", 3);
  EXPECT_EQ(host->reports, "me 7 3;5 Li 7 1700000000 East 3;me 7 3;");
}

TEST_F(ClientInfoTest, BattleSettings) {
  struct Stored : Surroundings {
    int32_t lastBattleType() const override { return type; }
    void setLastBattleType(int32_t now) override { type = now; }
    int32_t type = BattleType::Arena;
  };
  Installed<Surroundings, Stored> stored;
  ClientInfoManager fresh;
  EXPECT_EQ(fresh.battle.battleType, BattleType::Arena);
  fresh.setCurrentBattleType(BattleType::Rog);
  EXPECT_EQ(stored->type, BattleType::Rog);

  std::vector<float> ratios;
  for (fresh.battle.speedSetting = 0; fresh.battle.speedSetting <= 5; ++fresh.battle.speedSetting)
    ratios.push_back(fresh.getBattleSpeedRatio());
  EXPECT_EQ(ratios, (std::vector<float>{2, 2, 5, 10, 20, 2}));
  fresh.battle.speedSetting = 4;
  EXPECT_FLOAT_EQ(fresh.battleSpeedTimeAdjust(1), 0.05f);
}

TEST_F(ClientInfoTest, TheStoryOpensLevelByLevel) {
  const TestFiles files{{{"levels", R"(<Root>
    <Story id="1" preid="-1" chance="0"/><Story id="2" preid="1" chance="1"/>
    <Story id="3" preid="1" chance="0"/><Story id="4" preid="2" chance="1"/>
    <Campaign id="70"/>
    <BattleField bfid="10"><BattleId id="1"/><BattleId id="2"/><CampaignId id="70"/></BattleField>
    <BattleField bfid="11"><BattleId id="4"/></BattleField>
    <BattleField bfid="12"/>
    </Root>)"}}};
  Installed<LevelInfoManager> levels;
  ASSERT_TRUE(levels->load("levels"));
  const auto enabled = [&] {
    std::vector<Ids> all(3);
    for (int32_t id = 0; id <= 4; ++id)
      if (player->checkLevelEnable(id)) all[0].insert(id);
    player->getEnabledBattleField(all[1]);
    player->getEnabledCampaign(all[2]);
    return all;
  };
  EXPECT_EQ(enabled(), (std::vector<Ids>{{1}, {10}, {}}));
  role.levelProgress[1].cleared = {1, 0, 0};
  role.levelProgress[2].cleared = {0, 1, 1};
  EXPECT_EQ(enabled(), (std::vector<Ids>{{1, 2}, {10}, {}}));
  role.levelProgress[2].cleared = {1, 0, 0};
  EXPECT_EQ(enabled(), (std::vector<Ids>{{1, 2, 4}, {10, 11}, {70}}));
  EXPECT_FALSE(player->checkBattleFieldEnable(nullptr));
}

TEST_F(ClientInfoTest, LimitedItemsAreOnSaleUntilTheirEnd) {
  player->shop.shopItems.resize(1);
  ShopInfo& item = player->shop.shopItems[0];
  item.startTime = DateTime(kNow), item.endTime = DateTime(kNow + 1);
  EXPECT_FALSE(player->limitShopItemInsale());
  item.limited = 1;
  EXPECT_TRUE(player->limitShopItemInsale());
  clock->now += 1;
  EXPECT_FALSE(player->limitShopItemInsale());
}

/// Card 1, which is rare and has two of three stars, and what could be done for it.
class CardNoticeTest : public ClientInfoTest {
 protected:
  static ConfigTables tables() {
    ConfigTables tables;
    for (const auto& [id, rarity] : {std::pair{1, 4}, {2, 2}, {3, 3}}) {
      CardConfig& card = tables.cards.emplace_back();
      card.id = id, card.rarity = rarity, card.maxStar = 3;
    }
    tables.cards[2].type = CardConfig::Experience;
    tables.cardExp[0].resize(30, {.exp = 1});
    tables.evolvePrices[4] = {{.gold = 0, .pillType = 2, .pillCount = 3}};
    tables.inscriptions[60].rarity = 2;
    tables.runes[70].rarity = 1;
    tables.skins[80].cardId = tables.skins[81].cardId = 1;
    tables.strategies.resize(1);
    tables.strategies[0].id = 1, tables.strategies[0].piece = 10;
    return tables;
  }

  /// A letter for each thing that can be done: grow up, bless, compose, evolve (v), enchant, skin.
  std::string notices() {
    bool flags[6] = {};
    player->checkCardNotify(&card, flags[0], flags[1], flags[2], flags[3], flags[4], flags[5]);
    std::string letters;
    for (int i = 0; i < 6; ++i)
      if (flags[i]) letters += "gbcves"[i];
    return letters;
  }

  Installed<ConfigManager> config{tables()};
  Card& card = own(100, {.id = 1, .level = 19, .stars = 2});
};

TEST_F(CardNoticeTest, MaterialIsFreeAndWorthless) {
  EXPECT_EQ(notices(), "");
  Card& other = own(101, {.id = 2, .level = 1, .stars = 1});
  EXPECT_EQ(notices(), "g");
  other.level = 2;
  EXPECT_EQ(notices(), "");
  other = {.uid = 101, .id = 3, .level = 9, .stars = 2};
  EXPECT_EQ(notices(), "g") << "an experience card can be used up at any level";
  other.locked = 1;
  EXPECT_EQ(notices(), "");
  other.locked = 0;
  role.decks.decks[39].cards = {101};
  EXPECT_EQ(notices(), "");
  role.decks.decks[39].cards = {};
  card.level = 20;
  EXPECT_EQ(notices(), "") << "the card is at its highest level";
  card.evolve = 2;
  EXPECT_EQ(notices(), "gv");
  card.level = 30;
  EXPECT_EQ(notices(), "v") << "the table of levels ends here";
}

TEST_F(CardNoticeTest, EachActionNeedsItsThing) {
  role.inscriptions[60] = {60, 0};
  role.runes[70] = {70, 1};
  role.skins[80] = {80, 1};
  role.evolvePills[2] = {2, 2};
  EXPECT_EQ(notices(), "");
  role.inscriptions[60].count = 1;
  EXPECT_EQ(notices(), "") << "the inscription is too rare for a card that never evolved";
  role.evolvePills[2].count = 3;
  EXPECT_EQ(notices(), "v");
  own(101, {.id = 1, .level = 9});
  EXPECT_EQ(notices(), "cv");

  card.stars = 3;
  EXPECT_EQ(notices(), "vs");
  card.skin = 80;
  EXPECT_EQ(notices(), "v");
  role.skins[81] = {81, 1};
  card.evolve = 6;
  role.evolvePills.clear();
  EXPECT_EQ(notices(), "bves") << "an evolution without a price is free";
  card.evolve = 7;
  EXPECT_EQ(notices(), "bes") << "the card has evolved as often as it can";
  EXPECT_TRUE(role.evolvePills.empty());
}

TEST_F(CardNoticeTest, FlagsGatherOverSeveralCards) {
  bool growup = true, bless = true, compose = true, evolve = true, enchant = true, skin = true;
  for (const Card* next : {&card, &own(101, {.id = 99}), static_cast<Card*>(nullptr)})
    player->checkCardNotify(next, growup, bless, compose, evolve, enchant, skin);
  EXPECT_TRUE(growup && bless && compose && evolve && enchant && skin);
}

TEST_F(CardNoticeTest, PiecesCountPerKind) {
  role.strategyPieces = {{1, {1, 10}}, {2, {2, 99}}};
  role.cardPieces = {{1, {1, 30}}, {2, {2, 99}}, {3, {3, 19}}, {9, {9, 99}}};
  EXPECT_EQ(player->checkCanExchangeStrategyNumber(), 1);
  EXPECT_EQ(player->checkCardPieceExchangeNum(), 1);
}

TEST_F(CardNoticeTest, CollectionsAnswerByKind) {
  card.stars = 3;
  own(101, {.id = 1, .level = 30, .evolve = 1});
  own(102, {.id = 2, .level = 29, .evolve = 1});
  Uids level{7}, stars, same, all;
  player->getMaxLevelCards(level);
  player->getMaxStarsCards(stars);
  player->getSameCards(1, same);
  player->getAllCards(all);
  EXPECT_EQ(level, (Uids{7, 101}));
  EXPECT_EQ(stars, (Uids{100}));
  EXPECT_EQ(same, (Uids{100, 101}));
  EXPECT_EQ(all, (Uids{100, 101, 102}));

  role.skins = {{80, {80, 0}}, {81, {81, 2}}, {99, {99, 1}}};
  std::vector<SkinInfo> skins;
  EXPECT_TRUE(player->getSkinByCard(1, skins));
  EXPECT_EQ(skins, (std::vector<SkinInfo>{{81, 2}}));
  EXPECT_FALSE(player->getSkinByCard(2, skins));
}

TEST_F(CardNoticeTest, CollectionsGiveCopiesOfWhatTheyHold) {
  role.strategies = {{51, {.uid = 51, .level = 5}}, {52, {.uid = 52}}};
  role.inscriptions = {{1, {1, 10}}}, role.runes = {{2, {2, 20}}}, role.skins = {{3, {3, 0}}};
  Uids strategies{7};
  player->getAllStrategies(strategies);
  EXPECT_EQ(strategies, (Uids{7, 51, 52}));

  Strategy strategy;
  InscriptionInfo inscription;
  RuneInfo rune;
  SkinInfo skin;
  EXPECT_TRUE(player->getStrategyInfo(51, strategy) && player->getInscriptionInfo(1, inscription) &&
              player->getRuneInfo(2, rune) && player->getSkinInfo(3, skin));
  EXPECT_FALSE(player->getStrategyInfo(1, strategy) || player->getInscriptionInfo(2, inscription) ||
               player->getRuneInfo(3, rune) || player->getSkinInfo(1, skin));
  EXPECT_EQ(strategy, role.strategies[51]);
  EXPECT_EQ((std::vector{inscription.count, rune.count, skin.id}), (std::vector{10, 20, 3}));
}

}  // namespace
}  // namespace kelvara
