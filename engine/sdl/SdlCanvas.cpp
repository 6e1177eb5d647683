#include "engine/sdl/SdlCanvas.h"

#include <algorithm>
#include <cmath>

#include "base/Log.h"
#include "engine/Textures.h"

namespace kelvara {

namespace {

class SdlTexture : public Texture {
 public:
  SdlTexture(int width, int height, std::shared_ptr<SDL_Texture> data)
      : Texture(width, height), data(std::move(data)) {}
  const std::shared_ptr<SDL_Texture> data;
};

constexpr SDL_BlendMode kBlendModes[] = {SDL_BLENDMODE_BLEND, SDL_BLENDMODE_ADD};
/// Upright quads lie on whole pixels: letters stay sharp and what touches has no gap. Just above a
/// half, so that both ends of a length between pixels go the same way.
float snap(float pixel) { return std::floor(pixel + 0.501f); }

/// Cut from the lower right to the upper left: SDL's software renderer copies such rectangles pixel
/// by pixel, while those that are cut the other way lose a row and a column.
constexpr int kCorners[] = {0, 1, 3, 1, 2, 3};

}  // namespace

SdlCanvas::SdlCanvas(std::shared_ptr<SDL_Renderer> renderer) : renderer_(std::move(renderer)) {
  int width = 0, height = 0;
  SDL_GetRendererOutputSize(renderer_.get(), &width, &height);
  setView({0, 0, static_cast<float>(width), static_cast<float>(height)}, width, height);
}

SdlCanvas::~SdlCanvas() { TextureCache::instance().forget(*this); }

void SdlCanvas::setView(const Rect& visible, int width, int height) {
  width_ = width;
  height_ = height;
  scaleX_ = width / visible.width;
  scaleY_ = height / visible.height;
  left_ = visible.x;
  top_ = visible.y + visible.height;
}

Picture SdlCanvas::picture() {
  flush();
  Picture picture(width_, height_);
  if (SDL_RenderReadPixels(renderer_.get(), nullptr, SDL_PIXELFORMAT_RGBA32, picture.rgba.data(),
                           width_ * 4) != 0)
    log("The picture can't be read back: {}", SDL_GetError());
  return picture;
}

RetainRef<Texture> SdlCanvas::makeTexture(int width, int height, std::span<const uint8_t> rgba,
                                          PixelFormat format) {
  std::shared_ptr<SDL_Texture> data;
  if (width > 0 && height > 0 && rgba.size() >= static_cast<size_t>(width) * height * 4) {
    SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(
        const_cast<uint8_t*>(rgba.data()), width, height, 32, width * 4, SDL_PIXELFORMAT_RGBA32);
    if (format == PixelFormat::Rgba4444) {
      SDL_Surface* small = SDL_ConvertSurfaceFormat(surface, SDL_PIXELFORMAT_ARGB4444, 0);
      SDL_FreeSurface(surface);
      surface = small;
    }
    // The texture must go before its renderer, whoever of the two is let go first.
    data = std::shared_ptr<SDL_Texture>(
        SDL_CreateTextureFromSurface(renderer_.get(), surface),
        [renderer = renderer_](SDL_Texture* texture) { SDL_DestroyTexture(texture); });
    SDL_FreeSurface(surface);
    if (data) SDL_SetTextureScaleMode(data.get(), SDL_ScaleModeLinear);
  }
  if (!data) log("No texture of {} x {} can be made: {}", width, height, SDL_GetError());
  return makeRef<SdlTexture>(width, height, std::move(data));
}

void SdlCanvas::quad(const Texture* texture, const Vertex (&corners)[4], Blend blend) {
  if (clippedAway_) return;
  static const std::shared_ptr<SDL_Texture> kPlain;
  const auto& data = texture ? static_cast<const SdlTexture*>(texture)->data : kPlain;
  if (texture && !data) return;
  if (data != texture_ || blend != blend_) {
    flush();
    texture_ = data;
    blend_ = blend;
  }
  const bool upright = corners[0].at.y == corners[1].at.y && corners[0].at.x == corners[3].at.x;
  for (const Vertex& c : corners) {
    const Point at = toPixels(c.at);
    vertices_.push_back({{upright ? snap(at.x) : at.x, upright ? snap(at.y) : at.y},
                         {c.r, c.g, c.b, c.a},
                         {c.u, c.v}});
  }
}

void SdlCanvas::flush() {
  if (vertices_.empty()) return;
  const size_t quads = vertices_.size() / 4;
  for (size_t quad = indices_.size() / 6; quad < quads; ++quad)
    for (int corner : kCorners) indices_.push_back(static_cast<int>(quad) * 4 + corner);
  if (texture_)
    SDL_SetTextureBlendMode(texture_.get(), kBlendModes[static_cast<int>(blend_)]);
  else
    SDL_SetRenderDrawBlendMode(renderer_.get(), kBlendModes[static_cast<int>(blend_)]);
  SDL_RenderGeometry(renderer_.get(), texture_.get(), vertices_.data(),
                     static_cast<int>(vertices_.size()), indices_.data(),
                     static_cast<int>(quads * 6));
  vertices_.clear();
}

void SdlCanvas::clip(const Rect& area) {
  clips_.push_back(clips_.empty() ? area : clips_.back().intersection(area));
  applyClip();
}

void SdlCanvas::unclip() {
  if (!clips_.empty()) clips_.pop_back();
  applyClip();
}

void SdlCanvas::applyClip() {
  flush();
  clippedAway_ = false;
  if (clips_.empty()) {
    SDL_RenderSetClipRect(renderer_.get(), nullptr);
    return;
  }
  const Rect& area = clips_.back();
  const auto pixel = [](float value) { return static_cast<int>(std::lround(value)); };
  const int x = pixel((area.x - left_) * scaleX_);
  const int y = pixel((top_ - area.y - area.height) * scaleY_);
  const SDL_Rect rect{x, y, pixel((area.x + area.width - left_) * scaleX_) - x,
                      pixel((top_ - area.y) * scaleY_) - y};
  // SDL takes an empty rectangle for "no clipping".
  clippedAway_ = rect.w <= 0 || rect.h <= 0;
  if (!clippedAway_) SDL_RenderSetClipRect(renderer_.get(), &rect);
}

void SdlCanvas::begin() {
  clips_.clear();
  applyClip();
  SDL_SetRenderDrawColor(renderer_.get(), 0, 0, 0, 255);
  SDL_RenderClear(renderer_.get());
}

void SdlCanvas::present() {
  flush();
  texture_.reset();
  SDL_RenderPresent(renderer_.get());
}

}  // namespace kelvara
