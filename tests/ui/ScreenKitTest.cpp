#include <gmock/gmock.h>

#include "tests/game/GameStage.h"
#include "ui/kit/ModalLayer.h"
#include "ui/kit/PopupLayer.h"
#include "ui/kit/PopupSlot.h"
#include "ui/kit/ReturnLayer.h"
#include "ui/kit/Tabs.h"

// Layouts of the game as a trial of the kit that all screens are made of: a list of rows, a grid
// and a modal popup.

namespace kelvara {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

constexpr auto kBackdrop =
    table(picture("UI/MainMenu/img_mainBg.png", kCentre).z(-1), sideFrames(848));

namespace mail {

enum Id { Mails, ReceiveAll, Envelope, Time, Subject, Open };

// clang-format off
constexpr auto kScreen = table(
    kBackdrop,
    list(Mails, {18, 180}, {604, 548}, {.cell = {604, 139}}).noBounce(),
    cornerButton(ReceiveAll, "MAIL_RECEIVE_ALL").z(2));

constexpr auto kRow =
  picture("UI/ActivityMenu/img_paper604X134.png", {0, 3}).anchor({0, 0}).holding(
    picture("", {70, 67.5f}).id(Envelope),
    text("", 18, {145, 40}).id(Time).anchor({0, 0}).shadow(kBlack),
    text("", 22, {145, 75}).id(Subject).anchor({0, 0}).shadow(kBlack),
    button(Open, "MAIL_BTN", {500, 67}).textSize(28).shadow(kBlack).inList()
        .look("UI/Common/btn_h57L_blue.png", "UI/Common/btn_h57LG.png"));
// clang-format on

struct Screen : ReturnLayer {
  Screen() : ReturnLayer(LayerId::Mail, LayerId::Main, "tlt_mail") {}
  bool init() override {
    if (!ReturnLayer::init()) return false;
    elements_.build(this, kScreen);
    return true;
  }
  void showMails(int count, CellList::Place place) {
    const auto showMail = [this](Elements& row, int i) {
      row.setPicture(Envelope, i < 2 ? "UI/Common/img_mail.png" : "UI/Common/img_mail_open.png");
      row.setText(Time, str("MAILTIME", 12, 24, 18, i));
      row.setText(Subject, "Letter " + std::to_string(i));
      row.onClick(Open, [this, i] { opened.push_back(i); });
    };
    elements_.fill(Mails, count, kRow, showMail, place);
  }
  CellList& rows() const { return *elements_.list(Mails); }

