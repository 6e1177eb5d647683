#include "engine/sdl/SdlCanvas.h"

#include "base/Log.h"

namespace kelvara {

namespace {

class SdlTexture : public Texture {
 public:
  SdlTexture(int width, int height, std::shared_ptr<SDL_Texture> data)
      : Texture(width, height), data(std::move(data)) {}
  const std::shared_ptr<SDL_Texture> data;
};

constexpr SDL_BlendMode kBlendModes[] = {SDL_BLENDMODE_BLEND, SDL_BLENDMODE_ADD};

}  // namespace

SdlCanvas::SdlCanvas(std::shared_ptr<SDL_Renderer> renderer) : renderer_(std::move(renderer)) {
  int width = 0, height = 0;
  SDL_GetRendererOutputSize(renderer_.get(), &width, &height);
  setView({0, 0, static_cast<float>(width), static_cast<float>(height)}, width, height);
}

Picture SdlCanvas::picture() {
  flush();
  Picture picture(width(), height());
  if (SDL_RenderReadPixels(renderer_.get(), nullptr, SDL_PIXELFORMAT_RGBA32, picture.rgba.data(),
                           width() * 4) != 0)
    log("The picture can't be read back: {}", SDL_GetError());
  return picture;
}

RetainRef<Texture> SdlCanvas::makeTexture(const Picture& picture, PixelFormat format,
                                          std::string_view) {
  const auto& [width, height, rgba] = picture;
  std::shared_ptr<SDL_Texture> data;
  if (picture.isWhole()) {
    const bool small = format == PixelFormat::Rgba4444;
    std::vector<uint16_t> packed = small ? packed4444(rgba) : std::vector<uint16_t>();
    SDL_Surface* surface =
        small ? SDL_CreateRGBSurfaceWithFormatFrom(packed.data(), width, height, 16, width * 2,
                                                   SDL_PIXELFORMAT_RGBA4444)
              : SDL_CreateRGBSurfaceWithFormatFrom(const_cast<uint8_t*>(rgba.data()), width, height,
                                                   32, width * 4, SDL_PIXELFORMAT_RGBA32);
    // The texture must be destroyed before its renderer, whichever is released first.
    data = std::shared_ptr<SDL_Texture>(
        SDL_CreateTextureFromSurface(renderer_.get(), surface),
        [renderer = renderer_](SDL_Texture* texture) { SDL_DestroyTexture(texture); });
    SDL_FreeSurface(surface);
    if (data) SDL_SetTextureScaleMode(data.get(), SDL_ScaleModeLinear);
  }
  if (!data) log("No texture of {} x {} can be made: {}", width, height, SDL_GetError());
  return makeRef<SdlTexture>(width, height, std::move(data));
}

void SdlCanvas::drawBatch(const Texture* texture, Blend blend, std::span<const Vertex> corners,
                          std::span<const uint16_t> triangles) {
  SDL_Texture* data = texture ? static_cast<const SdlTexture*>(texture)->data.get() : nullptr;
  if (texture && !data) return;
  if (data)
    SDL_SetTextureBlendMode(data, kBlendModes[static_cast<int>(blend)]);
  else
    SDL_SetRenderDrawBlendMode(renderer_.get(), kBlendModes[static_cast<int>(blend)]);
  const Vertex& first = corners.front();
  SDL_RenderGeometryRaw(renderer_.get(), data, &first.at.x, sizeof(Vertex),
                        reinterpret_cast<const SDL_Color*>(&first.r), sizeof(Vertex), &first.u,
                        sizeof(Vertex), static_cast<int>(corners.size()), triangles.data(),
                        static_cast<int>(triangles.size()), sizeof(uint16_t));
}

void SdlCanvas::clipPixels(const PixelRect& area) {
  const SDL_Rect rect{area.x, area.y, area.width, area.height};
  SDL_RenderSetClipRect(renderer_.get(), &rect);
}

void SdlCanvas::begin() {
  BatchCanvas::begin();
  SDL_SetRenderDrawColor(renderer_.get(), 0, 0, 0, 255);
  SDL_RenderClear(renderer_.get());
}

void SdlCanvas::present() {
  BatchCanvas::present();
  SDL_RenderPresent(renderer_.get());
}

}  // namespace kelvara
