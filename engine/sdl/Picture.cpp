#include "engine/Picture.h"

#include <SDL_image.h>

#include <memory>

namespace kelvara {

namespace {

constexpr int kLargest = 8192;
constexpr std::string_view kPngEnd = "IEND\xAE\x42\x60\x82";

using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;

uint32_t bigEndian(std::string_view bytes, size_t at) {
  uint32_t value = 0;
  for (size_t i = 0; i < 4; ++i) value = value << 8 | static_cast<uint8_t>(bytes[at + i]);
  return value;
}

bool fits(int64_t width, int64_t height) {
  return width > 0 && height > 0 && width <= kLargest && height <= kLargest;
}

}  // namespace

std::optional<Picture> decodePicture(std::string_view bytes) {
  // A header that claims a huge picture is refused before memory is allocated for it.
  if (bytes.starts_with("\x89PNG") && !decodePictureSize(bytes)) return {};
  SDL_RWops* file = SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size()));
  if (!file) return {};
  Surface surface(IMG_Load_RW(file, 1), SDL_FreeSurface);
  if (!surface || !fits(surface->w, surface->h)) return {};
  if (surface->format->format != SDL_PIXELFORMAT_RGBA32)
    surface.reset(SDL_ConvertSurfaceFormat(surface.get(), SDL_PIXELFORMAT_RGBA32, 0));
  if (!surface) return {};
  Picture picture;
  picture.width = surface->w;
  picture.height = surface->h;
  // With four bytes a pixel there is no gap between the rows.
  const auto* pixels = static_cast<const uint8_t*>(surface->pixels);
  picture.rgba.assign(pixels, pixels + surface->pitch * surface->h);
  return picture;
}

std::optional<Picture> decodePictureSize(std::string_view bytes) {
  Picture picture;
  if (bytes.starts_with("\x89PNG\r\n\x1a\n") && bytes.size() >= 24) {
    const uint32_t width = bigEndian(bytes, 16), height = bigEndian(bytes, 20);
    const bool cut = bytes.rfind(kPngEnd) == bytes.npos;
    if (cut || !fits(width, height)) return {};
    picture.width = static_cast<int>(width);
    picture.height = static_cast<int>(height);
    return picture;
  }
  if (bytes.starts_with("\x89PNG")) return {};
  if (const auto whole = decodePicture(bytes)) {
    picture.width = whole->width;
    picture.height = whole->height;
    return picture;
  }
  return {};
}

std::string encodePicture(const Picture& picture) {
  const Surface surface(SDL_CreateRGBSurfaceWithFormatFrom(
                            const_cast<uint8_t*>(picture.rgba.data()), picture.width,
                            picture.height, 32, picture.width * 4, SDL_PIXELFORMAT_RGBA32),
                        SDL_FreeSurface);
  if (!surface) return {};
  // SDL writes to a memory block of fixed size: PNG is hardly ever larger than its pixels.
  std::string bytes(picture.rgba.size() + picture.rgba.size() / 8 + 4096, '\0');
  SDL_RWops* file = SDL_RWFromMem(bytes.data(), static_cast<int>(bytes.size()));
  const int failed = IMG_SavePNG_RW(surface.get(), file, 0);
  const int64_t size = SDL_RWtell(file);
  SDL_RWclose(file);
  if (failed || size <= 0) return {};
  bytes.resize(static_cast<size_t>(size));
  return bytes;
}

}  // namespace kelvara
