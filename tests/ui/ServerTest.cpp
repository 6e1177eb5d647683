#include "base/Host.h"
#include "base/Settings.h"
#include "engine/CurlHttp.h"
#include "net/messages/MainMessages.h"
#include "server/GameServer.h"
#include "tests/game/GameStage.h"
#include "tests/net/ScriptedHttp.h"
#include "ui/kit/Furniture.h"
#include "ui/kit/Send.h"

// A player, a screen and a server, with everything between them.

namespace kelvara {
namespace {

constexpr int32_t kNameTaken = 18, kNameBlocked = 21;

enum Id { Name, Rename, Other };
constexpr auto kScreen =
    table(picture("UI/MainMenu/img_mainBg.png", kCentre), titleBar("tlt_rename"), backButton(Other),
          text(Name, 30, {320, 690}), button(Rename, "RENAME", {320, 250}));

/// Gives the player another name.
struct NameScreen : ScreenLayer {
  bool init() {
    elements_.build(this, kScreen);
    elements_.onClick(Rename, [this] { rename(); });
    elements_.onClick(Other, [this] { elements_.setText(Name, "touched"); });
    return true;
  }
  void rename() {
    send(MessagePlayerRename{"Nova"}, this, on<MessageReturnPlayerRename>([this](auto& reply) {
           ClientInfoManager::instance().role.base.name = reply.name;
           if (isOnStage()) elements_.setText(Name, reply.name);
         }),
         onCode(kNameBlocked, [this] { elements_.setText(Name, "blocked"); }));
  }
};
constexpr ScreenRow kScreens[] = {{LayerId::Update, screen<NameScreen>, kReleasable},
                                  {LayerId::Battle, screen<ScreenLayer>, kReleasable}};

constexpr const char* kGuest = "a guest";

/// What the login screen does with a reply.
void logIn() {
  send(MessageLogin{.uid = kGuest}, nullptr, on<MessageReturnLogin>([](auto& reply) {
         ClientInfoManager& info = ClientInfoManager::instance();
         info.setServerTime(reply.serverTime);
         info.role = reply.role;
         info.login.loginValue = reply.loginValue;
         WebClient::instance().resetSerial();
       }));
}

struct ServerTest : testing::Test {
  explicit ServerTest(Stage::Pictures pictures = Stage::Without) : game(pictures, kScreens) {
    game.client->server.url = server.url();
    server.with([](GameWorld& world) { enrolPlayer(world).owner = ownerKey(kGuest); });
  }

  bool waitFor(const std::string& text) {
    return stage.runUntil([&] { return stage.shows(text); });
  }
  bool waitForReply() {
    return stage.runUntil([&] { return !game.web->isBusy(); });
  }
  bool reactsToTouches() {
    stage.tap(str("BACK"));
    return stage.shows("touched");
  }
  RoleBase& player() { return game.player->role.base; }
  RoleBase playerOnServer() {
    return server.with([](GameWorld& world) { return world.base(); });
  }
  void takeTheNameBack() {
    server.with([](GameWorld& world) { world.base().name = "Rowan"; });
  }

