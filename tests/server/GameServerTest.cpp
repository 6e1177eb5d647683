#include <gmock/gmock.h>
#include <httplib.h>
#include <zlib.h>

#include "base/Encoding.h"
#include "base/Files.h"
#include "config/CommonConfig.h"
#include "config/ConfigManager.h"
#include "model/RoleChanges.h"
#include "net/messages/All.h"
#include "server/GameServer.h"
#include "server/GuildPurse.h"
#include "server/TimedEvents.h"
#include "tests/base/TempFolder.h"
#include "tests/model/Wire.h"

// What the local server sends and receives, byte by byte. It shares its message classes with the
// client, so both could be wrong in the same way.

namespace kelvara {
namespace {

/// Throws when no answer comes: that fails the test instead of ending the program.
class Client : httplib::Client {
 public:
  explicit Client(const std::string& url) : httplib::Client(url) { set_read_timeout(50); }
  httplib::Response get(const std::string& path) { return answer(Get(path)); }
  httplib::Response post(const std::string& body) {
    return answer(Post("/Game/GameEntry", body, "text/plain"));
  }

 private:
  static httplib::Response answer(const httplib::Result& result) {
    if (!result) throw std::runtime_error("no answer: " + httplib::to_string(result.error()));
    return *result;
  }
};

struct GameServerTest : testing::Test {
  GameServer server;
  std::optional<Client> http{server.url()};

