#include <gmock/gmock.h>

#include "base/Host.h"
#include "tests/game/GameStage.h"
#include "ui/kit/ReturnLayer.h"
#include "ui/scene/UIUtil.h"

namespace kelvara {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Not;

std::vector<std::string> story;  // what happens to the screens of a test

const char* titleOf(int id) {
  if (id == LayerId::Mail) return "tlt_mail";
  return id == LayerId::Battle ? "tlt_zhengzhan" : "tlt_shouye";
}

/// A screen that records in `story` what happens to it.
template <int id, int back = LayerId::None>
struct TestScreen : ReturnLayer {
  TestScreen() : ReturnLayer(id, back, titleOf(id)) {
    tell("made");
    scheduleOnce("later", [](float) { tell("wakes"); }, 10);
  }
  ~TestScreen() override { tell("gone"); }
  static void tell(const std::string& what) { story.push_back(std::to_string(id) + " " + what); }

  void setParam(const ScreenParam& param) override {
    if (const auto* text = std::get_if<std::string>(&param)) tell("got " + *text);
  }
  void onEnter() override {
    ReturnLayer::onEnter();
    tell("enters");
  }
  void onExit() override {
    tell("leaves");
    ReturnLayer::onExit();
  }
};

/// Always has something to save.
struct Editor : TestScreen<LayerId::EditPlayerDeck> {
  bool prepareToLeave(const ScreenRow& next) override { return !(next.flags & kEndsDeckEditing); }
};

struct TestFrame : FrameLayer {
  void updatePlayerInfo() override { story.emplace_back("frame updates"); }
  void showBG(bool shown) override { story.emplace_back(shown ? "frame shows" : "frame hides"); }
};

constexpr ScreenRow kScreens[] = {
    {LayerId::Update, screen<TestScreen<0>>, kReleasable},
    {LayerId::Battle, screen<TestScreen<2>>, kReleasable},
    {LayerId::Main, screen<TestScreen<4>>, kBottomFrame},
    {LayerId::StoryMap, screen<TestScreen<5>>, kReleasable | kEndsDeckEditing},
    {LayerId::CardSelect, screen<TestScreen<12>>, 0},
    {LayerId::CardGrowup, screen<TestScreen<19>>, 0},
    {LayerId::EditPlayerDeck, screen<Editor>, 0},
    {LayerId::Mail, screen<TestScreen<22, 4>>, kBottomFrame | kReleasable},
    {LayerId::CardView, screen<TestScreen<44>>, 0},
    {LayerId::Global, screen<TestScreen<96>>, kReleasable | kStays},
};
constexpr FrameRow kFrames[] = {{kBottomFrame, screenFrame<TestFrame>}};

struct LoginSceneTest : testing::Test {
  explicit LoginSceneTest(Stage::Pictures pictures = Stage::Without)
      : game(pictures, kScreens, kFrames) {
    story.clear();
  }
  /// Runs for `seconds`, and returns what has happened since the last call.
  std::vector<std::string> after(float seconds) {
    stage.run(seconds);
    return std::exchange(story, {});
  }
  std::vector<std::string> go(int to, bool allowDestroy = false) {
    UICommon::enterLayer(LayerId::None, to, {}, allowDestroy);
    return after(0.5f);
  }

