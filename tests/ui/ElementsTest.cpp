#include <gtest/gtest-spi.h>

#include "tests/game/Game.h"
#include "ui/kit/ModalLayer.h"
#include "ui/kit/PopupLayer.h"
#include "ui/kit/ReturnLayer.h"
#include "ui/kit/Send.h"

// What screens rely on when rows, popups and replies outlive what they were made from.

namespace kelvara {
namespace {

enum Id { Rows, Name, Press, Input };

constexpr auto kRow = table(text(Name, 22, {50, 50}), button(Press, "CONFIRM", {300, 50}).inList());
constexpr Element kRows = list(Rows, {100, 300}, {400, 300}, {.cell = {400, 100}});

void showNumber(Elements& row, int i) { row.setText(Name, "row " + std::to_string(i)); }

struct Page : ScreenLayer {
  bool init(std::span<const Element> content) { return elements_.build(this, content), true; }
  using ScreenLayer::elements_;
  using ScreenLayer::page_;
};

TEST(Elements, ARowKeepsItsRecordAndCanBeChangedInPlace) {
  GameStage game;
  Elements& elements = game.stage.show(make<Page>(table(kRows)))->elements_;
  std::vector<std::string> names = {"a", "b", "c", "d", "e", "f"};
  elements.fill(
      Rows, names, table(kRow),  // a temporary that ends with this call
      [](Elements& row, const std::string& name) {
        row.setText(Name, name);
        row.onClick(Press, [&row, &name] { row.setText(Name, name + "!"); });
      },
      CellList::Keep);
  EXPECT_TRUE(game.stage.shows("a")) << "a list filled for the first time starts at its top";
  EXPECT_EQ(elements.row(Rows, 5), nullptr);

  names.clear();
  game.stage.drag({150, 310}, {150, 590});
  game.stage.tap(elements.row(Rows, 5)->button(Press));
  EXPECT_TRUE(game.stage.shows("f!"));
  elements.list(Rows)->refresh(5);
  EXPECT_TRUE(game.stage.shows("f"));

  elements.list(Rows)->clear();
  elements.fill(Rows, 6, kRow, showNumber, CellList::Keep);
  EXPECT_TRUE(game.stage.shows("row 5"));
}

TEST(Elements, SidewaysListsAndTablesBuildWhatIsSeen) {
  GameStage game;
  Elements& strip = game.stage
                        .show(make<Page>(table(list(Rows, {0, 700}, {640, 100},
                                                    {.cell = {400, 100}, .sideways = true}))))
                        ->elements_;
  strip.fill(Rows, 9, kRow, showNumber);
  EXPECT_EQ(strip.row(Rows, 2), nullptr);
  game.stage.drag({600, 710}, {200, 710});
  EXPECT_TRUE(game.stage.shows("row 2"));

  Elements& rows =
      game.stage.show(make<Page>(table(tableView(Rows, {100, 300}, {400, 300}))))->elements_;
  rows.setRows(Rows, [] { return 1000; }, {400, 100}, table(kRow), showNumber);
  game.stage.drag({150, 310}, {150, 590});
  EXPECT_TRUE(game.stage.shows("row 995"));
  EXPECT_LE(rows.tableView(Rows)->container()->children().size(), 4u);
}

TEST(Elements, TakeTextAndShowProgress) {
  GameStage game;
  constexpr auto kForm =
      table(editBox(Input, "UI/Common/input_bg.png", {320, 600}, {300, 50}).numeric().maxLength(3),
            textField(Name, "", 24, {320, 400}, {300, 50}).password(),
            bar(Rows, "UI/BattleMenu/img_btlHpBar.png", {0, 0}).size({200, 10}));
  Elements& form = game.stage.show(make<Page>(kForm))->elements_;
  game.stage.tap(320, 600);
  game.stage.type("1a234\n");
  game.stage.tap(320, 400);
  game.stage.type("word\n");
  EXPECT_EQ(form.text(Input), "123");
  EXPECT_EQ(form.text(Name), "word");
  EXPECT_FALSE(game.stage.shows("word"));

  for (const auto& [part, width] : {std::pair{0.25f, 50}, {7, 200}, {-1, 0}, {NAN, 0}}) {
    form.setProgress(Rows, part);
    EXPECT_EQ(form[Rows]->contentSize().width, width) << part;
  }
}

struct ListPopup : ModalLayer {
  bool init() {
    ModalLayer::init(table(panel("UI/Common/img_cmnBgS.png", kCentre), kRows));
    elements_.fill(Rows, 20, kRow, showNumber);
    return true;
  }
  float offset() const { return elements_.list(Rows)->contentOffset().y; }
};

TEST(Popups, OnlyTheListOfTheUpperOneScrolls) {
  GameStage game;
  const auto* lower = game.stage.show(make<ListPopup>());
  auto* upper = game.stage.show(make<ListPopup>());
  const float top = lower->offset();
  game.stage.drag({150, 400}, {150, 550});
  EXPECT_EQ(upper->offset(), top + 150);
  EXPECT_EQ(lower->offset(), top);
  upper->removeFromParent();
  game.stage.drag({150, 400}, {150, 550});
  EXPECT_EQ(lower->offset(), top + 150);
}

struct Asker : PopupLayer {
  Asker() : PopupLayer(false) {}
  bool init(std::string* told) {
    setTouchEnabled(true);
    elements_.build(this, button(Press, "BACK", kCentre));
    elements_.onClick(Press, [this, told] {
      UICommon::ask("Sure?", this, [this, told] { *told = word; });
      disappear();
    });
    return true;
  }
  Node* getRoot() override { return nullptr; }
  std::string word = "still here";
};

TEST(Popups, OneThatAsksAndClosesHearsTheAnswer) {
  GameStage game;
  std::string told;
  game.stage.show(make<Asker>(&told));
  game.stage.tap(str("BACK"));
  EXPECT_TRUE(game.answer("Sure?", "CONFIRM"));
  EXPECT_EQ(told, "still here");
}

TEST(Pages, ReturnToTheirHostAndMayKeepItOpen) {
  struct Busy : ReturnLayer {
    bool prepareToLeave(const ScreenRow&) override { return false; }
  };
  GameStage game;
  Page* host = game.stage.show(make<Page>(table(group({}))));
  host->page_.open(host, make<Busy>())->setOnReturnCallback([host] { host->page_.close(); });
  EXPECT_FALSE(host->prepareToLeave({}));
  game.stage.tap(str("BACK"));
  EXPECT_TRUE(host->prepareToLeave({}));
}

TEST(Send, TellsOfRefusalsAndOfWhatDidNotLeave) {
  Game game;
  std::string told;
  const auto tells = [&](const char* word) { return [&told, word] { told += word; }; };
  const auto rename = [&](auto... handlers) {
    return send(MessagePlayerRename{"Rowan"}, nullptr, handlers...);
  };

  rename(onCode("E_PLAYER_NAME_EXIST"_code, tells("taken ")).thenError(),
         onRefusal(tells("other ")));
  EXPECT_FALSE(rename(onUnsent(tells("unsent "))));
  game.dismiss(str("E_PLAYER_NAME_EXIST"));
  rename(on<MessageReturnPlayerRename>(tells("renamed ")), onRefusal(tells("refused ")));
  game.dismiss(str("E_PLAYER_NAME_EXIST"));
  rename(on<MessageReturnPlayerRename>(tells("bare"), "E_PLAYER_NAME_EXIST"_code));
  game.settle();
  rename(onQuietRefusal(tells(" quiet")));
  game.settle();
  EXPECT_EQ(told, "unsent taken refused bare quiet");
  EXPECT_FALSE(game.shows(str("E_PLAYER_NAME_EXIST")));
  EXPECT_FALSE(game.shows(str("WEB_RETRY")));
}

TEST(GameFixture, FailsForWhatIsNotThere) {
  EXPECT_NONFATAL_FAILURE(
      {
        Game game;
        EXPECT_FALSE(game.shows(str("TYPO")));
      },
      "TYPO: no such text");
  EXPECT_NONFATAL_FAILURE(
      {
        Game game;
        sprite("UI/typo.png");
      },
      "UI/typo.png: no such picture");
  EXPECT_NONFATAL_FAILURE(
      {
        Game game;
        Elements().setText(7, "");
      },
      "7: no such element");
}

}  // namespace
}  // namespace kelvara
