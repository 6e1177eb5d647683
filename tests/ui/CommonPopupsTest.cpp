#include "config/Tables.h"
#include "engine/EditBox.h"
#include "tests/game/Game.h"
#include "ui/widgets/AdjustPopupLayer.h"
#include "ui/widgets/CardSprite.h"
#include "ui/widgets/HelpLayer.h"
#include "ui/widgets/SceneCardNodes.h"
#include "ui/widgets/SelectDlgLayer.h"
#include "ui/widgets/TutorialComicLayer.h"

namespace kelvara {
namespace {

TEST(ListChoice, FillsColumnsOfFour) {
  constexpr auto kLarge = SelectDlgLayer::Large, kSmall = SelectDlgLayer::Small;
  const struct {
    int count;
    SelectDlgLayer::Buttons buttons;
    Point last;
  } cases[] = {{1, kLarge, {255, 192}}, {2, kLarge, {255, 122}}, {3, kLarge, {255, 82}},
               {4, kSmall, {255, 62}},  {5, kLarge, {380, 272}}, {9, kLarge, {625, 272}},
               {8, kSmall, {337, 62}},  {9, kSmall, {420, 272}}};
  for (const auto& [count, buttons, last] : cases)
    EXPECT_EQ(SelectDlgLayer::placeOf(count - 1, count, buttons), last) << count;
}

TEST(ListChoice, ReportsAChoiceOrATapBesideThePanel) {
  Game game(Stage::With);
  std::vector<int> answers;
  const auto open = [&] {
    game.scene().addChild(SelectDlgLayer::create({"All", "Rare", "Epic", "New", "Old"},
                                                 [&](int choice) { answers.push_back(choice); }));
  };
  open();
  game.photograph("list-choice");
  game.tap(TextStrings::getTitle("tlt_select"));
  game.tap("Old");
  open();
  game.tap(10, 10);
  game.tap(10, 10);
  EXPECT_EQ(answers, (std::vector{4, SelectDlgLayer::kNoChoice}));

  game.scene().addChild(SelectDlgLayer::create({"Oakenmar"}, {}, SelectDlgLayer::Small));
  EXPECT_LT(game.stage.find("Oakenmar")->contentSize().width, 127) << "the text fits its button";
}

TEST(Quantity, StepsFromWhatIsTypedAndAcceptsOnlyItsRange) {
  Game game(Stage::With);
  auto* popup = game.stage.show(AdjustPopupLayer::create(AdjustPopupLayer::Buy, 77, 99));
  std::string heard;
  popup->setOnBuyCallback([&](int id, int count) { heard += fmt::format("{}x{} ", id, count); });
  popup->setOnCancelCallback([&] { heard += "cancel "; });
  popup->setCountParam(2, 10);
  popup->showTips("Eight are left for today.");
  game.photograph("quantity");
  EditBox* box = game.all<EditBox>().front();

  const std::string most = str("GUILD_CONTRIBUTE_MAXNUMBER");
  game.tap("-");
  EXPECT_EQ(box->text(), "1");
  game.tap(box);
  game.stage.type("\b7\n");
  game.tap(str("CONFIRM"));
  game.tap("+");
  EXPECT_EQ(box->text(), "8");
  game.tap(most);
  game.tap("+");
  game.tap(str("CONFIRM"));

  for (const auto& [typed, next] :
       {std::pair{"", "1"}, {"0", "1"}, {"9", "8"}, {"9999999999", "8"}}) {
    box->setText(typed);
    game.tap(str("CONFIRM"));
    game.dismiss(str("BAD_FORMAT"));
    game.tap("+");
    EXPECT_EQ(box->text(), next);
  }
  game.tap(str("CANCEL_APPLY"));
  game.tap(10, 10);
  EXPECT_EQ(heard, "77x7 77x8 cancel cancel ");
}

TEST(Quantity, AContributionIsTyped) {
  Game game(Stage::With);
  auto* popup = game.stage.show(AdjustPopupLayer::create(AdjustPopupLayer::Contribute, 5, 99));
  std::string heard;
  popup->setOnBuyCallback([&](int id, int count) { heard += fmt::format("{}x{} ", id, count); });
  game.tap(game.all<EditBox>().at(0));
  game.stage.type("\b42\n");
  game.photograph("quantity-contribute");
  EXPECT_TRUE(game.shows(str("WAN")));
  game.tap(str("CONFIRM"));
  EXPECT_EQ(heard, "5x42 ");
}

TEST(Help, APageShowsItsEntryAndLeadsBackToItsOpener) {
  Game game(Stage::With);
  game.open(LayerId::Mail);
  for (const char* name : {"Bless", "unknown", "Bless"}) {
    UICommon::enterLayer(LayerId::Mail, LayerId::HelpPage, name, false, true);
    game.settle();
    EXPECT_EQ(std::ranges::count(game.texts(), "Inscriptions") > 0, name[0] == 'B');
    game.photograph("help-page");
    game.tap(str("BACK"));
    EXPECT_EQ(game.layer(), LayerId::Mail);
  }
}

TEST(Help, ALongPageOpensAtItsTop) {
  Game game;
  HelpConfig help{.contents = std::vector<HelpContent>(20, {.title = "Middle"})};
  help.contents.front().title = "First";
  help.contents.back().title = "Last";
  Installed<ConfigManager> config{ConfigTables{.help = {{"Long", help}}}};
  auto* page = make<HelpPageLayer>();
  page->setParam("Long");
  game.stage.show(page);
  ASSERT_TRUE(game.shows("First"));
  EXPECT_EQ(game.stage.find("First")->worldBox().y, 165 + 562 - 40);
  EXPECT_FALSE(game.shows("Last"));
  for (int drags = 0; drags < 3; ++drags) game.stage.drag({320, 200}, {320, 700});
  game.stage.run(1);
  EXPECT_TRUE(game.shows("Last"));
}

TEST(Help, TabsTurnThePagesAndEveryVisitBeginsWithTheFirst) {
  Game game(Stage::With);
  const auto& entries = tables().all().helpDescriptions;
  const auto shows = [&](int page) { return game.shows(entries[page].contents[0].title); };
  game.open(LayerId::Help);
  game.tap(138 + 60, 900);
  EXPECT_TRUE(shows(1) && !shows(0));
  game.photograph("help");
  game.open(LayerId::Mail);
  game.open(LayerId::Help);
  EXPECT_TRUE(shows(0) && !shows(1));
}

TEST(SceneNodes, TenDrawsShowOnlyTheCardsThatThereAre) {
  Game game(Stage::With);
  std::vector<Card> drawn(9);
  for (int32_t id = 0; auto& card : drawn) card = {.id = ++id, .level = 1, .stars = 1};
  int32_t clicked = 0;
  const auto click = [&](const Card& card) { clicked = card.id; };
  game.stage.show(
      readScene("ccbPic/ccbi/eft_crdOut10.ccbi", SceneBuyCardShow10::bindings(drawn, click)));
  const auto cards = game.all<CardSprite>();
  ASSERT_EQ(cards.size(), 9u);
  EXPECT_EQ(cards[6]->opacity(), 0);
  game.stage.run(2);
  EXPECT_EQ(cards[6]->opacity(), 255);
  game.photograph("ten-draws");
  game.tap(cards[6]);
  EXPECT_EQ(clicked, 7);
}

TEST(SceneNodes, APictureFadesWithItsPart) {
  Game game;
  for (const auto& load : {loader<SceneLoginButtonNode4>(), loader<SceneBattleFailTimeOver>(),
                           loader<SceneBattleFailPlayerDied>()}) {
    Node* part = load();
    part->setOpacity(100);
    EXPECT_EQ(part->children().at(0)->displayedOpacity(), 100);
  }
}

TEST(TutorialComic, TheMusicBeginsWhenItIsLeft) {
  Game game;
  game.open(LayerId::TutorialComic);
  game.stage.show(TutorialBattleFieldIntro::create());
  EXPECT_TRUE(game.shows(str("BATTLE_INTRO_CLICK")));
  EXPECT_EQ(game.sound->heard(), "");
  game.open(LayerId::Mail);
  EXPECT_EQ(game.sound->heard(), "sound/Music.mp3+");
}

}  // namespace
}  // namespace kelvara
