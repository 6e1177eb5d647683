#include <gtest/gtest.h>

#include "GameStage.h"
#include "ui/CellList.h"
#include "ui/CountdownLabel.h"
#include "ui/ModalLayer.h"
#include "ui/PopupLayer.h"
#include "ui/PopupSlot.h"
#include "ui/ReturnLayer.h"
#include "ui/Tabs.h"
#include "ui/Texts.h"
#include "ui/UICommon.h"

// Two layouts of the game as a trial of the kit that all screens are made of: a list with rows and
// a modal popup. Their pictures lie in the build folder.

namespace kelvara {
namespace {

enum Id { ReceiveAll, Envelope, Time, Title, Open, Chairman, ViceChairman, Member, Kick };

constexpr Element kMailList[] = {
    button(ReceiveAll, "MAIL_RECEIVE_ALL", {618, 790})
        .look("UI/Common/btn_r.png")
        .anchor({1, 0.5f})
        .z(2),
};
constexpr Element kMailRow[] = {
    picture("UI/Common/img_mail.png", {70, 67.5f}).id(Envelope),
    text("", 18, {145, 40}).id(Time).anchor({0, 0}).shadow(kBlack),
    text("", 22, {145, 75}).id(Title).anchor({0, 0}).shadow(kBlack),
    button(Open, "MAIL_BTN", {500, 67})
        .textSize(28)
        .look("UI/Common/btn_h57L_blue.png", "UI/Common/btn_h57LG.png")
        .inList(),
};

struct MailList : ReturnLayer {
  MailList() : ReturnLayer(22, 4, "tlt_mail") {}
  static MailList* create() { return make<MailList>(); }
  bool init() override {
    if (!ReturnLayer::init()) return false;
    elements_.build(this, kMailList);
    list_ = CellList::create({.view = {604, 548}, .cell = {604, 139}, .offset = {0, 3}},
                             [this](int i) { return row(i); });
    list_->setPosition(18, 180);
    addChild(list_);
    return true;
  }
  Node* row(int i) {
    Sprite* paper = sprite("UI/ActivityMenu/img_paper604X134.png");
    Elements row;
    row.build(paper, kMailRow);
    row.setText(Time, str("MAILTIME", 12, 24, 18, i));
    row.setText(Title, "Letter " + std::to_string(i));
    row.onClick(Open, [this, i] { opened.push_back(i); });
    return paper;
  }
  CellList* list_ = nullptr;
  std::vector<int> opened;

