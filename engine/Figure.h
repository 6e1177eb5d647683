#pragma once

#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Frames.h"
#include "engine/Node.h"

namespace kelvara {

/// The place of a figure's part, relative to its parent, and its looks.
struct Pose {
  Point position;
  Point scale{1, 1};
  float rotation = 0, opacity = 255;

  Pose mix(const Pose& other, float share) const;
};

/// A figure from a skeleton file or scene file: a tree of parts, and the animations that move them.
/// Shared by all nodes that show it.
struct Figure : Ref {
  struct Part {
    std::string name;
    int parent = -1;      // index of an earlier part; -1 is the figure itself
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
    int loops = 1;   // 0 is forever
    std::vector<Track> tracks;
  };

  std::string file, name;
  std::vector<Part> parts;
  std::vector<Motion> motions;
  Frames frames;

  /// Null, with a log line, when there is none of that name.
  const Motion* motion(std::string_view name) const;
};

/// The figures of a file of that kind, "skeleton" or "scene". One that is alone in its file may
/// have no name. Empty, with one log line, when the file is missing or broken.
std::vector<RetainRef<Figure>> loadFigures(std::string_view file, std::string_view kind,
                                           float scale = 1);

/// Shows a figure and plays its animations. The listener is called once at the end of each play:
/// never within `play` itself, even if the figure or the animation is missing. It isn't called for
/// a play that repeats forever or is replaced, nor after the node has left the stage.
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
    float seconds = 0;  // for one loop
    int loops = 1;      // 0 is forever
  };
  /// Tracks are applied in order, so that later ones win. Track 0 also puts all parts that it
  /// doesn't move into their rest pose.
  void play(Play play, size_t track = 0);
  void stopPlaying();
  const Figure* figure() const { return figure_; }
  float speed_ = 1;

 private:
  struct Running : Play {
    /// True when that completes the play.
    bool advance(float dt);
    bool active = false;
    float time = 0;          // within the loop; below 0 during the fade
    std::vector<Pose> from;  // where the fade began
  };
  void pose(const Running& running, bool first);
  void showPoses();

  RetainRef<Figure> figure_;
  std::vector<RetainRef<Node>> nodes_;  // one for each part, even if the game has removed it
  std::vector<Pose> poses_;
  std::vector<Running> tracks_;
  Listener listener_;
};

}  // namespace kelvara
