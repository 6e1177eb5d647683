#include <gtest/gtest.h>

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

TEST_F(ScrollViewTest, ADragOverTheEdgeComesBack) {
  ScrollView* view = show(1000);
  view->scrollToTop();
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
