#include <gtest/gtest.h>

#include "engine/Button.h"
#include "engine/ScrollView.h"
#include "engine/Stage.h"

namespace kelvara {
namespace {

class ScrollViewTest : public testing::Test {
 protected:
  ScrollView* show(float contentHeight) {
    ScrollView* view = stage.show(ScrollView::create({200, 300}));
    view->setDirection(ScrollView::Vertical);
    view->setContentSize(200, contentHeight);
    return view;
  }
  Stage stage;
};

TEST_F(ScrollViewTest, AnOffsetIsKeptWhenItBouncesAndLimitedWhenNot) {
  struct Case {
    float content, set, kept;
  };
  const Case cases[] = {{1000, -200, -200}, {1000, 50, 0}, {1000, -900, -700}, {100, 0, 200}};
  for (const Case& c : cases) {
    ScrollView* view = show(c.content);
    view->setContentOffset({0, c.set});
    EXPECT_EQ(view->contentOffset().y, c.set);
    view->setBounces(false);
    view->setContentOffset({0, c.set});
    EXPECT_EQ(view->contentOffset().y, c.kept);
  }
}

TEST_F(ScrollViewTest, ANewContentSizeMovesNothing) {
  ScrollView* view = show(1000);
  view->setContentOffset({0, -700});
  Node* child = Node::create();
  view->addChild(child);
  view->setContentSize(200, 5000);
  EXPECT_EQ(view->contentOffset().y, -700);
  EXPECT_EQ(child->parent(), view->container());
  view->removeAllChildren();
  EXPECT_EQ(child->parent(), nullptr);
  EXPECT_EQ(view->container()->parent(), view);
  EXPECT_EQ(view->worldBox(), (Rect{0, 0, 200, 300}));
}

TEST_F(ScrollViewTest, EveryMoveGoesThroughSetContentOffset) {
  struct Listening : ScrollView {
    static Listening* create() { return make<Listening>(Size{200, 300}); }
    void setContentOffset(Point offset, bool animated) override {
      ScrollView::setContentOffset(offset, animated);
      if (!animated) last = contentOffset();
    }
    Point last;
  };
  auto* view = stage.show(Listening::create());
  view->setContentSize(200, 3000);
  const auto moved = [&] {
    EXPECT_EQ(view->last, view->contentOffset());
    return std::exchange(view->last, {}).y;
  };
  view->setContentOffset({0, -1000}, true);
  stage.run(0.2f);
  EXPECT_EQ(moved(), -1000);
  stage.drag({100, 200}, {100, 100});
  EXPECT_NEAR(moved(), -1100, 0.01f);

  // A flick slides on and comes to rest.
  TouchDispatcher& touches = stage.director().touches();
  touches.began({100, 50});
  for (float y = 60; y <= 150; y += 10) {
    touches.moved({100, y});
    stage.frame();
  }
  touches.ended({100, 150});
  EXPECT_NEAR(moved(), -1000, 0.01f);
  stage.run(2);
  const float rest = moved();
  EXPECT_GT(rest, -900);
  EXPECT_LT(rest, -750);
  stage.run(1);
  EXPECT_EQ(view->contentOffset().y, rest);
}

/// Displays and their touch screens have rates of their own.
TEST_F(ScrollViewTest, AFlickSlidesOnAtAnyRateOfFramesAndSamples) {
  for (const int frames : {30, 60, 120, 144}) {
    for (const int samples : {60, 120, 240}) {
      ScrollView* view = show(5000);
      view->setContentOffset({0, -2000});
      TouchDispatcher& touches = stage.director().touches();
      touches.began({100, 50});
      // A tenth of a second upwards, at 1,000 points a second.
      for (int at = 1, sample = 0; at <= frames / 10; ++at) {
        for (; sample * frames < at * samples; ++sample)
          touches.moved({100, 50 + 1000 * static_cast<float>(sample + 1) / samples});
        stage.director().frame(1.0f / static_cast<float>(frames));
      }
      touches.ended({100, 150});
      stage.run(3);
      const float way = view->contentOffset().y + 1900;
      EXPECT_TRUE(way > 250 && way < 450) << frames << " " << samples << " " << way;
      view->removeFromParent();
    }
  }
}

TEST_F(ScrollViewTest, ATouchThatStopsASlideIsForNothingElse) {
  ScrollView* view = show(3000);
  TouchDispatcher& touches = stage.director().touches();
  touches.began({100, 250});
  for (float y = 230; y > 100; y -= 20) {
    touches.moved({100, y});
    stage.frame();
  }
  touches.ended({100, 110});

  // One button in the list, which gets touches before the list does, and one behind the list.
  int clicks = 0;
  for (const int priority : {-1, 1}) {
    Button* button = Button::create();
    button->setContentSize(200, 3000);
    button->setAnchorPoint(0, 0);
    button->setTouchPriority(priority);
    button->onClick([&] { ++clicks; });
    (priority < 0 ? view->container() : stage.director().runningScene())->addChild(button, -1);
  }
  stage.run(0.1f);
  const float y = view->contentOffset().y;
  stage.tap(100, 100);
  EXPECT_EQ(clicks, 0);
  stage.run(1);
  EXPECT_NEAR(view->contentOffset().y, y, 20) << "the touch stops the slide";
  stage.tap(100, 100);
  EXPECT_EQ(clicks, 1);
}

TEST_F(ScrollViewTest, ADragOverTheEdgeComesBack) {
  ScrollView* view = show(1000);
  view->scrollTo(0);
  stage.director().touches().began({100, 250});
  stage.director().touches().moved({150, 100});
  EXPECT_EQ(view->contentOffset(), (Point{0, -850}));
  stage.director().touches().ended({150, 100});
  stage.run(0.2f);
  EXPECT_EQ(view->contentOffset(), (Point{0, -700}));

  view->setBounces(false);
  stage.drag({100, 250}, {100, 100});
  EXPECT_EQ(view->contentOffset().y, -700);
  view->setTouchEnabled(false);
  stage.drag({100, 100}, {100, 250});
  EXPECT_EQ(view->contentOffset().y, -700);
}

}  // namespace
}  // namespace kelvara
