#pragma once

#include <string>
#include <string_view>

#include "engine/Figure.h"

namespace kelvara {

/// A skeleton from a file with one figure. Many nodes can show the same data; it lives as long as
/// the last of them.
class Skeleton : public FigureNode {
 public:
  /// Reads a figure and its sheet. Never null: a missing or broken file gives, with one log line,
  /// a figure without parts.
  static RetainRef<Figure> load(std::string_view skeleton, std::string_view sheet, float scale = 1);

  static Skeleton* create(Figure* figure) { return make<Skeleton>(figure); }
  bool init(Figure* figure);

  void setAnimation(size_t track, std::string_view name, bool loop);
  /// Freezes the figure as it stands.
  void clearTracks() { stopPlaying(); }
};

/// A skeleton by name from a file that can hold several.
class Armature : public FigureNode {
 public:
  /// A missing file or name gives, with one log line, a node without parts.
  static Armature* create(std::string_view skeleton, std::string_view sheet,
                          std::string_view name) {
    return make<Armature>(skeleton, sheet, name);
  }
  bool init(std::string_view skeleton, std::string_view sheet, std::string_view name);

  /// Blends from the current pose to the first for `fadeIn` seconds; then each loop takes
  /// `seconds`, and 0 `loops` go on forever. Negative values are replaced by those of the file.
  void play(std::string_view animation, float fadeIn = -1, float seconds = -1, int loops = -1);
  void setTimeScale(float scale) { speed_ = std::max(scale, 0.0f); }

  /// Forgets the files that were read.
  static void purge();
};

}  // namespace kelvara
