#include <gtest/gtest.h>

#include <cstdlib>
#include <new>

#include "engine/Action.h"
#include "engine/Button.h"
#include "engine/Director.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "engine/Stage.h"
#include "engine/Textures.h"
#include "engine/sdl/SoftwareCanvas.h"

namespace {
thread_local size_t allocations = 0;
}

[[gnu::noinline]] void* operator new(size_t size) {
  ++allocations;
  if (void* memory = std::malloc(size ? size : 1)) return memory;
  throw std::bad_alloc();
}
[[gnu::noinline]] void* operator new(size_t size, const std::nothrow_t&) noexcept {
  ++allocations;
  return std::malloc(size ? size : 1);
}
[[gnu::noinline]] void operator delete(void* memory) noexcept { std::free(memory); }
[[gnu::noinline]] void operator delete(void* memory, size_t) noexcept { std::free(memory); }

namespace kelvara {
namespace {

TEST(Director, AFrameHasOneOrder) {
  static std::string order;
  struct Witness : Node {
    ~Witness() override { order += "release"; }
    void draw(Canvas&, const Affine&) override { order += "draw "; }
  };
  const auto canvas = makeSoftwareCanvas(64, 96);
  Stage stage;
  stage.director().setCanvas(canvas.get());
  Node* node = stage.show(make<Witness>());
  Node* other = stage.show(make<Witness>());
  node->schedule("timer", [](float) { order += "timer "; });
  node->runAction(RepeatForever::create(Call::create([] { order += "action "; })));
  stage.frame();
  order.clear();
  stage.director().post([&] {
    order += "posted ";
    other->removeFromParent();
  });
  stage.frame();
  EXPECT_EQ(order, "posted action timer draw release");
}

TEST(Director, AFrameWithoutChangesAllocatesNothing) {
  const auto canvas = makeSoftwareCanvas(64, 96);
  Stage stage;
  stage.director().setCanvas(canvas.get());
  const RetainRef<Texture> texture = TextureCache::instance().make(Picture(2, 2));
  for (int i = 0; i < 50; ++i) {
    Node* page = stage.show(ScrollView::create({100, 100}));
    page->addChild(Button::create("Fight", "", 12));
    for (int j = 0; j < 96; ++j) page->addChild(Sprite::create(texture.get()));
  }
  Node* clock = stage.show(Node::create());
  clock->scheduleUpdate();
  clock->runAction(RepeatForever::create(Sequence::create(Delay::create(0.05f), Call::create({}))));
  stage.frame();
  const size_t before = allocations;
  ASSERT_GT(before, 5000u) << "allocations are counted";
  stage.run(0.2f);
  EXPECT_EQ(allocations, before);
}

TEST(Director, ANewSceneComesAtTheEndOfTheFrame) {
  Stage stage;
  Scene* first = Scene::create();
  stage.director().runScene(first);
  EXPECT_TRUE(first->isOnStage());
  const RetainRef<Scene> second = Scene::create();
  std::string order;
  first->scheduleOnce(
      "restart",
      [&](float) {
        stage.director().runScene(second);
        order += first->isOnStage() ? "first " : "";
      },
      0);
  first->schedule("after", [&](float) { order += "goes on"; });
  stage.frame();
  stage.frame();
  EXPECT_EQ(order, "first goes on");
  EXPECT_EQ(stage.director().runningScene(), second.get());
  EXPECT_TRUE(second->isOnStage());
}

TEST(Director, TimeIsScaledAndPausesAreShort) {
  Stage stage;
  Node* node = stage.show(Node::create());
  stage.director().setTimeScale(2);
  node->runAction(MoveBy::create(10, {10, 0}));
  stage.run(1);
  EXPECT_NEAR(node->position().x, 2, 1e-3f);
  stage.director().frame(3600);
  EXPECT_LT(node->position().x, 2.5f);
}

TEST(Director, TheApplicationHearsWhereItIs) {
  struct Heard : Application {
    void onEnterBackground() override { news += 'b'; }
    void onEnterForeground() override { news += 'f'; }
    void onEnd() override { news += 'e'; }
    std::string news;
  } application;
  Stage stage;
  stage.director().setApplication(&application);
  Node* node = stage.show(Node::create());
  node->runAction(MoveBy::create(1, {10, 0}));
  stage.director().enterBackground();
  stage.director().enterBackground();
  stage.run(1);
  EXPECT_EQ(node->position().x, 0);
  stage.director().enterForeground();
  stage.run(1);
  EXPECT_EQ(node->position().x, 10);
  stage.director().enterBackground();
  stage.director().end();
  EXPECT_FALSE(stage.director().hasEnded());
  stage.frame();
  EXPECT_TRUE(stage.director().hasEnded());
  EXPECT_EQ(application.news, "bfbe");
}

TEST(Director, TheBackKeyGoesToItsHandlers) {
  Stage stage;
  int one = 0, two = 0;
  stage.director().addBackHandler(&one, [&] { ++one; });
  stage.director().addBackHandler(&two, [&] {
    ++two;
    stage.director().removeBackHandler(&two);
  });
  stage.back();
  stage.back();
  EXPECT_EQ(one, 2);
  EXPECT_EQ(two, 1);
}

TEST(Director, TheWindowShowsTheDesignAreaWithoutBorders) {
  struct Case {
    Size window;
    Rect visible;
  };
  const Case cases[] = {{{640, 960}, {0, 0, 640, 960}},
                        {{1280, 960}, {0, 240, 640, 480}},
                        {{960, 1920}, {80, 0, 480, 960}}};
  Stage stage;
  for (const Case& c : cases) {
    stage.director().setFrameSize(c.window);
    EXPECT_EQ(stage.director().visibleArea(), c.visible);
  }
  const Size resized{960, 960};
  EXPECT_EQ(stage.director().fit(resized), (Rect{-160, 0, 960, 960}));
  EXPECT_EQ(stage.director().toDesign({480, 720}, resized), (Point{320, 240}));
}

TEST(Director, ScenesShrinkAboutTheirCentreBetweenTheWallpapers) {
  Stage stage;
  Scene* scene = Scene::create();
  stage.director().runScene(scene);
  scene->setScale(0.75f);
  EXPECT_EQ(scene->worldBox(), (Rect{80, 120, 480, 720}));
  Node* walls[] = {Node::create(), Node::create()};
  for (Node* wall : walls) wall->setContentSize(640, 200);
  stage.director().setWallpaper(1, walls[0], true, 0.75f);
  stage.director().setWallpaper(2, walls[1], true, 0.75f);
  EXPECT_EQ(walls[0]->worldBox(), (Rect{80, -30, 480, 150}));
  EXPECT_EQ(walls[1]->worldBox(), (Rect{80, 840, 480, 150}));

  stage.director().setFrameSize({1280, 960});
  walls[0]->setContentSize(80, 960);
  stage.director().setWallpaper(1, walls[0], false, 0.5f);
  EXPECT_EQ(walls[0]->worldBox(), (Rect{0, 240, 160, 480}))
      << "a narrow wallpaper fills its bar too";
}

TEST(Stage, FindsAndTapsWhatIsOnTheScreen) {
  Stage stage;
  Node* page = stage.show(Node::create());
  page->addChild(Label::create("Fight"));
  EXPECT_TRUE(stage.tap("Fight"));
  EXPECT_FALSE(stage.tap("Fig"));
  page->setVisible(false);
  EXPECT_FALSE(stage.shows("Fight"));
  stage.clock().now = 100;
  for (int i = 0; i < 150; ++i) stage.frame();
  EXPECT_EQ(Clock::instance().seconds(), 102);
}

}  // namespace
}  // namespace kelvara
