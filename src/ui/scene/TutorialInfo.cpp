#include "ui/scene/TutorialInfo.h"

#include <tinyxml2.h>

#include <algorithm>
#include <array>

#include "ui/kit/Element.h"

namespace kelvara {

namespace {

constexpr int kColumns = 64, kRows = 96;
constexpr uint8_t kDark = 0x55;
constexpr std::array<uint8_t, 4> kOrange{0xEB, 0x64, 0, 0xFF};

/// Rounds to the nearest whole number, but negative values towards 0.
int roundingInt(float value) {
  const int whole = static_cast<int>(value);
  return whole + (value - static_cast<float>(whole) >= 0.5f);
}

void readSteps(const XmlElement& parent, std::vector<TutorialInfo>& steps) {
  for (const XmlElement& row : parent.children("Info")) steps.emplace_back().read(row);
}

}  // namespace

void TutorialInfo::read(const XmlElement& row) {
  const auto whole = [&](const char* name) { return static_cast<float>(row.number(name)); };
  position = {whole("x"), whole("y")};
  if (position == Point{}) position = kCentre;
  target = {whole("rx"), whole("ry")};
  targetSize = {whole("rw"), whole("rh")};
  row("type", type, "pre", pre, "delay", delay, "nomask", nomask, "fingerleft", fingerleft, "frame",
      frame, "icon", icon, "enmotion", enmotion, "enmotionAni", enmotionAni, "flip", flip, "text",
      text, "pic", pic, "dubbing", dubbing);
}

Rect TutorialInfo::touchArea() const {
  const auto [width, height] = targetSize;
  return {target.x - width / 2 + width / 20, target.y - height / 2 - height / 20,
          width - width / 20, height - height / 20};
}

Picture TutorialInfo::mask(bool border) const {
  const Size half = targetSize * 0.5f;
  const int left = roundingInt((target.x - half.width) / kMaskCell);
  const int right = roundingInt((target.x + half.width) / kMaskCell);
  const int top = roundingInt(kRows - (target.y + half.height) / kMaskCell);
  const int bottom = roundingInt(kRows - (target.y - half.height) / kMaskCell);

  Picture mask(kColumns, kRows);
  for (int y = 0; y < kRows; ++y)
    for (int x = 0; x < kColumns; ++x) {
      const bool isHole = x >= left && x < right && y >= top && y < bottom;
      const bool isEdge = x == left || x == right - 1 || y == top || y == bottom - 1;
      if (!isHole) mask.at(x, y)[3] = kDark;
      if (isHole && isEdge && border) std::ranges::copy(kOrange, mask.at(x, y));
    }
  return mask;
}

std::vector<TutorialInfo> loadTutorialSteps(std::string_view path, int32_t progress) {
  const auto file = util::load_xml(path);
  std::vector<TutorialInfo> steps;
  for (const XmlElement& part : XmlElement(*file).children("Tutorial"))
    if (part.number("id") == progress) readSteps(part, steps);
  return steps;
}

std::vector<TutorialBattleEvent> loadTutorialEvents(std::string_view path, int32_t progress) {
  const auto file = util::load_xml(path);
  std::vector<TutorialBattleEvent> events;
  for (const XmlElement& battle : XmlElement(*file).children("TutorialBattle")) {
    if (battle.number("id") != progress) continue;
    for (const XmlElement& event : battle.children("Event")) {
      events.push_back({event.number("type"), {}});
      readSteps(event, events.back().steps);
    }
  }
  return events;
}

}  // namespace kelvara
