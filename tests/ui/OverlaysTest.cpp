#include "config/LevelInfoManager.h"
#include "tests/game/Game.h"
#include "ui/scene/OverlayLayers.h"
#include "ui/scene/Overlays.h"

namespace kelvara {
namespace {

// --- Dialogues

constexpr const char* kFirstLine = "Somebody let the fires die. Light them again.";

TEST(Dialogue, PlaysOnceTapByTapToItsCallback) {
  Game game(Stage::With);
  int ended = 0;
  ASSERT_TRUE(Overlays::showDialog(1, nullptr, [&] { ++ended; }));
  const auto heights = [&] {
    std::multiset<float> shown;
    for (DialogNode* box : game.all<DialogNode>()) shown.insert(box->position().y);
    return shown;
  };
  const auto tapAndWait = [&] {
    game.stage.tap(10, 10);
    game.stage.run(1.2f);
  };

  game.stage.run(0.5f);
  tapAndWait();
  EXPECT_EQ(heights(), std::multiset<float>{170}) << "a tap that comes too early is ignored";
  EXPECT_TRUE(game.shows(kFirstLine));
  tapAndWait();
  EXPECT_EQ(heights(), (std::multiset<float>{170, 650}));
  game.photograph("dialogue");
  tapAndWait();
  EXPECT_EQ(heights(), (std::multiset<float>{170, 650, 1130}));
  EXPECT_EQ(ended, 0);
  tapAndWait();
  EXPECT_EQ(ended, 1);

  EXPECT_TRUE(Overlays::showDialog(1, nullptr, [&] { ++ended; }));
  EXPECT_EQ(ended, 2) << "a dialogue that was already read ends at once";
  EXPECT_FALSE(Overlays::showDialog(9876, nullptr, [&] { ++ended; }));
  EXPECT_EQ(ended, 2);
  EXPECT_TRUE(heights().empty());
}

TEST(Dialogue, TheNextOneMayStartFromTheCallback) {
  Game game;
  bool ended = false;
  Overlays::showDialog(1, nullptr,
                       [&] { Overlays::showDialog(2, nullptr, [&] { ended = true; }); });
  Overlays::closeDialog();
  game.stage.run(1);
  EXPECT_TRUE(game.shows("Lull sits on the hearth and waits."));
  Overlays::closeDialog();
  EXPECT_TRUE(ended);
}

// --- The tutorial

constexpr const char* kSteps = R"(<Tutorials>
  <Tutorial id="1">
    <Info text="Welcome" icon="109" enmotionAni="1" pre="500" delay="2000"
        pic="UI/Common/img_mail.png"/>
    <Info type="1" text="Look" icon="4" flip="1" frame="1" rx="320" ry="100" rw="200" rh="80"/>
  </Tutorial>
  <Tutorial id="2"><Info text="Later"/></Tutorial>
  <Tutorial id="1">
    <Info type="2" text="Press" icon="4" rx="320" ry="100" rw="100" rh="60" x="320" y="600"/>
    <Info type="2" text="Again" icon="4" rx="320" ry="100" rw="100" rh="60" fingerleft="1"/>
    <Info text="Well done" dubbing="BattleWin.mp3"/>
  </Tutorial>
  <Tutorial id="3">
    <Info type="2" text="Shop" icon="4" dubbing="BattleWin.mp3" rx="576" ry="50" rw="120" rh="90"/>
    <Info text="Draw" icon="4"/>
  </Tutorial>
  <TutorialBattle id="1">
    <Event type="101"><Info text="First" pic="UI/Common/img_mail.png"/></Event>
    <Event type="101"><Info text="Second"/></Event>
  </TutorialBattle>
</Tutorials>)";

struct Tutorial : testing::Test {
  Tutorial() {
    std::filesystem::create_directories(game.files.path("config"));
    game.files.write("config/TutorialInfo.xml", kSteps);
    game.files.files->setSearchPaths(
        {game.files.path("."), BUILD_DIR "/art", PROJECT_DIR "/sample/data"});
    game.scene().addChild(screen);
    elements.build(screen, button(0, "CONFIRM", {320, 100}).size({400, 60}));
    elements.onClick(0, [this] { ++clicks; });
  }
  std::string step() {
    TutorialLayer* layer = game.scene().overlays().tutorial;
    return layer->isVisible() ? layer->getCurrentTutorialInfo()->text : "hidden";
  }
  size_t shown(const char* file) { return game.sprites(file).size(); }

