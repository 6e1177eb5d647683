#include "config/DialogTextInfoManager.h"
#include "net/messages/MainMessages.h"
#include "screens/Openers.h"
#include "server/Ledger.h"
#include "tests/app/Launch.h"
#include "tests/game/ReadyForBattle.h"
#include "ui/scene/StartBattle.h"
#include "ui/widgets/CardSprite.h"

namespace kelvara {
namespace {

/// Someone who taps where the finger points, and otherwise only to go on.
struct Newcomer : Launch {
  using Launch::Launch;

  /// Starts the game again; only the files and the server are left from the run before.
  void restart() {
    web->reset();
    stage.director().runScene(Scene::create());
    stage.frame();
    *player = {};
    startToLogin();
    tapEnter();
  }

  int32_t progress() { return role().base.tutorialProgress; }
  bool isFree() { return player->isTutorialFinished() && layer() != LayerId::Battle && !step(); }

  /// Does what the guide asks for. False when the guide has not moved on.
  bool obey(const std::string& picture = "") {
    constexpr Point kAside{320, 8};
    constexpr float kLongestWait = 600, kReading = 1.2f;  // seconds
    for (float waited = 0; !step(); waited += kReading) {
      if (isFree() || waited > kLongestWait) return isFree();
      if (layer() == LayerId::Battle) player->battle.speedSetting = 4;
      if (!stage.tap(str("AUTO_BATTLE"))) stage.tap(kAside);
      runUntil([&] { return step(); }, kReading);
    }
    settle();
    const TutorialInfo now = *step();
    stage.run(static_cast<float>(now.pre) / 1000 + kReading);
    if (!picture.empty()) photograph(picture);
    if (now.type == TutorialInfo::Highlight) litCards.push_back(cardsWithin(now.touchArea()));
    if (fumbles && now.type == TutorialInfo::TouchTarget) {
      stage.drag(now.target, {now.target.x, now.target.y < kCentre.y ? 10.0f : 950.0f});
      stage.run(kReading);
    }
    stage.tap(now.type == TutorialInfo::TouchTarget ? now.target : kAside);
    settle();
    return !step() || step()->text != now.text;
  }

  int64_t cardsWithin(const Rect& area) {
    return std::ranges::count_if(all<CardSprite>(), [&](CardSprite* card) {
      const Rect box = card->worldBox();
      return area.contains({box.x + box.width / 2, box.y + box.height / 2});
    });
  }

  void expectAllLearnt() {
    const Deck& deck = role().decks.decks[0];
    EXPECT_EQ(role().levelProgress.at(2).cleared[0], 1);
    EXPECT_EQ(role().getCard(deck.cards.at(1)).id, 7) << "the drawn card is in the deck";
    EXPECT_GT(role().getCard(deck.cards.at(1)).level, 1) << "the drawn card is trained";
    EXPECT_TRUE(role().strategies.contains(deck.strategy));
    EXPECT_FALSE(DialogTextInfoManager::instance().isDialogRead(8))
        << "the end of the story is still unread";
    EXPECT_EQ(role(), serverRole());
  }

