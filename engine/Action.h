#pragma once

#include <functional>
#include <vector>

#include "engine/Node.h"

namespace kelvara {

/// Something that a node does for a while. An action belongs to one node at a time. Its clock
/// starts with the first frame after `runAction` in which the node is on stage.
///
/// A subclass animates its target in `update`; `create` calls `make`, `init` sets the duration.
class Action : public Ref {
 public:
  int tag() const { return tag_; }
  void setTag(int tag) { tag_ = tag; }
  float duration() const { return duration_; }
  /// Seconds since its start.
  float elapsed() const { return elapsed_; }
  Node* target() const { return target_; }

  virtual void start(Node* target);
  /// Returns the part of `dt` that was left when the action ended, or `kRunning`.
  virtual float advance(float dt);
  static constexpr float kRunning = -1;
  /// Called when the action ends or is stopped. The node stays as the action has left it.
  virtual void stop() { target_ = nullptr; }

 protected:
  bool init(float duration);
  /// Called at every start, including that of each repetition: the place to store the target's
  /// initial state.
  virtual void onStart() {}
  /// The progress goes from 0 to 1. The last call of every run gets exactly 1.
  virtual void update(float /*progress*/) {}

  float duration_ = 0, elapsed_ = 0;

 private:
  friend class Node;
  int tag_ = -1;
  bool started_ = false;
  Node* target_ = nullptr;
};

class MoveTo : public Action {
 public:
  static MoveTo* create(float duration, Point target) { return make<MoveTo>(duration, target); }
  bool init(float duration, Point target);

 protected:
  void onStart() override;
  void update(float progress) override;
  Point from_, to_;
};

/// Adds up with other `MoveBy`s of the same node.
class MoveBy : public Action {
 public:
  static MoveBy* create(float duration, Point way) { return make<MoveBy>(duration, way); }
  bool init(float duration, Point way);

 protected:
  void onStart() override;
  void update(float progress) override;

 private:
  Point way_, from_, last_;
};

class ScaleTo : public Action {
 public:
  static ScaleTo* create(float duration, float scale) { return create(duration, scale, scale); }
  static ScaleTo* create(float duration, float x, float y) { return make<ScaleTo>(duration, x, y); }
  bool init(float duration, float x, float y);

 protected:
  void onStart() override;
  void update(float progress) override;

 private:
  Point from_, to_;
};

/// Turns the shorter way round.
class RotateTo : public Action {
 public:
  static RotateTo* create(float duration, float degrees) {
    return make<RotateTo>(duration, degrees);
  }
  bool init(float duration, float degrees);

 protected:
  void onStart() override;
  void update(float progress) override;

 private:
  float from_ = 0, way_ = 0, to_ = 0;
};

class RotateBy : public Action {
 public:
  static RotateBy* create(float duration, float degrees) {
    return make<RotateBy>(duration, degrees);
  }
  bool init(float duration, float degrees);

 protected:
  void onStart() override;
  void update(float progress) override;

 private:
  Point from_;
  float way_ = 0;
};

class FadeTo : public Action {
 public:
  static FadeTo* create(float duration, uint8_t opacity) { return make<FadeTo>(duration, opacity); }
  bool init(float duration, uint8_t opacity);

 protected:
  void onStart() override;
  void update(float progress) override;
  uint8_t from_ = 0, to_ = 0;
};

/// Fades from 0 to 255, whatever the node's opacity was.
class FadeIn : public FadeTo {
 public:
  static FadeIn* create(float duration) { return make<FadeIn>(duration); }
  bool init(float duration) { return FadeTo::init(duration, 255); }

 protected:
  void onStart() override { from_ = 0; }
};

/// Fades from 255 to 0.
class FadeOut : public FadeTo {
 public:
  static FadeOut* create(float duration) { return make<FadeOut>(duration); }
  bool init(float duration) { return FadeTo::init(duration, 0); }

 protected:
  void onStart() override { from_ = 255; }
};

class Delay : public Action {
 public:
  static Delay* create(float duration) { return make<Delay>(duration); }
  bool init(float duration) { return Action::init(duration); }
};

/// Calls a function once. It may remove the node.
class Call : public Action {
 public:
  static Call* create(std::function<void()> function) { return make<Call>(std::move(function)); }
  bool init(std::function<void()> function);

 protected:
  void update(float progress) override;

 private:
  std::function<void()> function_;
};

/// Actions that run as one.
template <class Self>
class ActionGroup : public Action {
 public:
  template <class... Actions>
  static Self* create(Actions*... actions) {
    return make<Self>(std::vector<RetainRef<Action>>{actions...});
  }
  static Self* create(std::vector<RetainRef<Action>> actions) {
    return make<Self>(std::move(actions));
  }
  void stop() override {
    Action::stop();
    for (Action* action : actions_) action->stop();
  }

 protected:
  std::vector<RetainRef<Action>> actions_;
};

/// Runs actions one after the other; when one ends within a frame, the next gets the rest of it.
class Sequence : public ActionGroup<Sequence> {
 public:
  bool init(std::vector<RetainRef<Action>> actions);
  void start(Node* target) override;
  float advance(float dt) override;

 private:
  size_t current_ = 0;
};

/// Runs actions at the same time; ends with the last of them.
class Spawn : public ActionGroup<Spawn> {
 public:
  bool init(std::vector<RetainRef<Action>> actions);
  void start(Node* target) override;
  float advance(float dt) override;

 private:
  std::vector<bool> ended_;
};

class Repeat : public Action {
 public:
  static Repeat* create(Action* action, int times) { return make<Repeat>(action, times); }
  bool init(Action* action, int times);
  void start(Node* target) override;
  float advance(float dt) override;
  void stop() override;

 protected:
  static constexpr int kForEver = -1;

 private:
  RetainRef<Action> action_;
  int times_ = 0, left_ = 0;
};

class RepeatForever : public Repeat {
 public:
  static RepeatForever* create(Action* action) { return make<RepeatForever>(action); }
  bool init(Action* action) { return Repeat::init(action, kForEver); }
};

}  // namespace kelvara
