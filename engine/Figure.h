#pragma once

#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Frames.h"
#include "engine/Node.h"

namespace kelvara {

/// Where a part of a figure stands in its parent part, and how it looks.
struct Pose {
  Point position;
  Point scale{1, 1};
  float rotation = 0, opacity = 255;

  Pose mix(const Pose& other, float share) const;
};

/// Parts that hang on each other and animations that move them: what skeleton files and scene
/// files hold. It is shared by all nodes that show it.
struct Figure : Ref {
  struct Part {
    std::string name;
    int parent = -1;      // place in the list, always before this one; -1 is the figure itself
    std::string picture;  // in a skeleton a frame of its sheet, in a scene a file
    std::string className;
    Pose rest;
    Point anchor{0.5f, 0.5f};
    int z = 0;
    bool additive = false;
  };
  struct Key {
    float time;
    Pose pose;
  };
  struct Track {
    size_t part;
    std::vector<Key> keys;  // never empty, in order of time
    Pose at(float time) const;
  };
  struct Motion {
    std::string name;
    float seconds = 0;
    float fade = 0;  // seconds to reach the first pose, unless the caller says otherwise
    int loops = 1;   // 0 is for ever
    std::vector<Track> tracks;
  };

  std::string file, name;
  std::vector<Part> parts;
  std::vector<Motion> motions;
  Frames frames;

  /// Null, with a log line, when there is none of that name.
  const Motion* motion(std::string_view name) const;
};

/// The figures of a file of that kind, "skeleton" or "scene", by name; those of a scene file and of
/// a skeleton file with only one may have none. Empty, with one log line, when the file is missing
/// or broken. The whole figure is scaled by `scale`.
std::vector<RetainRef<Figure>> loadFigures(std::string_view file, std::string_view kind,
                                           float scale = 1);

/// Shows a figure and plays its animations. Each play ends with one call of the listener, within a
/// later frame, also when the figure or the animation is missing; one that repeats for ever, that
/// is replaced, or whose node has left does not end.
class FigureNode : public Node {
 public:
  using Listener = std::function<void(std::string_view animation)>;
  /// The listener may play again or remove the node.
  void setCompleteListener(Listener listener) { listener_ = std::move(listener); }

  /// Null when the figure has no such part.
  Node* part(std::string_view name) const;

  void update(float dt) override;

 protected:
  using Maker = std::function<Node*(const Figure::Part&)>;
  /// `make` gives each part its node. A null figure gives a node without parts.
  void build(Figure* figure, const Maker& make);

  struct Play {
    std::string name;
    const Figure::Motion* motion = nullptr;
    float fade = 0;     // seconds from the old pose to the first
    float seconds = 0;  // for one turn
    int loops = 1;      // 0 is for ever
  };
  /// Plays on a track take effect in order; the first also puts all other parts at rest.
  void play(Play play, size_t track = 0);
  void stopPlaying();
  const Figure* figure() const { return figure_; }
  float speed_ = 1;

 private:
  struct Running : Play {
    /// True when that completes the play.
    bool advance(float dt);
    bool active = false;
    float time = 0;          // within the turn; below 0 during the fade
    std::vector<Pose> from;  // where the fade began
  };
  void pose(const Running& running, bool first);
  void showPoses();

  RetainRef<Figure> figure_;
  std::vector<RetainRef<Node>> nodes_;  // for each part, even one that the game took away
  std::vector<Pose> poses_;
  std::vector<Running> tracks_;
  Listener listener_;
};

}  // namespace kelvara
