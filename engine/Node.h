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

/// The base of everything on stage, with a position, a content box, children, timers and actions.
///
/// A subclass has a public constructor without arguments, an `init` that returns false when the
/// node can't be made, and a static `create` that does `return make<Self>(arguments of init);`.
/// Angles are in degrees, clockwise.
class Node : public Ref {
 public:
  Node();
  ~Node() override;
  static Node* create() { return make<Node>(); }
  bool init() { return true; }

  // --- Place, relative to the lower left corner of the parent's unscaled content box.

  Point position() const { return position_; }
  void setPosition(Point position);
  void setPosition(float x, float y) { setPosition({x, y}); }
  void setPositionX(float x) { setPosition({x, position_.y}); }
  void setPositionY(float y) { setPosition({position_.x, y}); }

  virtual Size contentSize() const { return contentSize_; }
  virtual void setContentSize(Size size);
  void setContentSize(float width, float height) { setContentSize({width, height}); }

  /// The point of the content box that lies at `position`, as a fraction of the box's size.
  Point anchorPoint() const { return anchorPoint_; }
  void setAnchorPoint(Point anchor);
  void setAnchorPoint(float x, float y) { setAnchorPoint({x, y}); }
  /// When ignored, the lower left corner lies at `position`, but the anchor is still the centre of
  /// scaling and rotation.
  void setIgnoresAnchor(bool ignores);

  /// The horizontal scale; the vertical one is the same unless set separately.
  float scale() const { return scaleX_; }
  float scaleX() const { return scaleX_; }
  float scaleY() const { return scaleY_; }
  void setScale(float scale) { setScale(scale, scale); }
  void setScale(float x, float y);
  void setScaleX(float x) { setScale(x, scaleY_); }

  float rotation() const { return rotationX_; }
  void setRotation(float degrees) { setRotation(degrees, degrees); }
  /// Rotates the axes separately: `x` turns the vertical axis, `y` the horizontal one.
  void setRotation(float x, float y);
  float rotationX() const { return rotationX_; }
  float rotationY() const { return rotationY_; }

  /// Turns the node out of the plane, about the horizontal (x) and the vertical (y) line through
  /// its anchor: at 90 degrees it is seen edge-on, beyond that mirrored.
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
  /// What to draw with: the node's own value, multiplied by the parent's displayed value if the
  /// parent cascades.
  uint8_t displayedOpacity() const;
  Colour displayedColour() const;

  /// The text that the node shows, if any.
  virtual const std::string& text() const;

  // --- Family

  /// Takes ownership of `child` and, if this node is on stage, calls its `onEnter` at once. A child
  /// that already has a parent is first removed from it, without clean-up.
  void addChild(Node* child) { addChild(child, child ? child->z() : 0); }
  virtual void addChild(Node* child, int z);
  void addChild(Node* child, int z, int tag);
  /// Calls `onExit` of a child on stage at once, but keeps the object until the end of the frame.
  /// With `cleanup` the actions and timers of its subtree end for good; without it they only pause.
  virtual void removeChild(Node* child, bool cleanup = true);
  virtual void removeAllChildren(bool cleanup = true);
  void removeFromParent(bool cleanup = true);

  Node* parent() const { return parent_; }
  /// In drawing order: by z, then in the order they were added.
  const std::vector<RetainRef<Node>>& children() const { return children_; }
  virtual Node* childByTag(int tag) const;

  int z() const { return z_; }
  void setZ(int z);
  int tag() const { return tag_; }
  void setTag(int tag) { tag_ = tag; }

  // --- Life on stage. Overrides call the base first in `onEnter...` and last in `onExit`.

  bool isOnStage() const { return onStage_; }
  virtual void onEnter();
  virtual void onEnterTransitionDidFinish();
  virtual void onExit();

  // --- Actions. They only run while the node is on stage.

  Action* runAction(Action* action);
  void stopAction(Action* action);
  void stopAction(int tag);
  void stopAllActions();
  Action* actionByTag(int tag) const;
  bool hasActions() const;
  void pauseActions() { actionsPaused_ = true; }
  void resumeActions() { actionsPaused_ = false; }

  // --- Timers. They only run while the node is on stage. Each callback has one timer: scheduling
  // it again replaces that. It is called at most once a frame, with the seconds since its last
  // call; the first call comes after `first` seconds or, when that is negative, after one interval.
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

  // --- Touches. Once enabled, the node receives them whenever it is shown. They are offered to
  // the lowest priority first and, among equals, to the node that entered last: to children before
  // their parents.

  bool isTouchEnabled() const { return touchEnabled_; }
  void setTouchEnabled(bool enabled);
  int touchPriority() const { return touchPriority_; }
  void setTouchPriority(int priority);
  /// Called on entry when touches are enabled. Registers at `touchPriority` and swallows the
  /// touches that the node claims. Overrides may register differently, or several times.
  virtual void registerWithTouchDispatcher();

  /// Inside the content box and inside the box of every ancestor that clips.
  bool isHit(Point world) const {
    return isHit(world, {0, 0, contentSize_.width, contentSize_.height});
  }
  /// The part of the world that the clipping ancestors leave visible.
  Rect clipBox() const;
  /// True claims the touch: the other three are only called for claimed ones.
  virtual bool onTouchBegan(const Touch&) { return false; }
  virtual void onTouchMoved(const Touch&) {}
  virtual void onTouchEnded(const Touch&) {}
  virtual void onTouchCancelled(const Touch&) {}
  /// Whether the node is sliding where the finger touches it. The touch then stops it instead of
  /// reaching its children.
  virtual bool isSlidingUnder(const Touch&) const { return false; }
  /// The mouse wheel was turned by `way` points, up when positive. True when the node used it.
  virtual bool onWheel(Point /*at*/, float /*way*/) { return false; }

  // --- Drawing

  /// Draws this node and its children, those with a negative z behind it.
  void visit(Canvas& canvas, const Affine& parentToWorld);
  /// Whether children are drawn and touched only inside the content box.
  virtual bool clipsChildren() const { return false; }

 protected:
  /// Like the public one, but for any box in the node's own space.
  bool isHit(Point world, const Rect& box) const;
  /// Draws the node itself, without its children, in `displayedColour` and `displayedOpacity`.
  /// `toWorld` converts points of this node's space, where the content box starts at (0, 0), to
  /// those of the canvas.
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
  mutable bool moved_ = false;  // toParent_ is out of date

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
  bool stepping_ = false;                 // while true, removals leave gaps in both lists
  int actionSlot_ = -1, timerSlot_ = -1;  // places in the director's two schedulers
};

}  // namespace kelvara