  GameStage game;
  Stage& stage = game.stage;
};

struct LoginScenePictures : LoginSceneTest {
  LoginScenePictures() : LoginSceneTest(Stage::With) {}
};

TEST_F(LoginScenePictures, ChangesOneScreenAtATime) {
  const auto backAt = [&] { return stage.find(str("BACK"))->parent()->position().x; };
  EXPECT_EQ(game.scene().getCurrenLayerID(), LayerId::Update);
  EXPECT_THAT(go(LayerId::Main), ElementsAre("4 made", "0 leaves", "4 enters"));
  EXPECT_EQ(backAt(), 22);

  UICommon::enterLayer(LayerId::Main, LayerId::Mail);
  EXPECT_THAT(after(0.05f), ElementsAre("22 made"));
  EXPECT_NEAR(backAt(), 22 - 80, 0.1f) << "a quarter of the way out";
  game.photograph("switch-1-leaving");
  UICommon::enterLayer(LayerId::Main, LayerId::StoryMap, std::string("first"));
  UICommon::enterLayer(LayerId::Main, LayerId::Battle, std::string("second"));
  EXPECT_THAT(after(0.33f), ElementsAre("5 made", "5 got first", "2 made", "2 got second",
                                        "4 leaves", "22 enters"));
  game.photograph("switch-2-entering");
  EXPECT_THAT(after(0.6f), ElementsAre("22 leaves", "2 enters", "0 gone", "5 gone", "22 gone"))
      << "the last screen requested wins, and a battle releases every screen it can";
  EXPECT_EQ(backAt(), 22);
  game.photograph("switch-3-queued");
}

TEST_F(LoginSceneTest, AFrameWithoutTimeEndsNoSlide) {
  UICommon::enterLayer(LayerId::Update, LayerId::Main);
  stage.run(0.3f);
  stage.director().frame(0);
  stage.run(0.05f);
  EXPECT_LT(stage.find(str("BACK"))->parent()->position().x, 0);
}

TEST_F(LoginSceneTest, BackLeadsToWhereTheScreenWasOpenedFrom) {
  const auto back = [&] {
    stage.tap(str("BACK"));
    stage.run(1);
    return game.scene().getCurrenLayerID();
  };
  EXPECT_EQ(back(), LayerId::Main)
      << "BACK leads to the main screen unless the screen names another";
  go(LayerId::Mail);
  EXPECT_EQ(back(), LayerId::Main);
  UICommon::enterLayer(LayerId::Update, LayerId::Mail, {}, false, true);
  stage.run(1);
  EXPECT_EQ(back(), LayerId::Update);
}

TEST_F(LoginSceneTest, IgnoresWishesThatCantBeMet) {
  for (const int id : {int{LayerId::Menu}, 3, -5, 116}) {
    EXPECT_THAT(go(id), IsEmpty());
    game.scene().clearLayer(id);
  }
  UICommon::enterLayer(LayerId::Update, LayerId::Update, std::string("news"));
  EXPECT_THAT(after(1), ElementsAre("0 got news")) << "the screen on stage only gets its parameter";
}

TEST_F(LoginSceneTest, AScreenMayRefuseAChangeEvenFromOffStage) {
  go(LayerId::EditPlayerDeck);
  EXPECT_THAT(go(LayerId::StoryMap), IsEmpty());
  EXPECT_THAT(go(LayerId::CardSelect), Contains("12 enters"));
  EXPECT_THAT(go(LayerId::StoryMap), IsEmpty());
}

TEST_F(LoginSceneTest, GoingBackToTheStartReleasesAllButWhatStaysOrWaits) {
  go(LayerId::Main);
  go(LayerId::Global);
  UICommon::enterLayer(LayerId::Global, LayerId::Update);
  after(0.1f);
  UICommon::enterLayer(LayerId::Global, LayerId::Mail, std::string("a letter"));
  EXPECT_THAT(after(1), ElementsAre("22 made", "22 got a letter", "96 leaves", "0 enters", "4 gone",
                                    "0 leaves", "22 enters"));
}

TEST_F(LoginSceneTest, OnlyAReleasableScreenLosesItsTimers) {
  const auto wakes = [&](int id, bool allowDestroy) {
    go(id);
    go(LayerId::CardView, allowDestroy);
    go(id);
    return !after(10).empty();
  };
  EXPECT_TRUE(wakes(LayerId::Mail, false));
  EXPECT_TRUE(wakes(LayerId::Main, true));
  EXPECT_FALSE(wakes(LayerId::StoryMap, true));
}

TEST_F(LoginSceneTest, TheCardBagKeepsItsPlaceAfterWorkOnACard) {
  const std::pair<int, bool> way[] = {{LayerId::CardView, false}, {LayerId::CardGrowup, false},
                                      {LayerId::CardView, true},  {LayerId::Main, true},
                                      {LayerId::CardView, true},  {LayerId::CardSelect, false}};
  for (const auto& [id, keeps] : way) {
    go(id);
    EXPECT_EQ(game.player->picker.keepCardListPosition, keeps) << id;
  }
}

TEST_F(LoginSceneTest, ShowsTheFramesThatBelongToAScreen) {
  const auto isFrameOnTop = [&] {
    return dynamic_cast<FrameLayer*>(game.scene().children().back().get()) != nullptr;
  };
  game.scene().showBG(false);
  game.scene().updateFrames();
  EXPECT_THAT(after(0), ElementsAre("frame hides")) << "a frame off stage isn't updated";
  go(LayerId::Main);
  EXPECT_TRUE(isFrameOnTop());
  go(LayerId::Mail);
  EXPECT_FALSE(isFrameOnTop());
  game.scene().updateFrames();
  EXPECT_THAT(after(0), ElementsAre("frame updates"));
  go(LayerId::StoryMap);
  game.scene().updateFrames();
  EXPECT_THAT(after(0), Not(Contains("frame updates")));
}

TEST_F(LoginSceneTest, AsksOneQuestionAfterTheOther) {
  UICommon::ask("first?", nullptr, [] {
    story.emplace_back("first");
    UICommon::tell("then");
  });
  UICommon::ask("second?", nullptr, [] { story.emplace_back("second"); });
  stage.run(0.05f);
  stage.tap(str("CONFIRM"));
  EXPECT_THAT(after(0.2f), IsEmpty()) << "a box ignores taps while it grows";
  stage.tap(10, 10);
  EXPECT_THAT(after(0.5f), IsEmpty()) << "a tap beside a question doesn't answer it";
  stage.tap(str("CONFIRM"));
  stage.tap(str("CONFIRM"));
  EXPECT_THAT(after(0.5f), ElementsAre("first")) << "a double tap is one answer";

  EXPECT_TRUE(game.answer("second?", "CANCEL"));
  EXPECT_TRUE(game.answer("then"));
  EXPECT_THAT(after(0), IsEmpty());
  stage.tap(str("BACK"));
  EXPECT_THAT(after(1), Contains("4 enters")) << "the screen takes touches again";
}

TEST_F(LoginScenePictures, TheQuitQuestionLiesAboveOtherBoxes) {
  UICommon::tell("You have found {qx color='249191000'}20 gold{/qx} on the road to the ford.",
                 nullptr, [] { story.emplace_back("read"); });
  stage.run(GameStage::kBoxMoves);
  game.photograph("box-notice");
  stage.back();
  stage.back();
  game.photograph("box-quit-question");
  stage.tap(10, 10);
  stage.tap(str("CANCEL"));
  EXPECT_FALSE(stage.shows(str("EXIT_GAME"))) << "pressing Back twice asks only once";
  EXPECT_THAT(after(0), IsEmpty());
  stage.tap(10, 10);
  EXPECT_THAT(after(GameStage::kBoxMoves), ElementsAre("read"));
  EXPECT_FALSE(stage.shows("20 gold"));

  stage.back();
  stage.tap(str("CONFIRM"));
  EXPECT_TRUE(stage.director().hasEnded());
}

TEST_F(LoginSceneTest, TheSignOfARequestLiesAboveAllThatItHolds) {
  UICommon::tell("held");
  stage.run(GameStage::kBoxMoves);
  game.scene().startWebRequire(0);
  EXPECT_TRUE(dynamic_cast<WebRequireLayer*>(game.scene().children().back().get()));
}

TEST_F(LoginSceneTest, SomeChannelsAskThemselvesWhetherToQuit) {
  struct Channel : Host {
    void exit() override { story.emplace_back("host asks"); }
  };
  const Installed<Host, Channel> channel;
  game.client->setLoginType(6);
  stage.back();
  EXPECT_THAT(after(0), ElementsAre("host asks"));
  EXPECT_FALSE(stage.shows(str("EXIT_GAME")));
}

TEST_F(LoginSceneTest, ShrinksUntilTheWholeDesignAreaFits) {
  const struct {
    Size window;
    bool barsAboveAndBelow;
    float scale;
  } cases[] = {{{1080, 1920}, true, 0.84375f}, {{1536, 2048}, false, 8 / 9.0f}, {{2, 3}, true, 1}};
  for (const auto& c : cases) {
    UIUtil::_init = false;
    stage.director().setFrameSize(c.window);
    EXPECT_FLOAT_EQ(LoginScene::createScene()->scale(), c.scale);
    EXPECT_EQ(UIUtil::_bWallVertical, c.barsAboveAndBelow);
  }
  stage.director().setFrameSize({1, 1});
  EXPECT_EQ(LoginScene::createScene()->scale(), 1) << "the scale is computed only once";
}

}  // namespace
}  // namespace kelvara
