#include <gtest/gtest.h>

#include "engine/Action.h"
#include "engine/Animate.h"
#include "engine/Sprite.h"
#include "engine/Stage.h"

namespace kelvara {
namespace {

class ActionTest : public testing::Test {
 protected:
  Stage stage;
  Node* node = stage.show(Node::create());
};

TEST_F(ActionTest, MovesEndExactlyOnTheirTarget) {
  const Point slots[] = {{0.1f, 959.7f}, {123.456f, -7.3f}, {33.3f, 1e-3f}};
  for (const float seconds : {0.0f, 0.07f, 0.3f, 1.0f}) {
    for (const Point slot : slots) {
      node->runAction(MoveTo::create(seconds, slot));
      stage.run(seconds);
      EXPECT_EQ(node->position(), slot);
      EXPECT_FALSE(node->hasActions());
    }
  }
}

TEST_F(ActionTest, PosesChangeEvenly) {
  node->setOpacity(100);
  node->setRotation(350);
  node->runAction(Spawn::create(MoveBy::create(1, {60, 0}), ScaleTo::create(1, 3, 1),
                                RotateTo::create(1, 30), FadeTo::create(1, 200)));
  stage.run(0.5f);
  EXPECT_NEAR(node->position().x, 30, 1e-3f);
  EXPECT_NEAR(node->scaleX(), 2, 1e-3f);
  EXPECT_EQ(node->scaleY(), 1);
  EXPECT_NEAR(node->rotation(), 370, 1e-2f);  // the shorter way
  EXPECT_EQ(node->opacity(), 150);
  stage.run(0.5f);
  EXPECT_EQ(node->rotation(), 30);
  EXPECT_EQ(node->opacity(), 200);
}

TEST_F(ActionTest, FadesStartFromTheirOwnOpacity) {
  node->setOpacity(77);
  node->runAction(FadeOut::create(1));
  stage.frame();
  EXPECT_EQ(node->opacity(), 255);
  stage.run(1);
  EXPECT_EQ(node->opacity(), 0);
  node->setOpacity(77);
  node->runAction(FadeIn::create(1));
  stage.frame();
  EXPECT_EQ(node->opacity(), 0);
  stage.run(1);
  EXPECT_EQ(node->opacity(), 255);
}

TEST_F(ActionTest, MovesOfOneNodeAddUp) {
  node->runAction(MoveBy::create(1, {100, 0}));
  node->runAction(Repeat::create(
      Sequence::create(MoveBy::create(0.1f, {0, 20}), MoveBy::create(0.1f, {0, -20})), 5));
  stage.run(0.1f);
  EXPECT_NEAR(node->position().y, 20, 0.01f);
  stage.run(1);
  EXPECT_NEAR(node->position().x, 100, 0.01f);
  EXPECT_NEAR(node->position().y, 0, 0.01f);
}

TEST_F(ActionTest, SequencesRunInOrderAndKeepTime) {
  std::string calls;
  const auto call = [&](char name) { return Call::create([&calls, name] { calls += name; }); };
  node->runAction(Sequence::create(call('a'), Delay::create(0.05f), Repeat::create(nullptr, 1),
                                   call('b'), Repeat::create(call('c'), 3), Delay::create(0.05f),
                                   call('d')));
  stage.frame();
  EXPECT_EQ(calls, "a");
  stage.run(0.05f);
  EXPECT_EQ(calls, "abccc");
  stage.run(0.05f);
  EXPECT_EQ(calls, "abcccd");

  // A hundred short steps take as long as their sum.
  int rounds = 0;
  node->runAction(RepeatForever::create(
      Sequence::create(Delay::create(0.01f), Call::create([&] { ++rounds; }))));
  stage.run(1);
  EXPECT_NEAR(rounds, 100, 2);
}

TEST_F(ActionTest, StopAndPauseByTagOrAll) {
  node->runAction(MoveBy::create(1, {10, 0}))->setTag(4);
  node->runAction(ScaleTo::create(1, 2));
  node->pauseActions();
  stage.run(1);
  EXPECT_EQ(node->position().x, 0);
  node->resumeActions();
  node->stopAction(4);
  EXPECT_EQ(node->actionByTag(4), nullptr);
  stage.run(1);
  EXPECT_EQ(node->position().x, 0);
  EXPECT_EQ(node->scale(), 2);
}

TEST_F(ActionTest, ACallMayEndEverythingAroundIt) {
  int calls = 0;
  const auto count = [&] { ++calls; };
  node->runAction(Sequence::create(Sequence::create(Call::create([&] {
                                                      ++calls;
                                                      node->removeFromParent();
                                                    }),
                                                    Call::create(count)),
                                   Call::create(count)));
  node->runAction(Call::create(count));
  stage.run(0.1f);
  EXPECT_EQ(calls, 1);
}

TEST_F(ActionTest, AStoredActionCanRunAgainFromItsOwnEnd) {
  int rounds = 0;
  RetainRef<Action> action;
  action = Sequence::create(Delay::create(0.1f), Call::create([&] {
                              if (++rounds < 3) node->runAction(action);
                            }));
  node->runAction(action);
  stage.run(1);
  EXPECT_EQ(rounds, 3);
  EXPECT_FALSE(node->hasActions());
}

TEST_F(ActionTest, ASubclassSetsItsOwnPose) {
  struct Jump : Action {
    bool init() { return Action::init(1); }
    void update(float progress) override {
      seen.push_back(progress);
      target()->setPosition(0, elapsed());
    }
    std::vector<float> seen;
  };
  const RetainRef<Jump> jump = make<Jump>();
  node->runAction(jump);
  stage.run(1);
  EXPECT_EQ(jump->seen.front(), 0);
  EXPECT_EQ(jump->seen.back(), 1);
  EXPECT_EQ(jump->seen.size(), 61u);
  EXPECT_NEAR(node->position().y, 1, 1e-3f);
}

TEST_F(ActionTest, FramesAreShownForEqualTimes) {
  Sprite* sprite = stage.show(Sprite::create());
  const auto animation = makeRef<Animation>();
  animation->delay = 0.1f;
  for (int i = 1; i <= 3; ++i) {
    animation->add(makeRef<SpriteFrame>(nullptr, Rect{0, 0, static_cast<float>(i), 1}));
  }
  sprite->runAction(Animate::create(animation));
  stage.run(0.05f);
  EXPECT_EQ(sprite->contentSize().width, 1);
  stage.run(0.1f);
  EXPECT_EQ(sprite->contentSize().width, 2);
  stage.run(1);
  EXPECT_EQ(sprite->contentSize().width, 3);
  EXPECT_EQ(Animate::create(nullptr), nullptr);
}

}  // namespace
}  // namespace kelvara