  std::vector<int> opened;
};

}  // namespace mail

TEST(ScreenKit, RowsScrollAndOpen) {
  GameStage game(Stage::With);
  auto* screen = game.stage.show(make<mail::Screen>());
  CellList& rows = screen->rows();
  screen->showMails(10, CellList::ToTop);
  game.photograph("kit-rows");
  EXPECT_EQ(rows.contentSize().height, 1390);
  EXPECT_EQ(rows.contentOffset().y, -842);
  EXPECT_EQ(rows.cell(0)->children()[0]->worldBox(), (Rect{18, 180 - 842 + 1254, 604, 134}));
  EXPECT_TRUE(game.stage.shows("Letter 3"));
  EXPECT_FALSE(game.stage.shows("Letter 4")) << "what can't be seen is not built";

  game.stage.tap(518, 660);
  EXPECT_THAT(screen->opened, ElementsAre(0));
  game.stage.drag({518, 380}, {518, 680});
  EXPECT_THAT(screen->opened, ElementsAre(0)) << "a drag that starts on a button opens nothing";
  game.stage.tap(518, 680);
  EXPECT_THAT(screen->opened, ElementsAre(0, 2));
  game.stage.tap(518, 820);
  EXPECT_THAT(screen->opened, ElementsAre(0, 2)) << "a button that has scrolled out of sight";
  EXPECT_TRUE(game.stage.shows("Letter 5"));
  EXPECT_FALSE(game.stage.shows("Letter 0")) << "built, but out of sight";

  screen->showMails(9, CellList::Keep);
  EXPECT_EQ(rows.contentOffset().y, -542);
  screen->showMails(2, CellList::Keep);
  EXPECT_EQ(rows.contentOffset().y, 0) << "a short list sticks to the top";
  EXPECT_FALSE(game.stage.shows("Letter 2"));
}

TEST(ScreenKit, RowsSlideInOneAfterTheOther) {
  GameStage game;
  auto* screen = game.stage.show(make<mail::Screen>());
  screen->showMails(6, CellList::ToTop);
  screen->rows().slideIn();
  const auto x = [&](int row) { return screen->rows().cell(row)->position().x; };
  EXPECT_EQ(x(0), 640);
  game.stage.run(0.1f);
  EXPECT_EQ(x(0), 0);
  EXPECT_NEAR(x(2), 320, 1);
  game.stage.run(0.25f);
  EXPECT_EQ(x(5), 0);
}

namespace shop {

enum Id { Goods, Refresh, NextGoods, Icon, Price, Buy, SoldOut };

// clang-format off
constexpr auto kScreen = table(
    kBackdrop,
    list(Goods, {28, 235}, {583, 500}, {.cell = {295, 158}, .columns = 2, .roomPerRow = 162}),
    picture("UI/Common/img_txtBg279x35.png", {175, 175}).holding(
        countdown(NextGoods, 24, {15, 15}).anchor({0, 0.5f})),
    button(Refresh, "", {530, 180}).textSize(24));

constexpr auto kCell =
  picture("UI/ShopMenu/img_cntBg291x157.png", {0, 5}).anchor({0, 0}).holding(
    group({65, 85}).id(Icon),
    picture("UI/Icon/icn_goldS.png", {135, 105}).anchor({0, 0.5f}),
    text("", 24, {180, 105}).id(Price).anchor({0, 0.5f}),
    button(Buy, "BUY", {200, 50}).textSize(28).inList(),
    group({0, 0}).id(SoldOut).holding(
        picture("UI/ActivityMenu/img_wfrBarBlk.png", {0, 0}).anchor({0, 0}).scale(145.5f, 78.5f),
        picture("UI/ShopMenu/tag_salOut.png", {65, 81}).rotation(-15).holding(
            text("SALEOUT", 20, {53, 22}).colour(kBlack).shadow(kBlack, 0))));
// clang-format on

struct Screen : ReturnLayer {
  bool init() override {
    if (!ReturnLayer::init()) return false;
    elements_.build(this, kScreen);
    return true;
  }
  void showGoods(const std::vector<int>& left, int seconds) {
    setTitle("tlt_str");
    elements_.setText(Refresh, str("SHOP_REFRESH", 20));
    elements_.countdown(NextGoods)->start(
        seconds, clockText("SHOP_UPDATE_TIME", "SHOP_UPDATE_TIME1"), [this] { ++ends; });
    elements_.fill(Goods, std::ssize(left), kCell, [this, left](Elements& cell, int i) {
      cell.put(Icon, sprite(i % 2 ? "UI/Icon/icn_jade.png" : "UI/Icon/icn_tiliwan.png"));
      cell.setText(Price, std::to_string(100 + i));
      cell.setEnabled(Buy, left[i] > 0);
      cell.setVisible(SoldOut, left[i] == 0);
      cell.onClick(Buy, [this, i] { bought.push_back(i); });
    });
  }
  CellList& goods() const { return *elements_.list(Goods); }

