#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/Action.h"
#include "engine/Scheduler.h"
#include "engine/Stage.h"

namespace kelvara {
namespace {

class Ticker : public Node {
 public:
  static Ticker* create() { return make<Ticker>(); }
  void tick(float dt) { ticks.push_back(dt); }
  void update(float) override { ++updates; }
  std::vector<float> ticks;
  int updates = 0;
};

class SchedulerTest : public testing::Test {
 protected:
  Stage stage;
  Ticker* node = stage.show(Ticker::create());
};

TEST_F(SchedulerTest, TimersHearTheTimeSinceTheirLastRun) {
  node->schedule(&Ticker::tick, 0.25f);
  stage.run(0.2f);
  EXPECT_TRUE(node->ticks.empty());
  stage.run(0.85f);
  ASSERT_EQ(node->ticks.size(), 4u);
  EXPECT_NEAR(node->ticks[3], 0.25f, 1e-3f);

  // The ticks that a long frame has missed are not made up for.
  stage.director().frame(0.1f);
  node->schedule(&Ticker::tick, 0.01f);
  stage.frame();
  node->ticks.clear();
  stage.director().frame(0.1f);
  ASSERT_EQ(node->ticks.size(), 1u);
  EXPECT_NEAR(node->ticks[0], 0.1f, 1e-3f);
}

TEST_F(SchedulerTest, TheFirstRunCanHaveItsOwnDelay) {
  node->schedule(&Ticker::tick, 0.1f, 0.5f);
  stage.run(0.45f);
  EXPECT_EQ(node->ticks.size(), 0u);
  stage.run(0.1f);
  EXPECT_EQ(node->ticks.size(), 1u);
  stage.run(0.1f);
  EXPECT_EQ(node->ticks.size(), 2u);
}

TEST_F(SchedulerTest, OneEntryForEachCallback) {
  node->schedule(&Ticker::tick, 0.1f);
  node->schedule(&Ticker::tick, 0.5f);
  node->scheduleUpdate();
  node->scheduleUpdate();
  int calls = 0;
  node->schedule("name", [&](float) { calls += 100; });
  node->schedule("name", [&](float) { ++calls; }, 0.5f);
  stage.run(1);
  EXPECT_EQ(node->ticks.size(), 2u);
  EXPECT_EQ(node->updates, 60);
  EXPECT_EQ(calls, 2);
  node->unschedule(&Ticker::tick);
  node->unscheduleUpdate();
  EXPECT_TRUE(node->isScheduled("name"));
  node->unschedule("name");
  stage.run(1);
  EXPECT_EQ(node->ticks.size() + node->updates + calls, 64u);
}

TEST_F(SchedulerTest, ATimerThatRunsOnceMayAskForItselfAgain) {
  int calls = 0;
  std::function<void(float)> call = [&](float) {
    EXPECT_FALSE(node->isScheduled("once"));
    if (++calls < 3) node->scheduleOnce("once", call, 0.1f);
  };
  node->scheduleOnce("once", call, 0.1f);
  stage.run(2);
  EXPECT_EQ(calls, 3);
}

TEST_F(SchedulerTest, ATimerOfEveryFrameGoesOnWhenAskedForAgain) {
  node->scheduleUpdate();
  stage.frame();
  for (int i = 0; i < 5; ++i) {
    node->scheduleUpdate();
    stage.frame();
  }
  EXPECT_EQ(node->updates, 5);
}

TEST_F(SchedulerTest, CallbacksMayRemoveTheirNodeAndOthers) {
  std::string calls;
  std::vector<Node*> nodes;
  for (const char name : {'a', 'b', 'c', 'd'}) {
    nodes.push_back(stage.show(Node::create()));
    nodes.back()->schedule("first", [&, name](float) {
      calls += name;
      if (name == 'b')
        for (const int gone : {0, 1, 2}) nodes[gone]->removeFromParent();
    });
    nodes.back()->schedule("second", [&](float) { calls += '.'; });
  }
  for (int i = 0; i < 3; ++i) stage.frame();
  EXPECT_EQ(calls, "a.bd.d.");
}

TEST_F(SchedulerTest, ATimerMayRemoveANodeThatStillMoves) {
  node->runAction(MoveBy::create(1, {10, 0}));
  node->schedule("end", [&](float) { node->removeFromParent(); });
  stage.run(0.1f);
  EXPECT_TRUE(stage.director().runningScene()->children().empty());
}

}  // namespace
}  // namespace kelvara
