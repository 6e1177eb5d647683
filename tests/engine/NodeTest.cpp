#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/Action.h"
#include "engine/Layer.h"
#include "engine/Node.h"
#include "engine/Stage.h"

namespace kelvara {
namespace {

using testing::ElementsAre;
using testing::FloatNear;

MATCHER_P2(IsNear, x, y, "") {
  return testing::ExplainMatchResult(FloatNear(x, 1e-3f), arg.x, result_listener) &&
         testing::ExplainMatchResult(FloatNear(y, 1e-3f), arg.y, result_listener);
}

std::vector<std::string> heard;

/// Records the events of its life in `heard`.
class Witness : public Node {
 public:
  static Witness* create(std::string name) { return make<Witness>(std::move(name)); }
  bool init(std::string name) {
    name_ = std::move(name);
    return true;
  }
  ~Witness() override { heard.push_back("end " + name_); }
  void onEnter() override {
    Node::onEnter();
    heard.push_back("enter " + name_);
    if (entered) entered();
  }
  void onEnterTransitionDidFinish() override {
    Node::onEnterTransitionDidFinish();
    heard.push_back("finish " + name_);
  }
  void onExit() override {
    heard.push_back("exit " + name_ + (parent() ? "" : " without parent"));
    if (left) left();
    Node::onExit();
  }
  bool onTouchBegan(const Touch&) override {
    heard.push_back("touch " + name_);
    return false;
  }
  std::function<void()> entered, left;

