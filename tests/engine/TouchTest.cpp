#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/Button.h"
#include "engine/ScrollView.h"
#include "engine/Stage.h"

namespace kelvara {
namespace {

using testing::ElementsAre;

std::vector<std::string> heard;

class Pad : public Node {
 public:
  static Pad* create(std::string name, int priority, bool claims, bool swallows = true) {
    return make<Pad>(std::move(name), priority, claims, swallows);
  }
  bool init(std::string name, int priority, bool claims, bool swallows) {
    name_ = std::move(name);
    claims_ = claims;
    swallows_ = swallows;
    setContentSize(100, 100);
    setTouchPriority(priority);
    setTouchEnabled(true);
    return true;
  }
  void registerWithTouchDispatcher() override {
    Director::instance().touches().add(this, touchPriority(), swallows_);
  }
  bool onTouchBegan(const Touch&) override {
    heard.push_back(name_);
    if (began) began();
    return claims_;
  }
  void onTouchMoved(const Touch& touch) override {
    heard.push_back(name_ + " moved " + std::to_string(static_cast<int>(touch.location.x)) +
                    " from " + std::to_string(static_cast<int>(touch.start.x)));
  }
  void onTouchEnded(const Touch&) override { heard.push_back(name_ + " ended"); }
  void onTouchCancelled(const Touch&) override { heard.push_back(name_ + " cancelled"); }
  std::function<void()> began;

