#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Canvas.h"
#include "engine/Geometry.h"
#include "engine/Pool.h"

namespace kelvara {

class Action;

/// A finger on the screen, in world coordinates. There is one at a time.
struct Touch {
  Point location, start, previous;
  float seconds = 0;  // since it began
};

/// Everything that stands on a stage: a place, a box, children, timers and actions.
///
/// A subclass has a public constructor without arguments, an `init` that returns false when the
/// node can't be, and a static `create` that is `return make<Self>(arguments of init);`.
/// Angles are in degrees, clockwise.
class Node : public Ref {
 public:
  Node();
  ~Node() override;
  static Node* create() { return make<Node>(); }
  bool init() { return true; }

  // --- Place. It counts from the lower left corner of the parent's unscaled content box.

  Point position() const { return position_; }
  void setPosition(Point position);
  void setPosition(float x, float y) { setPosition({x, y}); }
  void setPositionX(float x) { setPosition({x, position_.y}); }
  void setPositionY(float y) { setPosition({position_.x, y}); }

  virtual Size contentSize() const { return contentSize_; }
  virtual void setContentSize(Size size);
  void setContentSize(float width, float height) { setContentSize({width, height}); }

  /// The spot of the content box that lies on the position, as a part of the box's size.
  Point anchorPoint() const { return anchorPoint_; }
  void setAnchorPoint(Point anchor);
  void setAnchorPoint(float x, float y) { setAnchorPoint({x, y}); }
  /// When ignored, the lower left corner lies on the position; scale and rotation keep the anchor
  /// for their centre.
  void setIgnoresAnchor(bool ignores);

  /// The horizontal scale; both are equal unless set apart.
  float scale() const { return scaleX_; }
  float scaleX() const { return scaleX_; }
  float scaleY() const { return scaleY_; }
  void setScale(float scale) { setScale(scale, scale); }
  void setScale(float x, float y);
  void setScaleX(float x) { setScale(x, scaleY_); }

  float rotation() const { return rotationX_; }
  void setRotation(float degrees) { setRotation(degrees, degrees); }
  /// Turns the two axes apart: `x` turns the vertical axis, `y` the horizontal one.
  void setRotation(float x, float y);
  float rotationX() const { return rotationX_; }
  float rotationY() const { return rotationY_; }

  /// Turns the node out of the plane, about its horizontal (x) and its vertical (y) middle line
  /// through the anchor: at 90 degrees it is seen from the edge, beyond it mirrored.
  void setTilt(float x, float y);

  /// From this node's space to its parent's.
  const Affine& toParent() const;
  /// From this node's space to the world's.
  Affine toWorld() const;
  Point toWorld(Point own) const { return toWorld().apply(own); }
  /// A point of the world in this node's space.
  Point toNode(Point world) const { return toWorld().inverse().apply(world); }
  /// The content box in the parent's space; the smallest upright box around it when it is turned.
  Rect boundingBox() const;
  Rect worldBox() const;

  // --- Looks

  bool isVisible() const { return visible_; }
  virtual void setVisible(bool visible);
  /// On stage and visible, with all ancestors.
  bool isShown() const;

  uint8_t opacity() const { return opacity_; }
  virtual void setOpacity(uint8_t opacity);
  Colour colour() const { return colour_; }
  virtual void setColour(Colour colour);
  /// Off by default: children then keep their own opacity and colour.
  void setCascadeOpacity(bool cascades) { cascadesOpacity_ = cascades; }
  void setCascadeColour(bool cascades) { cascadesColour_ = cascades; }
  /// What to draw with: the own value, multiplied with that of every ancestor that cascades.
  uint8_t displayedOpacity() const;
  Colour displayedColour() const;

  /// The text that the node shows; empty for all that show none.
  virtual const std::string& text() const;

  // --- Family

  /// Takes ownership of `child` and, on stage, runs its entry within the call. A child that has a
  /// parent already leaves it first, without clean-up.
  void addChild(Node* child) { addChild(child, child ? child->z() : 0); }
  virtual void addChild(Node* child, int z);
  void addChild(Node* child, int z, int tag);
  /// Runs the exit of `child` at once; the object lives on until the end of the frame. With
  /// `cleanup` the actions and timers of its subtree end for good, without they pause.
  virtual void removeChild(Node* child, bool cleanup = true);
  virtual void removeAllChildren(bool cleanup = true);
  void removeFromParent(bool cleanup = true);

  Node* parent() const { return parent_; }
  /// In drawing order: by z, then by order of adding.
  const std::vector<RetainRef<Node>>& children() const { return children_; }
  virtual Node* childByTag(int tag) const;

  int z() const { return z_; }
  void setZ(int z);
  int tag() const { return tag_; }
  void setTag(int tag) { tag_ = tag; }

  // --- Life on stage. Own code calls the base first in `onEnter...` and last in `onExit`.

  bool isOnStage() const { return onStage_; }
  virtual void onEnter();
  virtual void onEnterTransitionDidFinish();
  virtual void onExit();

  // --- Actions. They run on stage only, and start with the entry.

  Action* runAction(Action* action);
  void stopAction(Action* action);
  void stopAction(int tag);
  void stopAllActions();
  Action* actionByTag(int tag) const;
  bool hasActions() const;
  void pauseActions() { actionsPaused_ = true; }
  void resumeActions() { actionsPaused_ = false; }