  std::vector<int> bought;
  int ends = 0;
};

}  // namespace shop

TEST(ScreenKit, AGridFillsItsRowsFromTheLeft) {
  GameStage game(Stage::With);
  auto* screen = game.stage.show(make<shop::Screen>());
  screen->showGoods({1, 1, 0, 1, 1, 1, 1, 1, 1}, 3725);
  game.photograph("shop-grid");
  EXPECT_EQ(screen->goods().contentSize().height, 5 * 162);
  EXPECT_EQ(screen->goods().cell(3)->position(), (Point{295, 5 * 162 - 2 * 158}));
  EXPECT_TRUE(screen->goods().cell(7));
  EXPECT_FALSE(screen->goods().cell(8));
  for (const float x : {228, 523}) game.stage.tap(x, 474);
  EXPECT_THAT(screen->bought, ElementsAre(3)) << "the one to its left is sold out";
}

TEST(ScreenKit, ACountdownFollowsTheServersClock) {
  GameStage game;
  const RetainRef<shop::Screen> screen = game.stage.show(make<shop::Screen>());
  screen->showGoods({}, 3725);
  EXPECT_TRUE(game.stage.shows(str("SHOP_UPDATE_TIME", 1, 2, 5)));
  screen->removeFromParent();
  game.stage.clock().now += 3723;
  game.stage.show(screen.get());
  EXPECT_TRUE(game.stage.shows(str("SHOP_UPDATE_TIME", 0, 0, 2))) << "time passes off stage too";
  game.stage.run(4);
  EXPECT_TRUE(game.stage.shows(str("SHOP_UPDATE_TIME1")));
  EXPECT_EQ(screen->ends, 1);
  screen->showGoods({}, 0);
  game.stage.run(2);
  EXPECT_EQ(screen->ends, 1) << "or a server that says 0 would be asked again and again";
}

namespace offices {

enum Id { Chairman, ViceChairman, Member, Kick };

constexpr Element office(Id id, const char* key, float y) {
  return button(id, key, {257, y})
      .look("UI/Common/btn_h57M.png", "UI/Common/btn_h57MG.png")
      .size({180, 57})
      .textSize(25);
}

// clang-format off
constexpr auto kPopup =
  panel("UI/Common/img_cmnBgM.png", {65, 660}).size({510, 386}).anchor({0, 1}).holding(
    title("tlt_officeset", {255, 355}),
    office(Chairman, "GUILD_CHAIRMAN", 278).disabled(),
    office(ViceChairman, "GUILD_VICE_CHAIRMAN", 208).disabled(),
    office(Member, "GUILD_MEMBER", 138).disabled(),
    office(Kick, "GUILD_KICK", 68));
// clang-format on

/// As a vice chairman sees it.
struct Popup : ModalLayer {
  bool init(std::vector<int>* chosen) {
    if (!ModalLayer::init(kPopup)) return false;
    for (const Id id : {Chairman, ViceChairman, Member, Kick})
      elements_.onClick(id, [this, chosen, id] {
        removeFromParent();
        chosen->push_back(id);
      });
    return true;
  }
};

}  // namespace offices

TEST(ScreenKit, AModalPopupCoversItsScreenUntilItIsClosed) {
  GameStage game(Stage::With);
  auto* screen = game.stage.show(make<mail::Screen>());
  screen->showMails(10, CellList::ToTop);
  std::vector<int> chosen;
  PopupSlot<offices::Popup> slot;
  slot.open(screen, make<offices::Popup>(&chosen), 30);
  game.photograph("office-popup");

  game.stage.tap(str("GUILD_CHAIRMAN"));
  game.stage.drag({518, 380}, {518, 640}, 0.05f);
  EXPECT_THAT(chosen, IsEmpty()) << "a disabled button";
  EXPECT_TRUE(slot.get()) << "touches on the panel close nothing";
  EXPECT_EQ(screen->rows().contentOffset().y, -842);

  game.stage.tap(str("GUILD_KICK"));
  game.photograph("office-popup-closed");
  EXPECT_THAT(chosen, ElementsAre(offices::Kick));
  EXPECT_FALSE(slot.get()) << "its own button has removed it";

  slot.open(screen, make<offices::Popup>(&chosen), 30);
  game.stage.tap(518, 670);
  EXPECT_FALSE(slot.get()) << "a tap beside the panel";
  EXPECT_THAT(screen->opened, IsEmpty());
}

TEST(ScreenKit, AListInAPopupLiesBeforeItsMask) {
  enum Id { Rows, Pick };
  static constexpr Element kRow[] = {button(Pick, "", {100, 50}).inList()};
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

TEST(ScreenKit, TabsTellOfAChangeOnly) {
  GameStage game;
  Elements elements;
  elements.build(game.stage.show(Layer::create()), confirmPair(0, 1));
  std::vector<int> chosen;
  Tabs tabs([&](int tab) { chosen.push_back(tab); });
  tabs.set({elements.button(1), elements.button(0)});
  tabs.set({elements.button(0), elements.button(1)});
  for (const char* key : {"CONFIRM", "CANCEL", "CANCEL"}) game.stage.tap(str(key));
  EXPECT_THAT(chosen, ElementsAre(1));
  EXPECT_FALSE(elements.button(0)->isSelected());
  EXPECT_TRUE(elements.button(1)->isSelected());
}

struct GrowingPopup : PopupLayer {
  explicit GrowingPopup(bool animate) : PopupLayer(animate, {100, 100}) {
    elements_.build(this, group({300, 500}).id(0));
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
