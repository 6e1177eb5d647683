#include "tools/painter/Brush.h"
#include "tools/painter/Rows.h"

namespace kelvara::painter {

namespace {

struct Scenery {
  Rgba high, low, hills;
};
constexpr Scenery kSceneries[] = {
    {hex(0x24346B), hex(0xE79A6B), hex(0x1C2444)}, {hex(0x3C7FB1), hex(0xDFF0E8), hex(0x2F5B4F)},
    {hex(0x3A1E4A), hex(0xD6577A), hex(0x24122F)}, {hex(0x11343B), hex(0x7FC9A0), hex(0x0C2428)},
    {hex(0x6B2A1B), hex(0xF3C46B), hex(0x35130F)}, {hex(0x1B2033), hex(0x8FA3D9), hex(0x10131F)},
};
constexpr Rgba kCloths[] = {hex(0xA8322D), hex(0x2C5AA0), hex(0x3B7A4B), hex(0x6B4299),
                            hex(0xB07A2A), hex(0x39414F), hex(0x8A2F5C), hex(0x1F7A80)};
constexpr Rgba kSkins[] = {hex(0xF2C9A1), hex(0xD9A074), hex(0xA86F48), hex(0xB8C9A0)};
constexpr Rgba kHairs[] = {hex(0x2A1B14), hex(0x8C4A1F), hex(0xD9B25C), hex(0xC8CCD6),
                           hex(0x56202B)};
constexpr std::string_view kEmblems[] = {"sword", "flame", "shield", "bolt", "star", "gem"};

}  // namespace

void paintPortrait(Picture& picture, std::string_view name) {
  constexpr std::string_view kLady = "Lady ";
  const bool isWoman = name.starts_with(kLady);
  const uint32_t seed = seedOf(name.substr(isWoman ? kLady.size() : 0));
  const auto pick = [seed](const auto& list, uint32_t shift) {
    return list[(seed >> shift) % std::size(list)];
  };
  const Scenery scenery = pick(kSceneries, 0);
  const Rgba cloth = pick(kCloths, 3), skin = pick(kSkins, 7), hair = pick(kHairs, 11);
  const float w = static_cast<float>(picture.width), h = static_cast<float>(picture.height);
  // Everything is measured in the figure's width, which fits a square head as well as a tall card.
  const float unit = std::min(w, h * 0.8f), cx = w / 2;
  // On a tall card it stands as high as it can, clear of the numbers at the foot.
  const float head = h - unit * (h > w * 1.4f ? 1.08f : 0.86f);
  const auto at = [&](float x, float y) { return Spot{cx + x * unit, head + y * unit}; };
  const auto body = [&](std::vector<Spot> corners, Rgba top, Rgba low, float soft = 1) {
    for (Spot& corner : corners) corner = at(corner.x, corner.y);
    const auto shape = [&](float x, float y) { return distanceToPolygon(corners, x, y); };
    paint(
        picture, [&](float x, float y) { return shape(x, y) - unit * 0.012f; },
        plain(kInk.fade(0.7f)));
    paint(picture, shape, downwards(top, low, head, head + unit), soft);
  };

  const auto everywhere = [](float, float) { return -10.0f; };
  const float sunX = w * (0.25f + 0.5f * noise(1, 1, seed)), sunY = h * 0.28f;
  paint(picture, everywhere, [&](float x, float y) {
    const float glow = std::max(0.0f, 1 - std::hypot(x - sunX, y - sunY) / (unit * 0.6f));
    return scenery.high.mix(scenery.low, std::min(1.0f, y / (h * 0.75f)))
        .mix(kWhite, glow * glow * 0.6f);
  });
  for (int range = 0; range < 2; ++range)
    paint(
        picture,
        [&](float x, float y) {
          const float phase = x / unit * (range ? 9.0f : 5.0f) + noise(range, 3, seed) * 9;
          const float top = h * (range ? 0.66f : 0.55f) +
                            (std::sin(phase) + std::sin(phase * 2.3f) * 0.4f) * unit * 0.05f;
          return top - y;
        },
        plain(scenery.hills.mix(scenery.low, range ? 0.1f : 0.35f)));

  const Spot emblem = at(-0.27f, 0.06f);
  drawSign(picture, pick(kEmblems, 14), emblem.x, emblem.y, unit * 0.075f, hex(0xF4F7FF),
           hex(0x9AA8C4));
  const bool cape = seed >> 17 & 1, crown = seed >> 18 & 1, beard = !isWoman && seed >> 19 & 1;
  if (cape)
    body({{-0.42f, 1.1f}, {-0.26f, 0.3f}, {0.26f, 0.3f}, {0.42f, 1.1f}}, cloth.mix(kInk, 0.35f),
         kInk);
  body({{-0.34f, 1.1f},
        {-0.3f, 0.52f},
        {-0.2f, 0.4f},
        {0, 0.37f},
        {0.2f, 0.4f},
        {0.3f, 0.52f},
        {0.34f, 1.1f}},
       cloth.mix(kWhite, 0.2f), cloth.mix(kInk, 0.45f));
  body({{-0.05f, 1.1f}, {-0.05f, 0.42f}, {0.05f, 0.42f}, {0.05f, 1.1f}}, kGoldLight, kGoldDark);
  for (const float side : {-1.0f, 1.0f}) {
    const Spot shoulder = at(side * 0.26f, 0.5f);
    paint(picture, disc(shoulder.x, shoulder.y, unit * 0.115f), plain(kInk.fade(0.7f)));
    paint(picture, disc(shoulder.x, shoulder.y, unit * 0.1f),
          downwards(kGoldLight, kGoldDark, shoulder.y - unit * 0.1f, shoulder.y + unit * 0.1f));
  }
  const Spot face = at(0, 0.22f);
  const auto skull = disc(face.x, face.y - unit * 0.015f, unit * 0.185f);
  const auto hairFill = downwards(hair.mix(kWhite, 0.25f), hair, face.y - unit * 0.2f, face.y);
  if (isWoman)
    for (const float left : {-0.195f, 0.095f})  // long hair
      paint(picture,
            roundBox(face.x + unit * left, face.y - unit * 0.08f, unit * 0.1f, unit * 0.44f,
                     unit * 0.05f),
            hairFill);
  paint(picture, skull, hairFill);
  paint(
      picture,
      roundBox(face.x - unit * 0.125f, face.y - unit * 0.12f, unit * 0.25f, unit * 0.29f,
               unit * 0.125f),
      downwards(skin, skin.mix(hex(0x7A3A20), 0.25f), face.y - unit * 0.1f, face.y + unit * 0.17f));
  if (beard)
    paint(picture,
          roundBox(face.x - unit * 0.115f, face.y + unit * 0.07f, unit * 0.23f, unit * 0.15f,
                   unit * 0.1f),
          plain(hair));
  for (const float side : {-1.0f, 1.0f}) {
    paint(picture, disc(face.x + side * unit * 0.055f, face.y + unit * 0.01f, unit * 0.019f),
          plain(kInk));
    paint(picture,
          roundBox(face.x + side * unit * 0.055f - unit * 0.03f, face.y - unit * 0.035f,
                   unit * 0.06f, unit * 0.013f, 2),
          plain(hair.mix(kInk, 0.4f)));
  }
  paint(picture,
        roundBox(face.x - unit * 0.03f, face.y + unit * 0.095f, unit * 0.06f, unit * 0.012f, 2),
        plain(hex(0x7A2F2A)));
  if (crown)
    drawSign(picture, "crown", face.x, face.y - unit * 0.16f, unit * 0.12f, kGoldLight, kGold);
  else
    paint(
        picture,
        [&](float x, float y) {
          // A fringe: the hair again, down to a line that is parted in the middle.
          const float parting = face.y - unit * 0.11f + std::abs(x - face.x) * 0.45f;
          return std::max(skull(x, y), y - parting);
        },
        hairFill);
}

void fadeEdges(Picture& picture) {
  const float w = static_cast<float>(picture.width), h = static_cast<float>(picture.height);
  // It begins below the top of a card's frame, and may reach its foot.
  const auto window = roundBox(w * 0.045f, h * 0.04f, w * 0.91f, h * 0.98f, w * 0.16f);
  for (int y = 0; y < picture.height; ++y)
    for (int x = 0; x < picture.width; ++x) {
      const float depth = -window(static_cast<float>(x), static_cast<float>(y)) / (w * 0.09f);
      const float share = std::clamp(depth, 0.0f, 1.0f);
      picture.at(x, y)[3] = static_cast<uint8_t>(255 * share * share * (3 - 2 * share));
    }
}

}  // namespace kelvara::painter
