// Skeletons of both kinds, scene files and particles.

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/Particles.h"
#include "engine/SceneFile.h"
#include "engine/Skeleton.h"
#include "engine/Sprite.h"
#include "engine/Stage.h"
#include "tests/engine/Samples.h"

namespace kelvara {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

constexpr const char* kSkeleton = R"(skeleton
armature hero
part body picture=body x=10 y=20
part arm parent=body picture=arm x=4 anchorx=0
animation wave seconds=1 fade=0.5
key arm time=0 rotation=0
key arm time=0.5 rotation=90 x=8
key arm time=1 rotation=0
animation rest seconds=2
armature horse
part body x=1
animation trot seconds=1 loops=2
key body time=0
key body time=1 x=11
)";

class MotionTest : public testing::Test {
 protected:
  MotionTest() {
    Picture picture(20, 10);
    std::ranges::fill(picture.rgba, 255);
    samples.write("texture.png", encodePicture(picture));
    samples.write("texture.xml",
                  "sheet picture=texture.png\n"
                  "frame body x=0 y=0 width=10 height=10\n"
                  "frame arm x=10 y=0 width=10 height=10\n");
    samples.write("skeleton.xml", kSkeleton);
  }
  Armature* show(std::string_view name) {
    auto* node = stage.show(Armature::create("skeleton.xml", "texture.xml", name));
    listen(node);
    return node;
  }
  void listen(FigureNode* node) {
    node->setCompleteListener([this](std::string_view name) { completed.emplace_back(name); });
  }

  Samples samples;
  Stage stage;
  std::vector<std::string> completed;
};

TEST_F(MotionTest, AnArmatureMovesItsPartsAndCompletesOnce) {
  Armature* hero = show("hero");
  Node* arm = hero->part("arm");
  EXPECT_EQ(arm->contentSize(), (Size{10, 10}));
  EXPECT_EQ(arm->parent(), hero->part("body"));
  hero->play("wave", 0);
  stage.run(0.25f);
  EXPECT_NEAR(arm->rotation(), 45, 3);
  EXPECT_NEAR(arm->position().x, 6, 0.2f);
  EXPECT_THAT(completed, IsEmpty());
  stage.run(3);
  EXPECT_EQ(arm->rotation(), 0);
  EXPECT_THAT(completed, ElementsAre("wave"));
  hero->play("rest", 0);
  EXPECT_EQ(arm->position().x, 4) << "parts without keys are at rest";
}

TEST_F(MotionTest, FadeLengthLoopsAndSpeed) {
  Armature* horse = show("horse");
  horse->play("trot");
  stage.run(1.5f);
  EXPECT_NEAR(horse->part("body")->position().x, 6, 0.3f);
  EXPECT_THAT(completed, IsEmpty());
  stage.run(0.6f);
  EXPECT_THAT(completed, ElementsAre("trot"));

  completed.clear();
  horse->setTimeScale(2);
  horse->play("trot", 1, 4, 1);  // fades to the first pose for half a second, then plays for two
  stage.run(0.25f);
  EXPECT_NEAR(horse->part("body")->position().x, 6, 0.3f);
  stage.run(2.1f);
  EXPECT_THAT(completed, IsEmpty());
  stage.run(0.3f);
  EXPECT_THAT(completed, ElementsAre("trot"));

  completed.clear();
  horse->play("trot", 0, 1, 0);
  stage.run(10);
  EXPECT_THAT(completed, IsEmpty()) << "0 loops mean forever";
}

TEST_F(MotionTest, WhatIsMissingOrBrokenIsSaidOnceAndCompletesAsWell) {
  std::string chain = "skeleton\npart 0\n";
  for (int i = 1; i <= 1000; ++i) chain += fmt::format("part {} parent={}\n", i, i - 1);
  samples.write("chain.xml", chain);
  samples.write("orphan.xml", "skeleton\npart arm parent=body\n");
  samples.write("endless.xml", "skeleton\narmature hero\nanimation rest loops=-1\n");
  const struct {
    const char *file, *sheet, *armature, *animation, *complaint;
  } kCases[] = {
      {"missing.xml", "texture.xml", "hero", "rest", "missing.xml"},
      {"orphan.xml", "texture.xml", "hero", "rest", "orphan.xml, line 2"},
      {"endless.xml", "texture.xml", "hero", "rest", "loops=-1"},
      {"chain.xml", "texture.xml", "hero", "rest", "too many parts"},
      {"skeleton.xml", "missing.xml", "hero", "rest", "missing.xml"},
      {"skeleton.xml", "texture.xml", "nobody", "rest", "no armature nobody"},
      {"skeleton.xml", "texture.xml", "hero", "dance", "no animation dance"},
  };
  for (const auto& each : kCases) {
    Armature::purge();
    Armature* node = stage.show(Armature::create(each.file, each.sheet, each.armature));
    listen(node);
    node->play(each.animation);
    EXPECT_THAT(completed, IsEmpty()) << "the listener is never called within `play`";
    stage.run(2);
    EXPECT_THAT(std::exchange(completed, {}), ElementsAre(each.animation)) << each.complaint;
    EXPECT_THAT(std::exchange(samples.log->lines, {}), ElementsAre(HasSubstr(each.complaint)));
  }
}

TEST_F(MotionTest, AFileCutAnywhereIsReadOrRefused) {
  const std::string_view whole = kSkeleton;
  for (size_t length = 0; length < whole.size(); ++length) {
    samples.write("cut.xml", whole.substr(0, length));
    const auto figures = loadFigures("cut.xml", "skeleton");
    EXPECT_EQ(figures.empty(), !samples.log->lines.empty()) << length;
    Skeleton* node =
        stage.show(Skeleton::create(figures.empty() ? nullptr : figures.front().get()));
    node->setAnimation(0, "wave", false);
    stage.run(0.05f);
    node->removeFromParent();
    samples.log->lines.clear();
  }
}

