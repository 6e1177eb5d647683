#include <gmock/gmock.h>

#include "tests/game/GameStage.h"
#include "ui/kit/ModalLayer.h"
#include "ui/kit/PopupLayer.h"
#include "ui/kit/PopupSlot.h"

namespace kelvara {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

enum Id { Rows, Pick };
constexpr auto kRow = table(button(Pick, "", {100, 50}).inList());

/// Nine rows of 100 points, three of them visible, whose buttons record the row's number.
struct Roster {
  explicit Roster(Stage& stage) {
    elements.build(stage.show(Layer::create()), list(Rows, {0, 0}, {200, 300}, {{200, 100}}));
    fill(9, CellList::ToTop);
  }
  void fill(int count, CellList::Place place) {
    const auto show = [this](Elements& row, int i) {
      row.onClick(Pick, [this, i] { picked.push_back(i); });
    };
    elements.fill(Rows, count, kRow, show, place);
  }
  CellList& rows() const { return *elements.list(Rows); }

  Elements elements;
  std::vector<int> picked;
};

TEST(ScreenKit, OnlyATapOnARowInSightIsAClick) {
  GameStage game;
  Roster list(game.stage);
  game.stage.tap(100, 250);
  game.stage.drag({100, 50}, {100, 250});
  game.stage.tap(100, 450);
  EXPECT_THAT(list.picked, ElementsAre(0));

  list.fill(2, CellList::Keep);
  game.stage.tap(100, 150);
  EXPECT_THAT(list.picked, ElementsAre(0, 1)) << "a short list sticks to the top";
}

TEST(ScreenKit, AListFilledAnewStaysWhereItWasAndBeginsAtItsTop) {
  static constexpr struct {
    int rows;
    float depth;
    int newRows;
    float newDepth;
  } kCases[] = {{2, 50, 9, 0},    {4, 0, 9, 0},   {4, 100, 9, 100}, {9, 250, 9, 250},
                {9, 600, 8, 500}, {9, 500, 3, 0}, {9, 650, 9, 600}};
  for (const auto& each : kCases) {
    GameStage game;
    Roster list(game.stage);
    list.fill(each.rows, CellList::ToTop);
    list.rows().setContentOffset({0, list.rows().minOffset().y + each.depth});
    list.fill(each.newRows, CellList::Keep);
    EXPECT_EQ(list.rows().depth(), each.newDepth)
        << each.rows << " rows, scrolled by " << each.depth;
  }
}

TEST(ScreenKit, RowsOutOfSightAreHidden) {
  GameStage game;
  Roster list(game.stage);
  list.rows().setContentOffset({0, -250});
  list.rows().refresh();
  std::string shown;
  for (int row = 0; row < 9; ++row) {
    const Node* cell = list.rows().cell(row);
    shown += cell ? (cell->isVisible() ? 'x' : '.') : '-';
  }
  EXPECT_EQ(shown, "...xxxx--");
}

TEST(ScreenKit, RowsSlideInOneAfterTheOther) {
  GameStage game;
  Roster list(game.stage);
  list.rows().slideIn();
  const auto x = [&](int row) { return list.rows().cell(row)->position().x; };
  EXPECT_EQ(x(0), 640);
  game.stage.run(0.1f);
  EXPECT_EQ(x(0), 0);
  EXPECT_NEAR(x(2), 320, 1);
  game.stage.run(0.25f);
  EXPECT_EQ(x(2), 0);
}

TEST(ScreenKit, AGridFillsItsRowsFromTheLeft) {
  GameStage game;
  Elements elements;
  elements.build(game.stage.show(Layer::create()),
                 list(Rows, {}, {400, 250}, {.cell = {200, 100}, .columns = 2, .roomPerRow = 110}));
  elements.fill(Rows, 9, kRow, [](Elements&, int) {});
  const CellList& grid = *elements.list(Rows);
  EXPECT_EQ(grid.contentSize().height, 5 * 110);
  EXPECT_EQ(grid.cell(3)->position(), (Point{200, 5 * 110 - 2 * 100}));
  EXPECT_TRUE(grid.cell(5));
  EXPECT_FALSE(grid.cell(6));
}

TEST(ScreenKit, ACountdownFollowsTheServersClock) {
  GameStage game;
  const RetainRef<Node> screen = game.stage.show(Layer::create());
  Elements elements;
  elements.build(screen, countdown(0, 24, kCentre));
  elements.countdown(0)->start(3725, "SHOP_UPDATE_TIME", "SHOP_UPDATE_TIME1");
  EXPECT_TRUE(game.stage.shows(str("SHOP_UPDATE_TIME", 1, 2, 5)));
  screen->removeFromParent();
  game.stage.clock().now += 3723;
  game.stage.show(screen.get());
  EXPECT_TRUE(game.stage.shows(str("SHOP_UPDATE_TIME", 0, 0, 2))) << "time passes off stage too";
  game.stage.run(4);
  EXPECT_TRUE(game.stage.shows(str("SHOP_UPDATE_TIME1")));
}

TEST(ScreenKit, AModalPopupCoversItsScreenUntilATapBesideItClosesIt) {
  static constexpr auto kPopup =
      table(panel("UI/Common/img_cmnBgM.png", {0, 0}).anchor({0, 0}).size({200, 200}));
  GameStage game;
  Roster list(game.stage);
  PopupSlot<ModalLayer> slot;
  slot.open(list.rows().parent(), make<ModalLayer>(kPopup));
  const Point offset = list.rows().contentOffset();
  game.stage.drag({100, 20}, {100, 180});
  EXPECT_TRUE(slot.get()) << "touches on the panel close nothing";
  EXPECT_EQ(list.rows().contentOffset(), offset);
  game.stage.tap(100, 250);
  EXPECT_FALSE(slot.get());
  EXPECT_THAT(list.picked, IsEmpty());
}

TEST(ScreenKit, AListInAPopupLiesBeforeItsMask) {
  struct Picker : ModalLayer {
    bool init() {
      ModalLayer::init(panel("UI/Common/img_cmnBgM.png", {0, 0})
                           .anchor({0, 0})
                           .holding(list(Rows, {0, 0}, {200, 300}, {.cell = {200, 100}})),
                       touch::kPicker);
      elements_.fill(Rows, 9, kRow, [this](Elements& row, int i) {
        row.onClick(Pick, [this, i] { picked.push_back(i); });
      });
      return true;
    }
    std::vector<int> picked;
  };
  GameStage game;
  const Picker* picker = game.stage.show(make<Picker>());
  game.stage.tap(100, 250);
  game.stage.drag({100, 50}, {100, 250});
  game.stage.tap(100, 50);
  EXPECT_THAT(picker->picked, ElementsAre(0, 4));
}

TEST(ScreenKit, ASlotHoldsOnePopupWhichOutlivesItsOpener) {
  GameStage game;
  Node* screen = game.stage.show(Layer::create());
  Node* second = Node::create();
  {
    PopupSlot<Node> slot;
    slot.open(screen, Node::create());
    slot.open(screen, second);
  }
  game.stage.frame();
  EXPECT_THAT(screen->children(), ElementsAre(second));
}

TEST(ScreenKit, WhatIsClearedCanBeBuiltAgain) {
  GameStage game;
  Node* screen = game.stage.show(Layer::create());
  Elements elements;
  for (int entry = 0; entry < 2; ++entry) {
    elements.build(screen, table(titleBar("tlt_mail"), backButton(0)));
    EXPECT_EQ(screen->children().size(), 3u);
    elements.clear();
    elements.setText(0, "a late reply");
    EXPECT_THAT(screen->children(), IsEmpty());
  }
}

struct GrowingPopup : PopupLayer {
  explicit GrowingPopup(bool animate) : PopupLayer(animate, {100, 100}) {
    elements_.build(this, group(0, {300, 500}));
  }
  Node* getRoot() override { return elements_[0]; }
  void onAppeared() override { story += "appeared "; }
  void onBeginDisappear() override { story += "begins "; }
  void onDisappeared() override { story += "gone"; }
  std::string story;
};

TEST(PopupLayer, GrowsOutOfItsPointAndGoesBack) {
  GameStage game;
  const auto popup = makeRef<GrowingPopup>(true);
  const Node* root = game.stage.show(popup.get())->getRoot();
  EXPECT_FLOAT_EQ(root->scale(), 0.0001f);
  game.stage.run(0.1f);
  EXPECT_NEAR(root->position().y, 300, 0.1f);
  game.stage.run(0.1f);
  EXPECT_EQ(root->position(), (Point{300, 500}));
  EXPECT_EQ(root->scale(), 1);
  popup->disappear();
  game.stage.run(0.1f);
  EXPECT_NEAR(root->scale(), 0.5f, 0.001f);
  game.stage.run(0.1f);
  EXPECT_FALSE(popup->parent());
  EXPECT_EQ(popup->story, "appeared begins gone");
}

TEST(PopupLayer, RunsEachHookOnceHoweverEarlyItIsDismissed) {
  GameStage game;
  for (const bool animate : {false, true}) {
    const auto popup = makeRef<GrowingPopup>(animate);
    game.stage.show(popup.get());
    game.stage.run(0.1f);
    popup->disappear();
    popup->disappear();
    EXPECT_EQ(popup->isOnStage(), animate);
    game.stage.run(0.2f);
    EXPECT_FALSE(popup->parent());
    EXPECT_EQ(popup->story, "appeared begins gone");
  }
}

}  // namespace
}  // namespace kelvara
