#include <gtest/gtest.h>

#include "engine/Stage.h"
#include "tests/engine/Samples.h"
#include "ui/kit/CLabelNumber.h"
#include "ui/kit/Looks.h"

namespace kelvara {
namespace {

constexpr const char* kFont = "fonts/number.fnt";

class CLabelNumberTest : public testing::Test {
 protected:
  Samples files;
  Stage stage;
};

TEST_F(CLabelNumberTest, RollsToItsValueInSixtyFrames) {
  CLabelNumber* label = stage.show(CLabelNumber::create(kFont));
  EXPECT_EQ(label->text(), "0");
  EXPECT_EQ(label->setNumber(12, true, false), 12);
  EXPECT_EQ(label->text(), "12");
  EXPECT_EQ(label->setNumber(12, false, false), 0);
  EXPECT_EQ(label->setNumber(42, false, false), 30);
  stage.run(0.5f);
  EXPECT_EQ(label->text(), "27");
  stage.run(0.5f);
  EXPECT_EQ(label->text(), "42");
  EXPECT_EQ(label->setNumber(-5, true, false), -42);
  EXPECT_EQ(label->text(), "0");
  label->setNumber(60, false, false);
  for (int i = 0; i < 30; ++i) {
    EXPECT_NE(label->text(), "60");
    stage.director().frame(0.05f);
  }
  stage.director().frame(0.05f);
  EXPECT_EQ(label->text(), "60") << "a slow frame is treated as two";
}

TEST_F(CLabelNumberTest, ShowsTheDifferenceMeanwhile) {
  Node* holder = stage.show(Node::create());
  CLabelNumber* label = CLabelNumberAttack::create(kFont);
  holder->addChild(label);
  label->useChangeEffect(holder, {100, 100});
  const Node* change = holder->children().back();
  label->setNumber(10, false, true);
  stage.run(1);
  EXPECT_EQ(change->text(), "") << "the first value isn't a change";
  label->setNumber(7, false, false);
  EXPECT_EQ(change->text(), "-3");
  EXPECT_EQ(change->position(), (Point{145, 100}));
  stage.run(0.5f);
  EXPECT_TRUE(change->isVisible());
  EXPECT_FLOAT_EQ(change->position().y, 112.5f);
  stage.run(0.5f);
  EXPECT_FALSE(change->isVisible());
  label->setNumber(20, false, false);
  stage.run(0.5f);
  label->clearEffect();
  EXPECT_FALSE(change->isVisible());
  stage.run(1);
  EXPECT_EQ(label->text(), "13");
  label->setNumber(20, true, false);
  EXPECT_EQ(label->text(), "20");
}

TEST_F(CLabelNumberTest, AChangeOfLifeRisesAndFades) {
  Node* holder = stage.show(Node::create());
  CLabelNumber* label = stage.show(CLabelNumberHP::create(kFont));
  label->useChangeEffect(stage.show(Node::create()), {});
  label->useChangeEffect(holder, {100, 100});
  ASSERT_EQ(holder->children().size(), 1u) << "only the last parent shows the change";
  const Node* change = holder->children().back();
  label->setNumber(10, true, true);
  label->setNumber(15, false, false);
  stage.run(0.1f);
  EXPECT_EQ(change->text(), "5");
  EXPECT_EQ(change->colour(), (Colour{0, 255, 0}));
  EXPECT_NEAR(change->scale(), 1.5f, 0.001f);
  stage.run(0.9f);
  EXPECT_EQ(change->position(), (Point{145, 150}));
  EXPECT_EQ(change->opacity(), 0);
}

TEST_F(CLabelNumberTest, ColoursCompareWithTheBase) {
  const auto colour = [](CLabelNumber* label, int base, int value) {
    label->setNumber(base, true, true);
    label->setNumber(value, true, false);
    return label->colour();
  };
  const struct {
    int value;
    Colour life, attack;
  } kCases[] = {{25, kRed, kRed},   {26, kYellow, kRed},   {50, kYellow, kRed},
                {51, kWhite, kRed}, {100, kWhite, kWhite}, {101, kSky, kSky}};
  for (const auto& c : kCases) {
    EXPECT_EQ(colour(CLabelNumberHP::create(kFont), 100, c.value), c.life) << c.value;
    EXPECT_EQ(colour(CLabelNumberAttack::create(kFont), 100, c.value), c.attack) << c.value;
  }
  EXPECT_EQ(colour(CLabelNumberHP::create(kFont), 0, 1), kWhite);
}

}  // namespace
}  // namespace kelvara
