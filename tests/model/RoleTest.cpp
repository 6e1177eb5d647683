#include "Samples.h"
#include "model/GeneralRewardsReturn.h"
#include "model/Role.h"

namespace kelvara {
namespace {

const Deck kDeck{
    .name = "red", .extraWord = 1, .strategy = 4, .strategyStartTurn = 5, .cards = {2, 0, 3}};
const std::string kDeckBytes = wire("w1 sred w3 q2 q0 q3 q4 w5");
const std::string kNoDeck = wire("w-1 s w0 q0 w0");

const BattlePlayerInfo kPlayer{.name = "Li",
                               .playerId = 6,
                               .level = 3,
                               .icon = 1,
                               .hp = 2,
                               .strategyStartTurn = 5,
                               .serverId = 7,
                               .strategy = kStrategy,
                               .cards = {kCard},
                               .tail = 8};
const std::string kPlayerBytes =
    wire("sLi w1 w2 w3") + kStrategyBytes + wire("w1") + kCardBytes + wire("w5 w6 w7 w8");

RoleBase fullBase() {
  RoleBase base;
  base.account = "a", base.playerId = 2, base.name = "b";
  base.vipLevel = 4, base.level = 5, base.headIcon = 6, base.exp = 7, base.hp = 8;
  base.deckCost = 9, base.deckSlots = 10, base.gold = 11, base.money = 12, base.honor = 13;
  base.misc1 = 14, base.apPill = 15, base.token = 16, base.extraCardBag = 17, base.ap = 18;
  base.apTime = year(19), base.apBuyTime = year(20), base.apBuyCount = 21;
  base.createTime = year(22), base.monthCardEnd = year(23), base.seasonCardEnd = year(24);
  base.miscTime1 = year(25), base.arenaRefreshTime = year(26);
  base.tutorialProgress = 27, base.totalLoginDays = 28, base.loginDays = 29, base.firstBattle = 30;
  base.botState = 31, base.misc4 = 32, base.vipRecharge = 33, base.inviteEntered = 34;
  base.moneyCardDraws = 35;
  base.pp = 36, base.ppTime = year(37), base.ppBuyTime = year(38), base.ppBuyCount = 39;
  base.ppPill = 40, base.miscText = "c", base.misc2 = 42;
  base.towerFloor = 43, base.towerTopFloor = 44, base.towerResetCount = 45;
  base.towerResetTime = year(46), base.miscTime2 = year(47);
  base.guildInstanceChances = 48, base.miscTime3 = year(49), base.guildInstanceResetCount = 50;
  base.extraDeckCount = 51, base.tiger = 52, base.jade = 53, base.dragon = 54, base.crystal = 55;
  base.hideVip = 56, base.blessValue = 57, base.miscTime4 = year(58);
  return base;
}
const std::string kBaseBytes = wire(
    "sa w2 sb w4 w5 w6 w7 w8 w9 w10 w11 w12 w13 w14 w15 w16 h17 h18 d19 d20 w21 d22 d23 d24 "
    "d25 d26 w27 w28 w29 w30 w31 w32 w33 w34 w35 w36 d37 d38 w39 w40 sc w42 w43 w44 w45 d46 "
    "d47 w48 d49 w50 w51 w52 w53 w54 w55 w56 w57 d58");

/// A player who has one of everything, and the bytes in which the server sends it.
Role fullRole(std::string& bytes) {
  Role role;
  role.base = fullBase();
  role.decks.current = 39, role.decks.defensiveDeck = role.decks.decks[39] = kDeck;
  bytes = kBaseBytes + wire("w39") + kDeckBytes;
  for (int i = 0; i < 39; ++i) bytes += kNoDeck;
  bytes += kDeckBytes;

  role.pvpEvent = {1, 2, 3, 4, {kPlayer}, {5}};
  bytes += wire("w1 w2 w3 w4 w1") + kPlayerBytes + wire("w1 w5");
  role.bossEvent = {1, 2, 3, 4, 5, 6, 7, 8};
  bytes += wire("w1 q2 w3 w4 w5 w6 w7 q8");
  role.guildBossEvent = {1, 2, 3, 4, 5, 6, 7, 8, {9, 10, 11, 12, 13, year(14)}};
  bytes += wire("w1 w2 w3 w4 w5 w6 w7 w8 w9 w10 w11 w12 w13 d14");
  role.expedition = {
      1, 2, 3, 4, 5, {kCard}, 6, {kCard}, {}, {kCard, kCard}, {{{}, kDeck, {}}}, {7, 8, 9}};
  bytes += wire("w1 w2 w3 w4 w5 w1") + kCardBytes + wire("w6 w1") + kCardBytes + wire("w0 w2") +
           kCardBytes + kCardBytes + kNoDeck + kDeckBytes + kNoDeck + wire("w7 w8 w9");
  role.smash = {1, 2, 3, 4, year(5), 6, 7, 8};
  bytes += wire("w1 w2 w3 w4 d5 w6 w7 w8");
  role.rog = {1, 2,  3,        4,  year(5), 6,        7,    8,
              9, 10, year(11), 12, {kCard}, {13, 14}, {15}, {{{}, {}, {}, {}, {}, kDeck}},
              5};
  bytes += wire("w1 w2 w3 w4 d5 w6 w7 w8 w9 w10 d11 w12 w1") + kCardBytes +
           wire("w2 w13 w14 w1 w15") + kNoDeck + kNoDeck + kNoDeck + kNoDeck + kNoDeck +
           kDeckBytes + wire("w5");
  role.activity.records = {{1, year(2)}};
  bytes += wire("w1 w1 d2");
  role.invite = {1, 2, {{{3, 4}, {5, 6}, {7, 8}, {9, 10}, {11, 12}, {13, 14}, {15, 16}}}};
  bytes += wire("w1 w2 w3 w4 w5 w6 w7 w8 w9 w10 w11 w12 w13 w14 w15 w16");
  role.entireCompete = {1, 2, 3, 4, year(5), {{kDeck, {}, {}, {}}}, {kPlayer}, 6, 7, 8};
  bytes += wire("w1 w2 w3 w4 d5") + kDeckBytes + kNoDeck + kNoDeck + kNoDeck + wire("w1") +
           kPlayerBytes + wire("w6 w7 w8");

  role.cards = {{-7, kCard}, {1, kCard}};
  bytes += wire("w2 q-7") + kCardBytes + wire("q1") + kCardBytes;
  role.strategies = {{1, kStrategy}};
  bytes += wire("w1 q1") + kStrategyBytes;
  role.strategyPieces = {{1, {1, 10}}};
  role.cardPieces = {{2, {2, 20}}};
  role.evolvePills = {{3, {3, 30}}};
  role.festivalMoney = {{4, {4, 40}}};
  role.inscriptions = {{5, {5, 50}}};
  role.runes = {{6, {6, 60}}};
  role.skins = {{7, {7, 70}}};
  bytes += wire(
      "w1 w1 w1 w10  w1 w2 w2 w20  w1 w3 w3 w30  w1 w4 w4 w40  w1 w5 w5 w50  "
      "w1 w6 w6 w60  w1 w7 w7 w70");

  role.levelProgress = {{1, {1, {2, 3, 4}, 5, 6, 7, 8, 9, year(10), 11, year(12)}}};
  bytes += wire("w1 w1 w1 h2 h3 h4 w5 w6 w7 w8 w9 d10 w11 d12");
  role.campaignProgress = {{1, {1, 2, 3, 4, year(5)}}};
  bytes += wire("w1 w1 w1 h2 h3 w4 d5");
  role.dailyEventProgress = {{1, {1, 2, 3, year(4)}}};
  bytes += wire("w1 w1 w1 w2 w3 d4");
  role.payCounts = {{"gem", 1}};
  role.guideCards = {2, 1};
  bytes += wire("w1 sgem w1 w2 w1 w2");
  role.mails = {{"hi", "there", 1, 2, 6, year(5), money(7)}};
  bytes += wire("w1 q1 w2 shi sthere d5 w6 w1 w1 w7");
  role.rewardProgress = {{1, {1, {"0,2"}, year(3)}}};
  bytes += wire("w1 w1 w1 s0,2 d3");
  role.eventRewardProgress = {{1, 2, {"5"}, year(3)}};
  bytes += wire("w1 w1 w2 s5 d3");
  role.vipLevelProgress = {{1, {1, 2, 3}}};
  bytes += wire("w1 w1 w1 w2 q3");
  role.dailyRanks = {{1, {1, 2, {3}, {kPlayer}}}};
  bytes += wire("w1 w1 w1 w2 w1 w3 w1") + kPlayerBytes;
  return role;
}

TEST(RoleWire, CardsAndDecksTravelInTheirOrder) {
  expectWire(kCard, kCardBytes);
  expectWire(kDeck, kDeckBytes);
  expectWire(kStrategy, kStrategyBytes);
  expectWire(fullBase(), kBaseBytes);
  expectWire(PlayerRankInfo{1, "Li", 2, 5, 3, 7, 4}, wire("w1 w2 w3 w4 w5 sLi w7"));
  expectWire(PlayerLevelProcess{{}, {}, {{1, {1, 2, 3, year(4)}}}},
             wire("w0 w0 w1 w1 w1 w2 w3 d4"));
  expectWire(PurchaseRecord{1, 2, "a", "b"}, wire("w1 w2 sa sb"));
  expectWire(PlayerInfoTop10{1, 2, kPlayer}, wire("w1 q2") + kPlayerBytes);
}

TEST(RoleWire, AWholePlayerTravelsInItsOrder) {
  std::string bytes;
  const Role role = fullRole(bytes);
  expectWire(role, bytes);
}

TEST(RoleWire, OddCollectionsAreReadAsTheServerMeansThem) {
  constexpr size_t kCountDigits = 8;
  std::string head = toHex(written(Role{}));
  head.resize(head.size() - 19 * kCountDigits);
  const auto noneOf = [](size_t collections) {
    return std::string(collections * kCountDigits, '0');
  };
  const std::string cards = wire("w2 q5") + kCardBytes + wire("q5") + toHex(written(Card{}));

  Role role;
  role.strategies[1] = kStrategy;
  ASSERT_TRUE(readFrom(fromHex(head + cards + wire("w-1") + noneOf(17)), role));
  EXPECT_EQ(role.cards, (std::map<int64_t, Card>{{5, kCard}}))
      << "a card is stored by the key before it, and a repeated key is ignored";
  EXPECT_TRUE(role.strategies.empty()) << "a negative count means an empty collection";
  EXPECT_FALSE(readFrom(fromHex(head + noneOf(13) + wire("w-1") + noneOf(5)), role))
      << "the count of the card guide is unsigned, so -1 is far too many";
}

TEST(RoleWire, IndexesOutOfRangeFindNothingAndTravelOn) {
  std::string bytes;
  Role sent = fullRole(bytes), role;
  sent.decks.current = 40, sent.rog.currentDeck = 6, sent.base.extraDeckCount = 37;
  ASSERT_TRUE(readFrom(written(sent), role));
  EXPECT_EQ(deckAt(role.decks.decks, role.decks.current), Deck{});
  EXPECT_EQ(role.rog.getPlayerCurrentDeck(), Deck{});
  EXPECT_EQ(deckAt(role.entireCompete.decks, 4), Deck{});
  EXPECT_EQ(deckAt(role.expedition.decks, -1), Deck{});
  EXPECT_EQ(deckAt(role.expedition.decks, 1), kDeck);
  EXPECT_EQ(role.base.deckCount(), 40);
  EXPECT_EQ(written(role), written(sent));

  role.base.extraDeckCount = -1;
  EXPECT_EQ(role.base.deckCount(), 4);
}

TEST(RoleWire, NewRecordsHaveTheSizesThatPeersExpect) {
  EXPECT_EQ(written(RoleBase{}).size(), 378u);
  EXPECT_EQ(written(DeckInfo{}).size(), 906u);
  EXPECT_EQ(written(Card{}).size(), 60u);
  EXPECT_EQ(written(Strategy{}).size(), 22u);
  EXPECT_EQ(written(LevelProcess{}).size(), 66u);
  EXPECT_EQ(written(GeneralRewardsReturn{}).size(), 116u);
  EXPECT_EQ(written(Role{}).size(), 2078u);
}

TEST(RoleWire, NewModeRecordsAreMarkedAsNotEntered) {
  EXPECT_EQ(toHex(written(PVPEventInfo{})), wire("w-1 w1 w0 w-1 w0 w0"));
  EXPECT_EQ(toHex(written(BossEventInfo{})), wire("w-1 q0 w-1 w0 w0 w0 w0 q0"));
  EXPECT_EQ(toHex(written(GuildBossEventInfo{})),
            wire("w-1 w0 w-1 w0 w0 w-1 w0 w0 w0 w0 w0 w0 w0 d0"));
  EXPECT_EQ(toHex(written(ExpeditionInfo{})), wire("w-1 w0 w0 w-1 w0 w0 w-1 w0 w0 w0") + kNoDeck +
                                                  kNoDeck + kNoDeck + wire("w-1 w-1 w-1"));
  EXPECT_EQ(toHex(written(DailyRankInfo{})), wire("w-1 w0 w0 w0"));
}

TEST(RoleWire, JsonFormsLeaveOutWhatOldReplaysLack) {
  EXPECT_EQ(createToJson(kCard),
            R"({"uid":1,"id":2,"attack":3.0,"hp":4.0,"level":5,"exp":6,"stars":7,"locked":8,)"
            R"("bless":9,"lucky":10,"evolve":14,"inscription":11,"rune":12,"skin":13})");
  Card card{.rune = 3, .skin = 4, .lucky = 5, .extraFlag = 6};
  EXPECT_TRUE(parseFromJson(card, R"({"uid":1,"id":2,"attack":3,"hp":4.5,"level":5,"exp":6,)"
                                  R"("stars":7,"locked":8,"bless":9,"evolve":14,)"
                                  R"("inscription":11})"));
  EXPECT_EQ(card.hp, 4.5f);
  EXPECT_EQ(card.lucky, 5);
  EXPECT_EQ(card.extraFlag, 6);
  EXPECT_EQ(card.rune, 0);
  EXPECT_EQ(card.skin, 0);

  Strategy strategy{.locked = 9};
  EXPECT_FALSE(parseFromJson(strategy, R"({"uid":1,"id":2,"level":3,"exp":4})"));
  EXPECT_EQ(strategy, (Strategy{1, 2, 3, 4, 9}));
}

TEST(Role, AnswersForWhatIsNotHeld) {
  Role role;
  EXPECT_EQ(role.getCard(4), Card{});
  EXPECT_TRUE(role.cards.empty());
  EXPECT_EQ(role.getPayCount("gem"), 0);
  EXPECT_EQ(role.getRewardProgress(1), nullptr);
  EXPECT_EQ(role.getCompeteInfo(1), nullptr);
  EXPECT_EQ(role.getMail(1), nullptr);
  EXPECT_EQ(PlayerLevelRank{}.getRankById(0).entryId, -1);
}

TEST(Role, FindsProgressByItsId) {
  Role role;
  role.eventRewardProgress = {{.id = 3}, {.id = 4, .value = 1}, {.id = 4, .value = 2}};
  EXPECT_EQ(role.getEventRewardProgress(4)->value, 1);
  EXPECT_EQ(role.getEventRewardProgress(5), nullptr);
  for (const int32_t times : {1, 2}) role.setVipLevelProcess({.id = 7, .times = times});
  EXPECT_EQ(role.getVipLevelProcess(7)->times, 2);
  EXPECT_EQ(role.getVipLevelProcess(1), nullptr);
}

TEST(Role, RemovesOnlyTheFirstMailOfAnId) {
  Role role;
  role.mails.resize(4);
  role.mails[1] = {.title = "first", .text = {}, .id = 5, .state = 1, .time = {}, .attachment = {}};
  role.mails[2] = {.title = "other", .text = {}, .id = 6, .state = 2, .time = {}, .attachment = {}};
  role.mails[3] = {.title = "again", .text = {}, .id = 5, .state = 1, .time = {}, .attachment = {}};
  EXPECT_EQ(role.calcMailUnreadCount(), 2);
  role.removeMail(5);
  role.removeMail(7);
  ASSERT_EQ(role.mails.size(), 3u);
  EXPECT_EQ(role.getMail(5)->title, "again");
  EXPECT_EQ(role.calcMailUnreadCount(), 1);
}

TEST(Decks, KnowWhatStandsInThem) {
  DeckInfo decks;
  decks.defensiveDeck.cards = {17};
  decks.decks[39].cards = {0, 18};
  decks.decks[39].strategy = 19;
  EXPECT_FALSE(decks.isCardInDecks(17)) << "the defensive deck isn't one of the numbered decks";
  EXPECT_TRUE(decks.isCardInDecks(18));
  EXPECT_TRUE(decks.isStrategyInDecks(19));
  EXPECT_TRUE((Deck{.name = "", .cards = {0, 0, 0}}).isEmpty());
  EXPECT_FALSE(decks.decks[39].isEmpty());

  Deck deck = kDeck;
  deck.reset();
  EXPECT_EQ(toHex(written(deck)), wire("w-1 sred w0 q0 w0"));
}

TEST(ClaimedIndexes, AreWholeNumbersInAList) {
  ClaimedIndexes claimed{"1,10"};
  EXPECT_TRUE(claimed.hasReceiveIndex(1) && claimed.hasReceiveIndex(10));
  EXPECT_FALSE(claimed.hasReceiveIndex(0));

  claimed = {};
  EXPECT_TRUE(claimed.isNeverReceive());
  for (const int32_t index : {3, 5, 3, -1}) claimed.addReceiveIndex(index);
  EXPECT_EQ(claimed.text, "3,5,-1");
  claimed.setReceiveIndex(7);
  EXPECT_EQ(claimed.text, "7");
}

}  // namespace
}  // namespace kelvara