  /// Sends the digits of a body and returns those of the reply, or the status of a failure.
  std::string send(std::string digits) {
    std::erase(digits, ' ');
    const std::string body = fromHex(digits);
    std::string packed(compressBound(body.size()), '\0');
    uLongf size = packed.size();
    compress(bytes(packed), &size, bytes(body), body.size());
    packed.resize(size);
    const std::string head = "KELVAR" + std::string{static_cast<char>(size), 0, 0, 0};
    const httplib::Response answer = http->post(base64_encode(head + packed));
    if (answer.status != 200) return std::to_string(answer.status);

    const std::string reply = base64_decode(answer.body);
    EXPECT_EQ(reply.substr(0, 6), "KELVAR");
    EXPECT_EQ(toHex(reply.substr(6, 4)), wire("w" + std::to_string(reply.size() - 10)));
    std::string unpacked(1000, '\0');
    size = unpacked.size();
    EXPECT_EQ(uncompress(bytes(unpacked), &size, bytes(reply) + 10, reply.size() - 10), Z_OK);
    return toHex(unpacked.substr(0, size));
  }
  /// Sends a message as the client does, each with its own serial number.
  template <class Request>
  Response ask(const Request& request, int32_t login = 0) {
    const RequestHeader header{.serial = ++serial, .loginValue = login};
    const std::string body = base64_encode(createPackage(header, request));
    return parseResult(http->post(body).body).value_or(Response(-1));
  }
  int32_t serial = 0;
  std::vector<std::string> troubles;
  GameServer::Report report = [this](const std::string& trouble) { troubles.push_back(trouble); };
  static Bytef* bytes(const std::string& text) {
    return reinterpret_cast<Bytef*>(const_cast<char*>(text.data()));
  }
  int32_t money() {
    return server.with([](GameWorld& world) { return world.base().money; });
  }
};

// Type id, number, player, login value, version and server, then the fields.
const char* const kHideVip = "68010000 01000000 E9030000 00000000 C0209002 01000000 01000000";
const char* const kRename = "5E010000 02000000 E9030000 00000000 C0209002 01000000 0400 4E6F7661";
const char* const kAgain = "5E010000 03000000 E9030000 00000000 C0209002 01000000 0400 4E6F7661";

TEST_F(GameServerTest, AnswersByteByByte) {
  EXPECT_EQ(send(kHideVip), wire("w361 w0 w0 w1"));
  const std::string renamed = wire("w351 w0 w0 sNova w9900");
  EXPECT_EQ(send(kRename), renamed);
  EXPECT_EQ(send(kAgain), wire("w1 w0 w18")) << "a new serial number makes it a new request";
  EXPECT_EQ(send(kRename), renamed) << "a repeated request isn't carried out again";
  EXPECT_EQ(money(), 9900);
}

TEST_F(GameServerTest, HasAnAnswerToEveryRequestThatTheGameSends) {
  const auto unanswered = []<class... Requests>(Types<Requests...>) {
    std::set<int32_t> ids{Requests::typeId...};
    std::erase_if(ids, Answers::find);
    return ids;
  };
  // The protocol has these, but no screen sends them.
  EXPECT_EQ(
      unanswered(AllMessages{}),
      (std::set{CreateRobotRequest::typeId, MessageGetShopList::typeId, MessageGuildList::typeId}));
}

TEST_F(GameServerTest, RemembersOnlyTheLatestRequests) {
  constexpr size_t kRemembered = 1000;
  send(kRename);
  const std::string first = server.received().front();
  for (size_t i = 0; i < kRemembered; ++i) ask(MessagePlayerHideVip{});
  EXPECT_EQ(server.received().size(), kRemembered);
  EXPECT_NE(server.received().front(), first);
  EXPECT_EQ(send(kRename), wire("w1 w0 w18"))
      << "the request was forgotten, so it is carried out again: the name is taken";

  const MessagePlayerRename latest{"Wren"};
  EXPECT_EQ(ask(latest).result, 0);
  const int32_t before = serial - 1;
  for (size_t i = 2; i < kRemembered; ++i) ask(MessagePlayerHideVip{});
  for (size_t repeat = 0; repeat <= kRemembered; ++repeat) {
    serial = before;
    ASSERT_EQ(ask(latest).result, 0) << "the latest requests are still remembered";
  }
}

TEST_F(GameServerTest, SharesItsPortWithNobody) {
  const std::string port = server.url().substr(server.url().rfind(':') + 1);
  EXPECT_FALSE(GameServer(std::stoi(port)).isOpen());
}

TEST_F(GameServerTest, RefusesWhatIsNoRequest) {
  EXPECT_EQ(send("68010000 01000000"), "400");
  EXPECT_EQ(send("FF7F0000 01000000 E9030000 00000000 C0209002 01000000"), "400");
  EXPECT_EQ(http->post("?").status, 400);
  server.with([](GameWorld& world) { world.player.loginValue = 7; });
  EXPECT_EQ(send(kHideVip), wire("w1 w0 w5")) << "a later login has replaced this one";
}

TEST_F(GameServerTest, TellsThePatchListAndTheRealNameCheck) {
  server.with([](GameWorld& world) {
    world.version = 43'000'002;
    world.patches["config/a.xml"] = "abc";
  });
  EXPECT_EQ(
      http->get("/api/agent/PatchUpdate?mainVersion=43").body,
      R"({"files":[{"md5":"900150983cd24fb0d6963f7d28e17f72","path":"config/a.xml","size":3}],)"
      R"("servers":[{"code":"harbour","id":1,"name":"Harbour","state":3,"url":")" +
          server.url() + R"("}],"updateUrl":")" + server.url() + R"(/files","version":43000002})");
  EXPECT_EQ(http->get("/files/config/a.xml").body, "abc");
  EXPECT_EQ(http->get("/files/config/b.xml").status, 404);

  EXPECT_EQ(http->get("/Authentication/Query?accountId=1").body, "1");
  server.with([](GameWorld& world) { world.asksForRealName = true; });
  EXPECT_EQ(http->get("/Authentication/Query?accountId=1").body, "2");
}

struct Diary {
  static constexpr const char* kName = "diary";
  std::vector<int32_t> entries;
};

/// The same state as another version of the server might define it.
struct OtherDiary {
  static constexpr const char* kName = Diary::kName;
  int32_t pages = 0;
};

