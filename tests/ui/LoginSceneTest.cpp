#include "GameStage.h"
#include "config/CommonConfig.h"
#include "ui/LoginScene.h"
#include "ui/ReturnLayer.h"
#include "ui/Texts.h"
#include "ui/UICommon.h"

namespace kelvara {
namespace {

std::vector<std::string> story;  // what the screens of a test go through

/// A screen that tells what happens to it.
template <int id, int back = ScreenLayer::kNoLayer>
struct TestScreen : ReturnLayer {
  TestScreen() : ReturnLayer(id, back) { tell("made"); }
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
  bool refusesToLeave(int next) override { return isOnStage() && next == 9; }
};

struct TestFrame : FrameLayer {
  static TestFrame* create() { return make<TestFrame>(); }
  void updatePlayerInfo() override { story.push_back("frame updates"); }
};

constexpr ScreenRow kScreens[] = {
    {LayerId::Update, screen<TestScreen<0>>, kReleasable},
    {LayerId::Battle, screen<TestScreen<2>>, kReleasable},
    {LayerId::Main, screen<TestScreen<4>>, kBottomFrame},
    {LayerId::StoryMap, screen<TestScreen<5>>, kReleasable},
    {LayerId::Campaign, screen<TestScreen<9>>, kReleasable},
    {LayerId::Mail, screen<TestScreen<22, 4>>, kBottomFrame | kReleasable},
    {LayerId::Menu, nullptr, 0},
};
constexpr FrameRow kFrames[] = {{kBottomFrame, screen<TestFrame>}, {kTopFrame, nullptr}};

struct LoginSceneTest : testing::Test {
  LoginSceneTest() { story.clear(); }
  /// What has happened since the last call, after `seconds` more.
  std::vector<std::string> after(float seconds) {
    game.stage.run(seconds);
    return std::exchange(story, {});
  }
  GameStage game{Stage::Without, kScreens, kFrames};
  using Story = std::vector<std::string>;
};

TEST_F(LoginSceneTest, OpensTheUpdateScreenAndChangesOneScreenAtATime) {
  EXPECT_EQ(game.scene().getCurrenLayerID(), LayerId::Update);
  UICommon::enterLayer(LayerId::Update, LayerId::Main);
  EXPECT_EQ(after(1), (Story{"4 made", "0 leaves", "4 enters"}));

  UICommon::enterLayer(LayerId::Main, LayerId::Mail);
  after(0.1f);  // on the way out
  UICommon::enterLayer(LayerId::Main, LayerId::StoryMap, std::string("first"));
  UICommon::enterLayer(LayerId::Main, LayerId::Battle, std::string("second"));
  EXPECT_EQ(after(2), (Story{"5 made", "5 got first", "2 made", "2 got second", "4 leaves",
                             "22 enters", "22 leaves", "2 enters", "0 gone", "5 gone", "22 gone"}))
      << "the last wish counts, and a battle releases what it can";
}

TEST_F(LoginSceneTest, BackLeadsToWhereTheScreenWasOpenedFrom) {
  const auto back = [&] {
    game.stage.tap(str("BACK"));
    game.stage.run(1);
    return game.scene().getCurrenLayerID();
  };
  UICommon::enterLayer(LayerId::Update, LayerId::Mail);
  game.stage.run(1);
  EXPECT_EQ(back(), LayerId::Main);
  UICommon::enterLayer(LayerId::StoryMap, LayerId::Mail, {}, false, true);
  game.stage.run(1);
  EXPECT_EQ(back(), LayerId::StoryMap);
}

TEST_F(LoginSceneTest, IgnoresWishesThatCantBeMet) {
  after(0);
  UICommon::enterLayer(LayerId::Update, LayerId::Menu);  // not built yet
  UICommon::enterLayer(LayerId::Update, 3);
  UICommon::enterLayer(LayerId::Update, -5);
  UICommon::enterLayer(LayerId::Update, LayerId::Campaign);  // the open screen refuses
  EXPECT_EQ(after(1), Story{});
  UICommon::enterLayer(LayerId::Update, LayerId::Update, std::string("news"));
  EXPECT_EQ(after(1), Story{"0 got news"}) << "the screen on stage only gets its parameter";
}

TEST_F(LoginSceneTest, ShowsTheFramesThatBelongToAScreen) {
  UICommon::enterLayer(LayerId::Update, LayerId::Main);
  after(1);
  game.scene().replyHandled();
  EXPECT_EQ(after(0), Story{"frame updates"});
  UICommon::enterLayer(LayerId::Main, LayerId::StoryMap);
  after(1);
  game.scene().replyHandled();
  EXPECT_EQ(after(0), Story{});
}

TEST_F(LoginSceneTest, AsksOneQuestionAfterTheOther) {
  std::string answers;
  UICommon::ask("first?", [&] {
    answers += "first ";
    UICommon::tell("then");
  });
  UICommon::showMessage(MessageType::ConfirmCancel, "second?",
                        [&](MessageReturnType) { answers += "second "; });
  game.stage.run(0.1f);
  game.stage.tap(str("CONFIRM"));
  EXPECT_EQ(answers, "") << "the box is still growing";
  game.stage.run(0.2f);
  EXPECT_FALSE(game.stage.shows("second?"));
  game.stage.tap(str("CONFIRM"));
  game.stage.tap(str("CONFIRM"));
  EXPECT_EQ(answers, "first ") << "a double tap is one answer";

  game.stage.run(0.5f);
  EXPECT_TRUE(game.stage.shows("second?"));
  game.stage.back();
  game.stage.back();
  game.stage.frame();
  EXPECT_TRUE(game.stage.shows(str("EXIT_GAME")));
  game.stage.tap(str("CANCEL"));
  game.stage.frame();
  EXPECT_FALSE(game.stage.shows(str("EXIT_GAME")));
  EXPECT_EQ(answers, "first ") << "the system's question lies above the other";
  game.stage.tap(str("CANCEL"));
  EXPECT_EQ(answers, "first second ");
  game.stage.run(0.5f);
  EXPECT_TRUE(game.stage.shows("then"));
  game.stage.tap(10, 10);
  game.stage.run(0.5f);
  EXPECT_FALSE(game.stage.shows("then"));
}

TEST_F(LoginSceneTest, TheBackKeyCanEndTheGame) {
  game.stage.back();
  game.stage.run(0.1f);
  game.stage.tap(str("CONFIRM"));
  game.stage.run(0.1f);
  EXPECT_TRUE(game.stage.director().hasEnded());
}

TEST_F(LoginSceneTest, SaysWhatAResultCodeMeans) {
  RoleBase& player = game.player->role.base;
  player.apBuyTime = DateTime::now();
  player.apBuyCount = 2;
  player.ppBuyTime = DateTime::now().addDays(-1);
  player.ppBuyCount = 2;
  const std::pair<int, std::string> cases[] = {
      {12, str("E_ACCOUNT_TOO_LONG")},
      {68, strf("RECOVER_AP_USE_MONEY", 3, CommonConfig::instance().getApRecoverCost(2), 100)},
      {88, strf("RECOVER_PP_USE_MONEY", 1, 50, 6)},
      {206, "Unexpected Error 206"},
      {-1, "Unexpected Error -1"},
  };
  for (const auto& [code, text] : cases) {
    UICommon::showMessageError(code);
    game.stage.run(0.5f);
    EXPECT_TRUE(game.stage.shows(text)) << code << ": " << text;
    game.stage.tap(10, 10);
    game.stage.tap(str("CANCEL"));
    game.stage.run(0.5f);
  }
  after(0);
  UICommon::showMessageError(3);
  game.stage.run(0.5f);
  LoginScene* before = &game.scene();
  game.stage.tap(10, 10);
  game.stage.run(0.5f);
  EXPECT_NE(&game.scene(), before) << "the game starts over";
}

}  // namespace
}  // namespace kelvara
