#include <optional>

#include "tools/painter/Brush.h"
#include "tools/painter/Rows.h"

namespace kelvara::painter {

namespace {

/// A picture that is being painted, with the words of its row.
struct Sheet {
  Picture& picture;
  const Row& row;
  float width, height;

  std::string word(size_t place, std::string_view missing = {}) const {
    return wordAt(row, place, missing);
  }
  auto box(float inset, float radius) const {
    return roundBox(inset, inset, width - 2 * inset, height - 2 * inset, radius);
  }
};

void goldRim(const Sheet& s, float inset, float radius, float width) {
  paint(s.picture, rim(s.box(inset, radius), 0, width),
        downwards(kGoldLight, kGoldDark, inset, s.height - inset));
}

void background(const Sheet& s) {
  const Palette& tone = palette(s.word(0, "navy"));
  const float reach = std::hypot(s.width, s.height) / 2;
  paint(s.picture, s.box(0, 0), [&](float x, float y) {
    const float far = std::hypot(x - s.width / 2, y - s.height * 0.42f) / reach;
    const float grain = noise(static_cast<int>(x) / 2, static_cast<int>(y) / 2) * 0.035f;
    // A faint lattice of lozenges gives the eye a scale.
    const float u = std::abs(std::fmod(x + y, 80.0f) - 40),
                v = std::abs(std::fmod(x - y + 4000, 80.0f) - 40);
    const float line = std::min(u, v) < 0.8f ? 0.05f : 0;
    return tone.base.mix(tone.dark, std::min(1.0f, far * 1.15f)).mix(kWhite, grain + line);
  });
}

/// Ranges of hills under a low sun, dark enough for light texts.
void landscape(const Sheet& s) {
  const Palette &sky = palette(s.word(0, "navy")), &land = palette(s.word(1, "green"));
  const uint32_t seed = seedOf(s.row.path);
  const float horizon = s.height * 0.42f;
  const Spot sun{s.width * (0.2f + 0.6f * noise(0, 0, seed)), horizon * 0.8f};
  paint(s.picture, roundBox(0, 0, s.width, horizon + 80, 0), [&](float x, float y) {
    const float glow = std::max(0.0f, 1 - std::hypot(x - sun.x, y - sun.y) / 260);
    return sky.dark.mix(sky.base, std::min(1.0f, y / horizon)).mix(kGoldLight, glow * glow * 0.35f);
  });
  paint(s.picture, disc(sun.x, sun.y, 34), plain(kGoldLight.fade(0.4f)), 6);
  constexpr int kRanges = 5;
  for (int range = 0; range < kRanges; ++range) {
    const float near = static_cast<float>(range) / (kRanges - 1);
    const float level = horizon + (s.height - horizon) * near * near * 0.7f;
    const float shift = noise(range, 1, seed) * 9;
    std::vector<float> crest(static_cast<size_t>(s.row.width));
    for (size_t x = 0; x < crest.size(); ++x) {
      const float phase = static_cast<float>(x) / (60 + 70 * near) + shift;
      crest[x] = level + (std::sin(phase) + std::sin(phase * 2.3f) * 0.4f) * 20;
    }
    const Rgba top = sky.base.mix(land.base, 0.3f + 0.7f * near).mix(land.dark, near * 0.55f);
    // Halved, since on a slope the edge is nearer than the height above it.
    paint(
        s.picture, [&](float x, float y) { return (crest[static_cast<size_t>(x)] - y) / 2; },
        downwards(top, top.mix(kInk, 0.4f), level, level + 220));
  }
}

/// A tall or wide plate with a large sign: the entrance to a game mode.
void banner(const Sheet& s) {
  const Palette& tone = palette(s.word(0, "blue"));
  paint(s.picture, s.box(0.5f, 16), plain(kInk));
  paint(s.picture, s.box(2, 15), downwards(tone.base, tone.dark, 0, s.height));
  const std::string side = s.word(2);
  const float x = s.width * (side == "left" ? 0.25f : side == "right" ? 0.75f : 0.5f);
  const float y = s.height * (s.height > s.width ? 0.36f : 0.5f);
  const float radius = std::min(s.width, s.height) * 0.4f;
  paint(s.picture, disc(x, y, radius * 0.8f), plain(tone.light.fade(0.55f)), radius * 0.6f);
  drawSign(s.picture, s.word(1), x, y, radius * 0.75f, kGoldLight, kGold);
  goldRim(s, 2, 15, 3);
}

void wall(const Sheet& s) {
  const Palette& tone = palette(s.word(0, "grey"));
  constexpr float kLength = 94, kCourse = 46;
  paint(s.picture, s.box(0, 0), [&](float x, float y) {
    const int course = static_cast<int>(y / kCourse);
    const float along = x + (course % 2 ? kLength / 2 : 0);
    const bool isJoint = std::fmod(along, kLength) < 3 || std::fmod(y, kCourse) < 3;
    const float shade = noise(static_cast<int>(along / kLength), course);
    return isJoint ? tone.dark.mix(kInk, 0.3f) : tone.dark.mix(tone.base, 0.2f + 0.3f * shade);
  });
}

/// A patch without an edge: a cloud, or light behind a dark text.
void haze(const Sheet& s) {
  const float soft = std::min(s.height / 2, 90.0f);
  paint(s.picture, s.box(soft / 2, soft), plain(palette(s.word(0, "paper")).light.fade(0.4f)),
        soft);
}

void mask(const Sheet& s) { paint(s.picture, s.box(0, 0), plain(hex(0x05070D, 0.66f))); }

void panel(const Sheet& s) {
  const Palette& tone = palette(s.word(0, "navy"));
  paint(s.picture, s.box(1, 18), plain(kInk));
  paint(s.picture, s.box(3, 16), [&](float x, float y) {
    const float grain = noise(static_cast<int>(x), static_cast<int>(y)) * 0.03f;
    return tone.light.mix(tone.base, std::min(1.0f, y / 90))
        .mix(tone.dark, y / s.height * 0.6f)
        .mix(kWhite, grain);
  });
  goldRim(s, 3, 16, 4);
  const float corner = 14;
  for (const float x : {corner, s.width - corner})
    for (const float y : {corner, s.height - corner})
      drawSign(s.picture, "spark", x, y, 6, kGoldLight, kGold);
}

/// A field within a panel.
void box(const Sheet& s) {
  const Palette& tone = palette(s.word(0, "navy"));
  const float radius = std::min(12.0f, s.height / 5);
  paint(s.picture, s.box(0.5f, radius), plain(kInk.fade(0.55f)));
  paint(s.picture, s.box(2, radius - 1),
        downwards(tone.dark.fade(0.9f), tone.base.fade(0.8f), 0, s.height));
  paint(s.picture, rim(s.box(2, radius - 1), 0, 1.5f), plain(tone.light.fade(0.7f)));
}

/// Plates side by side on a clear background: a colour, then the left and right edge of each.
void plates(const Sheet& s) {
  const Palette& tone = palette(s.word(0, "navy"));
  for (size_t i = 1; !s.word(i + 1).empty(); i += 2) {
    const float left = std::stof(s.word(i)), width = std::stof(s.word(i + 1)) - left;
    const auto plate = roundBox(left, 4, width, s.height - 8, 14);
    paint(s.picture, plate, downwards(tone.base, tone.dark, 0, s.height));
    paint(s.picture, rim(plate, 0, 2), plain(kGold));
  }
}

/// A sheet of parchment: the rows of most lists.
void paper(const Sheet& s) {
  const Palette& tone = palette(s.word(0, "paper"));
  const float radius = std::min(10.0f, s.height / 5);
  paint(s.picture, s.box(1, radius), plain(tone.dark.mix(kInk, 0.4f)));
  paint(s.picture, s.box(2.5f, radius - 1), [&](float x, float y) {
    const float edge = std::min({x, y, s.width - x, s.height - y});
    const float grain = noise(static_cast<int>(x / 3), static_cast<int>(y)) * 0.10f;
    return tone.light.mix(tone.base, y / s.height)
        .mix(tone.dark, grain)
        .mix(tone.dark, std::clamp(0.45f - edge / 30, 0.0f, 0.45f));
  });
  paint(s.picture, rim(s.box(6, radius - 3), 0, 1), plain(tone.dark.fade(0.5f)));
}

/// The bar behind a title: it fades out to both sides.
void ribbon(const Sheet& s) {
  const Palette& tone = palette(s.word(0, "red"));
  const float middle = s.width / 2, low = s.height - 4;
  const auto side = [&](float x) {
    return std::clamp((middle - std::abs(x - middle)) / (s.width * 0.16f), 0.0f, 1.0f);
  };
  paint(s.picture, roundBox(0, 4, s.width, low - 4, 0),
        [&](float x, float y) { return tone.light.mix(tone.dark, y / s.height).fade(side(x)); });
  for (const float y : {5.0f, low - 4})
    paint(s.picture, roundBox(0, y, s.width, 2.5f, 0),
          [&](float x, float) { return kGold.fade(side(x)); });
}

/// The ornament along the left edge of a page.
void side(const Sheet& s) {
  const float w = s.width * 0.55f;  // the rest is clear: buttons reach under it
  paint(s.picture, roundBox(-w, 0, w * 2 - 2, s.height, 8),
        downwards(hex(0x53391F), hex(0x2A1A0D), 0, s.height));
  paint(s.picture, roundBox(w - 6, 0, 3, s.height, 1),
        downwards(kGoldLight, kGoldDark, 0, s.height));
  paint(s.picture, roundBox(2, 0, 2, s.height, 1), plain(kGoldDark));
  for (float y = 40; y < s.height; y += 90)
    drawSign(s.picture, "gem", w / 2 - 1, y, w * 0.3f, kGoldLight, kGold);
}

void button(const Sheet& s) {
  const Palette& tone = palette(s.word(0, "blue"));
  const float radius = std::min(s.height * 0.24f, 14.0f);
  paint(s.picture, s.box(0.5f, radius + 2), plain(kInk.fade(0.9f)));
  paint(s.picture, s.box(2, radius), downwards(tone.light, tone.base, 0, s.height * 0.8f));
  paint(s.picture, roundBox(4, s.height * 0.52f, s.width - 8, s.height * 0.48f - 5, radius),
        plain(tone.dark.fade(0.32f)), 4);
  paint(s.picture, roundBox(6, 5, s.width - 12, s.height * 0.3f, radius),
        downwards(kWhite.fade(0.38f), kWhite.fade(0.04f), 5, s.height * 0.36f));
  if (tone.name == "grey")
    paint(s.picture, rim(s.box(2, radius), 0, 2), plain(hex(0xC9CED6)));
  else
    goldRim(s, 2, radius, 2.5f);
  if (const std::string sign = s.word(1); !sign.empty())
    drawSign(s.picture, sign, s.width / 2, s.height / 2, std::min(s.width, s.height) * 0.28f,
             kWhite, kGoldLight);
}

/// A button whose sign leaves the lower half to a caption.
void tab(const Sheet& s) {
  const Palette& tone = palette(s.word(0, "navy"));
  paint(s.picture, s.box(0.5f, 16), plain(kInk));
  paint(s.picture, s.box(2, 14),
        downwards(tone.light.mix(tone.base, 0.4f), tone.dark, 0, s.height * 1.3f));
  goldRim(s, 2, 14, 2.5f);
  drawSign(s.picture, s.word(1), s.width / 2, 37, 24, kGoldLight, kGold);
}

/// Where a text is typed or a value stands.
void input(const Sheet& s) {
  const Palette& tone = palette(s.word(0, "paper"));
  const float radius = std::min(8.0f, s.height / 4);
  paint(s.picture, s.box(0.5f, radius), plain(tone.dark.mix(kInk, 0.5f)));
  paint(s.picture, s.box(2, radius - 1),
        downwards(tone.base.mix(tone.dark, 0.25f), tone.light, 0, s.height * 0.35f));
}

void bar(const Sheet& s) {
  const Palette& tone = palette(s.word(0, "green"));
  const float radius = s.height / 2;
  paint(s.picture, s.box(0, radius), downwards(tone.light, tone.base, 0, s.height));
  paint(s.picture, roundBox(3, 2, s.width - 6, s.height * 0.35f, radius),
        plain(kWhite.fade(0.35f)));
}

/// The background of a `bar`.
void groove(const Sheet& s) {
  const float radius = s.height / 2;
  paint(s.picture, s.box(0, radius), plain(kGoldDark));
  paint(s.picture, s.box(2, radius), downwards(kInk, hex(0x26314D), 0, s.height));
}

/// A sign on its own: arrows, stars, locks.
void sign(const Sheet& s) {
  const Palette& tone = palette(s.word(1, "gold"));
  drawSign(s.picture, s.word(0), s.width / 2, s.height / 2, std::min(s.width, s.height) * 0.43f,
           tone.light.mix(kWhite, 0.3f), tone.base);
}

void medal(const Sheet& s, float r) {
  const Palette& tone = palette(s.word(1, "blue"));
  const float cx = s.width / 2, cy = s.height / 2;
  paint(s.picture, disc(cx, cy, r), plain(kInk));
  paint(s.picture, disc(cx, cy, r - 1), downwards(kGoldLight, kGoldDark, cy - r, cy + r));
  paint(s.picture, disc(cx, cy, r * 0.86f), [&](float x, float y) {
    return tone.light.mix(tone.dark,
                          std::min(1.0f, std::hypot(x - cx * 0.8f, y - cy * 0.7f) / r * 0.9f));
  });
}

/// The sign that the first word names, or else the word's first two letters. White text stays
/// readable on a `dark` one.
void emblem(const Sheet& s, float y, float radius) {
  const Palette& tone = palette(s.word(1, "blue"));
  const bool isDark = s.word(2) == "dark";
  if (!drawSign(s.picture, s.word(0), s.width / 2, y, radius,
                isDark ? tone.base.mix(tone.dark, 0.2f) : kWhite,
                isDark ? tone.base.mix(tone.dark, 0.5f) : tone.light.mix(kWhite, 0.5f)))
    write(s.picture, s.word(0).substr(0, 2), s.width / 2, y, radius * 1.8f, radius * 2.5f,
          kGoldLight);
}

/// A round medal with a sign.
void icon(const Sheet& s) {
  const float radius = std::min(s.width, s.height) / 2 - 1;
  medal(s, radius);
  emblem(s, s.height / 2, radius * 0.55f);
}

/// A medal with a plate for its caption: the buttons of the main screen.
void entrance(const Sheet& s) {
  medal(s, s.width * 0.43f);
  emblem(s, s.height * 0.41f, s.width * 0.2f);
  paint(s.picture, roundBox(2, s.height * 0.65f, s.width - 4, s.height * 0.29f, 10),
        plain(kInk.fade(0.8f)));
}

/// Brings the foot of an item or head to a middle brightness: its caption is white on most screens
/// and dark on some.
void evenOutFoot(const Sheet& s) {
  constexpr float kBrightness = 0.44f;
  paint(s.picture, s.box(0, 8), [&](float x, float y) {
    const Rgba below = colourOf(s.picture.at(static_cast<int>(x), static_cast<int>(y)));
    const float own = 0.3f * below.r + 0.59f * below.g + 0.11f * below.b;
    const Rgba even = own < kBrightness ? below.mix(kWhite, (kBrightness - own) / (1 - own))
                                        : below.mix(hex(0), 1 - kBrightness / own);
    return even.fade(std::clamp((y / s.height - 0.64f) / 0.16f, 0.0f, 1.0f));
  });
}

/// An item: a square with a sign above its count.
void tile(const Sheet& s) {
  const Palette& tone = palette(s.word(1, "blue"));
  const Rgba middle = s.word(2) == "dark" ? tone.dark : tone.base;
  paint(s.picture, s.box(0, 8), downwards(tone.dark.mix(kInk, 0.3f), middle, 0, s.height * 0.7f));
  evenOutFoot(s);
  emblem(s, s.height * 0.39f, s.height * 0.29f);
}

/// The frame of a card, clear at the top, where the details screen has a button and the title.
void card(const Sheet& s) {
  const Palette& tone = palette(s.word(0, "blue"));
  const float top = s.height * 0.045f;
  const auto frame = [&](float inset, float radius) {
    return roundBox(inset, top + inset, s.width - 2 * inset, s.height - top - 2 * inset, radius);
  };
  paint(s.picture, frame(0.5f, 20), plain(kInk));
  paint(s.picture, frame(2, 19), downwards(tone.light, tone.base, 0, s.height));
  paint(s.picture, frame(10, 12), plain(tone.dark.mix(kInk, 0.55f)));
  paint(s.picture, rim(frame(9, 12), 0, 2), plain(kGold));
}

void art(const Sheet& s) { paintPortrait(s.picture, s.row.word); }

void figure(const Sheet& s) {
  art(s);
  fadeEdges(s.picture);
}

/// A small portrait, shaded where levels and names are written across it.
void head(const Sheet& s) {
  art(s);
  paint(s.picture, s.box(0, 0), downwards(kInk.fade(0.7f), kInk.fade(0), 0, s.height * 0.4f));
  evenOutFoot(s);
}

/// A frame with nothing in it.
void border(const Sheet& s) {
  const Palette& tone = palette(s.word(0, "gold"));
  const float radius = std::min(s.width, s.height) * 0.1f;
  paint(s.picture, rim(s.box(0.5f, radius), 0, 5), plain(kInk.fade(0.8f)));
  paint(s.picture, rim(s.box(1.5f, radius), 0, 3), downwards(tone.light, tone.base, 0, s.height));
}

/// A stamp with a text.
void badge(const Sheet& s) {
  const Palette& tone = palette(s.word(0, "red"));
  const float radius = s.height * 0.2f;
  paint(s.picture, s.box(0.5f, radius), plain(kInk.fade(0.8f)));
  paint(s.picture, s.box(2, radius - 1), downwards(tone.light, tone.base, 0, s.height));
  paint(s.picture, rim(s.box(4, radius - 2), 0, 1.5f), plain(kWhite.fade(0.6f)));
  write(s.picture, wordsFrom(s.row, 1), s.width / 2, s.height / 2, s.height * 0.5f, s.width - 20,
        kWhite, 1.5f);
}

/// A text as a picture.
void text(const Sheet& s) {
  write(s.picture, wordsFrom(s.row, 1), s.width / 2, s.height / 2, s.height * 0.72f, s.width - 8,
        palette(s.word(0, "gold")).base, std::clamp(s.height / 16, 1.5f, 5.0f));
}

/// A soft light, for particles and additive pictures.
void glow(const Sheet& s) {
  const Palette& tone = palette(s.word(0, "gold"));
  const float cx = s.width / 2, cy = s.height / 2;
  paint(s.picture, s.box(0, 0), [&](float x, float y) {
    const float far = std::hypot((x - cx) / cx, (y - cy) / cy);
    const float light = std::max(0.0f, 1 - far);
    return tone.base.mix(kWhite, light * light).fade(light * light * (3 - 2 * light));
  });
}

struct Kind {
  std::string_view name;
  void (*paint)(const Sheet&);
};
constexpr Kind kKinds[] = {
    {"background", background},
    {"landscape", landscape},
    {"banner", banner},
    {"wall", wall},
    {"haze", haze},
    {"blank", [](const Sheet&) {}},
    {"mask", mask},
    {"panel", panel},
    {"box", box},
    {"plates", plates},
    {"paper", paper},
    {"ribbon", ribbon},
    {"side", side},
    {"button", button},
    {"tab", tab},
    {"input", input},
    {"bar", bar},
    {"groove", groove},
    {"sign", sign},
    {"icon", icon},
    {"entrance", entrance},
    {"tile", tile},
    {"card", card},
    {"art", art},
    {"figure", figure},
    {"head", head},
    {"border", border},
    {"badge", badge},
    {"text", text},
    {"glow", glow},
};

/// Nothing when a kind is unknown, a size is missing or a detail lies outside.
std::optional<Picture> pictureOf(const Row& row) {
  const auto* kind = std::ranges::find(kKinds, row.kind, &Kind::name);
  if (kind == std::end(kKinds) || row.width <= 0 || row.height <= 0) return {};
  Picture picture(row.width, row.height);
  kind->paint({picture, row, static_cast<float>(row.width), static_cast<float>(row.height)});
  for (const Row& detail : row.details) {
    const auto part = pictureOf(detail);
    const int top = row.height - detail.y - detail.height;
    if (!part || std::min({detail.x, detail.y, top}) < 0 || detail.x + detail.width > row.width)
      return {};
    layOver(picture, *part, detail.x, top);
  }
  return picture;
}

}  // namespace

bool isPicture(std::string_view kind) {
  return std::ranges::find(kKinds, kind, &Kind::name) != std::end(kKinds);
}

bool paintPicture(const Row& row) {
  const auto picture = pictureOf(row);
  return picture && writeFile(row.path, encodePicture(*picture));
}

}  // namespace kelvara::painter