TEST_F(GameServerTest, KeepsEveryAccountWithItsPlayerInAFile) {
  const TempFolder folder;
  const std::string file = folder / "accounts";
  server.keepIn(file, report);
  const auto write = [&](size_t entries) {
    server.with([&](GameWorld& world) { world.state<Diary>().entries.resize(entries); });
  };
  const auto signUp = [&](const char* account, const char* name) {
    const Response reply = ask(MessageCreateAccount{.account = account, .password = "secret"});
    const auto* registered = reply.as<MessageReturnCreateAccount>();
    if (!registered) return reply.result;
    const MessageCreatePlayer request{registered->accountId, name};
    EXPECT_EQ(ask(request).result, 5) << "the account's id isn't enough without the login value";
    return ask(request, registered->loginValue).result;
  };
  EXPECT_EQ(signUp("wren", "Wren"), 0);
  constexpr size_t kLong = 100'000;  // beyond what a package may hold
  write(kLong);
  EXPECT_EQ(signUp("wren", "Robin"), 16);
  EXPECT_EQ(signUp("robin", "Wren"), 18);
  EXPECT_TRUE(server.with([](GameWorld& world) { return world.state<Diary>().entries.empty(); }));
  EXPECT_EQ(Files::instance().read(file).value().find("secret"), std::string::npos);

  const auto expectWren = [&](GameServer& later) {
    later.keepIn(file, report);
    http.emplace(later.url());
    const Response back = ask(MessageLogin{.account = "wren", .password = "secret"});
    ASSERT_TRUE(back.as<MessageReturnLogin>());
    EXPECT_EQ(back.as<MessageReturnLogin>()->role.base.name, "Wren");
    EXPECT_EQ(later.with([](GameWorld& world) { return world.state<Diary>().entries.size(); }),
              kLong);
  };
  {
    GameServer later;
    expectWren(later);
    EXPECT_EQ(ask(MessageLogin{.account = "lark", .password = "secret"}).result, 7);
    EXPECT_EQ(ask(MessageLogin{.account = "wren", .password = "Secret"}).result, 8);
  }
  GameServer changed;
  changed.keepIn(file, report);
  http.emplace(changed.url());
  ask(MessageLogin{.account = "wren", .password = "secret"});
  EXPECT_EQ(changed.with([](GameWorld& world) { return world.state<OtherDiary>().pages; }), 0);
  EXPECT_THAT(troubles, testing::IsEmpty());
}

TEST_F(GameServerTest, TellsThePlayerWhichFileItCannotReadOrWrite) {
  const TempFolder folder;
  const std::string cut = folder.write("cut", "\5"), file = folder.write("file", ""),
                    blocked = file + "/accounts";
  GameServer().keepIn(cut, report);
  EXPECT_THAT(troubles, testing::ElementsAre(testing::HasSubstr(cut)));
  EXPECT_EQ(Files::instance().read(cut + ".broken"), "\5");
  const std::string longer("\1\0\0\0\0\0\0\0\6", 9);  // one byte more than an empty book
  folder.write("cut", longer);
  GameServer().keepIn(cut, report);
  EXPECT_EQ(Files::instance().read(cut + ".broken"), "\5")
      << "the first broken file isn't overwritten: it may be readable one day";
  EXPECT_EQ(Files::instance().read(cut + ".broken.broken"), longer);

  troubles.clear();
  const std::string stuck = folder.write(std::string(250, 'x'), "\7");  // too long for ".broken"
  GameServer().keepIn(stuck, report);
  EXPECT_THAT(troubles, testing::ElementsAre(testing::Not(testing::HasSubstr("kept as")),
                                             testing::HasSubstr("written")));
  EXPECT_EQ(Files::instance().read(stuck), "\7");

  {
    GameServer full;
    full.keepIn(blocked, report);
    EXPECT_THAT(troubles.back(), testing::HasSubstr(blocked));
    http.emplace(full.url());
    ask(MessageCreateAccount{.account = "wren", .password = "secret"});
    EXPECT_EQ(troubles.size(), 3u) << "the same trouble is reported only once";
    std::filesystem::remove(file);  // there is room again
  }
  GameServer later;
  later.keepIn(blocked, report);
  EXPECT_TRUE(later.with([](GameWorld& world) {
    return world.book.find(&StoredAccount::name, std::string("wren")) != nullptr;
  }));
}