 private:
  std::string name_;
  bool claims_ = false, swallows_ = true;
};

class TouchTest : public testing::Test {
 protected:
  TouchTest() { heard.clear(); }
  std::vector<std::string> news() { return std::exchange(heard, {}); }
  std::vector<std::string> touch() {
    stage.director().touches().began({5, 5});
    stage.director().touches().cancelled();
    return news();
  }
  Stage stage;
};

TEST_F(TouchTest, LowNumbersAreFirstThenWhoeverRegisteredLast) {
  Pad* parent = Pad::create("parent", 0, false);
  parent->addChild(Pad::create("child", 0, false));
  parent->addChild(Pad::create("sibling", 0, false));
  stage.show(parent);
  Pad* high = stage.show(Pad::create("high", 5, false));
  Pad* low = stage.show(Pad::create("low", -5, false));
  EXPECT_THAT(touch(), ElementsAre("low", "sibling", "child", "parent", "high"));
  high->setTouchPriority(-5);
  low->setTouchPriority(0);
  EXPECT_THAT(touch(), ElementsAre("high", "low", "sibling", "child", "parent"));
  // Among equals, whoever registered last is first, not whoever changed the priority last.
  parent->setTouchPriority(-5);
  EXPECT_THAT(touch(), ElementsAre("high", "parent", "low", "sibling", "child"));
}

TEST_F(TouchTest, AClaimThatSwallowsEndsTheSearch) {
  stage.show(Pad::create("below", 2, true));
  stage.show(Pad::create("swallows", 1, true));
  stage.show(Pad::create("shares", 0, true, false));
  stage.show(Pad::create("refuses", -1, false));
  stage.drag({5, 5}, {9, 5}, 0);
  EXPECT_THAT(news(), ElementsAre("refuses", "shares", "swallows", "shares moved 9 from 5",
                                  "swallows moved 9 from 5", "shares ended", "swallows ended"));
}

TEST_F(TouchTest, HiddenBranchesAreAskedNothing) {
  Node* page = stage.show(Node::create());
  Node* panel = Node::create();
  page->addChild(panel);
  panel->addChild(Pad::create("pad", 0, true));
  page->setVisible(false);
  EXPECT_THAT(touch(), ElementsAre());
  page->setVisible(true);
  EXPECT_THAT(touch(), ElementsAre("pad", "pad cancelled"));
}

TEST_F(TouchTest, AnIgnoredBranchHearsNothingUntilItLeaves) {
  Node* page = stage.show(Node::create());
  page->addChild(Pad::create("in it", 0, true, false));
  stage.show(Pad::create("beside it", 1, true));
  stage.director().touches().began({5, 5});
  stage.director().touches().ignore(page);
  stage.director().touches().ended({5, 5});
  EXPECT_THAT(news(), ElementsAre("in it", "beside it", "in it cancelled", "beside it ended"));
  EXPECT_THAT(touch(), ElementsAre("beside it", "beside it cancelled"));
  page->removeFromParent();
  stage.show(page);
  EXPECT_THAT(touch(), ElementsAre("in it", "beside it", "in it cancelled", "beside it cancelled"));
}

TEST_F(TouchTest, ANodeMayAskTwiceAndClaimsOnce) {
  Pad* pad = stage.show(Pad::create("pad", 0, true, false));
  stage.director().touches().add(pad, -10, false);
  stage.show(Pad::create("between", -5, true, false));
  stage.tap(5, 5);
  EXPECT_THAT(news(), ElementsAre("pad", "between", "pad ended", "between ended"));
}

TEST_F(TouchTest, HandlersComeAndGoDuringADispatch) {
  Pad* last = stage.show(Pad::create("last", 2, false));
  Pad* gone = stage.show(Pad::create("gone", 1, false));
  Pad* first = stage.show(Pad::create("first", 0, true, false));
  first->began = [&] {
    gone->removeFromParent();
    stage.show(Pad::create("new", 1, false));
  };
  last->began = [&] { first->removeFromParent(); };
  stage.tap(5, 5);
  EXPECT_THAT(news(), ElementsAre("first", "last"));
}

TEST_F(TouchTest, HitsLieInTheBoxAndInEveryClippingAncestor) {
  ScrollView* outer = stage.show(ScrollView::create({300, 300}));
  ScrollView* inner = ScrollView::create({300, 300});
  inner->setPosition(200, 0);
  outer->addChild(inner);
  Node* node = Node::create();
  node->setContentSize(500, 50);
  inner->addChild(node);
  EXPECT_EQ(node->clipBox(), (Rect{200, 0, 100, 300}));
  EXPECT_TRUE(node->isHit({250, 10}));
  EXPECT_FALSE(node->isHit({350, 10}));
  EXPECT_FALSE(node->isHit({250, 60}));
  stage.director().runningScene()->setScale(0.75f);
  EXPECT_EQ(node->clipBox(), (Rect{230, 120, 75, 225}));
  EXPECT_TRUE(node->isHit({240, 130}));
  EXPECT_FALSE(node->isHit({310, 130}));
  stage.director().runningScene()->setScale(1);
  outer->setClips(false);
  EXPECT_TRUE(node->isHit({350, 10}));
  node->setScale(0);
  EXPECT_FALSE(node->isHit({250, 10}));
}

TEST_F(TouchTest, OtherFingersAreIgnoredUntilTheFirstHasLeft) {
  stage.show(Pad::create("pad", 0, true));
  TouchDispatcher& touches = stage.director().touches();
  touches.began({5, 5}, 3);
  touches.began({90, 5}, 4);
  touches.moved({95, 5}, 4);
  touches.moved({6, 5}, 3);
  touches.ended({95, 5}, 4);
  EXPECT_THAT(news(), ElementsAre("pad", "pad moved 6 from 5"));
  touches.began({90, 5}, 4);
  touches.ended({6, 5}, 3);
  touches.ended({90, 5}, 4);
  EXPECT_THAT(news(), ElementsAre("pad ended"));
  touches.began({90, 5}, 4);
  EXPECT_THAT(news(), ElementsAre("pad"));
}

TEST_F(TouchTest, TheSecondTapOfADoubleTapIsNotForWhatTheFirstHasOpened) {
  Pad* pad = stage.show(Pad::create("pad", 0, true));
  const auto tapAfter = [&](float seconds, Point at) {
    stage.run(seconds);
    news();
    stage.tap(at);
    return !news().empty();
  };
  const auto change = [&] { stage.director().touches().viewChanged(); };
  stage.tap(5, 5);
  EXPECT_TRUE(tapAfter(0.1f, {5, 5})) << "the view hasn't changed";
  change();
  EXPECT_FALSE(tapAfter(0.1f, {50, 5})) << "the second tap may land a little beside the first";
  change();
  EXPECT_TRUE(tapAfter(0, {5, 90})) << "a tap elsewhere is deliberate";
  change();
  EXPECT_TRUE(tapAfter(0.3f, {5, 90}));
  pad->began = change;  // the view changes under the finger, at touch down
  stage.tap(5, 5);
  for (int taps = 0; taps < 3; ++taps) EXPECT_FALSE(tapAfter(0.15f, {5, 5})) << taps;
  EXPECT_TRUE(tapAfter(0.15f, {5, 5})) << "after a while, taps in a quick series get through again";
}

TEST_F(TouchTest, TheWheelMovesTheForemostListUnderThePointer) {
  const auto show = [&](int priority) {
    ScrollView* list = stage.show(ScrollView::create({200, 200}));
    list->setContentSize(200, 1000);
    list->setTouchPriority(priority);
    list->addChild(Pad::create("in it", 0, true));
    return list;
  };
  ScrollView* below = show(0);
  Node* mask = stage.show(Pad::create("mask", -1, true));
  TouchDispatcher& touches = stage.director().touches();
  touches.wheel({50, 50}, -60);
  EXPECT_EQ(below->contentOffset().y, 0) << "the mask lies above it";
  touches.wheel({150, 50}, 60);
  EXPECT_EQ(below->contentOffset().y, -60);
  mask->removeFromParent();
  ScrollView* above = show(-2);
  above->setDirection(ScrollView::Horizontal);
  above->setContentSize(230, 200);
  touches.wheel({50, 50}, -60);
  EXPECT_EQ(above->contentOffset(), (Point{-30, 0}));
  EXPECT_EQ(below->contentOffset().y, -60);
}

TEST_F(TouchTest, ListsAndTheirButtonsBothGetTheTouch) {
  ScrollView* list = stage.show(ScrollView::create({200, 200}));
  list->setContentSize(200, 1000);
  Button* button = Button::create();
  button->setContentSize(100, 100);
  button->setPosition(60, 60);
  int events = 0;
  button->addHandler(~0, [&](Control*, int event) { events |= event; });
  list->addChild(button);
  stage.drag({60, 60}, {60, 40});
  EXPECT_NEAR(list->contentOffset().y, -20, 1e-3f);
  EXPECT_TRUE(events & Control::Click);
  events = 0;
  stage.tap(60, 250);
  EXPECT_EQ(events, 0);
}

}  // namespace
}  // namespace kelvara