  Game game{Game::Newcomer, Stage::With};
  RetainRef<Node> screen = Node::create();
  Elements elements;
  int clicks = 0, ended = 0;
};

TEST_F(Tutorial, LeadsThroughEveryKindOfStep) {
  Overlays::addTutorialListener(elements.button(0));
  Overlays::addTutorialListener(elements.button(0));
  Overlays::showTutorial();
  Overlays::setTutorialLayerCallback(screen, [&] { ++ended; });

  game.stage.run(0.4f);
  EXPECT_FALSE(game.shows("Welcome"));
  game.stage.run(1.4f);
  EXPECT_TRUE(game.shows("Welcome"));
  game.stage.tap(320, 100);
  EXPECT_EQ(step(), "Welcome") << "its delay is not over";
  game.stage.run(3.8f);
  EXPECT_EQ(shown("card/EnmotionAni/109_1.png"), 1u);
  game.stage.run(1);
  EXPECT_EQ(shown("card/EnmotionAni/109_1.png"), 0u);

  game.tap(320, 100);
  EXPECT_EQ(step(), "Look");
  EXPECT_EQ(shown("UI/Common/img_mail.png"), 1u) << "a picture stays until another replaces it";
  EXPECT_EQ(shown("UI/Common/finger.png") + shown("UI/Common/bgmask.png"), 0u);
  game.stage.run(0.9f);
  game.photograph("tutorial-highlight");

  game.tap(320, 100);
  game.tap(200, 100);
  EXPECT_EQ(step(), "Press");
  EXPECT_EQ(clicks, 0) << "only the target lets touches through";
  game.stage.run(0.9f);
  game.photograph("tutorial-target");

  const auto swipe = [&](int times) {
    for (; times > 0; --times) game.stage.drag({320, 100}, {320, 400});
    game.settle();
  };
  swipe(3);
  game.tap(320, 100);
  EXPECT_EQ(step(), "Again") << "one step for one click";
  EXPECT_EQ(clicks, 1);
  swipe(4);
  EXPECT_EQ(step(), "hidden") << "the tutorial ends if its target can't be pressed";
  EXPECT_EQ(ended, 1);
  game.sound->heard();
  game.tap(320, 100);
  EXPECT_EQ(game.sound->heard(), "sound/Button.mp3")
      << "the tutorial stays silent once it has ended";
}

TEST_F(Tutorial, LeadsFromTheMainScreenIntoTheShop) {
  game.arrange([](GameWorld& world) { world.base().tutorialProgress = 3; });
  screen->removeFromParent();
  game.open(LayerId::Main);
  EXPECT_EQ(step(), "Shop");
  EXPECT_THAT(game.sound->heard(), testing::HasSubstr("silence sound/BattleWin.mp3"));

  game.tap(192, 50);
  EXPECT_EQ(game.layer(), LayerId::Main) << "the tutorial blocks the button to the decks";
  game.tap(576, 50);
  EXPECT_EQ(game.layer(), LayerId::BuyCard);
  EXPECT_EQ(step(), "Draw");
}

TEST_F(Tutorial, BattleStepsPlayOnceAndCallNoScreenThatHasLeft) {
  Overlays::loadTutorialBattle();
  Overlays::setTutorialLayerCallback(screen, [&] { ++ended; });
  EXPECT_FALSE(Overlays::checkTutorialBattleEvent(102));
  EXPECT_EQ(step(), "hidden");
  for (const char* text : {"First", "Second"}) {
    ASSERT_TRUE(Overlays::checkTutorialBattleEvent(101));
    EXPECT_EQ(step(), text);
    EXPECT_EQ(shown("UI/Common/img_mail.png"), text == std::string("First"));
    EXPECT_GT(game.stage.find(text)->worldBox().x, 0) << "it lies in its box without a speaker too";
    game.tap(10, 10);
    screen->removeFromParent();
  }
  EXPECT_FALSE(Overlays::checkTutorialBattleEvent(101));
  EXPECT_EQ(ended, 1);
}

TEST(TutorialStep, TheTouchAreaIsNotQuiteTheHole) {
  TutorialInfo step;
  step.target = {320, 480};
  step.targetSize = {100, 60};
  EXPECT_EQ(step.touchArea(), (Rect{275, 447, 95, 57}));
  const Picture mask = step.mask();
  for (int y = 0; y < mask.height; ++y)
    for (int x = 0; x < mask.width; ++x)
      ASSERT_EQ(mask.at(x, y)[3], x >= 27 && x < 37 && y >= 45 && y < 51 ? 0 : 0x55);
  const Picture marked = step.mask(true);
  for (int y = 0; y < mask.height; ++y)
    for (int x = 0; x < mask.width; ++x) {
      const bool inside = x > 27 && x < 36 && y > 45 && y < 50;
      const bool isEdge = !inside && mask.at(x, y)[3] == 0;
      ASSERT_EQ(marked.at(x, y)[3], isEdge ? 0xFF : mask.at(x, y)[3]);
      ASSERT_EQ(marked.at(x, y)[0], isEdge ? 0xEB : 0);
    }

  step.target = {620, 10};  // in the corner
  EXPECT_EQ(step.mask().at(63, 95)[3], 0);
  EXPECT_EQ(step.mask().at(56, 91)[3], 0x55);
}

// --- Banners

TEST(Banners, PlayInTheirOrderAndEachOnce) {
  Game game(Stage::With);
  const std::string field =
      str("NEW_BATTLE_UNLOCK", LevelInfoManager::instance().getBattleFieldInfo(2)->name);
  Overlays::checkNewDeck(4, 6);
  Overlays::checkNewDeck(4, 6);
  Overlays::checkNewBattleField({1}, {1, 2});
  Overlays::checkNewCampaign({}, {9999});

  game.stage.run(1.5f);
  game.photograph("banner");
  using Texts = std::vector<std::string>;
  for (const Texts& texts : {Texts{str("NEW_DECK_UNLOCK"), str("NEW_DECK_TIP")},
                             Texts{str("NEW_DECK_UNLOCK")}, Texts{field, str("NEW_BATTLE_TIP")}}) {
    EXPECT_THAT(game.texts(), testing::IsSupersetOf(texts));
    game.stage.run(3);
  }
  EXPECT_EQ(game.texts(), Texts{TextStrings::getTitle("tlt_wndLck")});
  game.stage.run(3);
  EXPECT_TRUE(game.all<RewardPopupLayer>().empty());
}

TEST(Banners, LieAboveTheTitles) {
  Game game;
  const auto expectBelow = [&game](const Node* title) {
    Overlays::checkNewBattleField({}, {2});
    game.stage.run(1.5f);
    const auto banners = game.sprites("ccbPic/img_wndAwd.png");
    ASSERT_NE(title, nullptr);
    ASSERT_EQ(banners.size(), 1u);
    const Rect box = title->worldBox();
    EXPECT_LE(box.y + box.height, banners[0]->worldBox().y) << title->text();
    game.stage.run(1.6f);
  };
  game.open(LayerId::Mail);
  expectBelow(game.stage.find(TextStrings::getTitle("tlt_mail")));

  Role grown = game.role();
  ++grown.base.level;
  Overlays::showRewardMessage(game.role(), grown, {}, RewardOccasion::BattleWon, nullptr, {});
  game.stage.run(1);
  expectBelow(game.sprites("UI/BattleMenu/txt_vct.png").at(0));
  game.stage.tap(5, 5);
  game.stage.run(1);
  expectBelow(game.stage.find(TextStrings::getTitle("tlt_shengji")));
}

TEST(Banners, AReplyAnnouncesRewardsOnceTheTutorialIsOver) {
  Game game;
  game.client->announcedRewards.clear();
  game.role().base.tutorialProgress = 6;
  Overlays::checkNewReward();
  EXPECT_TRUE(game.client->announcedRewards.empty());

  game.role().base.tutorialProgress = 7;
  game.open(LayerId::Mail);
  EXPECT_THAT(game.texts(), testing::Contains(str("RAWARD_POPUP_TIP")));
  const float seconds = 3.1f * static_cast<float>(game.client->announcedRewards.size());
  Overlays::checkNewReward();
  EXPECT_TRUE(game.runUntil([&] { return game.all<RewardPopupLayer>().empty(); }, seconds));
}

TEST(Banners, ABrokenSceneFileDoesNotHoldTheQueue) {
  Game game;
  game.expectMissing("eft_wndFlsIn");
  std::filesystem::create_directories(game.files.path("ccbPic/ccbi"));
  game.files.write("ccbPic/ccbi/eft_wndFlsIn.ccbi", "nonsense");
  Overlays::checkNewDeck(0, 3);
  game.stage.run(0.2f);
  EXPECT_TRUE(game.all<RewardPopupLayer>().empty());
}

}  // namespace
}  // namespace kelvara