  bool fumbles = false;           // tries to drag each target away before tapping it
  std::vector<int64_t> litCards;  // in each area that the guide highlights
};

constexpr int kMostSteps = 80;

TEST(Newcomer, FollowsTheFingerToItsEndAndFindsEverythingAgain) {
  Newcomer game(Stage::With);
  game.signUp();
  for (int steps = 0; !game.isFree(); ++steps) {
    ASSERT_TRUE(steps < kMostSteps && game.obey(fmt::format("newcomer-{:02}", steps)))
        << "step " << steps << ", texts on the screen: " << testing::PrintToString(game.texts());
    ASSERT_EQ(game.progress(), game.serverRole().base.tutorialProgress);
  }
  game.photograph("newcomer-free");
  EXPECT_THAT(game.litCards, testing::ElementsAre(1, 2, 1, testing::_, testing::_))
      << "one card in hand, two on the field and the drawn one, then the enemy's HP and a strategy";
  game.expectAllLearnt();

  const Role before = game.role();
  game.restart();
  EXPECT_EQ(game.layer(), LayerId::Main);
  EXPECT_FALSE(game.step());
  EXPECT_EQ(game.role().cards, before.cards);
  game.expectAllLearnt();
}

TEST(Newcomer, FindsTheFirstStageAndItsStoryWhereAVeteranHasPlayed) {
  Newcomer game;
  game.rememberVeteran();
  game.startToLogin();
  game.tapEnter();
  openers::showStoryLevel(13);  // in the third chapter
  game.settle();
  Overlays::showDialog(8);
  game.stage.run(1);
  game.logOut();
  game.tap("traveller");
  game.tap(str("REGISTER"));
  game.registerPlayer("wren", "Robin");
  for (int steps = 0; game.role().levelProgress.empty(); ++steps)
    ASSERT_TRUE(steps < kMostSteps && game.obey())
        << "step " << steps << ", texts on the screen: " << testing::PrintToString(game.texts());
  EXPECT_EQ(game.role().levelProgress.begin()->first, 1);
  EXPECT_FALSE(DialogTextInfoManager::instance().isDialogRead(8));
}

TEST(Newcomer, FightsAsABeginnerWheneverAVeteranHasPlayed) {
  Newcomer game;
  const auto playFast = [&] {
    game.open(LayerId::Config);
    const Node* label = game.stage.find(str("SETTING_AUTO_LABEL"));
    const Point toggle = label->parent()->toWorld(label->position() + Point{100, 0});
    game.tap(toggle.x, toggle.y);
    readyForBattle(game, BattleType::Smash);
    startBattle(BattleType::Smash);
    ASSERT_TRUE(game.runUntil([&] { return game.stage.tap("x 1"); }));
    ASSERT_TRUE(game.settings->get(stored::kAutoBattle));
    ASSERT_EQ(game.settings->get(stored::kBattleSpeed), 2);
  };
  const auto expectBeginner = [&] {
    EXPECT_EQ(game.role().base.name, "Robin");
    EXPECT_EQ(game.settings->get(stored::kBattleSpeed), 1);
    EXPECT_FALSE(game.settings->get(stored::kAutoBattle));
  };
  const auto changeAccount = [&](const char* from, const char* to) {
    game.logOut();
    game.tap(from);
    game.tap(495, 562);  // the arrow
    game.tap(to);
    game.tap(str("CONFIRM"));
  };
  game.rememberVeteran();
  game.startToLogin();
  game.tapEnter();
  playFast();
  game.logOut();
  game.tap("traveller");
  game.tap(str("REGISTER"));
  game.registerPlayer("wren", "Robin");
  expectBeginner();

  changeAccount("wren", "traveller");
  playFast();
  changeAccount("traveller", "wren");
  expectBeginner();
}

TEST(Newcomer, CannotDragTheTargetFromUnderTheFinger) {
  Newcomer game;
  game.signUp();
  game.fumbles = true;
  for (int steps = 0; !game.isFree(); ++steps)
    ASSERT_TRUE(steps < kMostSteps && game.obey())
        << "step " << steps << ", texts on the screen: " << testing::PrintToString(game.texts());
  game.expectAllLearnt();
}

TEST(Newcomer, LearnsALessonAnewAfterARefusal) {
  Newcomer game;
  game.signUp();
  while (game.layer() != LayerId::BuyCard) ASSERT_TRUE(game.obey());
  game.stage.run(2);
  game.server.refuseNext("E_SHOP_CLOSED"_code);
  game.stage.tap(game.step()->target);  // the draw
  game.dismiss(str("E_SHOP_CLOSED"));
  ASSERT_EQ(game.layer(), LayerId::Main);

  // After a refusal on the main screen, that screen isn't entered again.
  ASSERT_TRUE(game.obey());
  const size_t entries = game.sent<MessageMainLayerRequest>().size();
  game.server.refuseNext("E_ORDER_ERROR"_code);
  nativeCheckPurchase();
  game.dismiss(str("E_ORDER_ERROR"));
  EXPECT_EQ(game.sent<MessageMainLayerRequest>().size(), entries);
  for (int steps = 0; game.progress() == 1; ++steps) ASSERT_TRUE(steps < kMostSteps && game.obey());
  EXPECT_EQ(game.role(), game.serverRole());
}

TEST(Newcomer, LearnsAllThoughARequestOfEachLessonIsRefused) {
  for (const auto fault : {GameServer::Fault::None, GameServer::Fault::Status500}) {
    Newcomer game;
    game.signUp();
    int32_t refused = 0;  // the last lesson with a refusal
    int refusals = 0;     // that were shown: some requests fail silently
    for (int steps = 0; !game.isFree(); ++steps) {
      ASSERT_LT(steps, 2 * kMostSteps) << testing::PrintToString(game.texts());
      const bool isUnderWay = game.layer() != LayerId::Main && game.layer() != LayerId::Battle;
      if (isUnderWay && std::exchange(refused, game.progress()) != game.progress()) {
        game.server.refuseNext("E_NOT_OPENED"_code);
        game.server.failNext(fault);
      }
      game.obey();
      if (game.shows(str("WEB_RETRY"))) game.confirm(str("WEB_RETRY"));
      refusals += game.shows(str("E_NOT_OPENED"));
    }
    EXPECT_GE(refusals, 2);
    game.expectAllLearnt();
  }
}

TEST(Newcomer, IsSentBackOnlyOnceByALessonThatTheyCannotPayFor) {
  Newcomer game;
  game.signUp();
  while (game.progress() < 4) ASSERT_TRUE(game.obey());
  game.server.with([](GameWorld& world) { world.base().gold = 0; });
  game.restart();
  for (const int layer : {LayerId::Main, LayerId::CardGrowup}) {
    for (int steps = 0; !game.shows(str("E_NOT_ENOUGH_GOLD")); ++steps) {
      ASSERT_LT(steps, kMostSteps) << testing::PrintToString(game.texts());
      game.obey();
    }
    game.dismiss(str("E_NOT_ENOUGH_GOLD"));
    EXPECT_EQ(game.layer(), layer);
  }
  EXPECT_FALSE(game.step());
  game.tap(320, 55);
  EXPECT_EQ(game.layer(), LayerId::Conquest) << "where the player can earn gold";
}

TEST(Newcomer, MayGoTheirOwnWayAfterASecondRefusal) {
  Newcomer game;
  game.signUp();
  for (const int layer : {LayerId::Main, LayerId::StoryMap}) {
    for (int steps = 0; !game.shows(str("E_NOT_OPENED")); ++steps) {
      ASSERT_LT(steps, kMostSteps) << testing::PrintToString(game.texts());
      if (game.layer() == LayerId::StoryMap) game.server.refuseNext("E_NOT_OPENED"_code);
      game.obey();
    }
    game.dismiss(str("E_NOT_OPENED"));
    EXPECT_EQ(game.layer(), layer);
  }
  EXPECT_FALSE(game.step());
  game.tap(str("BACK"));
  EXPECT_EQ(game.layer(), LayerId::Conquest) << "where players choose their battles";

  // The next lesson asks them to replace a card that they take out of the deck.
  game.tap(192, 55);  // the deck
  game.tap(256, 575);
  game.tap(str("CARD_REMOVE"));
  game.tap(64, 55);  // home
  ASSERT_TRUE(game.step());
  for (int steps = 0; game.step(); ++steps) ASSERT_TRUE(steps < kMostSteps && game.obey());
  EXPECT_EQ(game.layer(), LayerId::Main);
  game.tap(320, 55);
  EXPECT_EQ(game.layer(), LayerId::Conquest);
  game.restart();
  EXPECT_TRUE(game.step()) << "the lesson is tried again";
}

// After a few presses without effect the guide is gone until the main screen is entered again.
TEST(Newcomer, IsNotCaughtBetweenTheGuideAndTheirPanel) {
  Newcomer game;
  game.signUp();
  while (game.layer() != LayerId::BuyCard) ASSERT_TRUE(game.obey());
  Overlays::closeTutorial();
  game.tap(62, 900);  // the player's head in the top frame
  ASSERT_TRUE(game.shows(str("RENAME")));
  game.open(LayerId::Main);
  for (int steps = 0; game.progress() == 1; ++steps) ASSERT_TRUE(steps < kMostSteps && game.obey());
}

TEST(Newcomer, MayTapAsFastAsTheyCan) {
  Newcomer game;
  game.signUp();
  std::map<std::string, int> written;  // the highest opacity that each text reached
  for (int taps = 0; !game.isFree(); ++taps) {
    ASSERT_LT(taps, 6000) << testing::PrintToString(game.texts());
    const TutorialInfo* step = game.step();
    const bool points = step && step->type == TutorialInfo::TouchTarget;
    if (step && !points) {
      const Node* line = game.stage.find(step->text);
      int& most = written[step->text];
      most = std::max<int>(most, line ? line->opacity() : 0);
    }
    if (game.layer() == LayerId::Battle) game.player->battle.speedSetting = 4;
    if (!step && game.stage.tap(str("AUTO_BATTLE"))) continue;
    game.stage.tap(points ? step->target : Point{320, 8});
    game.stage.run(0.15f);
  }
  for (const auto& [text, opacity] : written) EXPECT_EQ(opacity, 255) << text;
  game.expectAllLearnt();
}

// Another of the player's strong cards can lie where the guide expects the one that it describes.
TEST(Newcomer, IsNotHeldByATargetThatCannotBePressed) {
  Newcomer game;
  game.signUp();
  while (game.progress() < 3) ASSERT_TRUE(game.obey());
  game.server.with(
      [](GameWorld& world) { grant(world, {{{.type = RewardType::Card, .card = {.id = 10}}}}); });
  game.restart();
  while (game.layer() != LayerId::CardSelect) ASSERT_TRUE(game.obey());
  ASSERT_FALSE(game.obey());
  for (int tries = 0; game.step() && tries < 5; ++tries) game.stage.tap(game.step()->target);
  EXPECT_FALSE(game.step());
  game.tap(str("BACK"));
  EXPECT_NE(game.layer(), LayerId::CardSelect);
}

TEST(Newcomer, MayScrollOnceTheGuideHasGone) {
  Newcomer game;
  game.signUp();
  while (game.layer() != LayerId::Conquest) ASSERT_TRUE(game.obey());
  const auto heightAfterADrag = [&] {
    game.stage.drag({320, 300}, {320, 400});
    return game.stage.find(TextStrings::getTitle("tlt_juqing"))->worldBox().y;
  };
  const float before = heightAfterADrag();
  Overlays::closeTutorial();
  EXPECT_GT(heightAfterADrag(), before);
}

// Between two lessons no guide covers the frames while the screen slides away.
TEST(Newcomer, IsNotCarriedAwayFromALessonByAHastyTap) {
  Newcomer game;
  game.signUp();
  while (game.progress() == 1) ASSERT_TRUE(game.obey());
  ASSERT_TRUE(game.obey());
  game.stage.run(2);
  game.stage.tap(game.step()->target);  // home
  game.stage.run(0.05f);
  game.stage.tap(600, 945);  // the recharge screen
  game.settle();
  EXPECT_EQ(game.layer(), LayerId::Main);
  EXPECT_TRUE(game.step());
}

// Each lesson is broken off after one step, then after two, and so on until it is completed.
TEST(Newcomer, MayCloseTheGameAtAnyStep) {
  Newcomer game;
  game.signUp();
  for (int steps = 1; !game.player->isTutorialFinished(); ++steps) {
    const int32_t lesson = game.progress();
    for (int step = 0; step < steps && game.progress() == lesson; ++step)
      ASSERT_TRUE(steps < kMostSteps && game.obey()) << "lesson " << lesson << ", step " << step;
    if (game.progress() != lesson) steps = 0;
    game.restart();
    ASSERT_EQ(game.role(), game.serverRole());
    EXPECT_EQ(game.layer(), game.progress() == 1 ? LayerId::Battle : LayerId::Main);
  }
  game.expectAllLearnt();
}

}  // namespace
}  // namespace kelvara
