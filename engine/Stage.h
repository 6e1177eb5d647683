#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "base/Clock.h"
#include "base/Random.h"
#include "engine/BatchCanvas.h"
#include "engine/Director.h"
#include "engine/Scene.h"

namespace kelvara {

/// Runs the game without a window: with its own director, a clock that moves with the frames,
/// repeatable random numbers, and a player's actions. Texts and points are those on the screen.
class Stage {
 public:
  /// Only a stage with pictures can draw its screen; it is slower.
  enum Pictures : bool { Without, With };
  explicit Stage(Pictures pictures = Without);
  ~Stage();

  Director& director() { return *director_; }
  SteppedClock& clock() { return *clock_; }
  /// Adds `node` to the running scene, which is made when there is none.
  template <class T>
  T* show(T* node) {
    add(node);
    return node;
  }

  /// Runs whole frames, until whatever takes `seconds` from now on has ended.
  void run(float seconds);
  void frame();
  /// Runs until `condition` holds, with pauses in which real servers can answer. False when
  /// `realSeconds` pass without it.
  bool runUntil(const std::function<bool()>& condition, float realSeconds = 10);

  void tap(Point at) { hold(at, 0); }
  void tap(float x, float y) { tap(Point{x, y}); }
  /// Taps the middle of the node's visible part. False when there is none.
  bool tap(const Node* node);
  bool tap(std::string_view text) { return tap(find(text)); }
  void hold(Point at, float seconds);
  /// The finger rests before it is lifted, so that lists don't slide on.
  void drag(Point from, Point to, float seconds = 0.2f);
  /// "\n" is the return key, "\b" deletes.
  void type(std::string_view text);
  void back() { director_->pressBack(); }

  /// The foremost node on the screen that shows exactly this text, or null. An empty text is
  /// never found, nor one that is scrolled out of sight.
  Node* find(std::string_view text, Node* within = nullptr);
  bool shows(std::string_view text) { return find(text) != nullptr; }
  /// Only for a stage with pictures.
  Picture screen();
  /// Draws the screen to a PNG file.
  bool picture(const std::string& file);

 private:
  void add(Node* node);

  std::unique_ptr<BatchCanvas> canvas_;
  Installed<Clock, SteppedClock> clock_;
  Installed<Random, RepeatableRandom> random_;
  Installed<Director> director_;
  double time_ = 0;  // since the last whole second
};

}  // namespace kelvara
