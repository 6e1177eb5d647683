#include <gtest/gtest.h>
#include <zlib.h>

#include <algorithm>

#include "base/Encoding.h"
#include "net/messages/All.h"
#include "tests/model/Wire.h"

namespace kelvara {
namespace {

/// Gives every field a value of its own, and every list two items.
class Filler {
 public:
  static constexpr bool isReading = true;

  bool operator()(auto&... fields) {
    (fill(fields), ...);
    return true;
  }

 private:
  template <class T>
  void fill(T& value) {
    if constexpr (std::is_same_v<T, bool>) {
      value = true;
    } else if constexpr (std::is_arithmetic_v<T> || std::is_enum_v<T>) {
      value = static_cast<T>(++next_);
    } else if constexpr (std::is_same_v<T, std::string>) {
      value = "text " + std::to_string(++next_);
    } else if constexpr (requires { value.emplace_back(); }) {
      for (int i = 0; i < 2; ++i) fill(value.emplace_back());
    } else if constexpr (requires { typename T::mapped_type; }) {
      for (int i = 0; i < 2; ++i) {
        typename T::key_type key{};
        fill(key);
        fill(value[key]);
      }
    } else if constexpr (requires { typename T::key_type; }) {
      for (int i = 0; i < 2; ++i) value.insert(static_cast<typename T::key_type>(++next_));
    } else if constexpr (requires { std::tuple_size<T>::value; }) {
      for (auto& item : value) fill(item);
    } else if constexpr (requires { T::fields(value, *this); }) {
      T::fields(value, *this);
    }
  }
  int next_ = 0;
};

/// Written, read and written again, and read from every shorter text.
template <class Message>
void travels() {
  SCOPED_TRACE(Message::typeId);
  Message message;
  Filler()(message);
  const std::string bytes = written(message);
  Message back;
  SocketPackageIn package(bytes, true);
  ASSERT_TRUE(parse(back, package));
  EXPECT_EQ(package.left(), 0u);
  EXPECT_EQ(written(back), bytes);

  const size_t step = std::max<size_t>(1, bytes.size() / 500);
  for (size_t length = 0; length < bytes.size(); length += step) {
    Message cut;
    ASSERT_FALSE(readFrom(std::string_view(bytes).substr(0, length), cut)) << length;
  }
}

template <class Reply>
void isFoundByItsTypeId() {
  SCOPED_TRACE(Reply::typeId);
  SocketPackage package;
  create(NestedReply<Reply>{}, package);
  ASSERT_TRUE(package.readyToSend("MARKER"));
  const std::optional<Response> response = parseResult(base64_encode(package.bytes()));
  constexpr bool isDispatched = !requires { Reply::isDispatched; };
  ASSERT_EQ(response.has_value(), isDispatched);
  EXPECT_EQ(isDispatched && response->as<Reply>(), isDispatched);
}

constexpr bool areUnique(auto ids) {
  std::ranges::sort(ids);
  return std::ranges::adjacent_find(ids) == ids.end();
}

template <class... Requests>
constexpr bool areSound(Types<Requests...>) {
  return areUnique(std::array{Requests::typeId...}) &&
         areUnique(std::array{Requests::Reply::typeId...}) &&
         ((Requests::Reply::typeId == Requests::typeId + 1) && ...) &&
         ((Requests::typeId % 2 == 0 || std::is_same_v<Requests, MessageGiftCode>)&&...);
}
static_assert(areSound(AllMessages{}));

TEST(Messages, TravelWholeAndFailCleanlyWhenCut) {
  []<class... Requests>(Types<Requests...>) {
    (travels<Requests>(), ...);
    (travels<typename Requests::Reply>(), ...);
  }(AllMessages{});
}

TEST(Messages, RepliesAreFoundByTheirTypeIds) {
  []<class... Requests>(Types<Requests...>) {
    (isFoundByItsTypeId<typename Requests::Reply>(), ...);
  }(AllMessages{});
}

TEST(Messages, CarryTheHeaderInFront) {
  SocketPackage package;
  const RequestHeader header{0, 1, 1, 7, 43'000'000, 1};
  ASSERT_TRUE(createRequest(header, MessageMainLayerRequest{}, "MARKER", package));
  const std::string_view packed = package.bytes().substr(kPackageHead);
  std::string body(100, '\0');
  uLongf length = body.size();
  ASSERT_EQ(uncompress(reinterpret_cast<Bytef*>(body.data()), &length,
                       reinterpret_cast<const Bytef*>(packed.data()), packed.size()),
            Z_OK);
  EXPECT_EQ(toHex(body.substr(0, length)),
            "780000000100000001000000"
            "07000000C020900201000000");
}

// The bytes below follow the description of the protocol, not the code. Where two fields of one
// kind stand side by side, their values differ. Records that are tested on their own are new but
// for one value, which tells them apart.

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

std::string times(int n, const std::string& bytes) {
  std::string all;
  while (n-- > 0) all += bytes;
  return all;
}

TEST(MessageBytes, LogIn) {
  expectWire(MessageLogin{.loginType = 1,
                          .account = "a",
                          .password = "b",
                          .token = "c",
                          .uid = "d",
                          .deviceId = "e"},
             wire("w1 sa sb sc sd se"));
  expectWire(
      MessageCreateAccount{
          .account = "a", .password = "b", .guestUid = "c", .deviceId = "d", .loginType = 1},
      wire("sa sb sc sd w1"));
  expectWire(MessageCreatePlayer{.accountId = 1, .name = "a", .unused = ""}, wire("w1 sa s"));
  expectWire(CreateRobotRequest{.value = 1, .text = "a"}, wire("w1 sa"));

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
                                zeros(16) +     // arena across servers
                                zeros(19 * 4);  // collections
  const ServerSettings settings{
      {}, {.slotbasecost = 2, .slotcost = 3, .refreshcost = 4, .maxmoneycount = 1}, {5, 6, 7}, {}};
  const std::string settingsBytes = wire("w0 w0 w1 w2 w3 w4 w0 w0 w5 w6 w7 w0");
  expectWire(MessageReturnLogin{.accountId = 1,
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
  expectWire(MessageReturnCreateAccount{.accountId = 1,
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
  expectWire(MessageReturnBattleStart{story}, storyBytes);
  expectWire(MessageReturnTowerStart{story}, storyBytes);
  expectWire(MessageReturnSmashStart{story}, storyBytes);
  expectWire(MessageReturnRogStart{story}, storyBytes);
  expectWire(MessageReturnCampaignStart{.token = 1, .ap = 2, .apTime = year(3), .setup = setup()},
             wire("w1 h2 d3") + kSetup);
  expectWire(MessageReturnCompeteStart{.adjustment = 1, .base = base(2), .setup = setup()},
             wire("w1") + baseBytes(2) + kSetup);
  expectWire(MessageReturnEntireCompeteStart{.mode = 8, .setup = setup()}, wire("w8") + kSetup);
  expectWire(MessageReturnBossStart{.base = base(1), .setup = setup(), .bossIndex = 2, .bossHp = 3},
             baseBytes(1) + kSetup + wire("w2 w3"));
  expectWire(
      MessageReturnGuildBossStart{
          .base = base(1), .setup = setup(), .boss = {2, 3, 4, 5, 6, year(7)}, .bossIndex = 8},
      baseBytes(1) + kSetup + wire("w2 w3 w4 w5 w6 d7 w8"));
  expectWire(
      MessageReturnGuildInstanceStart{
          .bossIndex = 1, .bossHp = 2, .bossCardHp = 3, .base = base(4), .setup = setup()},
      wire("w1 w2 w3") + baseBytes(4) + kSetup);
  expectWire(
      MessageReturnExpeditionStart{
          .base = base(1), .level = 2, .setup = setup(), .special = kSpecial},
      baseBytes(1) + wire("w2") + kSetup + kSpecialBytes);
}

TEST(MessageBytes, EndBattles) {
  const BattleOutcome outcome{BattleOutcome::WonWithFailedCondition, {0, {100, 1}}, {4, 99999}};
  const std::string bytes = wire("h2 w2 b100 b1 w2 w4 w99999");
  expectWire(MessageBattleEnd{.deck = 1, .level = 2, .difficulty = 3, .outcome = outcome},
             wire("h1 w2 w3") + bytes);
  expectWire(MessageCampaignEnd{.deck = 1, .campaign = 2, .token = 3, .outcome = outcome},
             wire("h1 w2 w3") + bytes);
  expectWire(MessageCompeteEnd{.type = 1, .opponent = 2, .outcome = outcome},
             wire("w1 w2") + bytes);
  expectWire(MessageBossEnd{.test = true, .outcome = outcome}, wire("b1") + bytes);
  expectWire(MessageGuildBossEnd{.boss = 1, .test = true, .outcome = outcome},
             wire("w1 b1") + bytes);
  expectWire(MessageGuildInstanceEnd{.progress = 1, .stage = 2, .outcome = outcome},
             wire("w1 w2") + bytes);
  expectWire(
      MessageReturnGuildInstanceEnd{
          .rewards = gold(1),
          .base = base(2),
          .info = {.value1 = 3, .value2 = 4, .time = year(5), .levels = {}, .members = {}},
          .damage = 6},
      goldBytes(1) + baseBytes(2) + wire("w3 w4 d5 w0 w0 w6"));
}

TEST(MessageBytes, ChangeCards) {
  expectWire(
      MessageReturnCardCompose{
          .mother = 1, .son = 2, .card = card(3), .serverWord1 = 4, .serverWord2 = 5, .gold = 6},
      wire("q1 q2") + cardBytes(3) + wire("w4 w5 w6"));
  expectWire(MessageReturnCardGrowup{.mother = 1,
                                     .materials = {2, 3, 4, 5, 6, 7, 8, 9, 10},
                                     .card = card(11),
                                     .serverWords = {12, 13, 14, 15},
                                     .gold = 16},
             wire("q1 q2 q3 q4 q5 q6 q7 q8 q9 q10") + cardBytes(11) + wire("w12 w13 w14 w15 w16"));
  expectWire(MessageReturnCardSell{.cards = {1, 2}, .gold = 3, .token = 4}, wire("w2 q1 q2 w3 w4"));
  expectWire(MessageReturnStrategyGrowup{.uid = 1,
                                         .serverWord1 = 2,
                                         .serverWord2 = 3,
                                         .strategy = {.uid = 4},
                                         .gold = 5,
                                         .money = 6,
                                         .crystal = 7},
             wire("q1 w2 w3 q4") + zeros(14) + wire("w5 w6 w7"));
  expectWire(MessageReturnCardEvolve{.card = card(1), .pill = {2, 3}, .gold = 4},
             cardBytes(1) + wire("w2 w3 w4"));
  expectWire(
      MessageReturnCardReset{
          .uid = 1, .kind = 2, .base = base(3), .rewards = gold(4), .card = card(5)},
      wire("q1 w2") + baseBytes(3) + goldBytes(4) + cardBytes(5));
  expectWire(MessageReturnCardBless{{.rolled = true,
                                     .card = card(1),
                                     .serverWord1 = 2,
                                     .inscription = 3,
                                     .gold = 4,
                                     .leftDecks = {5}},
                                    6},
             wire("b1") + cardBytes(1) + wire("q2 w3 w4 w1 w5 w6"));
  expectWire(
      MessageReturnCardEnchant{
          .card = card(1), .serverWord1 = 2, .rune = 3, .gold = 4, .leftDecks = {5}},
      cardBytes(1) + wire("q2 w3 w4 w1 w5"));
}

TEST(MessageBytes, ExchangeItems) {
  const HeldItems items{{{1, {1, 9}}}, {{2, {2, 9}}}, {{3, {3, 9}}},
                        {{4, {4, 9}}}, {{5, {5, 9}}}, {{6, card(6)}}};
  const std::string bytes =
      wire("w1 w1 w1 w9  w1 w2 w2 w9  w1 w3 w3 w9  w1 w4 w4 w9  w1 w5 w5 w9  w1 q6") + cardBytes(6);
  expectWire(
      MessageReturnFestivalEventExchange{
          .rewards = gold(1), .base = base(2), .exchanges = {3, {4}}, .items = items},
      goldBytes(1) + baseBytes(2) + wire("w3 w1 w4") + bytes);
  EventExchangeOffer offer;
  offer.id = 3;
  const std::string offerBytes = wire("w3 w0 w0 s w0 w0 w0 w100 w0 w100");
  expectWire(
      MessageReturnExchangeShopBuy{
          .offer = offer, .rewards = gold(1), .base = base(2), .items = items},
      offerBytes + goldBytes(1) + baseBytes(2) + bytes);
  expectWire(MessageFestivalEventExchange{.type = 1, .offer = 2, .choice = 3, .cards = {4, -1}},
             wire("w1 w2 w3 w2 q4 q-1"));
  expectWire(MessageExchangeShopBuy{.offer = 1, .choice = 2, .cards = {3, -1}},
             wire("w1 w2 w2 q3 q-1"));
  expectWire(MessageReceiveEventReward{.type = 1, .step = 2, .choice = 3}, wire("w1 w2 w3"));
}

TEST(MessageBytes, Shop) {
  const GoodsReply goods{
      .refreshSeconds = 1, .refreshPrice = 2, .refreshesUsed = 3, .goods = {{4, 5, 6, {}}}};
  expectWire(MessageReturnMesteryShopGet{goods}, wire("w1 w2 w3 w1 w0 w4 w5 w6"));
  expectWire(MessageReturnSlotShopRefresh{{goods, base(7)}},
             wire("w1 w2 w3 w1 w0 w4 w5 w6") + baseBytes(7));
  expectWire(MessageReturnSlotShopGet{.refreshSeconds = 1,
                                      .refreshPrice = 2,
                                      .progress = 3,
                                      .entered = 4,
                                      .hintBefore = 5,
                                      .hintAfter = 6,
                                      .refreshesUsed = 7,
                                      .goods = {}},
             wire("w1 w2 w3 w4 w5 w6 w7 w0"));
  expectWire(MessageReturnSlotShopBuy{.refreshSeconds = 1,
                                      .refreshPrice = 2,
                                      .landed = 3,
                                      .progress = 4,
                                      .goods = {},
                                      .rewards = gold(5),
                                      .base = base(6)},
             wire("w1 w2 w3 w4 w0") + goldBytes(5) + baseBytes(6));
  expectWire(MessageReturnExchangeShopRefresh{.base = base(1),
                                              .refreshSeconds = 2,
                                              .offers = {},
                                              .refreshPrice = 3,
                                              .refreshesUsed = 4},
             baseBytes(1) + wire("w2 w0 w3 w4"));
}

TEST(MessageBytes, GuildsAndModes) {
  expectWire(MessageGuildContribute{.units = 1, .welfare = 2}, wire("w1 w2"));
  expectWire(
      MessageReturnGuildContribute{
          .gold = 1, .contribution = 2, .guild = guild(3), .contributeTimes = {year(4), year(5)}},
      wire("w1 w2") + guildBytes(3) + wire("d4 d5 d0 d0 d0"));
  expectWire(MessageGuildApplyDispose{.roleId = 1}, wire("w1 b1"));
  expectWire(MessageGuildSetOffice{.roleId = 1}, wire("w1 w3"));

  expectWire(MessageReturnPVPLastTop10{{.rows = {}, .points = 1, .rank = 2}}, wire("w0 w1 w2"));
  expectWire(MessageReturnBossLastTop10{{.rows = {}, .points = 1, .rank = 2}}, wire("w0 q1 w2"));
  expectWire(MessageReturnBossLastWeekTop10{{.rows = {}, .points = 1, .rank = 2}},
             wire("w0 q1 w2"));
  expectWire(MessageReturnGuildBossLastTop10{{.rows = {}, .points = 1, .rank = 2}},
             wire("w0 w1 w2"));

  expectWire(MessageRogBless{.card = 1, .inscription = 2}, wire("w1 w2"));
  expectWire(MessageRogUpdateDeck{.deck = {}, .index = 1}, kNoDeck + wire("w1"));
  expectWire(MessageReturnRogSelectCard{.picked = {card(1)}, .cards = {card(2), card(3)}},
             wire("w1") + cardBytes(1) + wire("w2") + cardBytes(2) + cardBytes(3));
}

TEST(MessageBytes, MainScreenNestsTwoReplies) {
  MessageReturnMainLayerRequest reply;
  reply.chatMark = 9;
  reply.events.header.result = 76;
  std::get<0>(reply.guild).message.guilds = {guild(1)};
  const std::string events = wire("w353 w0 w76 w0 w0");
  expectWire(reply, wire("b1 w9 w581 w0 w0 w1") + guildBytes(1) + wire("w0") + events);

  reply.guild.emplace<1>().message.guild = guild(2);
  expectWire(reply, wire("b0 w9 w587 w0 w0") + guildBytes(2) + wire("w0 w0") + events);

  // The flag decides, whatever the nested type id says.
  const std::string odd = wire("b0 w9 w581 w0 w0") + guildBytes(2) + wire("w0 w0") + events;
  ASSERT_TRUE(readFrom(fromHex(odd), reply));
  EXPECT_EQ(std::get<1>(reply.guild).message.guild.id, 2);
}

}  // namespace
}  // namespace kelvara