 private:
  Elements elements_;
};

TEST(ScreenKit, RowsScrollAndOpen) {
  GameStage game(Stage::With);
  auto* mail = game.stage.show(MailList::create());
  mail->list_->fill(10);
  game.stage.run(0.1f);
  EXPECT_EQ(mail->list_->contentSize().height, 1390);
  EXPECT_EQ(mail->list_->contentOffset().y, 548 - 1390);
  EXPECT_EQ(mail->list_->cell(0)->position(), (Point{0, 1254}));
  EXPECT_TRUE(mail->list_->cell(3));
  EXPECT_FALSE(mail->list_->cell(5)) << "what can't be seen is not built";
  EXPECT_TRUE(game.stage.picture(BUILD_DIR "/mail-list.png"));

  game.stage.tap(518, 728 - 70);
  EXPECT_EQ(mail->opened, std::vector<int>{0});
  game.stage.drag({518, 300}, {518, 600});
  EXPECT_EQ(mail->opened, std::vector<int>{0}) << "a drag that starts on a button opens nothing";
  EXPECT_TRUE(mail->list_->cell(5));
  const Point place = mail->list_->contentOffset();
  mail->list_->fill(9, CellList::Keep);
  EXPECT_EQ(mail->list_->contentOffset(), place);
  mail->list_->fill(2, CellList::Keep);
  EXPECT_EQ(mail->list_->contentOffset(), Point{}) << "a short list sticks to the top";
}

constexpr Element kOffices[] = {
    title("tlt_officeset", {255, 355}),
    button(Chairman, "GUILD_CHAIRMAN", {257, 278}).size({180, 57}).textSize(25),
    button(ViceChairman, "GUILD_VICE_CHAIRMAN", {257, 208}).size({180, 57}).textSize(25),
    button(Member, "GUILD_MEMBER", {257, 138}).size({180, 57}).textSize(25),
    button(Kick, "GUILD_KICK", {257, 68}).size({180, 57}).textSize(25).disabled(),
};

TEST(ScreenKit, AModalPopupCoversTheScreenAndClosesBesideItsPanel) {
  GameStage game(Stage::With);
  int below = 0;
  const Element button = kelvara::button(0, "CONFIRM", {320, 900}).touch(touch::kPopup + 1);
  Elements elements;
  elements.build(game.stage.show(Layer::create()), {&button, 1});
  elements.onClick(0, [&] { ++below; });

  PopupSlot<ModalLayer> slot;
  const ModalPanel panel{.file = "UI/Common/img_cmnBgM.png", .size = {510, 386}};
  const auto open = [&] {
    return slot.open(&game.scene(), ModalLayer::create(panel, kOffices), 30);
  };
  ModalLayer* first = open();
  std::string pressed;
  for (const int id : {Chairman, Kick})
    first->elements().onClick(id, [&, id] { pressed += std::to_string(id); });
  game.stage.run(0.1f);
  EXPECT_TRUE(game.stage.picture(BUILD_DIR "/office-popup.png"));

  game.stage.tap(str("GUILD_CHAIRMAN"));
  game.stage.tap(str("GUILD_KICK"));
  EXPECT_EQ(pressed, std::to_string(Chairman)) << "a disabled button tells nothing";
  game.stage.tap(320, 480 - 150);
  EXPECT_EQ(slot.get(), first) << "a tap on the panel closes nothing";
  game.stage.tap(320, 900);
  EXPECT_EQ(below, 0);
  EXPECT_EQ(slot.get(), nullptr);

  ModalLayer* second = open();
  EXPECT_EQ(open()->parent(), &game.scene());
  EXPECT_EQ(second->parent(), nullptr) << "opening one closes the other";
  slot.get()->elements().onClick(Chairman, [&] { slot.close(); });
  game.stage.tap(str("GUILD_CHAIRMAN"));
  EXPECT_EQ(slot.get(), nullptr) << "its own button may close it";
}

TEST(ScreenKit, APopupGrowsOutOfItsPointAndGoesBack) {
  struct Popup : PopupLayer {
    Popup() : PopupLayer(true, {100, 100}) {}
    static Popup* create() { return make<Popup>(); }
    bool init() {
      root = Node::create();
      root->setPosition(300, 500);
      addChild(root);
      return true;
    }
    Node* getRoot() override { return root; }
    void onAppeared() override { story += "appeared "; }
    void onBeginDisappear() override { story += "begins "; }
    void onDisappeared() override { story += "gone "; }
    Node* root = nullptr;
    std::string story;
  };
  GameStage game;
  const RetainRef<Popup> popup = game.stage.show(Popup::create());
  EXPECT_EQ(popup->root->position().x, 100.02f);
  game.stage.run(0.25f);
  EXPECT_EQ(popup->root->position(), (Point{300, 500}));
  EXPECT_EQ(popup->root->scale(), 1);
  popup->disappear();
  popup->disappear();
  game.stage.run(0.25f);
  EXPECT_EQ(popup->parent(), nullptr);
  EXPECT_EQ(popup->story, "appeared begins gone ");
}

TEST(ScreenKit, TabsTellOfAChangeOnly) {
  GameStage game;
  std::vector<int> chosen;
  Tabs tabs([&](int tab) { chosen.push_back(tab); });
  for (int i = 0; i < 3; ++i) {
    auto* tab = Control::create();
    tab->setContentSize(100, 50);
    tab->setPosition(100 * static_cast<float>(i), 500);
    tabs.add(game.stage.show(tab));
  }
  tabs.show(0);
  game.stage.tap(50, 520);
  game.stage.tap(250, 520);
  game.stage.tap(250, 520);
  EXPECT_EQ(chosen, std::vector<int>{2});
  EXPECT_EQ(tabs.current(), 2);
}

TEST(ScreenKit, ACountdownFollowsTheServersClock) {
  GameStage game;
  auto* label = game.stage.show(CountdownLabel::create(24, [](int64_t left) {
    return left > 0 ? CountdownLabel::clock("SHOP_UPDATE_TIME", left) : "now";
  }));
  int ends = 0;
  label->setOnEnd([&] { ++ends; });
  label->setEnd(ServerClock::instance().seconds() + 3725);
  EXPECT_EQ(label->text(), str("SHOP_UPDATE_TIME", 1, 2, 5));
  label->setEnd(ServerClock::instance().seconds() + 2);
  game.stage.run(4);
  EXPECT_EQ(label->text(), "now");
  EXPECT_EQ(ends, 1);
}

}  // namespace
}  // namespace kelvara
