// Textures, sheets and everything that shows a picture.

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/Animate.h"
#include "engine/EditBox.h"
#include "engine/NineSlice.h"
#include "engine/Particles.h"
#include "engine/ProgressTimer.h"
#include "engine/SceneFile.h"
#include "engine/Skeleton.h"
#include "engine/Sprite.h"
#include "engine/Stage.h"
#include "engine/Textures.h"
#include "tests/engine/Samples.h"

namespace kelvara {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

/// Red, green, blue and white in the four quarters, from the top left.
Picture quarters(int size) {
  constexpr Colour kColours[] = {{255, 0, 0}, {0, 255, 0}, {0, 0, 255}, {255, 255, 255}};
  Picture picture(size, size);
  for (int y = 0; y < size; ++y)
    for (int x = 0; x < size; ++x) {
      const Colour c = kColours[(y >= size / 2 ? 2 : 0) + (x >= size / 2 ? 1 : 0)];
      std::ranges::copy(std::initializer_list<uint8_t>{c.r, c.g, c.b, 255}, picture.at(x, y));
    }
  return picture;
}

constexpr Colour kRed{255, 0, 0}, kGreen{0, 255, 0}, kBlue{0, 0, 255};

class PicturesTest : public testing::Test {
 protected:
  PicturesTest() { samples.write("quarters.png", encodePicture(quarters(40))); }

  Colour at(int x, int y) { return samples.colourAt(stage, x, y); }

