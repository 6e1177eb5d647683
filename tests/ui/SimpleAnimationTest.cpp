#include <gtest/gtest.h>

#include "engine/Stage.h"
#include "tests/engine/Samples.h"
#include "ui/kit/SimpleAnimation.h"

namespace kelvara {
namespace {

class SimpleAnimationTest : public testing::Test {
 protected:
  SimpleAnimationTest() {
    files.write("jolt.xml", R"(<A name="jolt" FrameRate="fast" offx="10" PosScale="2">
      <f x="10" y="0" cX="1" cY="1" dr="2.9"/><other/>
      <f x="20" y="10" kX="30" kY="-30" cX="2" cY="1" dr="4"/><f x="10" y="-5" cY="3" dr="1"/></A>)");
    manager.loadData("jolt.xml");
    jolt = manager.getAnimationData("jolt");
  }
  Samples files;
  SimpleAnimationDataManager manager;
  SimpleAnimationData* jolt;
};

TEST_F(SimpleAnimationTest, MovesBetweenItsKeyFrames) {
  ASSERT_TRUE(jolt);
  EXPECT_FLOAT_EQ(jolt->duration(), 0.35f);
  const struct {
    float time;
    Point position, rotation, scale;
  } kCases[] = {
      {0, {0, 0}, {0, 0}, {1, 1}},          {0.05f, {10, -10}, {15, -15}, {1.5f, 1}},
      {0.1f, {20, -20}, {30, -30}, {2, 1}}, {0.2f, {10, -5}, {15, -15}, {1, 2}},
      {0.32f, {0, 10}, {0, 0}, {0, 3}},     {1, {0, 10}, {0, 0}, {0, 3}},
  };
  for (const auto& c : kCases) {
    const auto pose = jolt->getFrameData(c.time);
    const auto expectNear = [&](Point is, Point should) {
      EXPECT_NEAR(is.x, should.x, 1e-4f) << c.time;
      EXPECT_NEAR(is.y, should.y, 1e-4f) << c.time;
    };
    expectNear(pose.position, c.position);
    expectNear(pose.rotation, c.rotation);
    expectNear(pose.scale, c.scale);
  }
}

TEST_F(SimpleAnimationTest, TakesTheSameTimeAtEverySpeed) {
  Stage stage;
  Node* node = stage.show(Node::create());
  auto* animation = SimpleAnimation::create(jolt, 2, true);
  node->runAction(animation);
  manager.clear();
  stage.run(0.2f);
  EXPECT_EQ(node->position(), (Point{0, -10}));
  EXPECT_EQ(animation->calcFrameData().position, (Point{0, 10}))
      << "only the node is mirrored, not the pose";
  EXPECT_TRUE(node->hasActions());
  stage.run(0.15f);
  EXPECT_FALSE(node->hasActions());
}

TEST_F(SimpleAnimationTest, ARateThatIsNoneCountsAsTwenty) {
  for (const std::string rate : {"0", "-5"}) {
    files.write("rate.xml", "<A name='a' FrameRate='" + rate + "'><f dr='10'/></A>");
    const auto data = makeRef<SimpleAnimationData>();
    ASSERT_TRUE(data->load("rate.xml"));
    EXPECT_FLOAT_EQ(data->duration(), 0.5f);
  }
}

TEST_F(SimpleAnimationTest, RefusesWhatHasNoName) {
  files.write("second.xml", R"(<A name="jolt"/>)");
  files.write("nameless.xml", R"(<A><f/></A>)");
  EXPECT_TRUE(manager.loadData("second.xml"));
  EXPECT_EQ(manager.getAnimationData("jolt"), jolt) << "the first one stays";
  EXPECT_FALSE(manager.loadData("nameless.xml"));
  EXPECT_FALSE(manager.loadData("missing.xml"));
  EXPECT_EQ(manager.getAnimationData(""), nullptr);
  EXPECT_EQ(SimpleAnimation::create(nullptr), nullptr);
  EXPECT_TRUE(manager.loadData("Effect/Animation/atk.xml"));
  EXPECT_TRUE(manager.getAnimationData("atkEr"));
}

}  // namespace
}  // namespace kelvara
