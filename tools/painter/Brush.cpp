#include "tools/painter/Brush.h"

#include <iterator>

#include "engine/Font.h"

namespace kelvara::painter {

namespace {

constexpr Palette kPalettes[] = {
    {"blue", hex(0x5B8DD9), hex(0x2F5AA8), hex(0x152A57)},
    {"gold", hex(0xFFD877), hex(0xD99A2B), hex(0x7A4A12)},
    {"red", hex(0xE8705A), hex(0xB0352B), hex(0x561414)},
    {"green", hex(0x7CC576), hex(0x3B8A43), hex(0x16401E)},
    {"violet", hex(0xA98AE0), hex(0x6A47AE), hex(0x2E1B57)},
    {"grey", hex(0xA9AFB8), hex(0x6E747E), hex(0x33373E)},
    {"brown", hex(0xB58A5C), hex(0x7C5530), hex(0x3A2412)},
    {"walnut", hex(0x5E4026), hex(0x432B17), hex(0x24150A)},
    {"navy", hex(0x34486F), hex(0x1D2B4A), hex(0x0B1224)},
    {"paper", hex(0xF6E9C8), hex(0xE4CFA0), hex(0xA5814C)},
    {"tan", hex(0xC49A68), hex(0xAC804E), hex(0x92683A)},
    {"white", hex(0xFFFFFF), hex(0xDDE6F2), hex(0x7F8FA8)},
    {"orange", hex(0xFFB066), hex(0xE0702A), hex(0x6B2A0C)},
    {"cyan", hex(0x8FE4E8), hex(0x35A4B0), hex(0x0F4750)},
    {"copper", hex(0xEBA077), hex(0xBC653B), hex(0x552612)},
    {"iron", hex(0x8793A3), hex(0x515C6B), hex(0x1D232B)},
};

struct Sign {
  std::string_view name;
  std::vector<Spot> corners;  // from -1 to 1, y down
  std::vector<Spot> hole = {};
};

std::vector<Spot> starCorners(int points, float inner) {
  std::vector<Spot> corners;
  for (int i = 0; i < points * 2; ++i) {
    const float angle = kPi * static_cast<float>(i) / static_cast<float>(points);
    const float r = i % 2 ? inner : 1.0f;
    corners.push_back({std::sin(angle) * r, -std::cos(angle) * r});
  }
  return corners;
}

std::vector<Spot> square(float half) {
  return {{-half, -half}, {half, -half}, {half, half}, {-half, half}};
}

std::vector<Spot> circle(float radius) {
  std::vector<Spot> corners = starCorners(12, 1);
  for (Spot& corner : corners) corner = {corner.x * radius, corner.y * radius};
  return corners;
}

/// Down along the right half of a circle, and back up along a flatter curve.
std::vector<Spot> moonCorners() {
  std::vector<Spot> corners = circle(1);
  for (Spot& corner : corners) corner.x = (corner.x < 0 ? corner.x * -0.45f : corner.x) - 0.4f;
  return corners;
}

std::vector<Spot> heartCorners() {
  std::vector<Spot> corners;
  for (int i = 0; i < 40; ++i) {
    const float t = kPi * 2 * static_cast<float>(i) / 40;
    const float s = std::sin(t);
    corners.push_back(
        {s * s * s,
         -(13 * std::cos(t) - 5 * std::cos(2 * t) - 2 * std::cos(3 * t) - std::cos(4 * t)) / 16});
  }
  return corners;
}

const std::vector<Sign>& signs() {
  static const std::vector<Sign> all = {
      {"star", starCorners(5, 0.45f)},
      {"sun", starCorners(12, 0.7f)},
      {"spark", starCorners(4, 0.25f)},
      {"heart", heartCorners()},
      {"coin", starCorners(24, 1), square(0.3f)},
      {"gem", {{-0.55f, -0.7f}, {0.55f, -0.7f}, {0.95f, -0.15f}, {0, 0.9f}, {-0.95f, -0.15f}}},
      {"sword",
       {{0, -1},
        {0.17f, -0.8f},
        {0.17f, 0.35f},
        {0.5f, 0.35f},
        {0.5f, 0.52f},
        {0.12f, 0.52f},
        {0.12f, 0.95f},
        {-0.12f, 0.95f},
        {-0.12f, 0.52f},
        {-0.5f, 0.52f},
        {-0.5f, 0.35f},
        {-0.17f, 0.35f},
        {-0.17f, -0.8f}}},
      {"shield",
       {{0, -0.95f},
        {0.8f, -0.7f},
        {0.75f, 0.1f},
        {0.45f, 0.6f},
        {0, 0.95f},
        {-0.45f, 0.6f},
        {-0.75f, 0.1f},
        {-0.8f, -0.7f}}},
      {"crown",
       {{-0.9f, -0.5f},
        {-0.45f, 0.05f},
        {0, -0.8f},
        {0.45f, 0.05f},
        {0.9f, -0.5f},
        {0.7f, 0.65f},
        {-0.7f, 0.65f}}},
      {"bolt",
       {{0.2f, -1}, {-0.55f, 0.15f}, {-0.05f, 0.15f}, {-0.25f, 1}, {0.55f, -0.2f}, {0.05f, -0.2f}}},
      {"flame",
       {{0.05f, -1},
        {0.35f, -0.4f},
        {0.6f, -0.55f},
        {0.75f, 0.2f},
        {0.45f, 0.8f},
        {0, 0.95f},
        {-0.45f, 0.8f},
        {-0.75f, 0.25f},
        {-0.5f, -0.35f},
        {-0.25f, -0.1f}}},
      {"drop",
       {{0, -1},
        {0.4f, -0.3f},
        {0.62f, 0.2f},
        {0.5f, 0.65f},
        {0, 0.9f},
        {-0.5f, 0.65f},
        {-0.62f, 0.2f},
        {-0.4f, -0.3f}}},
      {"flag",
       {{-0.7f, -0.95f},
        {-0.5f, -0.95f},
        {-0.5f, -0.85f},
        {0.8f, -0.6f},
        {0.35f, -0.25f},
        {0.8f, 0.1f},
        {-0.5f, 0.2f},
        {-0.5f, 0.95f},
        {-0.7f, 0.95f}}},
      {"book",
       {{-0.9f, -0.6f},
        {-0.3f, -0.75f},
        {0, -0.55f},
        {0.3f, -0.75f},
        {0.9f, -0.6f},
        {0.9f, 0.6f},
        {0.3f, 0.45f},
        {0, 0.65f},
        {-0.3f, 0.45f},
        {-0.9f, 0.6f}}},
      {"chest",
       {{-0.85f, -0.25f},
        {-0.65f, -0.65f},
        {0.65f, -0.65f},
        {0.85f, -0.25f},
        {0.85f, 0.65f},
        {-0.85f, 0.65f}},
       {{-0.85f, -0.2f},
        {0.85f, -0.2f},
        {0.85f, -0.08f},
        {0.14f, -0.08f},
        {0.14f, 0.25f},
        {-0.14f, 0.25f},
        {-0.14f, -0.08f},
        {-0.85f, -0.08f}}},
      {"potion",
       {{-0.22f, -0.95f},
        {0.22f, -0.95f},
        {0.22f, -0.35f},
        {0.7f, 0.45f},
        {0.55f, 0.85f},
        {-0.55f, 0.85f},
        {-0.7f, 0.45f},
        {-0.22f, -0.35f}}},
      {"scroll",
       {{-0.6f, -0.8f},
        {0.8f, -0.8f},
        {0.8f, -0.5f},
        {0.6f, -0.5f},
        {0.6f, 0.8f},
        {-0.8f, 0.8f},
        {-0.8f, 0.5f},
        {-0.6f, 0.5f}}},
      {"lock",
       {{-0.65f, -0.05f},
        {-0.45f, -0.05f},
        {-0.45f, -0.5f},
        {-0.25f, -0.85f},
        {0.25f, -0.85f},
        {0.45f, -0.5f},
        {0.45f, -0.05f},
        {0.65f, -0.05f},
        {0.65f, 0.85f},
        {-0.65f, 0.85f}},
       {{-0.22f, -0.05f},
        {-0.22f, -0.45f},
        {-0.12f, -0.62f},
        {0.12f, -0.62f},
        {0.22f, -0.45f},
        {0.22f, -0.05f}}},
      {"check",
       {{-0.9f, 0.05f},
        {-0.6f, -0.25f},
        {-0.25f, 0.15f},
        {0.6f, -0.7f},
        {0.9f, -0.4f},
        {-0.25f, 0.75f}}},
      {"cross",
       {{-0.8f, -0.55f},
        {-0.55f, -0.8f},
        {0, -0.25f},
        {0.55f, -0.8f},
        {0.8f, -0.55f},
        {0.25f, 0},
        {0.8f, 0.55f},
        {0.55f, 0.8f},
        {0, 0.25f},
        {-0.55f, 0.8f},
        {-0.8f, 0.55f},
        {-0.25f, 0}}},
      {"plus",
       {{-0.2f, -0.8f},
        {0.2f, -0.8f},
        {0.2f, -0.2f},
        {0.8f, -0.2f},
        {0.8f, 0.2f},
        {0.2f, 0.2f},
        {0.2f, 0.8f},
        {-0.2f, 0.8f},
        {-0.2f, 0.2f},
        {-0.8f, 0.2f},
        {-0.8f, -0.2f},
        {-0.2f, -0.2f}}},
      {"minus", {{-0.8f, -0.2f}, {0.8f, -0.2f}, {0.8f, 0.2f}, {-0.8f, 0.2f}}},
      {"right",
       {{-0.8f, -0.3f},
        {0.1f, -0.3f},
        {0.1f, -0.8f},
        {0.9f, 0},
        {0.1f, 0.8f},
        {0.1f, 0.3f},
        {-0.8f, 0.3f}}},
      {"left",
       {{0.8f, -0.3f},
        {-0.1f, -0.3f},
        {-0.1f, -0.8f},
        {-0.9f, 0},
        {-0.1f, 0.8f},
        {-0.1f, 0.3f},
        {0.8f, 0.3f}}},
      {"up",
       {{-0.3f, 0.8f},
        {-0.3f, -0.1f},
        {-0.8f, -0.1f},
        {0, -0.9f},
        {0.8f, -0.1f},
        {0.3f, -0.1f},
        {0.3f, 0.8f}}},
      {"down",
       {{-0.3f, -0.8f},
        {-0.3f, 0.1f},
        {-0.8f, 0.1f},
        {0, 0.9f},
        {0.8f, 0.1f},
        {0.3f, 0.1f},
        {0.3f, -0.8f}}},
      {"hand",
       {{-0.2f, -0.95f},
        {0.05f, -0.95f},
        {0.1f, -0.2f},
        {0.3f, -0.3f},
        {0.42f, -0.15f},
        {0.55f, -0.22f},
        {0.65f, -0.05f},
        {0.75f, -0.05f},
        {0.75f, 0.5f},
        {0.5f, 0.95f},
        {-0.2f, 0.95f},
        {-0.75f, 0.25f},
        {-0.6f, 0.05f},
        {-0.25f, 0.3f}}},
      {"mail",
       {{-0.9f, -0.65f}, {0.9f, -0.65f}, {0.9f, 0.65f}, {-0.9f, 0.65f}},
       {{-0.9f, -0.5f}, {0, 0.2f}, {0.9f, -0.5f}, {0.9f, -0.25f}, {0, 0.45f}, {-0.9f, -0.25f}}},
      {"ring", starCorners(24, 1), circle(0.72f)},
      {"moon", moonCorners()},
      {"die", square(0.75f), circle(0.22f)},
      {"rock",
       {{-0.3f, -0.8f}, {0.45f, -0.7f}, {0.9f, 0}, {0.6f, 0.75f}, {-0.4f, 0.85f}, {-0.9f, 0.1f}}},
      {"boomerang",
       {{0, -0.7f}, {0.95f, 0.4f}, {0.7f, 0.6f}, {0, -0.1f}, {-0.7f, 0.6f}, {-0.95f, 0.4f}}},
      {"hourglass",
       {{-0.6f, -0.9f}, {0.6f, -0.9f}, {0.1f, 0}, {0.6f, 0.9f}, {-0.6f, 0.9f}, {-0.1f, 0}}},
      {"eye",
       {{-1, 0}, {-0.4f, -0.5f}, {0.4f, -0.5f}, {1, 0}, {0.4f, 0.5f}, {-0.4f, 0.5f}},
       circle(0.3f)},
      {"skull",
       {{-0.4f, -0.9f},
        {0.4f, -0.9f},
        {0.8f, -0.45f},
        {0.8f, 0.2f},
        {0.45f, 0.45f},
        {0.4f, 0.9f},
        {-0.4f, 0.9f},
        {-0.45f, 0.45f},
        {-0.8f, 0.2f},
        {-0.8f, -0.45f}},
       {{-0.55f, -0.35f}, {0, -0.05f}, {0.55f, -0.35f}, {0.45f, 0.15f}, {0, 0}, {-0.45f, 0.15f}}},
  };
  return all;
}

}  // namespace

const Palette& palette(std::string_view name) {
  const auto found = std::find_if(std::begin(kPalettes), std::end(kPalettes),
                                  [&](const Palette& each) { return each.name == name; });
  return found == std::end(kPalettes) ? kPalettes[0] : *found;
}

float distanceToPolygon(std::span<const Spot> corners, float x, float y) {
  float nearest = 1e9f;
  bool inside = false;
  for (size_t i = 0, j = corners.size() - 1; i < corners.size(); j = i++) {
    const Spot a = corners[i], b = corners[j];
    const float ex = b.x - a.x, ey = b.y - a.y, wx = x - a.x, wy = y - a.y;
    const float t = std::clamp((wx * ex + wy * ey) / (ex * ex + ey * ey), 0.0f, 1.0f);
    nearest = std::min(nearest, std::hypot(wx - ex * t, wy - ey * t));
    if ((a.y > y) != (b.y > y) && x < (b.x - a.x) * (y - a.y) / (b.y - a.y) + a.x) inside = !inside;
  }
  return inside ? -nearest : nearest;
}

Rgba colourOf(const uint8_t* pixel) {
  const auto part = [pixel](int i) { return static_cast<float>(pixel[i]) / 255; };
  return {part(0), part(1), part(2), part(3)};
}

void blend(uint8_t* pixel, Rgba colour) {
  const float below = static_cast<float>(pixel[3]) / 255 * (1 - colour.a), alpha = below + colour.a;
  const float parts[] = {colour.r, colour.g, colour.b};
  for (int i = 0; i < 3; ++i)
    pixel[i] = static_cast<uint8_t>(
        (parts[i] * 255 * colour.a + static_cast<float>(pixel[i]) * below) / alpha + 0.5f);
  pixel[3] = static_cast<uint8_t>(alpha * 255 + 0.5f);
}

void paste(Picture& picture, const Picture& part, int left, int top) {
  for (int y = 0; y < part.height; ++y)
    std::copy_n(part.at(0, y), static_cast<size_t>(part.width) * 4, picture.at(left, top + y));
}

void layOver(Picture& picture, const Picture& part, int left, int top) {
  for (int y = 0; y < part.height; ++y)
    for (int x = 0; x < part.width; ++x)
      if (const Rgba colour = colourOf(part.at(x, y)); colour.a > 0)
        blend(picture.at(left + x, top + y), colour);
}

float noise(int x, int y, uint32_t seed) {
  uint32_t h = static_cast<uint32_t>(x) * 374761393u + static_cast<uint32_t>(y) * 668265263u +
               seed * 2246822519u;
  h = (h ^ h >> 13) * 1274126177u;
  return static_cast<float>((h ^ h >> 16) & 0xFFFF) / 65535;
}

uint32_t seedOf(std::string_view text) {
  uint32_t hash = 2166136261u;
  for (char c : text) hash = (hash ^ static_cast<uint8_t>(c)) * 16777619u;
  return hash ^ hash >> 15;
}

void write(Picture& picture, std::string_view text, float x, float y, float size, float width,
           Rgba colour, float edge) {
  std::unique_lock lock(fontMutex);
  const float natural = Font::of({}, size).width(text);
  if (natural > width) size = std::max(8.0f, size * width / natural);
  const Font& font = Font::of({}, size);
  const int margin = static_cast<int>(std::ceil(edge)) + 3;
  Picture letters(static_cast<int>(font.width(text)) + 2 * margin,
                  static_cast<int>(font.lineHeight()) + 2 * margin);
  font.write(letters, margin, margin, text);
  const int left = static_cast<int>(x - font.width(text) / 2) - margin;
  const int top = static_cast<int>(y - font.lineHeight() / 2) - margin;
  lock.unlock();
  const auto each = [&](auto cover, auto fill) {
    for (int row = 0; row < letters.height; ++row)
      for (int column = 0; column < letters.width; ++column) {
        const int px = left + column, py = top + row;
        if (px < 0 || py < 0 || px >= picture.width || py >= picture.height) continue;
        const float alpha = cover(column, row);
        if (alpha > 0) blend(picture.at(px, py), fill(row).fade(alpha));
      }
  };
  const auto letter = [&](int column, int row) {
    if (column < 0 || row < 0 || column >= letters.width || row >= letters.height) return 0.0f;
    return static_cast<float>(letters.at(column, row)[3]) / 255;
  };
  const int reach = static_cast<int>(std::ceil(edge));
  if (edge > 0)
    each(
        [&](int column, int row) {
          float most = 0;
          for (int dy = -reach; dy <= reach; ++dy)
            for (int dx = -reach; dx <= reach; ++dx)
              most = std::max(most, letter(column + dx, row + dy) *
                                        std::clamp(edge + 0.5f -
                                                       std::hypot(static_cast<float>(dx),
                                                                  static_cast<float>(dy)),
                                                   0.0f, 1.0f));
          return most;
        },
        [](int) { return kInk.fade(0.85f); });
  each(letter, [&](int row) {
    return kWhite.mix(colour, static_cast<float>(row) / static_cast<float>(letters.height));
  });
}

bool drawSign(Picture& picture, std::string_view name, float cx, float cy, float radius, Rgba top,
              Rgba low) {
  const auto found = std::find_if(signs().begin(), signs().end(),
                                  [&](const Sign& sign) { return sign.name == name; });
  if (found == signs().end()) return false;
  const auto shape = [&, cx, cy](float x, float y) {
    const float u = (x - cx) / radius, v = (y - cy) / radius;
    const float outer = distanceToPolygon(found->corners, u, v);
    return std::max(outer, -distanceToPolygon(found->hole, u, v)) * radius;
  };
  const float edge = std::max(1.0f, radius / 10);
  paint(
      picture, [&](float x, float y) { return shape(x, y - edge / 2) - edge; },
      plain(kInk.fade(0.6f)));
  paint(picture, shape, downwards(top, low, cy - radius, cy + radius));
  paint(picture, rim(shape, 0, edge),
        downwards(kWhite.fade(0.5f), kWhite.fade(0), cy - radius, cy));
  return true;
}

}  // namespace kelvara::painter
