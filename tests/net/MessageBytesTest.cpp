#include "base/Encoding.h"
#include "net/messages/AccountMessages.h"
#include "net/messages/ArenaMessages.h"
#include "net/messages/BattleMessages.h"
#include "net/messages/BlessMessages.h"
#include "net/messages/BossMessages.h"
#include "net/messages/CardMessages.h"
#include "net/messages/InviteMessages.h"
#include "net/messages/MainMessages.h"
#include "net/messages/ShopMessages.h"
#include "net/messages/SmashRogMessages.h"
#include "tests/model/Wire.h"

namespace kelvara {
namespace {

// The bytes below are worked out by hand, not taken from the code. Neighbouring fields of the same
// type have different values. Records that have tests of their own are left at their defaults here,
// except for one value that tells them apart.

std::string zeros(int n) { return std::string(2 * n, '0'); }

RoleBase base(int32_t id) {
  RoleBase base;
  base.playerId = id;
  return base;
}
std::string baseBytes(int id) { return wire(fmt::format("s w{}", id)) + zeros(372); }

GeneralRewardsReturn gold(int32_t n) {
  GeneralRewardsReturn rewards;
  rewards.gold = n;
  return rewards;
}
std::string goldBytes(int n) {
  return wire(fmt::format("w{} f1 w0 w0 w0 w0 f1 w0 f1", n)) + zeros(80);
}

Card card(int64_t uid) { return {.uid = uid}; }
std::string cardBytes(int uid) { return wire(fmt::format("q{}", uid)) + zeros(52); }

Guild guild(int32_t id) {
  Guild guild;
  guild.id = id;
  return guild;
}
std::string guildBytes(int id) { return wire(fmt::format("w{}", id)) + zeros(62); }

BattleSetup setup() {
  BattleSetup setup{{}, {0, {7, 8}}};
  setup.opponent.name = "Li";
  return setup;
}
const std::string kSetup = wire("sLi") + zeros(54) + wire("w2 b7 b8");
const BattleSpecialInfo kSpecial{5, {}, {}};
const std::string kSpecialBytes = wire("w0 w0 w5");
const std::string kNoDeck = wire("w-1 s w0 q0 w0");

template <class Message>
void expectBytes(const Message& message, const std::string& digits) {
  EXPECT_EQ(toHex(written(message)), digits) << Message::typeId;
}

std::string times(int n, const std::string& bytes) {
  std::string all;
  while (n-- > 0) all += bytes;
  return all;
}

TEST(MessageBytes, LogIn) {
  expectBytes(MessageLogin{.loginType = 1,
                           .account = "a",
                           .password = "b",
                           .token = "c",
                           .uid = "d",
                           .deviceId = "e"},
              wire("w1 sa sb sc sd se"));
  expectBytes(
      MessageCreateAccount{
          .account = "a", .password = "b", .guestUid = "c", .deviceId = "d", .loginType = 1},
      wire("sa sb sc sd w1"));
  expectBytes(MessageCreatePlayer{.accountId = 1, .name = "a", .unused = ""}, wire("w1 sa s"));
  expectBytes(CreateRobotRequest{.value = 1, .text = "a"}, wire("w1 sa"));

  Role role;
  role.base = base(8);
  const std::string roleBytes = baseBytes(8) + wire("w0") + times(41, kNoDeck) +  // decks
                                wire("w-1 w1 w0 w-1 w0 w0") +                     // weekend match
                                wire("w-1 q0 w-1 w0 w0 w0 w0 q0") +               // boss of the day
                                wire("w-1 w0 w-1 w0 w0 w-1 w0 w0") + zeros(36) +  // guild boss
                                wire("w-1 w0 w0 w-1 w0 w0 w-1 w0 w0 w0") +        // expedition
                                times(3, kNoDeck) + wire("w-1 w-1 w-1") +         //
                                zeros(44) +                                       // smash
                                wire("w-1") + zeros(80) + times(6, kNoDeck) + zeros(4) +  // rog
                                zeros(4 + 64) +  // claims, invitations
                                wire("w-1") + zeros(28) + times(4, kNoDeck) +
                                zeros(16) +     // cross-server arena
                                zeros(19 * 4);  // collections
  const ServerSettings settings{
      {}, {.slotbasecost = 2, .slotcost = 3, .refreshcost = 4, .maxmoneycount = 1}, {5, 6, 7}, {}};
  const std::string settingsBytes = wire("w0 w0 w1 w2 w3 w4 w0 w0 w5 w6 w7 w0");
  expectBytes(MessageReturnLogin{.accountId = 1,
                                 .loginValue = 2,
                                 .showLoginReward = 3,
                                 .bindAccount = 4,
                                 .restrictedMode = 5,
                                 .globalRanking = 6,
                                 .accountText = "a",
                                 .serverTime = year(7),
                                 .role = role,
                                 .settings = settings},
              wire("w1 w2 b3 b4 b5 b6 sa d7") + roleBytes + settingsBytes);
  expectBytes(MessageReturnCreateAccount{.accountId = 1,
                                         .loginValue = 2,
                                         .showLoginReward = 3,
                                         .restrictedMode = 4,
                                         .serverTime = year(5),
                                         .role = role,
                                         .settings = settings},
              wire("w1 w2 b3 b4 d5") + roleBytes + settingsBytes);
}

TEST(MessageBytes, StartBattles) {
  const ApBattleReply story{1, year(2), setup(), kSpecial};
  const std::string storyBytes = wire("h1 d2") + kSetup + kSpecialBytes;
  expectBytes(MessageReturnBattleStart{story}, storyBytes);
  expectBytes(MessageReturnTowerStart{story}, storyBytes);
  expectBytes(MessageReturnSmashStart{story}, storyBytes);
  expectBytes(MessageReturnRogStart{story}, storyBytes);
  expectBytes(MessageReturnCampaignStart{.token = 1, .ap = 2, .apTime = year(3), .setup = setup()},
              wire("w1 h2 d3") + kSetup);
  expectBytes(MessageReturnCompeteStart{.adjustment = 1, .base = base(2), .setup = setup()},
              wire("w1") + baseBytes(2) + kSetup);
  expectBytes(MessageReturnEntireCompeteStart{.mode = 8, .setup = setup()}, wire("w8") + kSetup);
  expectBytes(
      MessageReturnBossStart{.base = base(1), .setup = setup(), .bossIndex = 2, .bossHp = 3},
      baseBytes(1) + kSetup + wire("w2 w3"));
  expectBytes(
      MessageReturnGuildBossStart{
          .base = base(1), .setup = setup(), .boss = {2, 3, 4, 5, 6, year(7)}, .bossIndex = 8},
      baseBytes(1) + kSetup + wire("w2 w3 w4 w5 w6 d7 w8"));
  expectBytes(
      MessageReturnGuildInstanceStart{
          .bossIndex = 1, .bossHp = 2, .bossCardHp = 3, .base = base(4), .setup = setup()},
      wire("w1 w2 w3") + baseBytes(4) + kSetup);
  expectBytes(
      MessageReturnExpeditionStart{
          .base = base(1), .level = 2, .setup = setup(), .special = kSpecial},
      baseBytes(1) + wire("w2") + kSetup + kSpecialBytes);
}

TEST(MessageBytes, EndBattles) {
  const BattleOutcome outcome{BattleOutcome::WonWithFailedCondition, {0, {100, 1}}, {4, 99999}};
  const std::string bytes = wire("h2 w2 b100 b1 w2 w4 w99999");
  expectBytes(MessageBattleEnd{.deck = 1, .level = 2, .difficulty = 3, .outcome = outcome},
              wire("h1 w2 w3") + bytes);
  expectBytes(MessageCampaignEnd{.deck = 1, .campaign = 2, .token = 3, .outcome = outcome},
              wire("h1 w2 w3") + bytes);
  expectBytes(MessageCompeteEnd{.type = 1, .opponent = 2, .outcome = outcome},
              wire("w1 w2") + bytes);
  expectBytes(MessageBossEnd{.test = true, .outcome = outcome}, wire("b1") + bytes);
  expectBytes(MessageGuildBossEnd{.boss = 1, .test = true, .outcome = outcome},
              wire("w1 b1") + bytes);
  expectBytes(MessageGuildInstanceEnd{.progress = 1, .stage = 2, .outcome = outcome},
              wire("w1 w2") + bytes);
  expectBytes(
      MessageReturnGuildInstanceEnd{
          .rewards = gold(1),
          .base = base(2),
          .info = {.value1 = 3, .value2 = 4, .time = year(5), .levels = {}, .members = {}},
          .damage = 6},
      goldBytes(1) + baseBytes(2) + wire("w3 w4 d5 w0 w0 w6"));
}

TEST(MessageBytes, ChangeCards) {
  expectBytes(
      MessageReturnCardCompose{
          .mother = 1, .son = 2, .card = card(3), .serverWord1 = 4, .serverWord2 = 5, .gold = 6},
      wire("q1 q2") + cardBytes(3) + wire("w4 w5 w6"));
  expectBytes(MessageReturnCardGrowup{.mother = 1,
                                      .materials = {2, 3, 4, 5, 6, 7, 8, 9, 10},
                                      .card = card(11),
                                      .serverWords = {12, 13, 14, 15},
                                      .gold = 16},
              wire("q1 q2 q3 q4 q5 q6 q7 q8 q9 q10") + cardBytes(11) + wire("w12 w13 w14 w15 w16"));
  expectBytes(MessageReturnCardSell{.cards = {1, 2}, .gold = 3, .token = 4},
              wire("w2 q1 q2 w3 w4"));
  expectBytes(MessageReturnStrategyGrowup{.uid = 1,
                                          .serverWord1 = 2,
                                          .serverWord2 = 3,
                                          .strategy = {.uid = 4},
                                          .gold = 5,
                                          .money = 6,
                                          .crystal = 7},
              wire("q1 w2 w3 q4") + zeros(14) + wire("w5 w6 w7"));
  expectBytes(MessageReturnCardEvolve{.card = card(1), .pill = {2, 3}, .gold = 4},
              cardBytes(1) + wire("w2 w3 w4"));
  expectBytes(
      MessageReturnCardReset{
          .uid = 1, .kind = 2, .base = base(3), .rewards = gold(4), .card = card(5)},
      wire("q1 w2") + baseBytes(3) + goldBytes(4) + cardBytes(5));
  expectBytes(MessageReturnCardBless{{.rolled = true,
                                      .card = card(1),
                                      .serverWord1 = 2,
                                      .inscription = 3,
                                      .gold = 4,
                                      .leftDecks = {5}},
                                     6},
              wire("b1") + cardBytes(1) + wire("q2 w3 w4 w1 w5 w6"));
  expectBytes(
      MessageReturnCardEnchant{
          .card = card(1), .serverWord1 = 2, .rune = 3, .gold = 4, .leftDecks = {5}},
      cardBytes(1) + wire("q2 w3 w4 w1 w5"));
}

TEST(MessageBytes, ExchangeItems) {
  const HeldItems items{{{1, {1, 9}}}, {{2, {2, 9}}}, {{3, {3, 9}}},
                        {{4, {4, 9}}}, {{5, {5, 9}}}, {{6, card(6)}}};
  const std::string bytes =
      wire("w1 w1 w1 w9  w1 w2 w2 w9  w1 w3 w3 w9  w1 w4 w4 w9  w1 w5 w5 w9  w1 q6") + cardBytes(6);
  expectBytes(
      MessageReturnFestivalEventExchange{
          .rewards = gold(1), .base = base(2), .exchanges = {3, {4}}, .items = items},
      goldBytes(1) + baseBytes(2) + wire("w3 w1 w4") + bytes);
  EventExchangeOffer offer;
  offer.id = 3;
  const std::string offerBytes = wire("w3 w0 w0 s w0 w0 w0 w100 w0 w100");
  expectBytes(
      MessageReturnExchangeShopBuy{
          .offer = offer, .rewards = gold(1), .base = base(2), .items = items},
      offerBytes + goldBytes(1) + baseBytes(2) + bytes);
  expectBytes(MessageFestivalEventExchange{.type = 1, .offer = 2, .choice = 3, .cards = {4, -1}},
              wire("w1 w2 w3 w2 q4 q-1"));
  expectBytes(MessageExchangeShopBuy{.offer = 1, .choice = 2, .cards = {3, -1}},
              wire("w1 w2 w2 q3 q-1"));
  expectBytes(MessageReceiveEventReward{.type = 1, .step = 2, .choice = 3}, wire("w1 w2 w3"));
}

TEST(MessageBytes, Shop) {
  const GoodsReply goods{
      .refreshSeconds = 1, .refreshPrice = 2, .refreshesUsed = 3, .goods = {{4, 5, 6, {}}}};
  expectBytes(MessageReturnMesteryShopGet{goods}, wire("w1 w2 w3 w1 w0 w4 w5 w6"));
  expectBytes(MessageReturnSlotShopRefresh{{goods, base(7)}},
              wire("w1 w2 w3 w1 w0 w4 w5 w6") + baseBytes(7));
  expectBytes(MessageReturnSlotShopGet{.refreshSeconds = 1,
                                       .refreshPrice = 2,
                                       .progress = 3,
                                       .entered = 4,
                                       .hintBefore = 5,
                                       .hintAfter = 6,
                                       .refreshesUsed = 7,
                                       .goods = {}},
              wire("w1 w2 w3 w4 w5 w6 w7 w0"));
  expectBytes(MessageReturnSlotShopBuy{.refreshSeconds = 1,
                                       .refreshPrice = 2,
                                       .landed = 3,
                                       .progress = 4,
                                       .goods = {},
                                       .rewards = gold(5),
                                       .base = base(6)},
              wire("w1 w2 w3 w4 w0") + goldBytes(5) + baseBytes(6));
  expectBytes(MessageReturnExchangeShopRefresh{.base = base(1),
                                               .refreshSeconds = 2,
                                               .offers = {},
                                               .refreshPrice = 3,
                                               .refreshesUsed = 4},
              baseBytes(1) + wire("w2 w0 w3 w4"));
}

TEST(MessageBytes, GuildsAndModes) {
  expectBytes(MessageGuildContribute{.units = 1, .welfare = 2}, wire("w1 w2"));
  expectBytes(
      MessageReturnGuildContribute{
          .gold = 1, .contribution = 2, .guild = guild(3), .contributeTimes = {year(4), year(5)}},
      wire("w1 w2") + guildBytes(3) + wire("d4 d5 d0 d0 d0"));
  expectBytes(MessageGuildApplyDispose{.roleId = 1}, wire("w1 b1"));
  expectBytes(MessageGuildSetOffice{.roleId = 1}, wire("w1 w3"));

  expectBytes(MessageReturnPVPLastTop10{{.rows = {}, .points = 1, .rank = 2}}, wire("w0 w1 w2"));
  expectBytes(MessageReturnBossLastTop10{{.rows = {}, .points = 1, .rank = 2}}, wire("w0 q1 w2"));
  expectBytes(MessageReturnBossLastWeekTop10{{.rows = {}, .points = 1, .rank = 2}},
              wire("w0 q1 w2"));
  expectBytes(MessageReturnGuildBossLastTop10{{.rows = {}, .points = 1, .rank = 2}},
              wire("w0 w1 w2"));

  expectBytes(MessageRogBless{.card = 1, .inscription = 2}, wire("w1 w2"));
  expectBytes(MessageRogUpdateDeck{.deck = {}, .index = 1}, kNoDeck + wire("w1"));
  expectBytes(MessageReturnRogSelectCard{.picked = {card(1)}, .cards = {card(2), card(3)}},
              wire("w1") + cardBytes(1) + wire("w2") + cardBytes(2) + cardBytes(3));
}

TEST(MessageBytes, GiftCodeHasTwoReplies) {
  EXPECT_EQ(MessageGiftCode::typeId, 705);
  const auto answer = [](int typeId, const std::string& fields) {
    // A body that does not inflate is read as it stands.
    const std::string body = wire(fmt::format("w0 w{} w0 w0", typeId)) + fields;
    return parseResult(base64_encode("MARKER" + fromHex(body))).value_or(Response());
  };
  const std::string gift = baseBytes(1) + goldBytes(2);
  const Response own = answer(706, gift), borrowed = answer(705, wire("w10") + gift);
  ASSERT_TRUE(own.as<MessageReturnGiftCode>());
  EXPECT_EQ(own.as<MessageReturnGiftCode>()->rewards.gold, 2);
  ASSERT_TRUE(borrowed.as<MessageReturnReceiveInviteLevelReward>());
  EXPECT_EQ(borrowed.as<MessageReturnReceiveInviteLevelReward>()->rewards.gold, 2);
}

TEST(MessageBytes, MainScreenNestsTwoReplies) {
  MessageReturnMainLayerRequest reply;
  expectBytes(reply, wire("b1 w-1  w581 w0 w0 w0 w0  w353 w0 w0 w0 w0"));
  reply.chatMark = 9;
  reply.events.header.result = 76;
  std::get<0>(reply.guild).message.guilds = {guild(1)};
  const std::string events = wire("w353 w0 w76 w0 w0");
  expectBytes(reply, wire("b1 w9 w581 w0 w0 w1") + guildBytes(1) + wire("w0") + events);

  reply.guild.emplace<1>().message.guild = guild(2);
  expectWire(reply, wire("b0 w9 w587 w0 w0") + guildBytes(2) + wire("w0 w0") + events);

  // The flag decides, whatever the nested type id says.
  const std::string odd = wire("b0 w9 w581 w0 w0") + guildBytes(2) + wire("w0 w0") + events;
  ASSERT_TRUE(readFrom(fromHex(odd), reply));
  EXPECT_EQ(std::get<1>(reply.guild).message.guild.id, 2);
}

}  // namespace
}  // namespace kelvara
