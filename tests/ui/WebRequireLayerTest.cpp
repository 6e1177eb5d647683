#include <gtest/gtest.h>

#include "engine/Stage.h"
#include "tests/engine/Samples.h"
#include "ui/scene/WebRequireLayer.h"

namespace kelvara {
namespace {

TEST(WebRequireLayer, TakesTouchesAtOnceAndShowsAfterAMoment) {
  Samples files;
  Stage stage;
  int clicks = 0;
  const auto add = [&](GameButton* button, float x) {
    button->setContentSize(100, 100);
    button->setPosition(x, 100);
    button->onClick([&] { ++clicks; });
    stage.show(button);
  };
  add(GameButton::create(), 100);
  add(WebRequireButton::create(), 300);
  const RetainRef<WebRequireLayer> layer = stage.show(WebRequireLayer::create());
  const Node* veil = layer->children()[0];
  const Node* spinner = veil->children()[0];
  stage.tap(100, 100);
  EXPECT_EQ(clicks, 0);
  stage.tap(300, 100);
  EXPECT_EQ(clicks, 1);
  // It starts over on each entry.
  for (int round = 0; round < 2; ++round) {
    layer->removeFromParent();
    stage.show(layer.get());
    stage.run(0.3f);
    EXPECT_EQ(veil->opacity(), 0);
    for (int i = 0; i < 5; ++i) stage.frame();
    EXPECT_EQ(veil->opacity(), 141);  // 5 of 9 frames
    EXPECT_EQ(spinner->opacity(), 141);
    stage.run(0.1f);
    EXPECT_EQ(veil->opacity(), 255);
    const float before = spinner->rotation();
    stage.frame();
    EXPECT_NEAR(spinner->rotation() - before, -500.0f / 60, 0.01f);
  }
  layer->removeFromParent();
  stage.tap(100, 100);
  EXPECT_EQ(clicks, 2);
}

TEST(LoginWebRequireLayer, ShowsItsAnimationAtOnce) {
  Samples files;
  Stage stage;
  const RetainRef<LoginWebRequireLayer> layer = LoginWebRequireLayer::create();
  for (int round = 0; round < 2; ++round) {
    stage.show(layer.get());
    stage.run(0.5f);
    const Node* veil = layer->children()[0];
    ASSERT_EQ(veil->children().size(), 1u);
    EXPECT_EQ(veil->opacity(), 255);
    layer->removeFromParent();
  }
}

}  // namespace
}  // namespace kelvara
