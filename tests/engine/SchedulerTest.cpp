#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <cstdlib>
#include <new>

#include "engine/Action.h"
#include "engine/Scheduler.h"
#include "engine/Stage.h"

namespace {
size_t allocations = 0;
}

[[gnu::noinline]] void* operator new(size_t size) {
  ++allocations;
  if (void* memory = std::malloc(size ? size : 1)) return memory;
  throw std::bad_alloc();
}
[[gnu::noinline]] void operator delete(void* memory) noexcept { std::free(memory); }
[[gnu::noinline]] void operator delete(void* memory, size_t) noexcept { std::free(memory); }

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

  // Long frames are not caught up with.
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
  node->schedule(
      "name", [&](float) { ++calls; }, 0.5f);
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

TEST_F(SchedulerTest, CallbacksMayRemoveTheirNodeAndOthers) {
  Ticker* others[3];
  for (Ticker*& other : others) {
    other = stage.show(Ticker::create());
    other->scheduleUpdate();
  }
  others[1]->schedule("end", [&](float) {
    others[0]->removeFromParent();
    others[1]->removeFromParent();
    others[2]->removeFromParent();
  });
  others[1]->schedule(&Ticker::tick);
  stage.frame();
  stage.director().frame(Director::kFrameInterval);
  // All three are gone by now; none ran after the removal.
  EXPECT_EQ(stage.director().runningScene()->children().size(), 1u);
}

TEST_F(SchedulerTest, ActionsComeBeforeTimers) {
  std::string order;
  node->schedule("timer", [&](float) { order += 't'; });
  node->runAction(RepeatForever::create(Call::create([&] { order += 'a'; })));
  stage.director().post([&] { order += 'p'; });
  stage.frame();
  stage.director().post([&] { order += 'p'; });
  stage.frame();
  EXPECT_EQ(order, "papat");
}

TEST_F(SchedulerTest, AFrameWithoutChangesAllocatesNothing) {
  for (int i = 0; i < 50; ++i) {
    Node* page = stage.show(Node::create());
    for (int j = 0; j < 99; ++j) page->addChild(Node::create());
  }
  node->scheduleUpdate();
  node->runAction(RepeatForever::create(MoveBy::create(1, {1, 0})));
  stage.run(0.1f);
  const size_t before = allocations;
  EXPECT_GT(before, 5000u);
  for (int i = 0; i < 100; ++i) stage.frame();
  EXPECT_EQ(allocations, before);
}

}  // namespace
}  // namespace kelvara
