#include "app/AppUtils.h"
#include "app/LoginRules.h"
#include "app/UIDeleteAccount.h"
#include "base/IDCard.h"
#include "config/RandomName.h"
#include "engine/EditBox.h"
#include "net/messages/MainMessages.h"
#include "screens/rewards/LoginRewardLayer.h"
#include "server/Calendar.h"
#include "tests/app/Launch.h"
#include "tests/game/ReadyForBattle.h"
#include "ui/scene/StartBattle.h"

namespace kelvara {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::FieldsAre;
using testing::IsEmpty;
using testing::Not;

constexpr const char* kAdultId = "11010519491231002X";

void retype(Launch& game, size_t box, const std::string& text) {
  game.tap(game.all<EditBox>().at(box));
  game.stage.type(std::string(24, '\b') + text + "\n");
}

/// Deletes the account from the request on, up to the next login.
void confirmDeletion(Launch& game) {
  game.tap(str("DELETEACCOUNT_CONFIRM"));
  game.dismiss(str("DELETEACCOUNT_SUCCESS"));
  game.awaitGameScene();
  game.closeNews();
}

TEST(Login, ANewPlayerRegistersNamesARoleAndFights) {
  Launch game(Stage::With);
  nativeSetLoginType("google");
  game.startToLogin();
  game.photograph("login-first");
  game.tapEnter();
  game.fillInRegistration("wren");
  game.photograph("login-register");
  game.tap(str("REGISTER"));
  EXPECT_THAT(game.sent<MessageCreateAccount>(),
              ElementsAre(FieldsAre("wren", "sesame", "", "device-7", 10002)));
  EXPECT_THAT(game.saved().accounts, ElementsAre(Account{"wren", "sesame"}));
  EXPECT_THAT(game.host->calls, Contains("logCompletedRegistrationEvent 0"));
  EXPECT_THAT(game.host->calls, Contains("openKeyboard 0").Times(1));
  EXPECT_THAT(game.host->calls, Contains("openKeyboard 2").Times(2)) << "for the passwords";

  game.tap(str("CONFIRM"));
  game.dismiss(str("E_NAME_TOOSHORT"));
  game.tap(490, 542);  // the dice
  EXPECT_NE(game.all<EditBox>().at(0)->text(), "");
  for (int throws = 0; throws < 200; ++throws) {
    const std::string name = RandomName::instance().getRandomName();
    EXPECT_EQ(roleNameError(name), 0) << name;
  }
  game.photograph("login-role");
  retype(game, 0, "Robin");
  game.tap(str("CONFIRM"));
  EXPECT_EQ(game.role().base.name, "Robin");
  EXPECT_EQ(game.player->replays.replayMode, ReplayMode::FirstBattle);
  EXPECT_EQ(game.layer(), LayerId::Battle);
  EXPECT_THAT(game.files.log->lines,
              testing::Each(testing::Not(testing::ContainsRegex("sesame|device-7"))));
}

TEST(Login, ARememberedAccountNeedsOneTapEvenAfterALogoutDuringARequest) {
  Launch game;
  game.rememberVeteran();
  game.startToLogin();
  game.http->setHeld(true);
  game.tapEnter();
  nativeLogoutCallBack();
  game.http->setHeld(false);
  game.awaitGameScene();
  game.closeNews();
  EXPECT_EQ(game.layer(), LayerId::Login) << "a reply that arrives after the logout logs nobody in";

  game.tapEnter();
  EXPECT_THAT(game.sent<MessageLogin>().back(),
              FieldsAre(0, "traveller", "secret", "", "", "device-7"));
  EXPECT_EQ(game.layer(), LayerId::Main);
  EXPECT_EQ(game.player->notices.deckSlotsSeen, game.role().base.deckSlots);

  nativeShareResult("", kShared);
  const DateTime shared = game.player->notices.shareTime;
  const auto logInAgain = [&] {
    game.logOut();
    game.tapEnter();
    return game.player->notices.shareTime;
  };
  game.player->battle.levelId = 19;
  EXPECT_EQ(logInAgain(), shared) << "the share still earns today's reward";
  EXPECT_EQ(game.player->battle.levelId, 19) << "the story map opens where the player left it";
  ++game.player->login.accountId;
  EXPECT_EQ(logInAgain(), DateTime()) << "the share was another player's";
  EXPECT_EQ(game.player->battle.levelId, 0);
}

// The next screen enters, and sends a request, in the very frame in which the game starts over.
TEST(Login, ALogoutWhileScreensChangeLeavesNoRequestBehind) {
  Launch game;
  game.rememberVeteran();
  game.startToLogin();
  game.tapEnter();
  const auto goHome = [&] {
    game.open(LayerId::Mail);
    UICommon::enterLayer(LayerId::Mail, LayerId::Main);
  };
  int frames = 0;
  for (goHome(); game.layer() != LayerId::Main; ++frames) game.stage.frame();
  game.settle();

  goHome();
  for (int frame = 1; frame < frames; ++frame) game.stage.frame();
  const size_t requests = game.sent<MessageMainLayerRequest>().size();
  nativeLogoutCallBack();
  game.stage.frame();
  EXPECT_EQ(game.sent<MessageMainLayerRequest>().size(), requests + 1);
  EXPECT_FALSE(game.web->isBusy());
}

TEST(Login, ADeviceThatKeepsNoPasswordAsksForIt) {
  Launch game;
  Installed<Host> withoutAKey;
  game.rememberVeteran();
  game.startToLogin();
  game.tapEnter();
  EXPECT_THAT(game.sent<MessageLogin>(), IsEmpty());
  game.type(str("USER_PASSWORD_INPUT_TIP"), "secret");
  game.tap(str("CONFIRM"));
  EXPECT_EQ(game.layer(), LayerId::Main);
}

TEST(Login, TheDialogRemembersWhatTheServerAccepted) {
  Launch game;
  game.arrange([](GameWorld& world) { world.base().firstBattle = 0; });
  game.rememberVeteran();
  game.server.with([](GameWorld& world) { world.book.add().setCredentials("wren", "right"); });
  game.client->addAccount("wren", "wrong");
  game.client->saveUserConfig();
  game.startToLogin();
  game.tap("wren");
  game.tap(str("CONFIRM"));
  game.dismiss(str("E_PASSWORD_ERROR"));
  EXPECT_EQ(game.layer(), LayerId::Login);

  game.tap(495, 562);  // the arrow
  EXPECT_GT(game.stage.find("wren")->worldBox().y, game.stage.find("traveller")->worldBox().y);
  game.tap(30, 400);
  EXPECT_FALSE(game.shows("traveller"));
  game.tap(495, 562);
  game.tap("traveller");
  game.http->setHeld(true);
  game.stage.tap(str("CONFIRM"));
  game.stage.tap(str("CANCEL"));  // before the veil comes
  game.http->setHeld(false);
  game.settle();
  EXPECT_THAT(game.saved().accounts,
              ElementsAre(Account{"traveller", "secret"}, Account{"wren", "wrong"}));
  EXPECT_EQ(game.layer(), LayerId::Battle) << "the player hasn't seen the first battle yet";
}

TEST(Login, AGuestIsAskedToBindFromTheBindLevelOn) {
  Launch game(Stage::With);
  game.server.with([](GameWorld& world) {
    world.base().level = 19;
    enrolPlayer(world).owner = ownerKey("old-device");
  });
  game.client->guestId = "old-device";
  game.startToLogin();
  game.tapEnter();
  EXPECT_THAT(game.sent<MessageLogin>().back(), FieldsAre(0, "", "", "", "old-device", "device-7"));
  EXPECT_EQ(game.layer(), LayerId::Main);
  EXPECT_THAT(game.saved().accounts, IsEmpty());

  game.server.with([](GameWorld& world) { world.base().level = 20; });
  game.logOut();
  game.tapEnter();
  game.dismiss(str("BIND_ACCOUNT_TIP"));
  game.photograph("login-bind");
  game.tap(str("LOGIN"));
  game.photograph("login-plain");
  game.tap(str("CONFIRM"));
  game.dismiss(str("E_ACCOUNT_NAME_PASSWORD_NULL"));
  game.tap(str("CANCEL"));
  game.tap(str("ACCOUNT_BIND"));
  game.fillInRegistration("rowan");
  game.server.refuseNext("E_ACCOUNT_EXIST"_code);
  game.tap(str("BIND"));
  game.dismiss(str("E_ACCOUNT_EXIST"));
  game.tap(str("BIND"));
  EXPECT_EQ(game.sent<MessageCreateAccount>().at(1).guestUid, "old-device");
  EXPECT_EQ(game.role().base.level, 20);
  EXPECT_EQ(game.layer(), LayerId::Main);

  game.stage.show(make<UIDeleteAccount>());
  game.tap(str("COMMON_AGREE"));
  retype(game, 0, "sesame");
  confirmDeletion(game);
  EXPECT_TRUE(game.shows(str("LOGIN"))) << "neither the account nor its guest is remembered";
}

TEST(Login, AGuestWhoLeftInTheirFirstBattleBindsTheirAccountAndBeginsWithIt) {
  Launch game;
  game.server.with([](GameWorld& world) {
    world.base().tutorialProgress = 1;
    enrolPlayer(world).owner = ownerKey("old-device");
  });
  game.client->guestId = "old-device";
  game.startToLogin();
  game.tap(str("ACCOUNT_BIND"));
  game.fillInRegistration("rowan");
  game.tap(str("BIND"));
  EXPECT_EQ(game.layer(), LayerId::Battle);
}

TEST(Login, APlayerAskedToBindWhileRegisteringKeepsTheirGuest) {
  Launch game;
  game.rememberVeteran();
  game.client->guestId = "old-device";
  game.client->saveUserConfig();
  game.startToLogin();
  game.tap("traveller");
  game.tap(str("REGISTER"));
  game.server.with([](GameWorld& world) { world.player.bindAccount = 1; });
  game.tapEnter();
  game.dismiss(str("BIND_OFFICIAL_ACCOUNT_TIP"));
  game.fillInRegistration("rowan");
  game.tap(str("REGISTER"));
  EXPECT_EQ(game.sent<MessageCreateAccount>().at(0).guestUid, "old-device");
}

TEST(Login, AGuestWhoseIdIsGoneTakesThatOfTheDevice) {
  Launch game;
  game.server.with([](GameWorld& world) {
    world.base().level = 1;
    enrolPlayer(world).owner = ownerKey("device-7");
  });
  game.client->guestId = "old-device";
  game.startToLogin();
  game.client->guestId.clear();
  {
    Installed<Host> withoutAnId;
    game.tapEnter();
    game.dismiss("uuid error");
    EXPECT_THAT(game.sent<MessageLogin>(), IsEmpty());
  }
  game.tapEnter();
  EXPECT_EQ(game.layer(), LayerId::Main);
  EXPECT_EQ(game.saved().guestId, "device-7");
}

TEST(Login, AChannelLogsInByItselfAndWithoutARealName) {
  Launch game;
  nativeSetLoginType("xiaomi");
  game.settings->set(stored::kRegion, Region::AndroidCh);
  game.server.with([](GameWorld& world) {
    world.asksForRealName = true;
    world.player.bindAccount = 1;
    enrolPlayer(world).owner = ownerKey("user", 6);
  });
  game.start();
  nativeLoginCallBack("user", "token");  // the game may still need a patch
  game.settle();
  EXPECT_THAT(game.sent<MessageLogin>(), IsEmpty());
  game.closeNews();
  EXPECT_FALSE(game.shows(str("REGISTER")) || game.shows(str("CHANGE_OPSAREA")));
  EXPECT_EQ(game.sprites("UI/StartMenu/age.png").size(), 1u);
  game.tapEnter();
  EXPECT_EQ(game.host->calls.back(), "login");
  nativeLoginCallBack("user", "token");
  game.dismiss(str("BIND_OFFICIAL_ACCOUNT_TIP"));
  EXPECT_TRUE(game.shows(str("BIND")));

  game.server.with([](GameWorld& world) { world.player.bindAccount = 0; });
  nativeLoginCallBack("user", "token");
  game.settle();
  EXPECT_THAT(game.sent<MessageLogin>().back(), FieldsAre(6, "", "", "token", "user", "device-7"));
  EXPECT_EQ(game.layer(), LayerId::Main);

  nativeLoginCallBack("another", "token");
  game.settle();
  EXPECT_EQ(game.sent<MessageLogin>().back().uid, "user")
      << "a login callback during the game is ignored";
}

TEST(Login, AnotherRegionAsksForTheRealNameUntilItIsVerified) {
  Launch game;
  game.rememberVeteran();
  game.server.with([](GameWorld& world) { world.asksForRealName = true; });
  game.startToLogin();
  const auto chooseRegionOf = [&](int32_t version) {
    game.server.with([=](GameWorld& world) { world.version = version; });
    game.tap(str("CHANGE_OPSAREA"));
    game.tap(str("ANDORID_CH"));
  };
  chooseRegionOf(44'000'000);
  game.dismiss(str("E_SERVER_DOWN"));
  EXPECT_EQ(game.saved().server.name, "Harbour") << "the player stays in the old region";
  chooseRegionOf(43'000'000);
  EXPECT_EQ(game.client->region(), Region::Overseas);
  game.dismiss(str("CHANGE_OPSAREA_SUCCESS"));
  EXPECT_EQ(game.settings->get(stored::kRegion), Region::AndroidCh);

  const auto logIn = [&] {
    game.awaitGameScene();
    game.closeNews();
    game.tapEnter();
  };
  const auto check = [&](const std::string& number) {
    retype(game, 0, number);
    retype(game, 1, "Rowan");
    game.tap(str("CONFIRM"));
  };
  logIn();
  const std::pair<const char*, std::string> refused[] = {
      {"", str("E_SFZ_NAME_NUMBER_NULL")},
      {"1101", str("E_SFZ_NAME_NUMBER_ERROR")},
      {"110105abcd1231002X", str("E_SFZ_NAME_NUMBER_ERROR")},
      {"110105200601010020", str("E_SFZ_NAME_NUMBER_AGE18")},
      {"110105200512310020", "认证失败"},
      {"110105194912310020", "认证失败"}};
  for (const auto& [number, text] : refused) {
    check(number);
    game.dismiss(text);
  }

  game.tap(str("CONFIRM"));
  game.dismiss("认证失败");  // for the third time, so the game starts over
  logIn();
  check(kAdultId);
  EXPECT_EQ(game.layer(), LayerId::Main);
  nativeLogoutCallBack();
  logIn();
  EXPECT_EQ(game.layer(), LayerId::Main);
}

TEST(Login, ARegistrationInSuchARegionIsAlwaysChecked) {
  Launch game(Stage::With);
  game.startToLogin();
  game.client->setRegion(Region::IosCh);
  game.tap(str("CHANGE_OPSAREA"));
  game.photograph("login-region");
  game.tap(str("IOS_CH"));  // the region that is already set
  game.tap(str("REGISTER"));
  game.fillInRegistration("wren");
  game.tap(str("REGISTER"));
  retype(game, 0, kAdultId);
  game.photograph("login-real-name");
  EXPECT_EQ(game.all<EditBox>().size(), 2u);
}

TEST(Login, OfANewWeekBringsItsChancesAndWeekendMatch) {
  Launch game;
  game.rememberVeteran();
  game.server.with([](GameWorld& world) {
    world.role().levelProgress[1] = {.id = 1, .cleared = {1, 1, 1}, .time = world.now()};
    world.role().dailyEventProgress[6] = {.id = 6, .time = world.now()};
    world.role().pvpEvent = {.serverWord1 = weekOf(world), .points = 2100};
  });
  game.passTime(7 * 24 * 3600);
  game.startToLogin();
  game.tapEnter();
  EXPECT_GT(game.role().levelProgress[1].chancesLeft, 0);
  EXPECT_GT(game.role().dailyEventProgress[6].chancesLeft, 0);
  EXPECT_EQ(game.role().pvpEvent.points, 0);
}

TEST(Login, APlayerWhoStaysPastMidnightIsToldOnTheMainScreen) {
  Launch game;
  game.rememberVeteran();
  game.startToLogin();
  game.tapEnter();
  game.passTime(24 * 3600);
  game.open(LayerId::Mail);
  game.open(LayerId::Main);
  game.dismiss(str("E_AFK"));
  game.awaitGameScene();
  game.closeNews();
  game.tapEnter();
  EXPECT_FALSE(game.all<LoginRewardLayer>().empty()) << "the new day has its own login reward";
}

TEST(Login, ADeviceRemembersTheBattleAndRewardsOfItsLastPlayerOnly) {
  Launch game;
  game.rememberVeteran();
  game.startToLogin();
  game.tapEnter();
  readyForBattle(game, BattleType::Arena);
  startBattle(BattleType::Arena);
  ASSERT_TRUE(game.runUntil([&] { return game.shows(str("SKIP_BATTLE")); }));
  game.tap(str("SKIP_BATTLE"));
  game.logOut();
  game.tapEnter();
  EXPECT_NE(game.settings->get(stored::kReplay), "") << "the same player has logged in again";
  EXPECT_THAT(game.saved().announcedRewards, Not(IsEmpty()));
  AppUtils::commentApp();

  game.logOut();
  game.tap("traveller");
  game.tap(str("REGISTER"));
  game.registerPlayer("wren", "Robin");
  EXPECT_EQ(game.settings->get(stored::kReplay), "");
  EXPECT_THAT(game.saved().announcedRewards, IsEmpty());
  EXPECT_EQ(game.settings->get(stored::kAppCommentState), 0)
      << "it was another player who saw the review page";
}

TEST(Login, AllRememberedAccountsCanBeReached) {
  Launch game(Stage::With);
  for (int number = 1; number <= 20; ++number)
    game.client->addAccount(fmt::format("wren{:02}", number), "sesame");
  game.client->saveUserConfig();
  game.startToLogin();
  game.tap("wren20");
  game.tap(495, game.stage.find("wren20")->worldBox().y + 10);  // the arrow beside it
  game.photograph("login-accounts");
  game.tap(340, 475);  // the first row, where it hides the password
  EXPECT_EQ(game.stage.director().textInput(), nullptr);
  game.tap(495, 562);
  game.tap(480, 166);  // another server
  EXPECT_FALSE(game.shows("wren18")) << "opening the list of servers closes that of accounts";
  game.tap(508, 562);  // the part of the arrow beside the list of servers
  game.tap(320, 450);
  EXPECT_FALSE(game.shows(TextStrings::getTitle("tlt_Optional_Server")))
      << "the tap chooses a server, not the account below it";
  for (int drag = 0; drag < 2; ++drag) game.stage.drag({320, 100}, {320, 500});
  game.tap("wren01");
  EXPECT_TRUE(game.shows("wren01"));
  EXPECT_FALSE(game.shows("wren02")) << "the list closes after the choice";
}

TEST(Login, OffersTheServersWithTheFirstAtTheBottom) {
  Launch game(Stage::With);
  std::vector<Server> servers;
  for (int32_t id = 1; id <= 6; ++id)
    servers.push_back({id * 10, id % 4, fmt::format("Port {}", id)});
  game.client->server = {};
  game.server.setServers(servers);
  game.startToLogin();
  game.tap(str("CLICK_SELECT_SERVER"));
  game.photograph("login-servers");
  EXPECT_EQ(game.saved().server.name, "Port 3");
  ASSERT_TRUE(game.shows("Port 1")) << "the list opens at the chosen server, whatever its id";
  EXPECT_GT(game.stage.find("Port 2")->worldBox().y, game.stage.find("Port 1")->worldBox().y);
  game.tap("Port 4");
  EXPECT_EQ(game.saved().server.id, 40);
  EXPECT_TRUE(game.shows("Port 4") && !game.shows("Port 1"));

  game.tap(str("CLICK_SELECT_SERVER"));
  game.tapEnter();
  EXPECT_FALSE(game.shows("Port 1")) << "opening the form closes the list of servers";
  game.fillInRegistration("wren");
  game.host->take();
  game.tap(str("CLICK_SELECT_SERVER"));
  game.photograph("login-servers-above-form");
  game.tap("Port 2");
  EXPECT_THAT(game.host->take(), IsEmpty())
      << "the tap doesn't reach the input field below the list";
  game.tap(str("REGISTER"));
  EXPECT_EQ(game.sent<MessageCreateAccount>().size(), 1u);

  game.server.setServers({});
  game.startToLogin();
  game.dismiss(str("E_SERVER_DOWN"));
  EXPECT_EQ(game.saved().server.id, 20) << "the chosen server is kept, since it may come back";
}

TEST(Login, AnAccountIsDeletedWithItsPassword) {
  const std::string kept(20, 'x');  // of a longer password, by the login
  Launch game(Stage::With);
  game.rememberVeteran();
  game.setQuickPassword(kept);
  game.client->addAccount("wren", "sesame");
  game.client->addAccount("traveller", kept);
  game.stage.show(make<UIDeleteAccount>());
  game.photograph("delete-policy");
  game.tap(str("COMMON_AGREE"));
  game.tap(10, 10);
  game.tap(str("COMMON_AGREE"));
  game.photograph("delete-confirm");
  game.tap(str("DELETEACCOUNT_CONFIRM"));
  game.dismiss("Incorrect password");
  retype(game, 0, kept + "yz");
  ++game.player->login.accountId;
  game.tap(str("DELETEACCOUNT_CONFIRM"));
  game.dismiss(str("DELETEACCOUNT_FAIL"));
  --game.player->login.accountId;
  confirmDeletion(game);
  EXPECT_THAT(game.saved().accounts, ElementsAre(Account{"wren", "sesame"}));
  EXPECT_TRUE(game.shows("wren"));
}

TEST(Login, AGuestIsDeletedWithoutAPassword) {
  Launch game;
  game.server.with([](GameWorld& world) { enrolPlayer(world).owner = ownerKey("device-7"); });
  game.arrange([](GameWorld&) {});
  game.client->guestId = "device-7";
  const int32_t stranger = game.server.with([](GameWorld& world) { return world.book.add().id; });
  game.stage.show(make<UIDeleteAccount>());
  game.tap(str("COMMON_AGREE"));
  const int32_t own = std::exchange(game.player->login.accountId, stranger);
  game.tap(str("DELETEACCOUNT_CONFIRM"));
  game.dismiss(str("DELETEACCOUNT_FAIL"));
  game.player->login.accountId = own;
  confirmDeletion(game);
  EXPECT_TRUE(game.shows(str("LOGIN")));
}

TEST(LoginRules, OfNamesAndPasswords) {
  const std::string long45(45, 'a'), long25(25, 'a');
  const std::tuple<Account, std::string, int> accounts[] = {
      {{"", "sesame"}, "", 9},          {{"abc", "x"}, "x", 11},
      {{long45 + "a", "x"}, "x", 12},   {{"abcd", "abc"}, "abc", 13},
      {{"abcd", long25 + "a"}, "", 14}, {{"abcd", "abcd"}, "abce", 23},
      {{long45, long25}, long25, 0}};
  for (const auto& [account, repeated, error] : accounts)
    EXPECT_EQ(registrationError(account, repeated), error) << account.name;

  Game game;
  const std::pair<const char*, int> names[] = {{" ", 100},        {"é", 19},
                                               {"ab", 0},         {"一二三四五六七八", 0},
                                               {"abcdefghi", 20}, {"xhushlover", 21}};
  for (const auto& [name, error] : names) EXPECT_EQ(roleNameError(name), error) << name;
}

TEST(LoginRules, OfTheFirstServer) {
  const std::vector<Server> servers = {{1, 0}, {2, 3}, {3, 3}, {4, 1}};
  EXPECT_EQ(initialServer(servers, 0).id, 2);
  EXPECT_EQ(initialServer(servers, 3).id, 3);
  EXPECT_EQ(initialServer(servers, 9).id, 4);
  EXPECT_EQ(initialServer(std::vector<Server>{{1, 0}, {4, 1}}, 0).id, 4);
}

TEST(LoginRules, OfIdentityCards) {
  const std::pair<const char*, int> numbers[] = {{kAdultId, 0},
                                                 {"11010519491231002x", 0},
                                                 {"110105194912310021", -3},
                                                 {"110105200002290021", 0},
                                                 {"110105190002290025", -4},
                                                 {"<1010519491231002X", -1},
                                                 {"1101", -1}};
  for (const auto& [id, result] : numbers) EXPECT_EQ(IDCard::isRight(id), result) << id;
  EXPECT_EQ(IDCard::getDay(2024, 13), -1);
}

}  // namespace
}  // namespace kelvara