 private:
  std::string name_;
};

class NodeTest : public testing::Test {
 protected:
  NodeTest() { heard.clear(); }
  std::vector<std::string> news() { return std::exchange(heard, {}); }
  Stage stage;
};

TEST_F(NodeTest, ChildrenCountFromTheLowerLeftCornerOfTheUnscaledBox) {
  Node* parent = Node::create();
  parent->setContentSize(200, 100);
  parent->setAnchorPoint(0.5f, 1);
  parent->setPosition(320, 480);
  Node* child = Node::create();
  child->setPosition(10, 20);
  parent->addChild(child);
  EXPECT_THAT(child->toWorld(Point{}), IsNear(230, 400));
  parent->setScale(2, 0.5f);
  EXPECT_THAT(child->toWorld(Point{}), IsNear(320 - 200 + 20, 480 - 50 + 10));
  parent->setIgnoresAnchor(true);
  parent->setScale(1);
  EXPECT_THAT(child->toWorld(Point{}), IsNear(330, 500));
  EXPECT_THAT(child->toNode({331, 502}), IsNear(1, 2));
}

TEST_F(NodeTest, TurnsClockwiseAboutItsAnchorAndTiltsOutOfThePlane) {
  Node* node = Node::create();
  node->setContentSize(100, 50);
  node->setAnchorPoint(0.5f, 0.5f);
  node->setPosition(10, 10);
  node->setRotation(90);
  EXPECT_THAT(node->toWorld({100, 25}), IsNear(10, -40));
  const Rect box = node->boundingBox();
  EXPECT_THAT((Point{box.x, box.y}), IsNear(-15, -40));
  EXPECT_THAT((Point{box.width, box.height}), IsNear(50, 100));

  node->setRotation(0);
  node->setTilt(0, 60);
  EXPECT_THAT(node->toWorld({100, 50}), IsNear(35, 35));
  node->setTilt(180, 0);
  EXPECT_THAT(node->toWorld({100, 50}), IsNear(60, -15));
}

TEST_F(NodeTest, ChildrenAreInOrderOfZThenOfAdding) {
  Node* parent = Node::create();
  Node* nodes[4];
  for (Node*& node : nodes) node = Node::create();
  nodes[0]->setZ(1);
  parent->addChild(nodes[0]);
  parent->addChild(nodes[1]);
  parent->addChild(nodes[2], -1);
  parent->addChild(nodes[3]);
  const auto order = [&] {
    std::vector<Node*> order(parent->children().begin(), parent->children().end());
    return order;
  };
  EXPECT_THAT(order(), ElementsAre(nodes[2], nodes[1], nodes[3], nodes[0]));
  nodes[0]->setZ(0);
  nodes[2]->setZ(5);
  EXPECT_THAT(order(), ElementsAre(nodes[0], nodes[1], nodes[3], nodes[2]));
}

TEST_F(NodeTest, EntryGoesDownAndExitRunsWithTheParentStillThere) {
  Node* page = Witness::create("page");
  auto* child = Witness::create("child");
  child->entered = [page] { EXPECT_TRUE(page->isOnStage()) << "the parent is on stage first"; };
  page->addChild(child);
  EXPECT_THAT(news(), ElementsAre());
  stage.show(page);
  EXPECT_THAT(news(), ElementsAre("enter child", "enter page", "finish child", "finish page"));
  page->addChild(Witness::create("late"));
  EXPECT_THAT(news(), ElementsAre("enter late", "finish late"));
  page->removeFromParent();
  page->removeFromParent();
  EXPECT_THAT(news(), ElementsAre("exit page", "exit child", "exit late"));
  EXPECT_EQ(page->parent(), nullptr);
  stage.frame();
  EXPECT_THAT(news(), ElementsAre("end page", "end child", "end late"));
}

TEST_F(NodeTest, EntryCodeMayAddChildrenAndRemoveItsOwnNode) {
  auto* page = Witness::create("page");
  page->entered = [page] { page->addChild(Witness::create("child")); };
  stage.show(page);
  EXPECT_THAT(news(), ElementsAre("enter page", "enter child", "finish child", "finish page"));

  auto* shy = Witness::create("shy");
  shy->entered = [shy] { shy->removeFromParent(); };
  shy->left = [shy] { shy->removeFromParent(); };
  page->addChild(shy);
  EXPECT_THAT(news(), ElementsAre("enter shy", "exit shy"));
}

TEST_F(NodeTest, AChildMayRemoveItsPageAsItEnters) {
  const RetainRef<Node> page = Node::create();
  auto* first = Witness::create("first");
  first->entered = [&] { page->removeFromParent(); };
  page->addChild(first);
  page->addChild(Witness::create("second"));
  stage.show(page.get());
  EXPECT_THAT(news(), ElementsAre("enter first", "exit first"));
}

TEST_F(NodeTest, AChildMayRemoveItselfWhenItsPageLeaves) {
  const RetainRef<Node> page = stage.show(Node::create());
  auto* popup = Witness::create("popup");
  popup->left = [popup] { popup->removeFromParent(); };
  page->addChild(popup);
  page->addChild(Node::create());
  news();
  page->removeFromParent();
  EXPECT_THAT(news(), ElementsAre("exit popup"));
  EXPECT_EQ(page->children().size(), 1u);
}

TEST_F(NodeTest, AChildMayRemoveItsPageAsItLeaves) {
  const RetainRef<Node> page = stage.show(Node::create());
  auto* popup = Witness::create("popup");
  popup->left = [&] { page->removeFromParent(); };
  page->addChild(popup);
  page->addChild(Witness::create("other"));
  news();
  popup->removeFromParent();
  EXPECT_THAT(news(), ElementsAre("exit popup", "exit other"));
  EXPECT_FALSE(popup->isOnStage());
  EXPECT_EQ(page->children().size(), 1u);
}

TEST_F(NodeTest, ScreensLeaveAndEnterAgainWithoutDoubling) {
  const RetainRef<Witness> page = Witness::create("page");
  int ticks = 0;
  page->entered = [&] { page->schedule("tick", [&](float) { ++ticks; }); };
  page->addChild(Node::create());
  page->setTouchEnabled(true);
  for (int i = 0; i < 3; ++i) {
    stage.show(page.get());
    stage.run(0.1f);
    page->removeFromParent(i == 1);
    stage.run(0.1f);
  }
  stage.show(page.get());
  stage.frame();
  ticks = 0;
  for (int i = 0; i < 5; ++i) stage.frame();
  EXPECT_EQ(ticks, 5);
  EXPECT_EQ(page->children().size(), 1u);
  news();
  stage.tap(5, 5);
  EXPECT_THAT(news(), ElementsAre("touch page"));
}

TEST_F(NodeTest, RemovalWithoutCleanUpPausesActionsAndTimers) {
  const RetainRef<Node> page = Node::create();
  Node* child = Node::create();
  page->addChild(child);
  child->runAction(MoveTo::create(1, {60, 0}));
  int ticks = 0;
  child->schedule("tick", [&](float) { ++ticks; }, 0.25f);
  stage.run(0.5f);  // not on stage: nothing moves
  EXPECT_EQ(child->position(), Point{});

  stage.show(page.get());
  stage.run(0.5f);
  page->removeFromParent(false);
  const Point left = child->position();
  EXPECT_NEAR(left.x, 30, 0.1f);
  stage.run(2);
  EXPECT_EQ(child->position(), left);
  EXPECT_EQ(ticks, 2);
  stage.show(page.get());
  stage.run(0.5f);
  EXPECT_EQ(child->position(), (Point{60, 0}));
  EXPECT_EQ(ticks, 4);

  child->runAction(MoveTo::create(1, {0, 0}));
  page->removeFromParent();
  EXPECT_FALSE(child->hasActions());
  stage.show(page.get());
  stage.run(1);
  EXPECT_EQ(child->position(), (Point{60, 0}));
  EXPECT_EQ(ticks, 4);
}

TEST_F(NodeTest, AMovedChildLeavesItsOldParent) {
  Node* from = stage.show(Node::create());
  Node* to = stage.show(Node::create());
  Node* child = Witness::create("child");
  from->addChild(child);
  news();
  to->addChild(child, 3, 7);
  EXPECT_THAT(news(), ElementsAre("exit child", "enter child", "finish child"));
  EXPECT_TRUE(from->children().empty());
  EXPECT_EQ(to->childByTag(7), child);
  to->addChild(nullptr);
  EXPECT_EQ(to->children().size(), 1u);
}

TEST_F(NodeTest, OpacityAndColourCascadeOnlyWhenSwitchedOn) {
  Node* parent = Node::create();
  Node* child = Node::create();
  parent->addChild(child);
  parent->setOpacity(51);
  parent->setColour({255, 0, 51});
  child->setOpacity(100);
  EXPECT_EQ(child->displayedOpacity(), 100);
  EXPECT_EQ(child->displayedColour(), kWhite);
  parent->setCascadeOpacity(true);
  parent->setCascadeColour(true);
  EXPECT_EQ(child->displayedOpacity(), 20);
  EXPECT_EQ(child->displayedColour(), (Colour{255, 0, 51}));
  EXPECT_EQ(child->opacity(), 100);
}

TEST_F(NodeTest, PagesOfAMultiplexLayerAreOnStageOneAtATime) {
  Node* first = Witness::create("first");
  Node* second = Witness::create("second");
  MultiplexLayer* pages = stage.show(MultiplexLayer::create({first}));
  pages->addLayer(second);
  news();
  pages->switchTo(1);
  pages->switchTo(1);
  pages->switchTo(2);
  stage.frame();
  EXPECT_THAT(news(), ElementsAre("exit first", "enter second", "finish second", "exit second",
                                  "enter second", "finish second"));
  EXPECT_FALSE(first->isOnStage());
  EXPECT_EQ(pages->currentPage(), 1);
}

}  // namespace
}  // namespace kelvara
