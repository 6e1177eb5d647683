#include "Samples.h"
#include "model/ClientInfoManager.h"
#include "model/Guild.h"
#include "model/ShopRecords.h"
#include "model/SocialRecords.h"

namespace kelvara {
namespace {

// Records are filled in the order of their members, with numbers that tell them apart.

TEST(ShopRecords, TravelInTheirOrder) {
  const ShopInfo offer{"a", "b", "c", 1, 2, 3, 4, 5, 6, year(7), year(8), {{9, 0.5f}}, {{10, 11}}};
  const std::string offerBytes = wire("w1 sa sb sc w2 w3 w4 w5 b6 d7 d8 w1 w9 f0.5 w1 w10 f11");
  expectWire(offer, offerBytes);
  expectWire(ShopStruct{{offer}, {{1, 2, year(3), year(4)}}},
             wire("w1") + offerBytes + wire("w1 d3 d4 w1 w2"));
  expectWire(SlotShopInfo{1, 2, 3, 4, 5, 6}, wire("w4 w1 w2 w3 w5 w6"));
  expectWire(ExchangeShopInfo{1, 2, 3}, wire("w1 w2 w3"));
  expectWire(GoodsInfo{1, 2, 3, money(4)}, wire("w1 w1 w4 w1 w2 w3"));
  expectWire(PlayerGiftShopInfo{{{{1, 2, 3, 4, 5, "a", "b", "c", {6, 7}, money(8)}, 9}}},
             wire("w1 w1 w2 w3 w4 w2 w6 w7 w5 sa sb sc w1 w1 w8 w9"));
  expectWire(GiftDBInfo{1, 2, 3, year(4)}, wire("w1 d4 w2 w3"));
}

TEST(SocialRecords, TravelInTheirOrder) {
  expectWire(ChatMessage{1, "a", 2, 3, "b", "c", 4}, wire("w1 sa w2 w3 sb sc w4"));
  expectWire(GlobalRankRecord{"a", 1, 2, 3, 4, 5, 6'000'000'000},
             wire("w1 w2 q6000000000 sa w3 w4 w5"));
  expectWire(Account{"a", "b"}, wire("sa sb"));
  expectWire(PayOrderInfo{1, 2, "a", "b"}, wire("w1 w2 sa sb"));
  const Card card{.uid = 9};
  const std::string cardBytes = toHex(written(card));
  expectWire(Notice{1, 2, 3, 4, 5, 6, "a", "b", card, year(7)},
             wire("w1 w2 sa") + cardBytes + wire("w3 w4 w5 d7 w6 sb"));
  expectWire(Mail{"a", "b", 1, 2, 3, year(4), money(5)}, wire("q1 w2 sa sb d4 w3 w1 w1 w5"));
  expectWire(PlayerAchievement{1}, wire("w1"));
  expectWire(PlayerEventExchangeInfo{{{1, {2, 3}}}}, wire("w1 w1 w2 w2 w3"));
  expectWire(PlayerVipLevelProcess{1, 2, 3}, wire("w1 w2 q3"));
  expectWire(BossInfo{1, 2, 3, 4, 5, year(6)}, wire("w1 w2 w3 w4 w5 d6"));
}

TEST(GuildRecords, TravelInTheirOrder) {
  expectWire(Guild{"a", "b", "c", 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, {11, 12, 13, 14, 15}},
             wire("w1 sa w2 w3 w4 w5 w6 w7 sb sc w8 w9 w10 w11 w12 w13 w14 w15"));
  expectWire(GuildMember{"a",
                         1,
                         2,
                         3,
                         4,
                         5,
                         6,
                         7,
                         {year(8), year(9), year(10), year(11), year(12)},
                         year(13),
                         year(14)},
             wire("w1 sa w2 w3 w4 w5 w6 w7 d8 d9 d10 d11 d12 d13 d14"));
  expectWire(GuildApply{"a", 1, 2, 3, 4, 5, year(6)}, wire("w1 sa w2 w3 w4 w5 d6"));
  expectWire(GuildBossInfo{"a", 1, 2, 3, 4}, wire("w1 sa w2 w3 w4"));
  expectWire(
      GuildInstanceInfo{1, 2, year(3), {{4, {5, 6, 7}}}, {{8, {9, 10, {{11, {12, 13, 14, 15}}}}}}},
      wire("w1 w2 d3 w1 w4 w5 w6 w7 w1 w8 w9 w10 w1 w11 w12 w13 w14 w15"));
}

TEST(ShopDiscount, LoadsWhatItKnows) {
  struct Case {
    const char* xml;
    bool loads;
    int32_t type, discount;
    const char* end;
  };
  const Case cases[] = {
      {"<D type='ticket' discount='80' starttime='2024-05-06' endtime='2024-05-07 12:00:00'/>",
       true, 2, 80, "2024-05-07 12:00:00"},
      {"<D type='gold' discount='80' starttime='2024-05-06'/>", false, 0, 80,
       "0000-00-00 00:00:00"},
      {"<D type='Gold' discount='80'/>", false, 1, 100, "0000-00-00 00:00:00"},
  };
  for (const Case& c : cases) {
    tinyxml2::XMLDocument document;
    document.Parse(c.xml);
    ShopDiscount discount;
    EXPECT_EQ(discount.loadConfig(document), c.loads) << c.xml;
    EXPECT_EQ(discount.type, c.type) << c.xml;
    EXPECT_EQ(discount.discount, c.discount) << c.xml;
    EXPECT_EQ(discount.endTime.toString(), c.end) << c.xml;
  }
}

TEST(ShopRecords, SettingsLoadByTheirNames) {
  tinyxml2::XMLDocument document;
  document.Parse(R"(<Shop slotbasecost="1" slotcost="2" refreshcost="3" maxmoneycount="4"
                          starttime="5" endtime="6"/>)");
  SlotShopInfo slots;
  ExchangeShopInfo exchange;
  EXPECT_TRUE(slots.loadConfig(document) && exchange.loadConfig(document));
  EXPECT_FALSE(slots.loadConfig({}) || exchange.loadConfig({}));
  EXPECT_EQ(slots, (SlotShopInfo{1, 2, 3, 4, 5, 6}));
  EXPECT_EQ(exchange, (ExchangeShopInfo{3, 5, 6}));
}

TEST(PlayerInviteInfo, CountsByTheLevelsThatBringRewards) {
  PlayerInviteInfo invite;
  for (int32_t word = 0; word < 7; ++word) invite.levels[word].players = 10 + word;
  EXPECT_EQ(invite.getPlayerLevelNum(60), 16);
  EXPECT_EQ(invite.getPlayerLevelNum(15), 0);
  invite.increasePlayerLevelReceive(20);
  invite.increasePlayerLevelReceive(15);
  EXPECT_EQ(invite.getPlayerLevelReceive(20), 1);
  EXPECT_EQ(toHex(written(invite)), wire("w0 w0 w10 w0 w11 w0 w12 w1 w13 w0 w14 w0 w15 w0 w16 w0"));
}

TEST(PlayerEventExchangeInfo, FindsTheFirstOfAnEvent) {
  const PlayerEventExchangeInfo taken{{{3, {}}, {4, {1, 0}}, {4, {2}}}};
  EXPECT_EQ(taken.getEventExchangeInfo(4)->counts, (std::vector{1, 0}));
  EXPECT_EQ(taken.getEventExchangeInfo(5), nullptr);
}

TEST(Guild, KnowsTheOfficesOfItsMembers) {
  Installed<ClientInfoManager> player;
  GuildManager manager;
  player->role.base.playerId = 7;
  struct {
    Guild guild;
    std::vector<GuildMember> members{2};
    std::vector<GuildApply> applies{3};
  } reply;
  reply.guild.chairman = 5, reply.guild.firstViceChairman = 7, reply.members[1].roleId = 7;
  manager.parseMessage(reply);
  EXPECT_EQ(manager.applies.size(), 3u);
  EXPECT_EQ(manager.guild.getMemberOffice(5), Guild::Chairman);
  EXPECT_EQ(manager.guild.getMemberOffice(9), Guild::Member);
  EXPECT_EQ(manager.GetSelfOffice(), Guild::FirstViceChairman);
  EXPECT_EQ(manager.GetSelfMember(), &manager.members[1]);
  EXPECT_EQ(manager.GetChairman(), nullptr);
  manager.clear();
  EXPECT_EQ(manager.GetSelfMember(), nullptr);
}

TEST(Guild, CountsTheContributionsOfADay) {
  GuildMember member;
  member.contributeTimes = {DateTime(2024, 5, 6, 0, 0, 0), DateTime(2024, 5, 5, 23, 59, 59),
                            DateTime(2024, 5, 6, 23, 59, 59), DateTime(2023, 5, 6, 12, 0, 0)};
  EXPECT_EQ(member.timesContribute(DateTime(2024, 5, 6, 12, 0, 0)), 2);
}

TEST(Guild, KeepsTheProgressOfItsInstance) {
  GuildInstanceInfo instance;
  instance.levels[3] = {1, 500, 2};
  EXPECT_EQ(instance.getHpByConfigId(3), 500);
  EXPECT_EQ(instance.getHpByConfigId(4), -1);
  MemberLevelProcess member = instance.getMemberById(8);
  EXPECT_EQ(member, (MemberLevelProcess{8, -1, {}}));
  member.addProcess(3, 1, 2, 3);
  member.addProcess(3, 4, 5, 6);
  EXPECT_EQ(member.levels, (std::map<int32_t, MLProcess>{{3, {3, 1, 2, 3}}}));
}

}  // namespace
}  // namespace kelvara
