#include <gtest/gtest.h>

#include "engine/ProgressTimer.h"

namespace kelvara {
namespace {

TEST(ProgressTimer, GrowsFromItsMidpoint) {
  Sprite* sprite = Sprite::create();
  sprite->setTextureRect({0, 0, 200, 50});
  ProgressTimer* bar = ProgressTimer::create(sprite);
  struct Case {
    Point midpoint, rate;
    float percentage;
    Rect shown;
  };
  const Case cases[] = {
      {{0, 0.5f}, {1, 0}, 25, {0, 0, 50, 50}},      {{1, 0.5f}, {1, 0}, 25, {150, 0, 50, 50}},
      {{0.5f, 0.5f}, {1, 0}, 50, {50, 0, 100, 50}}, {{0, 0}, {0, 1}, 50, {0, 0, 200, 25}},
      {{0, 0.5f}, {1, 0}, -3, {0, 0, 0, 50}},       {{0, 0.5f}, {1, 0}, 130, {0, 0, 200, 50}},
  };
  for (const Case& c : cases) {
    bar->setMidpoint(c.midpoint);
    bar->setChangeRate(c.rate);
    bar->setPercentage(c.percentage);
    EXPECT_EQ(bar->shownPart(), c.shown);
  }
  EXPECT_EQ(bar->percentage(), 100);
  EXPECT_EQ(ProgressTimer::create(nullptr), nullptr);
}

}  // namespace
}  // namespace kelvara
