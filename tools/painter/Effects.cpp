// The effects of a battle. A sign says what happens, its colour what kind of effect it is, and its
// motion whether it helps or harms.

#include <fmt/format.h>

#include "tools/painter/Brush.h"
#include "tools/painter/Rows.h"

namespace kelvara::painter {

namespace {

/// One copy of the sign in a frame that reaches from -1 to 1, y down.
struct Pose {
  float x = 0, y = 0, radius = 0.5f, angle = 0, opacity = 1;
};

/// The time within the effect and the copy of the sign, both from 0 to 1.
struct Moment {
  float time, copy;

  /// The copy's own time: each copy starts later than the one before it.
  float own() const { return std::clamp(time * 1.5f - copy * 0.5f, 0.0f, 1.0f); }
  /// Copies stand side by side in a mixed order.
  float lane() const { return (std::fmod(copy * 3 + 0.3f, 1.0f) - 0.5f) * 1.3f; }
  float turn() const { return 2 * kPi * copy; }
};

/// The opacity of what appears quickly, stays, and fades.
float shown(float time) { return std::clamp(std::min(time * 6, (1 - time) * 4), 0.0f, 1.0f); }
/// Goes from 0 to 1 in the first third of the time, slowing down.
float arrived(float time) { return 1 - std::pow(1 - std::min(1.0f, time * 3), 2.0f); }

Pose around(float angle, float far, float radius, float opacity) {
  return {std::sin(angle) * far, -std::cos(angle) * far, radius, angle, opacity};
}

struct Motion {
  std::string_view name;
  int copies;
  float light;  // behind the signs
  Pose (*pose)(Moment);
};

constexpr Motion kMotions[] = {
    {"rise", 5, 0.5f,
     [](Moment m) { return Pose{m.lane(), 0.7f - m.own() * 1.4f, 0.3f, 0, shown(m.own())}; }},
    {"fall", 5, 0.5f,
     [](Moment m) { return Pose{m.lane(), m.own() * 1.4f - 0.7f, 0.3f, 0, shown(m.own())}; }},
    {"burst", 8, 0.9f,
     [](Moment m) { return around(m.turn(), 0.2f + m.time * 0.55f, 0.26f, shown(m.time)); }},
    {"gather", 6, 0.6f,
     [](Moment m) {
       return around(m.turn() + m.time, 0.75f - m.time * 0.65f, 0.24f, shown(m.time));
     }},
    {"swirl", 5, 0.5f,
     [](Moment m) { return around(m.turn() + m.time * 5, 0.6f, 0.28f, shown(m.time)); }},
    {"grow", 1, 0.7f,
     [](Moment m) { return Pose{0, 0, 0.2f + arrived(m.time) * 0.55f, 0, shown(m.time) * 0.9f}; }},
    {"stamp", 1, 0.6f,
     [](Moment m) { return Pose{0, 0, 0.95f - arrived(m.time) * 0.4f, 0, shown(m.time)}; }},
    {"strike", 1, 0.9f,
     [](Moment m) { return Pose{0, arrived(m.time) * 0.4f - 0.3f, 0.68f, 0, shown(m.time)}; }},
    {"thrust", 1, 0.3f,
     [](Moment m) { return Pose{0, 0.3f - m.time * 0.6f, 0.68f, 0, shown(m.time)}; }},
    {"slash", 1, 0.6f,
     [](Moment m) { return Pose{0, 0, 0.85f, m.time * 3 - 1.2f, shown(m.time)}; }},
    {"flurry", 4, 0.6f,
     [](Moment m) {
       return around(m.turn() * 1.2f + 0.7f, m.own() * 0.7f - 0.35f, 0.6f, shown(m.own()));
     }},
    {"fly", 1, 0, [](Moment m) { return Pose{m.time * 1.2f - 0.6f, 0, 0.38f, m.time * 12}; }},
    {"tumble", 1, 0.5f,
     [](Moment m) {
       return Pose{0, -std::abs(std::sin(m.time * 9)) * (1 - m.time) * 0.5f, 0.48f,
                   m.time * 4 * kPi};
     }},
    // These end as they begin, and so can repeat.
    {"throb", 1, 0,
     [](Moment m) { return Pose{0, 0, 0.8f + std::sin(m.time * 2 * kPi) * 0.1f, 0, 0.8f}; }},
    {"veil", 1, 0,
     [](Moment m) { return Pose{0, 0, 0.95f, 0, 0.35f + std::sin(m.time * 2 * kPi) * 0.1f}; }},
    {"orbit", 3, 0,
     [](Moment m) { return around(m.turn() + m.time * 2 * kPi / 3, 0.62f, 0.32f, 1); }},
    {"bubble", 5, 0,
     [](Moment m) {
       const float time = std::fmod(m.time + m.copy, 1.0f);
       return Pose{m.lane(), 0.65f - time * 1.3f, 0.3f, 0, shown(time)};
     }},
};

/// Lays the square `sign` over the square `frame`.
void stamp(Picture& frame, const Picture& sign, const Pose& pose) {
  const float half = static_cast<float>(frame.width) / 2, radius = pose.radius * half;
  const Spot centre{half * (1 + pose.x), half * (1 + pose.y)};
  const float zoom = static_cast<float>(sign.width) / 2 / radius;
  const float cos = std::cos(pose.angle) * zoom, sin = std::sin(pose.angle) * zoom;
  paint(frame, disc(centre.x, centre.y, radius * 1.4f), [&](float x, float y) {
    const float dx = x - centre.x, dy = y - centre.y;
    const int column = static_cast<int>(dx * cos + dy * sin + static_cast<float>(sign.width) / 2);
    const int row = static_cast<int>(dy * cos - dx * sin + static_cast<float>(sign.width) / 2);
    if (column < 0 || row < 0 || column >= sign.width || row >= sign.width) return kInk.fade(0);
    const uint8_t* pixel = sign.at(column, row);
    return hex(pixel[0] << 16 | pixel[1] << 8 | pixel[2],
               static_cast<float>(pixel[3]) / 255 * pose.opacity);
  });
}

Picture frameOf(const Motion& motion, const Picture& sign, const Palette& tone, float time) {
  Picture frame(sign.width, sign.width);
  const float half = static_cast<float>(sign.width) / 2;
  paint(frame, disc(half, half, half), [&](float x, float y) {
    const float near = std::max(0.0f, 1 - std::hypot(x - half, y - half) / half);
    return tone.light.fade(std::min(1.0f, near * 2) * motion.light * shown(time));
  });
  for (int i = 0; i < motion.copies; ++i)
    stamp(frame, sign,
          motion.pose({time, static_cast<float>(i) / static_cast<float>(motion.copies)}));
  return frame;
}

}  // namespace

/// "effect <count> <colour> <sign> <motion>": square frames of the row's width. A row named
/// "01.png" becomes numbered pictures, any other a sheet.
bool paintEffect(const Row& row) {
  const int count = std::atoi(wordAt(row, 0).c_str());
  const Palette& tone = palette(wordAt(row, 1));
  const auto* motion = std::ranges::find(kMotions, wordAt(row, 3), &Motion::name);
  Picture sign(row.width, row.width);
  const float half = static_cast<float>(row.width) / 2;
  if (count < 1 || motion == std::end(kMotions) ||
      !drawSign(sign, wordAt(row, 2), half, half, half * 0.85f, tone.light.mix(kWhite, 0.6f),
                tone.base))
    return false;

  std::vector<Picture> frames;
  for (int i = 0; i < count; ++i)
    frames.push_back(
        frameOf(*motion, sign, tone, (static_cast<float>(i) + 0.5f) / static_cast<float>(count)));
  if (fileName(row.path) != "01.png") return writeSheet(row.path, frames);

  const std::string folder = row.path.substr(0, row.path.rfind('/'));
  for (int i = 0; i < count; ++i)
    if (!writeFile(fmt::format("{}/{:02}.png", folder, i + 1), encodePicture(frames[i])))
      return false;
  return true;
}

}  // namespace kelvara::painter
