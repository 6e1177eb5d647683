// A frame of 1,500 visible sprites, 300 of them moving, against bare SDL calls that draw the same
// quads. The aim is at most 1.5 times as long.

#include <benchmark/benchmark.h>

#include <cmath>

#include "engine/Action.h"
#include "engine/Director.h"
#include "engine/Scene.h"
#include "engine/Sprite.h"
#include "engine/Textures.h"
#include "engine/sdl/SdlCanvas.h"

namespace kelvara {
namespace {

constexpr int kSprites = 1500, kMoving = 300, kSize = 32;

Point placeOf(int sprite) {
  return {static_cast<float>(20 + sprite % 40 * 15), static_cast<float>(20 + sprite / 40 * 24)};
}

Picture picture() {
  Picture picture(kSize, kSize);
  std::fill(picture.rgba.begin(), picture.rgba.end(), static_cast<uint8_t>(200));
  return picture;
}

/// A software renderer, so that both sides pay for their pixels on the same processor.
struct Screen {
  SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormat(0, 640, 960, 32, SDL_PIXELFORMAT_ARGB8888);
  std::shared_ptr<SDL_Renderer> renderer{SDL_CreateSoftwareRenderer(surface), SDL_DestroyRenderer};
};

void BareSdl(benchmark::State& state) {
  Screen screen;
  Picture pixels = picture();
  SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(pixels.rgba.data(), kSize, kSize, 32,
                                                            kSize * 4, SDL_PIXELFORMAT_RGBA32);
  SDL_Texture* texture = SDL_CreateTextureFromSurface(screen.renderer.get(), surface);
  SDL_SetTextureBlendMode(texture, SDL_BLENDMODE_BLEND);
  float time = 0;
  for (auto _ : state) {
    time += 1.0f / 60;
    SDL_SetRenderDrawColor(screen.renderer.get(), 0, 0, 0, 255);
    SDL_RenderClear(screen.renderer.get());
    for (int i = 0; i < kSprites; ++i) {
      const Point at = placeOf(i);
      const float way = i < kMoving ? std::fmod(time, 1.0f) * 20 : 0;
      const SDL_FRect place{at.x + way - kSize / 2, 960 - at.y - kSize / 2, kSize, kSize};
      SDL_RenderCopyF(screen.renderer.get(), texture, nullptr, &place);
    }
    SDL_RenderPresent(screen.renderer.get());
  }
  SDL_DestroyTexture(texture);
}

void Engine(benchmark::State& state) {
  Screen screen;
  SdlCanvas canvas(screen.renderer);
  canvas.setView({0, 0, 640, 960}, 640, 960);
  Installed<Director> director;
  director->setCanvas(&canvas);
  Scene* scene = Scene::create();
  const RetainRef<Texture> texture = TextureCache::instance().make(picture());
  for (int i = 0; i < kSprites; ++i) {
    Sprite* sprite = Sprite::create(texture.get());
    sprite->setPosition(placeOf(i));
    scene->addChild(sprite);
    if (i < kMoving)
      sprite->runAction(RepeatForever::create(
          Sequence::create(MoveBy::create(1, {20, 0}), MoveBy::create(0, {-20, 0}))));
  }
  director->runScene(scene);
  for (auto _ : state) director->frame(1.0f / 60);
  director->setCanvas(nullptr);
}

BENCHMARK(BareSdl)->Unit(benchmark::kMicrosecond);
BENCHMARK(Engine)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace kelvara

BENCHMARK_MAIN();
