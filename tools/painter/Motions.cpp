#include <fmt/format.h>

#include <sstream>

#include "tools/painter/Brush.h"
#include "tools/painter/Rows.h"

namespace kelvara::painter {

namespace {

std::string withEnding(std::string_view path, std::string_view ending) {
  return std::string(path.substr(0, path.rfind('.'))).append(ending);
}

/// One frame of a bursting light, in a square: its rays turn and grow, then vanish behind a ring
/// while `progress` goes from 0 to 1.
Picture burst(const Palette& tone, int size, float progress) {
  Picture picture(size, size);
  const float centre = static_cast<float>(size) / 2, radius = centre * (0.45f + progress * 0.55f);
  const float light = std::sin(kPi * (0.15f + progress * 0.85f));
  paint(picture, disc(centre, centre, radius), [&](float x, float y) {
    const float far = std::min(1.0f, std::hypot(x - centre, y - centre) / radius);
    const float angle = std::atan2(y - centre, x - centre) + progress * 0.6f;
    const float core = std::exp(-far * far * 14);
    const float rays = std::pow(0.5f + 0.5f * std::cos(12 * angle), 3.0f) * (1 - far) * 0.8f;
    const float ring =
        std::exp(-std::pow((far - 0.85f) * 16, 2.0f)) * std::max(0.0f, progress - 0.5f) * 2;
    return tone.light.mix(kWhite, core).fade(std::min(1.0f, core + rays + ring) * light);
  });
  return picture;
}

}  // namespace

bool writeSheet(std::string_view path, const std::vector<Picture>& frames) {
  const int count = static_cast<int>(frames.size());
  const int width = frames[0].width, height = frames[0].height;
  const int columns = std::max(1, 2048 / width);
  Picture picture(std::min(count, columns) * width, (count + columns - 1) / columns * height);
  const std::string name = fileName(withEnding(path, ""));
  std::string sheet = fmt::format("sheet picture={}\n", fileName(path));
  for (int i = 0; i < count; ++i) {
    const int left = i % columns * width, top = i / columns * height;
    paste(picture, frames[i], left, top);
    sheet += fmt::format("frame {}_{:02}.png x={} y={} width={} height={}\n", name, i + 1, left,
                         top, width, height);
  }
  return writeFile(path, encodePicture(picture)) && writeFile(withEnding(path, ".plist"), sheet);
}

/// "frames <count> <colour>": a sheet of a bursting light, in frames of the row's size.
bool paintFrames(const Row& row) {
  const int count = std::clamp(std::atoi(wordAt(row, 0, "8").c_str()), 1, 60);
  std::vector<Picture> frames;
  for (int i = 0; i < count; ++i)
    paste(frames.emplace_back(row.width, row.height),
          burst(palette(wordAt(row, 1, "gold")), std::min(row.width, row.height),
                static_cast<float>(i) / static_cast<float>(count)),
          0, 0);
  return writeSheet(row.path, frames);
}

/// "particles <colour> <up|down|around>", with a picture of its own; the size is that of a
/// particle.
bool paintParticles(const Row& row) {
  const std::string way = wordAt(row, 1, "up"), picture = fileName(withEnding(row.path, ".png"));
  const bool around = way == "around";
  const std::string text = fmt::format(
      "particles picture={} additive=1 rate=24 most=90\n"
      "life value=3 spread=1\n"
      "x value=0 spread={}\n"
      "y value=0 spread=20\n"
      "speed value=70 spread=40\n"
      "angle value={} spread={}\n"
      "spin value=0 spread=60\n"
      "first size={} opacity=255\n"
      "last size={} opacity=0\n",
      picture, around ? 10 : 260, way == "down" ? 270 : 90, around ? 180 : 25, row.width,
      row.width / 3);
  const Picture spark = burst(palette(wordAt(row, 0, "gold")), row.width, 0.45f);
  return writeFile(row.path, text) && writeFile(withEnding(row.path, ".png"), encodePicture(spark));
}

/// "skeleton <armature> <animation>[,<animation>] <seconds> <what>": a text or a sign that pops up
/// in front of a light, or an empty frame. The sheet is "texture.xml" beside a "skeleton.xml",
/// otherwise it ends in ".atlas".
bool paintSkeleton(const Row& row) {
  const std::string armature = wordAt(row, 0, "-"), animations = wordAt(row, 1, "animation");
  const float seconds = std::max(0.1f, std::strtof(wordAt(row, 2, "1").c_str(), nullptr));
  const std::string text = wordsFrom(row, 3);
  const bool ofXml = row.path.ends_with("skeleton.xml");
  const std::string folder = row.path.substr(0, row.path.rfind('/') + 1);
  const std::string sheet = ofXml ? folder + "texture.xml" : withEnding(row.path, ".atlas");
  const std::string pictureFile = withEnding(sheet, ".png");

  const int w = row.width, h = row.height;
  Picture picture(w + h, h);
  Picture banner(w, h);
  const float width = static_cast<float>(w), height = static_cast<float>(h);
  if (text.empty())
    paint(banner, rim(roundBox(1, 1, width - 2, height - 2, 16), 0, 4),
          downwards(kGoldLight, kGoldDark, 0, height));
  else if (!drawSign(banner, text, width / 2, height / 2, height * 0.4f, kGoldLight, kGold))
    write(banner, text, width / 2, height / 2, height * 0.6f, width - 12, kGold, 4);
  paste(picture, banner, 0, 0);
  if (!text.empty()) paste(picture, burst(palette("gold"), h, 0.5f), w, 0);

  std::string figure = "skeleton\n";
  if (armature != "-") figure += fmt::format("armature {}\n", armature);
  figure +=
      "part light picture=light additive=1 scale=2.4\n"
      "part banner picture=banner z=1\n";
  std::istringstream names(animations);
  for (std::string name; std::getline(names, name, ',');)
    figure += fmt::format(
        "animation {} seconds={}\n"
        "key light time=0 opacity=0 rotation=0\n"
        "key light time={} opacity=255 rotation=40\n"
        "key light time={} opacity=0 rotation=180\n"
        "key banner time=0 scale=0.2 opacity=0\n"
        "key banner time={} scale=1.15 opacity=255\n"
        "key banner time={} scale=1\n"
        "key banner time={} scale=1 opacity=255\n"
        "key banner time={} opacity={}\n",
        name, seconds, seconds * 0.25f, seconds, seconds * 0.18f, seconds * 0.28f, seconds * 0.8f,
        seconds,
        name == "btlOp" ? 0 : 255);  // fades out: the growth screens leave it in place
  return writeFile(row.path, figure) && writeFile(pictureFile, encodePicture(picture)) &&
         writeFile(sheet, fmt::format("sheet picture={}\n"
                                      "frame banner x=0 y=0 width={} height={}\n"
                                      "frame light x={} y=0 width={} height={}\n",
                                      fileName(pictureFile), w, h, w, h, h));
}

/// "person <name>": the skeleton of a portrait that stands on its origin and breathes. Those of
/// cards are read at a quarter of their size.
bool paintPerson(const Row& row) {
  const std::string pictureFile = withEnding(row.path, ".png");
  Picture picture(row.width, row.height);
  paintPortrait(picture, row.word);
  return writeFile(row.path,
                   "skeleton\n"
                   "part body picture=body anchory=0\n"
                   "animation animation seconds=3\n"
                   "key body time=0 scale=4\n"
                   "key body time=1.5 scale=4.1\n"
                   "key body time=3 scale=4\n") &&
         writeFile(pictureFile, encodePicture(picture)) &&
         writeFile(withEnding(row.path, ".atlas"),
                   fmt::format("sheet picture={}\nframe body x=0 y=0 width={} height={}\n",
                               fileName(pictureFile), row.width, row.height));
}

/// "scene <seconds> <class>[=<picture>] ...": nodes of these classes that grow into place, side by
/// side when there are several, over the row's size. A word "at=x,y[,scale]" places those after it.
bool paintScene(const Row& row) {
  const float seconds = std::max(0.1f, std::strtof(wordAt(row, 0, "1").c_str(), nullptr));
  const auto words = split(row.word);
  std::string parts, keys;
  const auto isOrigin = [](const std::string& word) { return word.starts_with("at="); };
  const size_t count = words.size() - 1 - std::ranges::count_if(words, isOrigin);
  float originX = 0, originY = 0, scale = 1;
  for (size_t i = 1, next = 0; i < words.size(); ++i) {
    if (isOrigin(words[i])) {
      std::istringstream numbers(words[i].substr(3));
      char comma = 0;
      numbers >> originX >> comma >> originY >> comma >> scale;
      continue;
    }
    const size_t place = next++;
    const size_t columns = row.width > 0 ? std::min<size_t>(count, 4) : 1;
    const size_t rows = (count + columns - 1) / columns;
    const float x =
        (static_cast<float>(place % columns) + 0.5f) / static_cast<float>(columns) - 0.5f;
    const float y = 0.5f - (static_cast<float>(place / columns) + 0.5f) / static_cast<float>(rows);
    const size_t equals = words[i].find('=');
    const std::string name = words[i].substr(0, equals);
    const std::string picture = equals == name.npos ? "" : " picture" + words[i].substr(equals);
    parts += fmt::format("part {0} class={0}{3} x={1} y={2}\n", name,
                         originX + x * static_cast<float>(row.width),
                         originY + y * static_cast<float>(row.height), picture);
    const float start = seconds * 0.5f * static_cast<float>(place) / static_cast<float>(count);
    keys += fmt::format(
        "key {0} time=0 scale={4} opacity=0\n"
        "key {0} time={1}\n"
        "key {0} time={2} scale={5} opacity=255\n"
        "key {0} time={3} scale={6}\n",
        name, start, start + seconds * 0.3f, start + seconds * 0.45f, scale * 0.3f, scale * 1.1f,
        scale);
  }
  return writeFile(row.path,
                   fmt::format("scene\n{}animation play seconds={}\n{}", parts, seconds, keys));
}

}  // namespace kelvara::painter
