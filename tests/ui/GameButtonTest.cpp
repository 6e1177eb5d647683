// Buttons and icons: what a touch on them means.

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/ScrollView.h"
#include "engine/Stage.h"
#include "tests/engine/Samples.h"
#include "tests/game/SoundLog.h"
#include "ui/kit/GameButton.h"
#include "ui/kit/Looks.h"
#include "ui/kit/TouchIcon.h"

namespace kelvara {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class PressTest : public testing::Test {
 protected:
  template <class T>
  T* show(T* control, Node* parent = nullptr) {
    control->setContentSize(100, 100);
    control->setPosition(100, 100);
    control->addHandler(~0, [this](Control*, int event) { events.push_back(event); });
    parent ? parent->addChild(control) : void(stage.show(control));
    return control;
  }
  /// Touches the places one after the other and lets go at the last.
  std::vector<int> touch(std::initializer_list<Point> way) {
    TouchDispatcher& touches = stage.director().touches();
    touches.began(*way.begin());
    for (const Point at : way) touches.moved(at);
    touches.ended(way.end()[-1]);
    return std::exchange(events, {});
  }

  Samples files;
  Stage stage;
  Installed<Sound, SoundLog> sound;
  std::vector<int> events;
};

TEST_F(PressTest, AButtonInAListIsNotPressedByADrag) {
  GameButton* button = show(GameButton::create());
  const std::initializer_list<Point> there = {{100, 100}, {111, 100}, {100, 100}};
  const std::initializer_list<Point> near = {{100, 100}, {106, 108}, {100, 100}};
  EXPECT_THAT(touch(there), ElementsAre(1, 2, 2, 32));
  EXPECT_EQ(sound->heard(), "sound/Button.mp3");
  button->setEnableTouchMove(true);
  EXPECT_THAT(touch(there), ElementsAre(1, 16, 64));
  EXPECT_EQ(sound->heard(), "");
  button->setSoundType(5);
  EXPECT_THAT(touch(near), ElementsAre(1, 32));
  EXPECT_EQ(sound->heard(), "sound/Button2.mp3");
}

TEST_F(PressTest, ShrinksWhilePressed) {
  GameButton* button = show(GameButton::create());
  stage.director().touches().began({100, 100});
  stage.run(0.05f);
  EXPECT_EQ(button->scale(), 0.9f);
  stage.director().touches().ended({100, 100});
  stage.run(0.05f);
  EXPECT_EQ(button->scale(), 1);
}

TEST_F(PressTest, CountsOnlyWhereItCanBeSeen) {
  ScrollView* list = stage.show(ScrollView::create({640, 100}));
  GameButton* button = show(GameButton::create(), list);
  EXPECT_THAT(touch({{100, 120}}), IsEmpty());
  EXPECT_THAT(touch({{100, 80}}), ElementsAre(1, 32));
  button->setCheckScissor(true, {0, 0, 640, 70});
  EXPECT_THAT(touch({{100, 80}}), IsEmpty());
  EXPECT_THAT(touch({{100, 60}, {100, 80}}), ElementsAre(1, 2, 32));
  button->setCheckScissor(true);
  EXPECT_THAT(touch({{100, 80}}), ElementsAre(1, 32));
}

TEST_F(PressTest, AClickHidesTheFinger) {
  GameButton* button = show(GameButton::create());
  button->showToturialHint();
  button->showToturialHint();
  ASSERT_EQ(button->children().size(), 1u);
  const Node* finger = button->children().back();
  EXPECT_EQ(finger->position(), (Point{50, 100}));
  stage.run(0.4f);
  EXPECT_NEAR(finger->position().y, 120, 1);
  stage.tap(100, 100);
  EXPECT_FALSE(finger->isVisible());
  EXPECT_FALSE(finger->hasActions());
}

TEST_F(PressTest, AnIconTellsTapsFromLongPresses) {
  TouchIcon* icon = show(TouchIcon::create());
  const auto hold = [&](float seconds, Point to = {100, 100}) {
    stage.director().touches().began({100, 100});
    stage.director().touches().moved(to);
    stage.run(seconds);
    stage.director().touches().ended({100, 100});
    return std::exchange(events, {});
  };
  EXPECT_THAT(hold(2), ElementsAre(1, 32));
  icon->enableLongPress(true);
  EXPECT_THAT(hold(0.9f), ElementsAre(1, 32));
  EXPECT_THAT(hold(1), ElementsAre(1, 512));
  EXPECT_THAT(hold(1, {111, 100}), ElementsAre(1, 64));
  EXPECT_THAT(hold(0, {100, 160}), ElementsAre(1, 64));
  icon->enableClicks(false);
  EXPECT_THAT(hold(0), ElementsAre(1));
  EXPECT_THAT(hold(1), ElementsAre(1, 512));

  stage.director().touches().began({100, 100});
  stage.director().touches().cancelled();
  stage.run(2);
  EXPECT_THAT(std::exchange(events, {}), ElementsAre(1, 128));

  // An icon that is removed during a press forgets the press.
  const RetainRef<Node> keep = icon;
  stage.director().touches().began({100, 100});
  icon->removeFromParent(false);
  stage.show(icon);
  stage.run(2);
  EXPECT_THAT(events, ElementsAre(1));
}

TEST_F(PressTest, LooksLikeItsBackground) {
  GameButton* button = GameButton::create("Go", "", 30);
  backgrounds(button, "UI/Common/btn_h58S.png", "UI/Common/btn_h58SG.png");
  EXPECT_EQ(button->contentSize(), (Size{156, 58}));
  EXPECT_EQ(shadow(button->getTitleLabel())->text(), "Go");
  EXPECT_EQ(GameButton::create(NineSlice::create("UI/Common/btn_h58S.png"))->getTitleLabel(),
            nullptr);
}

}  // namespace
}  // namespace kelvara