TEST_F(GameServerTest, APriceIsPaidWholeOrNotAtAll) {
  constexpr int32_t kTask = EventReward::Activities + 1;
  const auto held = [&] {
    return server.with([](GameWorld& world) {
      return std::array{world.state<GuildPurse>().contribution, world.role().festivalMoney[0].count,
                        static_cast<int32_t>(world.role().cards.size()), world.base().money};
    });
  };
  server.with([&](GameWorld& world) {
    GeneralRewards price;
    price.pushContribute(20);
    price.pushFestivalMoney({0, 10});
    price.pushCard({.id = 2}, 1);
    price.pushMoney(world.base().money + 1);
    world.state<GuildPurse>().contribution = 50;
    addCard(world.role(), {.uid = 101, .id = 2, .stars = 1});
    TimedEvents& state = world.state<TimedEvents>();
    state.day = world.now();
    state.events[kTask].exchangeInfos = {{.count = 1, .cost = price}};
  });
  const MessageFestivalEventExchange exchange{.type = kTask, .cards = {101}};
  const auto [contribution, festivalMoney, cards, money] = held();
  EXPECT_EQ(ask(exchange).result, "E_NOT_ENOUGH_MONEY"_code);
  EXPECT_EQ(held(), (std::array{contribution, festivalMoney, cards, money}));

  server.with([](GameWorld& world) { ++world.base().money; });
  EXPECT_EQ(ask(exchange).result, 0);
  EXPECT_EQ(held(), (std::array{contribution - 20, festivalMoney - 10, cards - 1, 0}));
}

TEST_F(GameServerTest, PlaysByTheRules) {
  Installed<CommonConfig> prices;
  prices->APRecoverPrice = {20, 40};
  Installed<ConfigManager> tables(
      ConfigTables{.bagSteps = {{.max = 20, .costType = 0, .cost = 70}}});

  EXPECT_EQ(ask(MessageCreateAccount{}).result, 9);
  const Response account = ask(MessageCreateAccount{.account = "wren", .password = "secret"});
  const auto& registered = *account.as<MessageReturnCreateAccount>();
  EXPECT_EQ(registered.role.base.playerId, 0) << "there is an account, but no player yet";
  const int32_t login = registered.loginValue;
  const DateTime today = server.with([](GameWorld& world) {
    addCard(world.newcomer, {.uid = 101, .id = 2});
    world.newcomer.decks.decks[0].cards = {101};
    world.time = world.now().addDays(2);
    return *world.time;
  });
  const Response created = ask(MessageCreatePlayer{registered.accountId, "Wren"}, login);
  const Role& role = created.as<MessageReturnCreatePlayer>()->role;
  EXPECT_EQ(role.base.apTime, today)
      << "the player starts today, not on the day on which the server started";
  EXPECT_EQ(role.mails.at(0).time, today);
  EXPECT_EQ(role.base.name, "Wren");
  EXPECT_EQ(role.base.account, "wren");
  EXPECT_EQ(ask(MessageCreatePlayer{registered.accountId, "Robin"}, login).result, 17);

  EXPECT_EQ(ask(MessageRecoverAP{}, login).result, 81) << "the player has no money";
  server.with([](GameWorld& world) { world.base().money = world.base().gold = 100; });
  const int32_t ap = role.base.ap;
  ask(MessageRecoverAP{}, login);
  const Response fed = ask(MessageRecoverAP{}, login);
  EXPECT_EQ(fed.as<MessageReturnRecoverAP>()->base.ap, ap + 200);
  EXPECT_EQ(money(), 40) << "the second purchase of a day costs more";
  EXPECT_EQ(ask(MessageRecoverPPByItem{1}, login).result, 183);
  EXPECT_EQ(ask(MessageBuyBag{}, login).as<MessageReturnBuyBag>()->base.gold, 30);
  EXPECT_EQ(ask(MessageBuyBag{}, login).result, 94) << "there is no larger bag";
  EXPECT_EQ(ask(MessageChangeHeadIcon{2}, login).result, 0);
  EXPECT_EQ(ask(MessageChangeHeadIcon{604}, login).result, 95);

  MessageUpdatePlayerDeck decks{role.decks};
  std::swap(decks.decks.decks[0], decks.decks.decks[1]);
  EXPECT_EQ(ask(decks, login).result, 0);
  decks.decks.decks[2].cards = {101, 101};
  EXPECT_EQ(ask(decks, login).result, 42) << "a deck can't hold the same card twice";
  EXPECT_TRUE(ask(MessageMainLayerRequest{}, login).as<MessageReturnMainLayerRequest>());

  const Response again = ask(MessageLogin{.account = "wren", .password = "secret"});
  EXPECT_EQ(again.as<MessageReturnLogin>()->role.decks.decks[1], role.decks.decks[0]);
  EXPECT_EQ(ask(MessageBuyBag{}, login).result, 5) << "the earlier login has ended";
}

}  // namespace
}  // namespace kelvara