  // --- Timers. They run on stage only. There is one for each callback: scheduling it again
  // replaces its times. Callbacks hear the seconds since their last run and run at most once a
  // frame. The first run comes after `first` seconds; when that is negative, after one interval.
  //   schedule(&Page::blink, 0.5f);
  //   schedule("blink", [this](float) { ... }, 0.5f);

  /// An interval of 0 is every frame.
  template <class T>
  void schedule(void (T::*method)(float), float interval = 0, float first = -1) {
    addTimer({static_cast<Method>(method), {}}, {}, interval, first, false);
  }
  void schedule(std::string_view name, std::function<void(float)> callback, float interval = 0,
                float first = -1);
  template <class T>
  void scheduleOnce(void (T::*method)(float), float delay) {
    addTimer({static_cast<Method>(method), {}}, {}, delay, delay, true);
  }
  void scheduleOnce(std::string_view name, std::function<void(float)> callback, float delay);
  template <class T>
  void unschedule(void (T::*method)(float)) {
    removeTimer({static_cast<Method>(method), {}});
  }
  void unschedule(std::string_view name);
  void unscheduleAll();
  template <class T>
  bool isScheduled(void (T::*method)(float)) const {
    return hasTimer({static_cast<Method>(method), {}});
  }
  bool isScheduled(std::string_view name) const;

  /// Calls `update` every frame.
  void scheduleUpdate() { schedule(&Node::update); }
  void unscheduleUpdate() { unschedule(&Node::update); }
  virtual void update(float /*dt*/) {}

  // --- Touches. Once enabled, the node asks for them whenever it is on stage. The lowest priority
  // is asked first; among equals the node that entered last, so children before their parents.

  bool isTouchEnabled() const { return touchEnabled_; }
  void setTouchEnabled(bool enabled);
  int touchPriority() const { return touchPriority_; }
  void setTouchPriority(int priority);
  /// Called on entry when touches are enabled. Asks for them at `touchPriority`, to keep those that
  /// it claims from all other nodes. Others may ask the `TouchDispatcher` differently, or twice.
  virtual void registerWithTouchDispatcher();

  /// Inside the content box and inside the box of every ancestor that clips.
  bool isHit(Point world) const {
    return isHit(world, {0, 0, contentSize_.width, contentSize_.height});
  }
  /// The part of the world that the clipping ancestors leave visible.
  Rect clipBox() const;
  /// True claims the touch: only then do the others follow.
  virtual bool onTouchBegan(const Touch&) { return false; }
  virtual void onTouchMoved(const Touch&) {}
  virtual void onTouchEnded(const Touch&) {}
  virtual void onTouchCancelled(const Touch&) {}
  /// Whether the node slides under the finger: the touch is then offered to it before all that lies
  /// in it, and only stops it.
  virtual bool isSlidingUnder(const Touch&) const { return false; }
  /// The mouse wheel was turned by so many points, up when positive. True when that was for the
  /// node.
  virtual bool onWheel(Point /*at*/, float /*way*/) { return false; }

  // --- Drawing

  /// Draws this node and its children: those with a negative z, itself, the others.
  void visit(Canvas& canvas, const Affine& parentToWorld);
  /// Whether children are drawn and touched only inside the content box.
  virtual bool clipsChildren() const { return false; }

 protected:
  /// The same for a box in the node's own space.
  bool isHit(Point world, const Rect& box) const;
  /// Draws the node itself, without its children. `toWorld` takes points of this node's space, in
  /// which the content box starts at (0, 0), to those that the canvas wants. To be drawn with
  /// `displayedColour` and `displayedOpacity`.
  virtual void draw(Canvas& /*canvas*/, const Affine& /*toWorld*/) {}

 private:
  friend class Director;
  using Method = void (Node::*)(float);
  struct TimerKey {
    Method method = nullptr;
    std::string_view name;
  };
  struct Timer;

  void addTimer(TimerKey key, std::function<void(float)> callback, float interval, float first,
                bool once);
  void removeTimer(TimerKey key);
  bool hasTimer(TimerKey key) const;
  void runTimers(float dt);
  void runActions(float dt);
  template <class T>
  void removeSlot(std::vector<RetainRef<T>>& slots, size_t at);
  void endStep();
  void leave();
  void cleanup();
  void insertSorted(Node* child);
  template <class Do>
  void eachChild(Do action);

  Point position_, anchorPoint_;
  Size contentSize_;
  float scaleX_ = 1, scaleY_ = 1;
  float rotationX_ = 0, rotationY_ = 0;
  float tiltX_ = 0, tiltY_ = 0;
  mutable Affine toParent_;
  mutable bool moved_ = false;  // toParent_ is to be worked out anew

  bool ignoresAnchor_ = false;
  bool visible_ = true;
  bool cascadesOpacity_ = false, cascadesColour_ = false;
  uint8_t opacity_ = 255;
  Colour colour_;

  bool onStage_ = false, entryFinished_ = false;
  bool leaving_ = false, unwanted_ = false;
  bool actionsPaused_ = false;
  bool touchEnabled_ = false;
  int touchPriority_ = 0;
  int z_ = 0, tag_ = -1;
  uint32_t order_ = 0, nextOrder_ = 0;
  Node* parent_ = nullptr;
  std::vector<RetainRef<Node>> children_;

  std::vector<RetainRef<Action>> actions_;
  std::vector<RetainRef<Timer>> timers_;
  bool stepping_ = false;                 // both lists keep their places and have gaps meanwhile
  int actionSlot_ = -1, timerSlot_ = -1;  // places in the director's two schedulers
};

}  // namespace kelvara
