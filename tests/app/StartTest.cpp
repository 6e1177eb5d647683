#include "app/AccessPlatform.h"
#include "app/AppUtils.h"
#include "base/Notifications.h"
#include "net/FilePath.h"
#include "tests/app/Launch.h"
#include "tests/game/Tour.h"
#include "ui/scene/NotificationManager.h"

namespace kelvara {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

TEST(Start, AsksForTheAgreementOnceAndShowsTheHealthNotice) {
  Launch game(Stage::With);
  game.settings->set(stored::kRequestPermission, false);
  game.settings->set(stored::kRegion, Region::AndroidCh);
  nativeRequestPermissionCallBack();
  game.start();
  game.photograph("start-agreement");
  nativeRequestPermissionCallBack();  // nobody has asked
  nativeLogoutCallBack();             // too early
  game.tap(str("COMMON_AGREE"));
  EXPECT_THAT(game.host->take(), ElementsAre("onPrivacyAgreed", "requestPermission"));
  EXPECT_THAT(game.texts(), IsEmpty());
  EXPECT_FALSE(game.settings->get(stored::kRequestPermission));

  nativeRequestPermissionCallBack();
  nativeRequestPermissionCallBack();
  EXPECT_THAT(game.host->take(), ElementsAre("onPrivacyAgreed", "initSDK"));
  game.stage.run(2.1f);
  EXPECT_EQ(game.sprites("UI/StartMenu/jiankang.png").size(), 1u);
  game.awaitGameScene();
  game.photograph("start-news");
  game.closeNews();
  EXPECT_EQ(game.sprites("UI/StartMenu/hero2.png").size(), 1u);

  game.settings->set(stored::kGameSpeed, 150);
  nativeLogoutCallBack();
  game.awaitGameScene();
  EXPECT_TRUE(game.shows(str("COMMON_CLOSE")));
  EXPECT_EQ(game.stage.director().timeScale(), 1.5f);
}

TEST(Start, ALongAgreementCanBeReadToItsEnd) {
  Launch game(Stage::With);
  game.settings->set(stored::kRequestPermission, false);
  std::string words;
  for (int count = 0; count < 80; ++count) words += "agreement ";
  const std::string title = words.substr(0, 89);
  FilePath::saveResourceFile(
      "config/PrivatePolicy.xml",
      fmt::format(R"(<P><Policy title="{}"><Content size="60" text="{}"/></Policy></P>)", title,
                  words));
  game.start();
  EXPECT_GT(game.stage.find(title)->contentSize().height, 30) << "two lines are easier to read";
  for (int drag = 0; drag < 12; ++drag) game.stage.drag({320, 250}, {320, 850});
  game.stage.run(1);
  game.photograph("start-agreement-end");
  const Picture screen = game.stage.screen();
  int white = 0;
  for (int y = 300; y < 700; ++y)
    for (int x = 50; x < 590; ++x) white += screen.at(x, y)[0] > 200;
  EXPECT_GT(white, 5000);
}

TEST(Start, TextsWithoutASizeCanBeRead) {
  constexpr const char* kRows = R"(<Content text="No size"/><Content text="Size 0" size="0"/>)";
  Launch game;
  game.settings->set(stored::kRequestPermission, false);
  FilePath::saveResourceFile("config/PrivatePolicy.xml",
                             fmt::format("<P><Policy>{}</Policy></P>", kRows));
  FilePath::saveResourceFile("config/Billboard2.xml",
                             fmt::format("<B><Board>{}</Board></B>", kRows));
  const auto expectReadable = [&] {
    for (const char* text : {"No size", "Size 0"}) {
      const Node* shown = game.stage.find(text);
      ASSERT_NE(shown, nullptr) << text;
      EXPECT_GT(shown->contentSize().height, 15) << text;
    }
  };
  game.start();
  expectReadable();
  game.settings->set(stored::kRequestPermission, true);
  game.start();
  expectReadable();
}

TEST(Start, ItsTwoScreensAreTheSameAtTheirSecondVisit) {
  Launch game(Stage::With);
  game.start();
  EXPECT_TRUE(game.scene().isBGLayerAnimation1End());
  for (const int layer : {LayerId::Update, LayerId::Login}) {
    if (layer == LayerId::Login) game.closeNews();
    game.stage.run(2);
    ASSERT_EQ(game.layer(), layer);
    game.photograph(fmt::format("tour-screen-{:03}", layer));
    const Census first = censusOfScreen(game);
    game.open(LayerId::Menu);
    game.open(layer);
    game.stage.run(2);
    EXPECT_EQ(censusOfScreen(game), first) << layer;
  }
}

TEST(Start, TheGameFitsAScreenThatIsTurned) {
  Launch game;
  game.stage.director().setFrameSize({960, 640});
  game.startToLogin();
  const Rect upright{0, 0, 640, 960};
  EXPECT_FLOAT_EQ(game.scene().worldBox().height, game.stage.director().visibleArea().height);
  game.stage.director().setFrameSize({640, 960});
  EXPECT_EQ(game.scene().worldBox(), upright);

  nativeLogoutCallBack();  // the next scene waits for the end of the frame
  game.stage.director().setFrameSize({480, 960});
  game.awaitGameScene();
  EXPECT_EQ(game.scene().worldBox().width, game.stage.director().visibleArea().width);
}

TEST(Start, EndsForAPlayerWhoDisagrees) {
  Launch game;
  game.settings->set(stored::kRequestPermission, false);
  game.start();
  game.stage.tap(str("COMMON_DISAGREE"));
  game.stage.frame();
  EXPECT_TRUE(game.stage.director().hasEnded());
  EXPECT_THAT(game.host->calls, IsEmpty());
}

void offer(Launch& game, std::map<std::string, std::string> patches, int32_t version = 43'000'007) {
  game.server.with([&](GameWorld& world) { world.patches = patches, world.version = version; });
}

TEST(Patch, FetchesWhatDiffersAndStartsOverWithIt) {
  Launch game(Stage::With);
  const std::string news = R"(<News><Board title="Patched"/></News>)";
  std::map<std::string, std::string> patches = {
      {"config/Billboard2.xml", news},
      {"config/Pay.xml", game.local->read("config/Pay.xml").value()},
      {"new/50% a#1.txt", "odd"},
      {"new/empty.txt", ""},
      {"new/file.txt", "half"}};
  offer(game, patches);
  game.start();
  EXPECT_EQ(game.saved().storedVersion, 43'000'000);

  patches["new/file.txt"] = "whole";  // a newer patch
  offer(game, patches);
  game.confirm(strf("LABEL_CHECK_UPDATE", 0.01f));
  EXPECT_TRUE(game.shows(str("LABEL_UPDATING", 75.0f)));
  game.photograph("start-patch");
  EXPECT_FALSE(game.local->exists("new/file.txt"));
  const std::string digests = FilePath::getResourcePath("UpdateFileList.json");
  std::filesystem::remove(digests);
  std::filesystem::create_directory(digests);  // as good as a full disk
  game.dismiss(str("UPDATE_FILE_FAILED1", "new/file.txt"));
  ASSERT_TRUE(game.shows(str("UPDATE_FILE_FAILED1", "UpdateFileList.json")));
  std::filesystem::remove(digests);
  game.dismiss(str("UPDATE_FILE_FAILED1", "UpdateFileList.json"));

  game.awaitGameScene();
  EXPECT_TRUE(game.shows("Patched"))
      << "the patched news is shown, since nothing is left to download";
  EXPECT_EQ(game.local->read("new/file.txt"), "whole");
  EXPECT_EQ(game.local->read("new/empty.txt"), "");
  EXPECT_EQ(game.saved().storedVersion, 43'000'007);

  offer(game, patches, 43'000'008);
  game.start();
  EXPECT_EQ(game.saved().storedVersion, 43'000'007)
      << "the new version is stored only after a download";
  FilePath::saveResourceFile("UpdateFileList.json", "[{");
  game.start();
  EXPECT_TRUE(game.shows("Patched")) << "damaged digests are calculated again";
}

TEST(Patch, BrokenOffAndTakenBackLeavesTheOldFiles) {
  Launch game;
  const auto fetch = [&](const std::string& a, const std::string& b, const std::string& newerB) {
    offer(game, {{"a", a}, {"b", b}});
    game.start();
    offer(game, {{"a", a}, {"b", newerB}});
    game.confirm(strf("LABEL_CHECK_UPDATE", 0.01f));
  };
  fetch("old", "old", "old");
  game.awaitGameScene();
  fetch("new", "new", "not what was offered");
  ASSERT_EQ(game.local->read("a"), "new");
  fetch("old", "old", "old");
  game.awaitGameScene();
  EXPECT_EQ(game.local->read("a"), "old");
}

TEST(Patch, IsFetchedAgainWhenItsVersionWasNotStored) {
  Launch game;
  offer(game, {{"a", "new"}});
  game.start();
  const std::string accounts = game.local->writablePath() + "User.Config";
  std::filesystem::remove(accounts);
  std::filesystem::create_directory(accounts);  // as good as a full disk
  game.confirm(strf("LABEL_CHECK_UPDATE", 0.01f));
  ASSERT_TRUE(game.shows(str("UPDATE_FILE_FAILED1", "UpdateFileList.json")));

  std::filesystem::remove(accounts);
  game.start();
  game.confirm(strf("LABEL_CHECK_UPDATE", 0.01f));
  game.awaitGameScene();
  EXPECT_EQ(game.saved().storedVersion, 43'000'007);
}

TEST(Patch, RefusesOtherVersionsAndEndsForAPlayerWhoDeclines) {
  Launch game;
  offer(game, {}, 44'000'000);
  game.start();
  game.dismiss(str("E_NEEDUPDATE"));
  EXPECT_THAT(game.host->calls, testing::Contains("openUrl https://example.org/kelvara"));
  offer(game, {});
  game.stage.director().enterBackground();
  game.stage.director().enterForeground();
  game.awaitGameScene();
  EXPECT_TRUE(game.shows(str("COMMON_CLOSE")))
      << "after the visit to the update page, the game starts again";

  offer(game, {{"../escape", "x"}});
  game.start();
  game.dismiss(str("UPDATE_FILE_FAILED"));
  game.local->serverUrl += "/nowhere";
  game.dismiss(str("UPDATE_FILE_FAILED"));
  EXPECT_TRUE(game.shows(str("UPDATE_FILE_FAILED")))
      << "closing the message starts another attempt";

  game.local->serverUrl = game.server.url();
  offer(game, {{"a", "x"}});
  game.start();
  game.stage.tap(str("CANCEL"));
  game.stage.frame();
  EXPECT_TRUE(game.stage.director().hasEnded());
}

TEST(Patch, StartsTheGameOverAfterAVisitToThePageOfANewVersion) {
  Launch game;
  game.rememberVeteran();
  game.startToLogin();
  game.server.refuseNext("E_NEEDUPDATE"_code);
  game.tapEnter();
  const auto leaveAndComeBack = [&] {
    game.stage.director().enterBackground();
    game.stage.director().enterForeground();
    game.awaitGameScene();
    return game.layer();
  };
  EXPECT_EQ(leaveAndComeBack(), LayerId::Login) << "the player hasn't visited the update page yet";
  game.dismiss(str("E_NEEDUPDATE"));
  EXPECT_EQ(leaveAndComeBack(), LayerId::Update);
  game.closeNews();
  EXPECT_EQ(leaveAndComeBack(), LayerId::Login) << "a visit restarts the game only once";
}

TEST(Patch, IsNotOfferedForFilesThatOnlyTheLanguagePackHasChanged) {
  Launch game;
  const std::string shipped = game.local->read("config/Pay.xml").value();
  const std::string translated = shipped + "<!-- translated -->";
  game.settings->set(stored::kLanguage, 1);
  FilePath::saveResourceFile("lagPack/config/Pay.xml", translated);
  offer(game, {{"config/Pay.xml", shipped}, {"lagPack/config/Pay.xml", translated}});
  game.start();
  EXPECT_TRUE(game.shows(str("COMMON_CLOSE")));
  EXPECT_EQ(game.local->read("config/Pay.xml"), translated);
}

TEST(Patch, NeverLeadsToOtherServers) {
  Launch game;
  game.start();
  FilePath::saveResourceFile("config/ClientConfig.json", "{}");
  UICommon::reStart();
  game.awaitGameScene();
  EXPECT_TRUE(game.shows(str("COMMON_CLOSE")));
}

TEST(Patch, TakesOnlyWholeListsOfPlainPaths) {
  UpdateManager updates;
  const auto takes = [&](const char* path) {
    return updates.loadServer(fmt::format(
        R"({{"version":1,"updateUrl":"","servers":[],"files":[{{"path":"{}","md5":"{}","size":1}}]}})",
        path, "900150983CD24FB0D6963F7D28E17F72"));
  };
  EXPECT_TRUE(takes("a/..b/c.png"));
  EXPECT_TRUE(updates.checkMD5WithServer("a/..b/c.png", "abc")) << "the digest is in capitals";
  for (const char* path : {"", "/a", "a/", "a//b", "./a", "a/../b", R"(a\\b)", R"(a\u0000b)"})
    EXPECT_FALSE(takes(path)) << path;
  EXPECT_FALSE(updates.loadServer(R"({"version":2,"updateUrl":"","files":[]})"));
  EXPECT_EQ(updates.getServerVersion(), 1);
}

TEST(HostBridge, KnowsChannelsByTheirExactNames) {
  Launch game;
  const std::tuple<const char*, int32_t, bool> steps[] = {
      {"000028", 28, true}, {"Google", 28, true}, {"google", 10002, false}, {"halvery", 0, false}};
  for (const auto& [name, type, logsIn] : steps) {
    nativeSetLoginType(name);
    EXPECT_EQ(AccessPlatform::loginType(), type) << name;
    EXPECT_EQ(AccessPlatform::bOpsLogin(), logsIn) << name;
  }
}

TEST(HostBridge, ReportsSharesAndReviews) {
  Launch game;
  Notices& notices = game.player->notices;
  nativeShareResult("", 0);
  game.dismiss(str("SHARE_FAILED"));
  EXPECT_EQ(notices.shareTime, DateTime());
  nativeShareResult("", kShared);
  EXPECT_EQ(notices.shareTime, DateTime::now());

  nativeSetLoginType("000005");
  AppUtils::commentApp();
  EXPECT_THAT(game.host->calls, IsEmpty());
  EXPECT_EQ(game.settings->get(stored::kAppCommentState), 1);

  Installed<Notifications> notifications;
  std::string heard;
  for (const char* name : {"CommentApp", "RefreshOpponents"})
    notifications->listen(&heard, name, [&heard, name](auto&) { heard += name[0]; });
  for (const bool pending : {false, true}) {
    notices.reviewPending = pending;
    game.stage.director().enterBackground();
    game.stage.director().enterForeground();
  }
  EXPECT_EQ(heard, "RCR");
}

TEST(HostBridge, PlansRemindersForTheFutureOnly) {
  Launch game;
  const int64_t now = DateTime::now().getTime_t();
  const auto planned = [](int id, int64_t time) {
    return fmt::format("setNotification {} {} {}", id, time != 0, time * 1000);
  };
  game.role().base.vipLevel = 0;  // 150 at most
  game.role().base.apTime = DateTime(now - 400);
  for (const int32_t ap : {145, 149, 150}) NotificationManager::notifyApFull(ap);
  for (const int32_t seconds : {3600, 0, -5}) NotificationManager::notifyActivity(seconds);
  NotificationManager::notifyActivities(std::array{900, 600, 0, -1});
  EXPECT_THAT(game.host->calls, ElementsAre(planned(1, now + 1100), planned(1, 0), planned(1, 0),
                                            planned(2, now + 3600), planned(2, 0), planned(2, 0),
                                            planned(2, now + 600)));

  ServerClock::instance().set(now + 3600);  // the host still goes by the device's clock
  NotificationManager::notifyActivity(60);
  EXPECT_EQ(game.host->calls.back(), planned(2, Clock::instance().seconds() + 60));
  NotificationManager::notify();
  EXPECT_EQ(game.host->calls.back(), planned(1, Clock::instance().seconds() + 30));
}

}  // namespace
}  // namespace kelvara
