#include "Samples.h"
#include "config/ConfigManager.h"
#include "config/TextStrings.h"
#include "model/GeneralRewards.h"
#include "model/GeneralRewardsReturn.h"
#include "tests/config/TestFiles.h"

namespace kelvara {
namespace {

/// One reward of every kind, by type.
GeneralRewards everyKind() {
  GeneralRewards all;
  all.pushGold(5);
  all.pushMoney(300);
  all.pushTicket(2);
  all.pushGinseng(3);
  all.pushExp(6);
  all.pushValue(RewardType::Unnamed, -1);
  all.pushCard({7, 8, 3}, 2);
  all.pushStrategy({9, 10}, 1);
  all.pushStrategyPiece({11, 12});
  all.pushCardInstance(kCard);
  all.pushStrategyInstance(kStrategy);
  all.pushPool({13, 14});
  all.pushAP(15);
  all.pushGanoderma(16);
  all.pushToken(17);
  all.pushInscriptionInstance({18, 19});
  all.pushCardPiece({20, 21});
  all.pushRuneInstance({22, 23});
  all.pushCardEvolvePill({2, 24});
  all.pushHonor(25);
  all.pushContribute(26);
  all.pushWood(27);
  all.pushStone(28);
  all.pushTiger(29);
  all.pushJade(30);
  all.pushDragon(31);
  all.pushFestivalMoney({1, 32});
  all.pushRandomBox({33, 34});
  all.pushCrystal(35);
  all.pushChestBox({36});
  all.setChestBox(37);
  all.pushSkinInstance({38, 39});
  return all;
}

TEST(GeneralRewards, EveryKindTravelsInItsForm) {
  expectWire(everyKind(), wire("w31"
                               " w0 w5 w5 w1 w300 w2 w2 w3 w3 w4 w6 w6 w5 w-1"
                               " w6 w2 w7 w8 w3 w7 w1 w9 w10 w8 w11 w12 w9") +
                              kCardBytes + wire("w10") + kStrategyBytes +
                              wire("w11 w13 w14 w12 w15 w13 w16 w14 w17"
                                   " w15 w18 w19 w16 w20 w21 w17 w22 w23 w18 w2 w24"
                                   " w19 w25 w20 w26 w21 w27 w22 w28 w23 w29 w24 w30 w25 w31"
                                   " w26 w1 w32 w27 w33 w34 w28 w35 w29 w36 w37 w30 w38 w39"));
  // Of an unknown kind, only its number is written.
  GeneralRewards unknown;
  unknown.pushValue(31, 5);
  unknown.pushValue(-1, 5);
  expectWire(unknown, wire("w2 w31 w-1"));
}

TEST(GeneralRewards, EveryKindSurvivesAsNumbers) {
  for (const GeneralRewardInfo& reward : everyKind().items) {
    int32_t type, value, valueMax, a, b, c, d;
    const bool isWhole = reward.getData(type, value, valueMax, a, b, c, d);
    GeneralRewardInfo back;
    back.chestBox.extra = 37;  // not among the numbers
    back.setData(type, value, valueMax, a, b, c, d);
    if (isWhole) {
      EXPECT_EQ(toHex(written(back)), toHex(written(reward)));
    } else {
      EXPECT_EQ(back.cardInstance.uid + back.strategyInstance.uid,
                type == RewardType::CardInstance ? kCard.uid : kStrategy.uid);
    }
  }
}

TEST(GeneralRewards, LoadFromDataFiles) {
  tinyxml2::XMLDocument document;
  document.Parse(R"(<Reward>
    <Gold value="50" value1="20"/> <GOLD value="50"/> <gold/>
    <Money value="7"/>
    <Card id="3"/> <Card level="9"/>
    <Inscription id="4" value="2" rate="50"/>
    <CardEvolvePill/>
    <Pool cardpooltype="6"/> <Pool count="2"/>
    <ChestBox type="8"/>
    <Nonsense value="1"/>
  </Reward>)");
  GeneralRewards loaded;
  loaded.load(document);

  GeneralRewards expected;
  expected.pushGold(20);
  expected.items.back().valueMax = 50;
  expected.pushGold(50);
  expected.pushGold(1);
  expected.pushMoney(7);
  expected.pushCard({3, 1, 1, 10000}, 1);
  expected.pushInscriptionInstance({4, 2});
  expected.items.back().inscription.rate = 50;
  expected.pushCardEvolvePill({0, 1});
  expected.items.back().cardEvolve.rate = 0;
  expected.pushPool({1, 6});
  expected.pushChestBox({8});
  EXPECT_EQ(loaded, expected);
}

TEST(GeneralRewards, DataFilesNameEveryKindByItsTag) {
  tinyxml2::XMLDocument document;
  document.Parse(R"(<Reward>
    <Gold value="5"/> <Money value="300"/> <Ticket value="2"/> <Ginseng value="3"/> <Exp value="6"/>
    <Card value="2" id="7" level="8" star="3"/> <Strategy id="9" level="10"/>
    <StrategyPiece id="11" count="12"/> <Pool count="13" cardpooltype="14"/> <AP value="15"/>
    <Ganoderma value="16"/> <Token value="17"/> <Inscription id="18" value="19"/>
    <CardPiece id="20" value="21"/> <Rune id="22" value="23"/> <CardEvolvePill type="2" value="24"/>
    <Honor value="25"/> <Contribute value="26"/> <GuildWood value="27"/> <GuildStone value="28"/>
    <Tiger value="29"/> <Jade value="30"/> <Dragon value="31"/> <FestivalMoney id="1" value="32"/>
    <RandomBox type="33" count="34"/> <Crystal value="35"/> <ChestBox type="36"/>
    <Skin id="38" value="39"/>
  </Reward>)");
  GeneralRewards loaded;
  loaded.load(document);
  loaded.setChestBox(37);
  EXPECT_EQ(loaded.getChestBoxType(), 36);

  GeneralRewards expected = everyKind();
  std::erase_if(expected.items, [](const GeneralRewardInfo& reward) {
    return reward.type == 5 || reward.type == 9 || reward.type == 10;  // only the server gives them
  });
  EXPECT_EQ(toHex(written(loaded)), toHex(written(expected)));
}

TEST(GeneralRewards, AddUpWithTheirLike) {
  GeneralRewards rewards;
  rewards.pushMoney(10);
  rewards.pushCard({1, 1, 1}, 1);
  rewards.pushMoney(5);
  rewards.pushCardPiece({7, 2});
  rewards.pushCardPiece({7, 3});
  rewards.pushCardPiece({8, 1});
  rewards.pushCard({1, 1, 1}, 1);
  rewards.pushPool({2, 5});
  rewards.pushGold(3);
  rewards.pushPool({4, 5});
  rewards.pushGold(4);
  rewards.reGroup();

  GeneralRewards expected;
  expected.pushMoney(15);
  expected.items.back().valueMax = 15;
  expected.pushCard({1, 1, 1}, 1);
  expected.pushCardPiece({7, 5});
  expected.pushCardPiece({8, 1});
  expected.pushCard({1, 1, 1}, 1);
  expected.pushPool({6, 5});
  expected.pushGold(7);
  EXPECT_EQ(rewards, expected);
}

TEST(GeneralRewards, TakeTheCardsToPayWith) {
  GeneralRewards cost;
  cost.pushCard({1, 1, 4}, 1);
  cost.pushGold(5);
  cost.pushCard({2, 1, 1}, 1);
  cost.pushCard({3, 1, 1}, 1);
  EXPECT_FALSE(cost.setCostCardUid({101, 102}));
  EXPECT_EQ(cost.items[0].cardInstance, (Card{.uid = 101, .id = 1, .stars = 4}));
  EXPECT_EQ(cost.items[2].type, RewardType::CardInstance);
  EXPECT_EQ(cost.items[3].type, RewardType::Card);
}

TEST(GeneralRewards, MailsStoreOneCodeAndOneNumber) {
  std::map<int32_t, int64_t> stored;
  for (const GeneralRewardInfo& reward : everyKind().items) {
    int32_t kind;
    int64_t data;
    const bool isStored = reward.getMailDBData(kind, data);
    EXPECT_EQ(kind, isStored ? reward.type : -1);
    if (isStored) stored[kind] = data;
  }
  for (int32_t never : {6, 7, 8, 11}) EXPECT_FALSE(stored.contains(never)) << never;
  EXPECT_EQ(stored.size(), 27);
  EXPECT_EQ(stored[RewardType::Money], 300);
  EXPECT_EQ(stored[RewardType::Unnamed], -1);
  EXPECT_EQ(stored[RewardType::CardInstance], kCard.uid);
  EXPECT_EQ(stored[RewardType::Inscription], 0x12'0000'0013);
  EXPECT_EQ(stored[RewardType::CardEvolvePill], 0x2'0000'0018);
  EXPECT_EQ(stored[RewardType::ChestBox], 0x24);
}

TEST(GeneralRewards, AreNamedInTheTextsOfTheGame) {
  const TestFiles files{{{"fonts/TextStrings.xml", R"(<Any>
      <strings key="GET_MONEY" string="%d rubies"/>
      <strings key="GET_CARD" string="The card %s"/>
      <strings key="GET_CARD_PIECE" string="%s x%d"/>
      <strings key="GET_INSCRIPTION" string="%s x%d"/>
      <strings key="INSCRIPTION_RANDOM_NAME" string="Any inscription"/>
      <strings key="GET_CARD_EVOLVE_PILL0" string="%d red pills"/>
      <strings key="GET_CHEST_BOX" string="%d chest"/>
      <strings key="GET_SKIN" string="Skin %s"/></Any>)"}}};
  TextStrings::init();
  ConfigTables tables;
  tables.cards.emplace_back().id = 1;
  tables.cards.back().name = "Fox";
  tables.skills[2].name = "Haste";
  tables.skins[3].name = "Snow Fox";
  const Installed<ConfigManager> config(tables);

  GeneralRewards rewards;
  rewards.pushGold(5);
  rewards.pushMoney(6);
  rewards.pushCard({1, 1, 1}, 7);
  rewards.pushCard({99, 1, 1}, 1);
  rewards.pushCardPiece({1, 8});
  rewards.pushInscriptionInstance({2, 9});
  rewards.pushInscriptionInstance({0, 10});
  rewards.pushCardEvolvePill({0, 11});
  rewards.pushCardEvolvePill({9, 11});
  rewards.pushChestBox({4});
  rewards.pushSkinInstance({3, 1});
  const std::vector<std::string> names = {
      "",       "6 rubies", "The card Fox",        "The card  ",
      "Fox x8", "Haste x9", "Any inscription x10", "11 red pills",
      "",       "1 chest",  "Skin Snow Fox"};
  EXPECT_EQ(rewards.getRewardsName(), names);
}

TEST(GeneralRewardsReturn, KnowsWhetherThereIsSomethingToShow) {
  GeneralRewardsReturn gained;
  EXPECT_EQ(written(gained).size(), 116);
  EXPECT_FALSE(gained.haveReward());
  gained.cardPieces.resize(10);
  EXPECT_FALSE(gained.haveReward());
  gained.honor = 5;
  EXPECT_TRUE(gained.haveReward());
  gained.init();
  EXPECT_FALSE(gained.haveReward());
  EXPECT_EQ(gained.cardPieces.size(), 10);
  gained.skins.resize(1);
  EXPECT_TRUE(gained.haveReward());
}

const GeneralRewardsReturn kGained{1,         2,           3,         4,         5,
                                   6,         7,           8,         9,         10,
                                   11,        12,          13,        14,        15,
                                   16,        17,          18,        19,        20,
                                   {kCard},   {kStrategy}, {{21, 1}}, {{22, 1}}, {{23, 1}, {24, 1}},
                                   {{25, 1}}, {{26, 1}},   {{27, 1}}, {{28, 1}}};

TEST(GeneralRewardsReturn, TravelsWithItsListsInAnOrderOfTheirOwn) {
  expectWire(kGained,
             wire("w1 f2 w3 w4 w5 w6 f7 w8 f9 w10 w11 w12 w13 w14 w15 w16 w17 w18 w19 w20 w1") +
                 kCardBytes + wire("w1") + kStrategyBytes +
                 wire("w1 w21 w1 w1 w22 w1 w1 w25 w1 w1 w26 w1 w2 w23 w1 w24 w1"
                      " w1 w27 w1 w1 w28 w1"));
}

TEST(GeneralRewardsReturn, AddsEveryAmountAndList) {
  GeneralRewardsReturn sum = kGained, next = kGained;
  next.goldRatio = 1.5, next.skins = {{29, 2}};
  sum.add(next);
  EXPECT_EQ(toHex(written(sum)),
            wire("w2 f1.5 w6 w8 w10 w12 f7 w16 f9 w20 w22 w24 w26 w28 w30 w32 w34 w36 w38 w40 w2") +
                kCardBytes + kCardBytes + wire("w2") + kStrategyBytes + kStrategyBytes +
                wire("w2 w21 w1 w21 w1  w2 w22 w1 w22 w1  w2 w25 w1 w25 w1  w2 w26 w1 w26 w1"
                     " w4 w23 w1 w24 w1 w23 w1 w24 w1  w2 w27 w1 w27 w1  w2 w28 w1 w29 w2"));
}

}  // namespace
}  // namespace kelvara
