#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/Button.h"
#include "engine/Layer.h"
#include "engine/Stage.h"

namespace kelvara {
namespace {

using testing::ElementsAre;

class ButtonTest : public testing::Test {
 protected:
  Button* show(Point at, Size size = {100, 50}) {
    Button* button = stage.show(Button::create());
    button->setContentSize(size);
    button->setPosition(at);
    return button;
  }
  Stage stage;
};

TEST_F(ButtonTest, TellsTheWholeStoryOfATouch) {
  Button* button = show({100, 100});
  std::vector<int> events;
  button->addHandler(~0, [&](Control*, int event) { events.push_back(event); });
  TouchDispatcher& touches = stage.director().touches();
  touches.began({100, 100});
  EXPECT_EQ(button->state(), Control::Highlighted);
  for (const Point at : {Point{110, 100}, Point{300, 100}, Point{310, 100}, Point{100, 100}}) {
    touches.moved(at);
  }
  touches.ended({100, 100});
  touches.began({100, 100});
  touches.ended({300, 100});
  touches.began({100, 100});
  touches.cancelled();
  touches.began({300, 300});
  touches.ended({100, 100});
  EXPECT_THAT(events, ElementsAre(1, 2, 16, 4, 8, 32, 1, 64, 1, 128));
  EXPECT_EQ(button->state(), Control::Normal);
}

TEST_F(ButtonTest, ItsEdgesCountWhereTheyLieAtRest) {
  for (const float zoom : {0.9f, 1.1f}) {
    Button* button = show({100, 100});
    button->setAnchorPoint(0, 0.5f);
    button->setZoomScale(zoom);
    int clicks = 0;
    button->onClick([&] { ++clicks; });
    for (const Point at : {Point{101, 76}, Point{199, 124}}) stage.hold(at, 0.1f);
    EXPECT_EQ(clicks, 2) << zoom;
    stage.drag({150, 100}, {202, 100});
    EXPECT_EQ(clicks, 2) << zoom;
    button->removeFromParent();
  }
}

TEST_F(ButtonTest, HandlersRunInOrderAndCanBeRemovedMeanwhile) {
  Button* button = show({100, 100});
  std::string calls;
  const auto call = [&](char name) { return [&calls, name] { calls += name; }; };
  const Control::Handler twice = [&](Control* sender, int event) {
    EXPECT_EQ(sender, button);
    EXPECT_EQ(event, Control::Click);
    calls += 't';
  };
  int second = 0;
  button->onClick([&] {
    calls += '1';
    button->removeHandler(second);
  });
  second = button->onClick(call('2'));
  button->onClick(call('3'));
  button->addHandler(Control::Click | Control::LongPress, twice);
  button->addHandler(Control::Click, twice);
  stage.tap(button);
  EXPECT_EQ(calls, "13tt");
}

TEST_F(ButtonTest, DisabledOnesLetTheTouchTravelOn) {
  Button* below = show({100, 100});
  Button* above = show({100, 100});
  int clicks = 0;
  below->onClick([&] { ++clicks; });
  above->onClick([&] { clicks += 100; });
  above->setEnabled(false);
  stage.tap(100, 100);
  EXPECT_EQ(clicks, 1);
  above->setEnabled(true);
  stage.tap(100, 100);
  EXPECT_EQ(clicks, 101);
}

TEST_F(ButtonTest, APanelOnAMaskKeepsItsTouches) {
  Button* mask = show({320, 480}, {640, 960});
  int closed = 0, clicked = 0;
  mask->onClick([&] { ++closed; });
  Button* panel = Button::create();
  panel->setContentSize(300, 300);
  panel->setPosition(320, 480);
  mask->addChild(panel);
  Button* button = Button::create();
  button->setContentSize(50, 50);
  button->setPosition(150, 150);
  button->onClick([&] { ++clicked; });
  panel->addChild(button);
  stage.tap(200, 400);
  EXPECT_EQ(closed + clicked, 0);
  stage.tap(button);
  EXPECT_EQ(clicked, 1);
  stage.tap(10, 10);
  EXPECT_EQ(closed, 1);
}

TEST_F(ButtonTest, AClickMayRemoveTheWholePage) {
  const RetainRef<Layer> page = Layer::create();
  Button* button = Button::create();
  button->setContentSize(100, 100);
  button->setPosition(100, 100);
  page->addChild(button);
  std::string calls;
  int events = 0;
  button->addHandler(Control::TouchDown, [&](Control*, int) {
    if (calls == "12") page->removeFromParent();
  });
  button->onClick([&] {
    calls += '1';
    page->removeFromParent();
  });
  button->onClick([&] { calls += '2'; });
  stage.show(page.get());
  stage.tap(100, 100);
  EXPECT_EQ(calls, "12");
  // It comes back as if it had never been pressed.
  stage.show(page.get());
  EXPECT_EQ(button->scale(), 1);
  // It is removed at touch down, and sends no later event.
  button->addHandler(~Control::TouchDown, [&](Control*, int event) { events |= event; });
  stage.tap(100, 100);
  EXPECT_EQ(events, 0);
  EXPECT_EQ(button->state(), Control::Normal);
}

TEST_F(ButtonTest, ZoomsWhilePressedUnlessSelected) {
  Button* button = show({100, 100});
  stage.director().touches().began({100, 100});
  stage.run(0.05f);
  EXPECT_EQ(button->scale(), 1.1f);
  stage.director().touches().ended({100, 100});
  stage.run(0.05f);
  EXPECT_EQ(button->scale(), 1);
  button->setSelected(true);
  stage.director().touches().began({100, 100});
  stage.run(0.05f);
  EXPECT_EQ(button->scale(), 1);
}

TEST_F(ButtonTest, TheBackgroundFitsTheTitleOrGivesTheSize) {
  Node* title = Node::create();
  title->setContentSize(80, 20);
  NineSlice* background = NineSlice::create("");
  background->setPreferredSize(156, 58);
  Button* button = Button::create(title, background);
  EXPECT_EQ(button->contentSize(), (Size{96, 36}));
  button->setFitsTitle(false);
  EXPECT_EQ(button->contentSize(), (Size{156, 58}));
  EXPECT_EQ(title->position(), (Point{78, 29}));
  button->setPreferredSize(200, 60);
  EXPECT_EQ(button->contentSize(), (Size{200, 60}));
  button->setBackground(NineSlice::create(""));
  EXPECT_EQ(button->contentSize(), (Size{200, 60}));
}

TEST_F(ButtonTest, StatesWithoutTheirOwnLookShowTheNormalOne) {
  Button* button = Button::create("Fight", "", 24);
  Node* normal = button->title();
  NineSlice* background = NineSlice::create("");
  NineSlice* grey = NineSlice::create("");
  button->setBackground(background);
  button->setBackground(grey, Control::Disabled);
  button->setTitle("Chosen", Control::Selected);
  button->setTitleColour({1, 2, 3}, Control::Disabled);

  button->setSelected(true);
  EXPECT_EQ(button->shownTitle()->text(), "Chosen");
  EXPECT_TRUE(background->isVisible());
  EXPECT_FALSE(grey->isVisible());
  button->setEnabled(false);
  EXPECT_EQ(button->shownTitle(), normal);
  EXPECT_EQ(normal->colour(), (Colour{1, 2, 3}));
  EXPECT_TRUE(grey->isVisible());
  EXPECT_FALSE(background->isVisible());
  button->setSelected(false);
  button->setEnabled(true);
  EXPECT_EQ(normal->colour(), kWhite) << "the title has its own colour again";
}

}  // namespace
}  // namespace kelvara
