// A frame of 1,500 visible sprites, 300 of them moving, against bare SDL calls that draw the same
// quads. The aim is at most 1.5 times as long. Both use the software renderer, so the time for
// pixels counts too; with the smallest sprites it hardly hides the engine's own work.

#include <cmath>

#include "bench/Ratio.h"
#include "engine/Action.h"
#include "engine/Director.h"
#include "engine/Scene.h"
#include "engine/Sprite.h"
#include "engine/Textures.h"
#include "engine/sdl/SdlCanvas.h"

namespace kelvara {
namespace {

constexpr int kSprites = 1500, kMoving = 300;
constexpr float kWay = 20;  // in a second

Point placeOf(int sprite) {
  return {static_cast<float>(20 + sprite % 40 * 15), static_cast<float>(20 + sprite / 40 * 24)};
}

Picture square(int size) {
  Picture picture(size, size);
  std::ranges::fill(picture.rgba, 200);
  return picture;
}

std::shared_ptr<SDL_Renderer> softwareRenderer() {
  SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormat(0, 640, 960, 32, SDL_PIXELFORMAT_ARGB8888);
  return {SDL_CreateSoftwareRenderer(surface), [surface](SDL_Renderer* renderer) {
            SDL_DestroyRenderer(renderer);
            SDL_FreeSurface(surface);
          }};
}

class BareSdl {
 public:
  explicit BareSdl(Picture picture) : size_(static_cast<float>(picture.width)) {
    SDL_Surface* surface =
        SDL_CreateRGBSurfaceWithFormatFrom(picture.rgba.data(), picture.width, picture.height, 32,
                                           picture.width * 4, SDL_PIXELFORMAT_RGBA32);
    texture_ = SDL_CreateTextureFromSurface(renderer_.get(), surface);
    SDL_FreeSurface(surface);
  }

  void frame() {
    time_ += Director::kFrameInterval;
    const float way = std::fmod(time_, 1.0f) * kWay;
    SDL_RenderClear(renderer_.get());
    for (int i = 0; i < kSprites; ++i) {
      const Point at = placeOf(i) + Point{i < kMoving ? way : 0, 0};
      const SDL_FRect place{at.x - size_ / 2, 960 - at.y - size_ / 2, size_, size_};
      SDL_RenderCopyF(renderer_.get(), texture_, nullptr, &place);
    }
    SDL_RenderPresent(renderer_.get());
  }

 private:
  std::shared_ptr<SDL_Renderer> renderer_ = softwareRenderer();
  SDL_Texture* texture_;  // destroyed with its renderer
  float size_, time_ = 0;
};

Scene* sprites(const Picture& picture) {
  Scene* scene = Scene::create();
  const RetainRef<Texture> texture = TextureCache::instance().make(picture);
  for (int i = 0; i < kSprites; ++i) {
    Sprite* sprite = Sprite::create(texture.get());
    sprite->setPosition(placeOf(i));
    scene->addChild(sprite);
    if (i < kMoving)
      sprite->runAction(RepeatForever::create(
          Sequence::create(MoveBy::create(1, {kWay, 0}), MoveBy::create(0, {-kWay, 0}))));
  }
  return scene;
}

void Frame(benchmark::State& state) {
  const Picture picture = square(static_cast<int>(state.range(0)));
  BareSdl bare(picture);
  SdlCanvas canvas(softwareRenderer());
  Installed<Director> director;
  director->setCanvas(&canvas);
  director->runScene(sprites(picture));
  compare(state, [&] { director->frame(Director::kFrameInterval); }, [&] { bare.frame(); });
}

/// 5,000 nodes with nothing to do, on a stage that draws nothing.
void IdleFrame(benchmark::State& state) {
  Installed<Director> director;
  director->runScene(Scene::create());
  for (int i = 0; i < 5000; ++i) director->runningScene()->addChild(Node::create());
  for ([[maybe_unused]] auto _ : state) director->frame(Director::kFrameInterval);
}

BENCHMARK(Frame)->ArgName("pixels")->Arg(32)->Arg(8)->Arg(2)->Unit(benchmark::kMicrosecond);
BENCHMARK(IdleFrame);

}  // namespace
}  // namespace kelvara

BENCHMARK_MAIN();
