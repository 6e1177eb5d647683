#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "base/Xml.h"
#include "engine/Geometry.h"
#include "engine/Picture.h"

namespace kelvara {

/// One step of the tutorial.
struct TutorialInfo {
  enum Type : int32_t { Dialogue, Highlight, TouchTarget };  // all others are dialogues

  int32_t type = Dialogue;
  Point position;  // of the box
  Point target;    // its centre
  Size targetSize;
  int32_t pre = 0, delay = 0;  // milliseconds until it appears, and until it takes taps
  int32_t nomask = 0, fingerleft = 0;
  int32_t frame = 0;  // 1: a frame around the target instead of the mask

  int32_t icon = 0, enmotion = 0, enmotionAni = 0;  // the speaker's card, face and animation
  int32_t flip = 0;                                 // not 0: the speaker stands on the left
  std::string text, pic, dubbing;

  bool hasTarget() const { return type == Highlight || type == TouchTarget; }
  /// The area in which touches get through: a little smaller than the target, and a little lower.
  Rect touchArea() const;
  /// A dark picture of the design area, one pixel for `kMaskCell` points, with a hole at the
  /// target, whose edge can be marked.
  Picture mask(bool border = false) const;
  static constexpr int kMaskCell = 10;

  void read(const XmlElement& row);
};

/// The steps that wait for something to happen in a battle.
struct TutorialBattleEvent {
  int32_t type = 0;  // turn x 100 + phase, or 10,000 + the type of an event
  std::vector<TutorialInfo> steps;
};

// Both read what the file has for one value of the player's progress; nothing when it is missing or
// broken.
std::vector<TutorialInfo> loadTutorialSteps(std::string_view path, int32_t progress);
std::vector<TutorialBattleEvent> loadTutorialEvents(std::string_view path, int32_t progress);

}  // namespace kelvara
