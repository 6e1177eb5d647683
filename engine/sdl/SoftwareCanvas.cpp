#include "engine/sdl/SoftwareCanvas.h"

#include "base/Log.h"
#include "engine/sdl/SdlCanvas.h"

namespace kelvara {

std::unique_ptr<BatchCanvas> makeSoftwareCanvas(int width, int height) {
  SDL_Surface* surface =
      SDL_CreateRGBSurfaceWithFormat(0, width, height, 32, SDL_PIXELFORMAT_ARGB8888);
  SDL_Renderer* renderer = surface ? SDL_CreateSoftwareRenderer(surface) : nullptr;
  if (!renderer) {
    log("No canvas of {} x {} can be made: {}", width, height, SDL_GetError());
    SDL_FreeSurface(surface);
    return nullptr;
  }
  auto canvas = std::make_unique<SdlCanvas>(
      std::shared_ptr<SDL_Renderer>(renderer, [surface](SDL_Renderer* old) {
        SDL_DestroyRenderer(old);
        SDL_FreeSurface(surface);
      }));
  canvas->setView({0, 0, 640, 960}, width, height);
  return canvas;
}

}  // namespace kelvara