TEST_F(MotionTest, NothingIsHeardOfANodeThatLeft) {
  Armature* hero = show("hero");
  hero->play("rest");
  stage.run(1);
  hero->removeFromParent();
  stage.run(3);
  EXPECT_THAT(completed, IsEmpty());
}

TEST_F(MotionTest, TheListenerMayPlayAgainOrRemoveTheNode) {
  Armature* hero = show("hero");
  int turns = 0;
  hero->setCompleteListener([&](std::string_view) {
    if (++turns < 3)
      hero->play("wave", 0);
    else
      hero->removeFromParent();
  });
  hero->play("wave", 0);
  stage.run(5);
  EXPECT_EQ(turns, 3);
}

TEST_F(MotionTest, SkeletonsShareTheirData) {
  const auto data = Skeleton::load("skeleton.xml", "texture.xml", 0.5f);
  Skeleton* one = stage.show(Skeleton::create(data));
  Skeleton* other = stage.show(Skeleton::create(data));
  EXPECT_EQ(one->part("body")->scale(), 0.5f);
  EXPECT_EQ(one->part("body")->position(), (Point{5, 10}));
  EXPECT_EQ(one->part("arm")->position(), (Point{4, 0})) << "the parent's scale already applies";
  one->setAnimation(0, "wave", true);
  listen(one);
  stage.run(2.25f);
  EXPECT_NEAR(one->part("arm")->rotation(), 45, 5);
  EXPECT_EQ(other->part("arm")->rotation(), 0);
  one->clearTracks();
  const float frozen = one->part("arm")->rotation();
  stage.run(0.4f);
  EXPECT_EQ(one->part("arm")->rotation(), frozen);
  EXPECT_THAT(completed, IsEmpty());

  one->setAnimation(0, "wave", false);
  one->setAnimation(1, "unknown", false);
  stage.run(2);
  EXPECT_THAT(completed, ElementsAre("unknown", "wave"));
}

/// A node class of the game, whose content follows its opacity.
class Stamp : public Sprite {
 public:
  static Stamp* create() { return make<Stamp>(); }
  bool init() override {
    content = Sprite::create();
    addChild(content);
    return true;
  }
  void setOpacity(uint8_t opacity) override { content->setOpacity(opacity); }
  Sprite* content = nullptr;
};

TEST_F(MotionTest, ASceneFileIsBuiltOfTheGamesOwnNodes) {
  samples.write("stamp.ccbi",
                "scene\n"
                "part back picture=texture.png x=5\n"
                "part stamp class=tag_stp parent=back picture=texture.png\n"
                "animation in seconds=1\n"
                "key stamp time=0 opacity=0\n"
                "key stamp time=1 opacity=200\n"
                "animation out seconds=1\n"
                "key stamp time=0 opacity=100\n");
  SceneLibrary library;
  library.bind("tag_stp", [] { return Stamp::create(); });
  const RetainRef<SceneFile> scene = library.read("stamp.ccbi");
  auto* stamp = dynamic_cast<Stamp*>(scene->part("stamp"));
  ASSERT_NE(stamp, nullptr);
  EXPECT_EQ(stamp->contentSize(), (Size{20, 10}));
  EXPECT_EQ(stamp->content->opacity(), 0);
  listen(scene);
  stage.run(2);
  EXPECT_THAT(completed, IsEmpty()) << "the animation runs only on stage";
  stage.show(scene.get());
  stage.run(1.1f);
  EXPECT_EQ(stamp->content->opacity(), 200);
  EXPECT_THAT(completed, ElementsAre("in"));
  scene->play({}, 1);
  stage.run(0.5f);
  EXPECT_NEAR(stamp->content->opacity(), 100, 5) << "half way back to the start";
  scene->play("out");
  EXPECT_EQ(stamp->content->opacity(), 100);

  stamp->removeFromParent();
  stage.run(1.1f);
  EXPECT_THAT(completed, ElementsAre("in", "out"))
      << "the animation continues without the removed part";

  SceneFile* plain = SceneLibrary().read("stamp.ccbi");
  EXPECT_NE(plain->part("stamp"), nullptr) << "a part is built even if its class isn't bound";
}

TEST_F(MotionTest, AMissingSceneFileCompletesToo) {
  SceneFile* scene = stage.show(SceneLibrary().read("missing.ccbi"));
  listen(scene);
  stage.run(0.1f);
  EXPECT_EQ(completed.size(), 1u);
  EXPECT_THAT(samples.log->lines, ElementsAre(HasSubstr("missing.ccbi")));
}

TEST_F(MotionTest, ParticlesAreBornAndFade) {
  samples.write("smoke.plist",
                "particles picture=texture.png rate=10 seconds=2 most=8\n"
                "life value=1.5\n"
                "speed value=50 spread=10\n"
                "first size=20\n"
                "last size=5 opacity=0\n");
  Particles* smoke = stage.show(Particles::create("smoke.plist"));
  stage.run(0.52f);
  EXPECT_EQ(smoke->count(), 5u);
  stage.run(1);
  EXPECT_EQ(smoke->count(), 8u);
  EXPECT_FALSE(smoke->isFinished());
  stage.run(2.5f);
  EXPECT_TRUE(smoke->isFinished());

  samples.write("broken.plist", "particles rate=many\n");
  Particles* none = stage.show(Particles::create("broken.plist"));
  stage.run(1);
  EXPECT_TRUE(none->isFinished());
  EXPECT_THAT(samples.log->lines, ElementsAre(HasSubstr("rate=many")));
}

}  // namespace
}  // namespace kelvara