  Samples samples;
  Stage stage{Stage::With};
};

TEST_F(PicturesTest, SpritesShowTheirPictureUpright) {
  Sprite* sprite = stage.show(Sprite::create("quarters.png"));
  sprite->setPosition(100, 100);
  EXPECT_EQ(sprite->contentSize(), (Size{40, 40}));
  EXPECT_EQ(at(90, 110), kRed);
  EXPECT_EQ(at(110, 110), kGreen);
  EXPECT_EQ(at(90, 90), kBlue);

  sprite->setFlipX(true);
  EXPECT_EQ(at(90, 110), kGreen);
  sprite->setFlipY(true);
  EXPECT_EQ(at(110, 90), kRed);
}

TEST_F(PicturesTest, AFlippedSpriteStaysInItsBoxWhateverItsAnchor) {
  Sprite* sprite = stage.show(Sprite::create("quarters.png"));
  sprite->setAnchorPoint(0, 1);
  sprite->setPosition(100, 100);
  sprite->setFlipX(true);
  EXPECT_EQ(at(110, 90), kGreen);
  EXPECT_EQ(at(90, 90), kBlack);
}

TEST_F(PicturesTest, ATextureRectangleCountsFromTheTopLeftAndSetsTheSize) {
  Sprite* sprite = stage.show(Sprite::create("quarters.png"));
  sprite->setPosition(100, 100);
  sprite->setTextureRect({20, 0, 20, 20});
  EXPECT_EQ(sprite->contentSize(), (Size{20, 20}));
  EXPECT_EQ(at(92, 108), kGreen);
  sprite->setTextureRect({0, 0, 0, 20});
  EXPECT_EQ(at(100, 100), kBlack);
}

TEST_F(PicturesTest, TintOpacityAndAddedLight) {
  Sprite* below = stage.show(Sprite::create("quarters.png"));
  below->setScale(4);
  Sprite* sprite = stage.show(Sprite::create("quarters.png"));
  below->setPosition(60, 140);
  sprite->setPosition(100, 100);  // on the white quarter, which is darkened
  below->setColour({100, 100, 100});
  sprite->setBlend(Blend::Additive);
  EXPECT_EQ(at(90, 110), (Colour{255, 100, 100}));
  sprite->setOpacity(0);
  EXPECT_EQ(at(90, 110), (Colour{100, 100, 100}));
}

TEST_F(PicturesTest, ANineSliceKeepsItsCorners) {
  NineSlice* slice = stage.show(NineSlice::create("quarters.png", {}, {15, 15, 10, 10}));
  EXPECT_EQ(slice->contentSize(), (Size{40, 40}));
  slice->setAnchorPoint(0, 0);
  slice->setPreferredSize(200, 100);
  EXPECT_EQ(at(14, 99), kRed);
  EXPECT_EQ(at(70, 99), kRed);
  EXPECT_EQ(at(130, 99), kGreen);
  EXPECT_EQ(at(199, 99), kGreen);
  EXPECT_EQ(at(0, 0), kBlue);
}

TEST_F(PicturesTest, ABarShowsThePartOfThePictureThatLiesThere) {
  Sprite* sprite = Sprite::create("quarters.png");
  ProgressTimer* bar = stage.show(ProgressTimer::create(sprite));
  bar->setPosition(100, 100);
  bar->setMidpoint({0, 0});
  bar->setPercentage(50);
  EXPECT_EQ(at(90, 90), kBlue);
  EXPECT_EQ(at(110, 90), kBlack);
  sprite->setFlipX(true);
  sprite->setFlipY(true);
  EXPECT_EQ(at(90, 90), kGreen);
}

TEST_F(PicturesTest, WhatWaitsBesideAShrunkSceneStaysOffTheWallpaper) {
  Sprite* sprite = stage.show(Sprite::create("quarters.png"));
  sprite->setPosition(0, 480);
  stage.director().runningScene()->setScale(0.5f);  // its left edge is at 160
  Sprite* wall = Sprite::create("quarters.png");
  stage.director().setWallpaper(1, wall, false, 0.5f);
  EXPECT_EQ(at(165, 485), kGreen);
  EXPECT_EQ(at(155, 475), kWhite) << "the wallpaper's lower right, not the sprite's lower left";
  EXPECT_FALSE(sprite->isHit({155, 475}));
}

TEST_F(PicturesTest, EveryTextFormIsDrawn) {
  samples.write("sheet.atlas",
                "sheet picture=quarters.png\n"
                "frame red x=0 y=0 width=20 height=20\n"
                "frame green x=20 y=0 width=20 height=20\n");
  samples.write("bones.json",
                "skeleton\narmature hero\n"
                "part body picture=red\n"
                "part arm parent=body picture=green\n"
                "animation reach seconds=0.1\n"
                "key arm time=0.1 x=10 y=40\n");
  samples.write("scene.ccbi",
                "scene\npart all picture=quarters.png\nanimation turn seconds=0.1\n"
                "key all time=0.1 rotation=180\n");
  samples.write("dust.plist", "particles picture=quarters.png rate=60\n");
  Skeleton* skeleton = Skeleton::create(Skeleton::load("bones.json", "sheet.atlas"));
  skeleton->setAnimation(0, "reach", false);
  Armature* armature = Armature::create("bones.json", "sheet.atlas", "hero");
  armature->play("reach");
  stage.show(skeleton)->setPosition(100, 100);
  stage.show(armature)->setPosition(200, 100);
  stage.show(SceneLibrary().read("scene.ccbi"))->setPosition(300, 100);
  stage.show(Particles::create("dust.plist"))->setPosition(400, 100);
  stage.run(0.1f);
  EXPECT_EQ(at(100, 100), kRed);
  EXPECT_EQ(at(100, 130), kGreen);
  EXPECT_EQ(at(200, 130), kGreen);
  EXPECT_EQ(at(310, 90), kRed);
  EXPECT_EQ(at(392, 92), kBlue);
  skeleton->setOpacity(0);
  EXPECT_EQ(at(100, 130), kBlack) << "parts attached to other parts fade as well";
  EXPECT_THAT(samples.log->lines, IsEmpty());
}

TEST_F(PicturesTest, ATextThatIsTooLongStaysInItsEditBox) {
  EditBox* box = stage.show(EditBox::create({60, 30}, nullptr));
  box->setPosition(100, 100);
  box->setText("██████████");
  EXPECT_EQ(at(110, 100), kWhite);
  EXPECT_EQ(at(140, 100), kBlack);
}

TEST_F(PicturesTest, ACutPictureIsRefusedWhetherItsPixelsAreWantedOrNot) {
  const std::string whole = encodePicture(quarters(8));
  EXPECT_EQ(decodePictureSize(whole).value().width, 8);
  for (size_t length = 0; length < whole.size(); ++length) {
    EXPECT_FALSE(decodePicture(whole.substr(0, length))) << length;
    EXPECT_FALSE(decodePictureSize(whole.substr(0, length))) << length;
  }
}

TEST_F(PicturesTest, WhatIsMissingOrBrokenIsSaidOnce) {
  samples.write("broken.png", "\x89PNG\r\n\x1a\n and no more");
  samples.write("cut.png", encodePicture(quarters(40)).substr(0, 60));
  for (const char* file : {"missing.png", "broken.png", "cut.png"}) {
    samples.log->lines.clear();
    EXPECT_EQ(Sprite::create(file), nullptr);
    EXPECT_EQ(Sprite::create(file), nullptr);
    EXPECT_THAT(samples.log->lines, ElementsAre(HasSubstr(file)));
  }
  NineSlice* slice = NineSlice::create("missing.png");
  slice->setPreferredSize(30, 20);
  EXPECT_EQ(stage.show(slice)->contentSize(), (Size{30, 20}));
  stage.frame();
}

TEST_F(PicturesTest, TexturesGoWhenNobodyUsedThemForAWhile) {
  TextureCache& cache = TextureCache::instance();
  Texture* shared = cache.load("quarters.png");
  const RetainRef<Texture> held = cache.load("quarters.png");
  EXPECT_EQ(held, shared);
  samples.write("other.png", encodePicture(quarters(8)));
  cache.load("other.png");
  cache.dropUnused(60);
  EXPECT_EQ(cache.size(), 2u);
  stage.clock().now += 60;
  cache.dropUnused(60);
  EXPECT_EQ(cache.size(), 1u);
  EXPECT_EQ(cache.load("quarters.png"), held);
}

TEST_F(PicturesTest, SheetsGiveFramesByName) {
  samples.write("four.plist",
                "sheet picture=quarters.png\n"
                "frame a.png x=0 y=0 width=20 height=20\n"
                "frame b.png x=20 y=0 width=20 height=20 # the green one\n");
  FrameCache& cache = FrameCache::instance();
  cache.addSheet("four.plist");
  cache.addSheet("four.plist");
  EXPECT_EQ(cache.frame("c.png"), nullptr);
  EXPECT_EQ(Sprite::create(cache.frame("c.png")), nullptr);

  const auto animation = makeRef<Animation>();
  animation->add(cache.frame("a.png"));
  animation->add(cache.frame("b.png"));
  animation->delay = 0.5f;
  Sprite* sprite = stage.show(Sprite::create());
  sprite->setPosition(100, 100);
  sprite->runAction(Animate::create(animation));
  stage.run(0.4f);
  EXPECT_EQ(at(100, 100), kRed);
  stage.run(2);
  EXPECT_EQ(at(100, 100), kGreen);

  cache.dropUnused();
  EXPECT_NE(cache.frame("a.png"), nullptr) << "the animation still holds it";
  cache.purge();
  EXPECT_EQ(cache.frame("a.png"), nullptr);
}

TEST_F(PicturesTest, ABrokenSheetGivesNothingAndOneLine) {
  const struct {
    const char* text;
    const char* complaint;
  } kCases[] = {
      {"frame a.png\n", "does not begin"},
      {"", "does not begin"},
      {"sheet picture=quarters.png\nframe a x=30 y=0 width=20 height=20", "line 2"},
      {"sheet picture=quarters.png\nframe a x=3O y=0", "x=3O"},
      {"sheet picture=quarters.png\nframe a 10 20", "line 2"},
      {"sheet picture=quarters.png\nglyph 5 x=0", "line 2"},
  };
  for (const auto& each : kCases) {
    samples.write("broken.plist", each.text);
    samples.log->lines.clear();
    EXPECT_THAT(loadSheet("broken.plist"), IsEmpty());
    EXPECT_THAT(samples.log->lines,
                ElementsAre(testing::AllOf(HasSubstr("broken.plist"), HasSubstr(each.complaint))));
  }
}

}  // namespace
}  // namespace kelvara