  GameStage game;
  Stage& stage = game.stage;
  GameServer server;
  Installed<Http, CurlHttp> http{
      [this](std::function<void()> work) { stage.director().post(std::move(work)); }};
};

struct ServerPictures : ServerTest {
  ServerPictures() : ServerTest(Stage::With) {}
};

TEST_F(ServerPictures, ThePlayerWaitsForAReply) {
  server.setHeld(true);
  stage.tap(str("RENAME"));
  EXPECT_FALSE(reactsToTouches());
  stage.run(0.45f);
  game.photograph("request-waiting");

  server.setHeld(false);
  EXPECT_TRUE(waitFor("Nova"));
  game.photograph("request-answered");
  EXPECT_TRUE(reactsToTouches());
}

TEST_F(ServerTest, TheWaitLastsUntilAllWhoWaitAreAnswered) {
  Installed<Http, ScriptedHttp> scripted;
  game.web->get("http://127.0.0.1/news", {});
  send(MessagePlayerRename{}, nullptr, onCode(0, [] {}));
  scripted->answer(200, "");
  EXPECT_FALSE(reactsToTouches());
  stage.back();
  stage.tap(str("CANCEL"));
  EXPECT_FALSE(stage.shows(str("EXIT_GAME")))
      << "the player can answer this question while they wait";
  scripted->reply(MessageReturnPlayerRename{});
  EXPECT_TRUE(reactsToTouches());
}

TEST_F(ServerPictures, ADroppedReplyIsAskedForAgainWithTheSameBytes) {
  const int32_t money = playerOnServer().money;
  server.failNext(GameServer::Fault::Dropped);
  stage.tap(str("RENAME"));
  ASSERT_TRUE(waitFor(str("WEB_RETRY")));
  stage.run(GameStage::kBoxMoves);
  game.photograph("request-retry");
  stage.tap(str("CONFIRM"));
  EXPECT_TRUE(waitFor("Nova"));
  const auto packages = server.received();
  ASSERT_EQ(packages.size(), 2u);
  EXPECT_EQ(packages[0], packages[1]);
  EXPECT_EQ(playerOnServer().money, money - 100) << "paid once";
}

TEST_F(ServerTest, ARequestThatLeavesUnderTheFingerDoesNotReplaceTheLostOne) {
  server.failNext(GameServer::Fault::Dropped);
  stage.tap(str("RENAME"));
  ASSERT_TRUE(waitFor(str("WEB_RETRY")));
  stage.run(GameStage::kBoxMoves);
  bool isAnswered = false;
  game.scene().scheduleOnce(
      "poll",
      [&](float) {
        server.setHeld(true);
        send(MessageRecoverAP{}, nullptr, onCode(0, [&] { isAnswered = true; }));
      },
      0.1f);
  const Rect button = stage.find(str("CONFIRM"))->worldBox();
  stage.hold({button.x + button.width / 2, button.y + button.height / 2}, 0.3f);
  stage.run(2 * GameStage::kBoxMoves);
  server.setHeld(false);
  ASSERT_TRUE(stage.runUntil([&] { return isAnswered; }));
  EXPECT_EQ(player().name, "");
  EXPECT_TRUE(game.answer(str("WEB_RETRY"), "CONFIRM"));
  EXPECT_TRUE(waitFor("Nova"));
}

TEST_F(ServerTest, AReplyThatMakesNoSenseCountsAsNone) {
  using Fault = GameServer::Fault;
  for (const auto fault : {Fault::Status500, Fault::Garbage, Fault::WrongClass}) {
    takeTheNameBack();
    player().name = "";
    server.failNext(fault);
    stage.tap(str("RENAME"));
    ASSERT_TRUE(game.answer(str("WEB_RETRY"), "CONFIRM"));
    EXPECT_TRUE(waitForReply());
    EXPECT_EQ(player().name, "Nova");
  }
}

TEST_F(ServerTest, GivingUpStartsTheGameOver) {
  server.failNext(GameServer::Fault::Status500);
  stage.tap(str("RENAME"));
  ASSERT_TRUE(game.answer(str("WEB_RETRY"), "CANCEL"));
  EXPECT_EQ(game.restarts, 1);
  takeTheNameBack();
  stage.tap(str("RENAME"));
  EXPECT_TRUE(waitFor("Nova")) << "the failed request doesn't block the next one";
}

TEST_F(ServerPictures, AReplyThatComesAfterARestartFindsNobody) {
  /// Tells when the late reply has reached the game.
  struct Watched : Http {
    void send(HttpRequest request, Done done) override {
      network.send(std::move(request), [this, done](const HttpResponse& response) {
        done(response);
        arrived = true;
      });
    }
    Http& network = Http::instance();
    bool arrived = false;
  };
  Installed<Http, Watched> watched;
  server.setHeld(true);
  stage.tap(str("RENAME"));
  ASSERT_TRUE(stage.runUntil([&] { return server.received().size() == 1; }));
  stage.run(0.45f);
  UICommon::reStart();
  stage.run(0.1f);
  EXPECT_TRUE(reactsToTouches()) << "the restart ends the wait";
  server.setHeld(false);
  ASSERT_TRUE(stage.runUntil([&] { return watched->arrived; }));
  EXPECT_EQ(player().name, "");
  game.photograph("request-after-restart");

  takeTheNameBack();
  stage.tap(str("RENAME"));
  EXPECT_TRUE(waitFor("Nova"));
}

TEST_F(ServerTest, AScreenIsLeftOnceItsReplyIsThere) {
  server.setHeld(true);
  stage.tap(str("RENAME"));
  UICommon::enterLayer(LayerId::Update, LayerId::Battle);
  stage.run(0.1f);
  EXPECT_EQ(game.scene().getCurrenLayerID(), LayerId::Update);
  server.setHeld(false);
  EXPECT_TRUE(waitForReply());
  stage.run(0.1f);
  EXPECT_EQ(game.scene().getCurrenLayerID(), LayerId::Battle)
      << "the change of screen waits only for the reply";
  EXPECT_EQ(player().name, "Nova");
}

TEST_F(ServerPictures, ANewDayEndsTheGameOfYesterday) {
  server.with([](GameWorld& world) { world.time = DateTime(2024, 5, 6, 23, 0, 0); });
  logIn();
  ASSERT_TRUE(waitForReply());
  stage.tap(str("RENAME"));
  ASSERT_TRUE(waitFor("Nova"));

  stage.clock().now += 3600;
  game.web->setCameBack();
  stage.tap(str("RENAME"));
  stage.run(GameStage::kBoxMoves);
  game.photograph("request-new-day");
  EXPECT_TRUE(game.answer(str("E_AFK")));
  EXPECT_EQ(server.received().size(), 2u) << "the second rename is never sent";
  EXPECT_EQ(game.restarts, 1);
}

TEST_F(ServerTest, ARefusalIsShownAsItsTextUnlessTheScreenExpectsIt) {
  server.refuseNext(kNameTaken);
  stage.tap(str("RENAME"));
  EXPECT_TRUE(game.answer(str("E_PLAYER_NAME_EXIST")));

  server.refuseNext(kNameBlocked);
  stage.tap(str("RENAME"));
  EXPECT_TRUE(waitFor("blocked"));
  stage.run(GameStage::kBoxMoves);
  EXPECT_FALSE(stage.shows(str("E_NAME_BLOCKED")));
}

TEST_F(ServerTest, EnergyCanBeBought) {
  struct Reminders : Host {
    void setNotification(int32_t id, bool, std::string_view, std::string_view, int64_t) override {
      planned.push_back(id);
    }
    std::vector<int32_t> planned;
  };
  Installed<Host, Reminders> reminders;
  const RoleBase before = player() = playerOnServer();
  const auto buy = [&](void (*offer)(const std::string&)) {
    offer("More?");
    return game.answer("More?", "CONFIRM") && waitForReply();
  };
  server.refuseNext(80);
  EXPECT_TRUE(buy(UICommon::showRecoverAP));
  EXPECT_TRUE(game.answer(str("E_AP_FULL")));
  EXPECT_EQ(player(), before);

  EXPECT_TRUE(buy(UICommon::showRecoverAP));
  EXPECT_TRUE(buy(UICommon::showRecoverPP));
  EXPECT_EQ(player().ap, before.ap + 100);
  EXPECT_EQ(player().pp, before.pp + 6);
  EXPECT_EQ(player().money, playerOnServer().money);
  EXPECT_EQ(reminders->planned, std::vector{1});
}

TEST_F(ServerTest, TheErrorLogNeverEndsInADialog) {
  Installed<Settings> settings;
  settings->set(stored::kReplay, "{the last battle}");
  player().name = "Rowan";
  server.refuseNext(1);
  UICommon::sendErrorLog();
  ASSERT_TRUE(waitForReply());
  EXPECT_TRUE(reactsToTouches());

  SocketPackageIn package(server.received().at(0));
  ErrorLogRequest request;
  FieldReader read(package);
  ASSERT_TRUE(parseRequestHeader(package) && read(request));
  EXPECT_EQ(request.replay, "{the last battle}");
  EXPECT_EQ(request.playerName, "Rowan");
}

TEST_F(ServerTest, TheLoginOverlayStaysForAMomentOnceItIsSeen) {
  Installed<Http, ScriptedHttp> scripted;
  const auto isCovered = [&] { return game.scene().children().size() > 1; };
  const struct {
    int reply, handled;  // frames after the request
    bool isSeen;
  } cases[] = {{3, 3, false}, {18, 37, true}, {60, 60, true}};
  for (const auto& c : cases) {
    logIn();
    int frames = 0;
    for (; frames < c.reply; ++frames) stage.frame();
    EXPECT_EQ(isCovered(), c.isSeen);
    scripted->reply(MessageReturnLogin{});
    for (; game.web->isBusy() && frames < 100; ++frames) stage.frame();
    EXPECT_NEAR(frames, c.handled, 1);
    EXPECT_FALSE(isCovered());
  }
}

TEST_F(ServerPictures, TheLoginHasAnOverlayOfItsOwn) {
  server.setHeld(true);
  logIn();
  stage.run(0.3f);
  game.photograph("request-login");
  EXPECT_FALSE(reactsToTouches());
  server.setHeld(false);
  EXPECT_TRUE(waitForReply());
  EXPECT_EQ(player().name, "Rowan");
}

}  // namespace
}  // namespace kelvara
