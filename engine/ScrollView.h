#pragma once

#include <vector>

#include "engine/Node.h"

namespace kelvara {

/// A window onto content that can be larger. Children are added to its container. The view size is
/// that of the window, the content size that of the container.
///
/// It claims every touch inside the window without swallowing it, so the controls there get it too.
/// Buttons that should not react to a drag must themselves ignore touches that have moved further
/// than `kDragDistance`.
class ScrollView : public Node {
 public:
  enum Direction { Horizontal = 1, Vertical = 2, Both = 3 };
  /// A finger that moves less than this still taps.
  static constexpr float kDragDistance = 10;
  /// A released list slides on at the finger's average speed over this last part of the touch.
  static constexpr float kFlickSeconds = 0.1f;

  ScrollView();
  static ScrollView* create(Size view, Node* container = nullptr) {
    return make<ScrollView>(view, container);
  }
  bool init(Size view, Node* container = nullptr);

  Node* container() const { return container_; }
  void setContainer(Node* container);
  using Node::addChild;
  void addChild(Node* child, int z) override;
  void removeChild(Node* child, bool cleanup = true) override;
  void removeAllChildren(bool cleanup = true) override { container_->removeAllChildren(cleanup); }
  Node* childByTag(int tag) const override { return container_->childByTag(tag); }

  Size viewSize() const { return Node::contentSize(); }
  void setViewSize(Size size);
  Size contentSize() const override;
  /// The content keeps its offset.
  using Node::setContentSize;
  void setContentSize(Size size) override;

  void setDirection(Direction direction) { direction_ = direction; }
  Direction direction() const { return direction_; }
  /// On by default: drags, slides and `setContentOffset` may go beyond the content's edge.
  void setBounces(bool bounces) { bounces_ = bounces; }
  void setClips(bool clips) { clips_ = clips; }
  bool clipsChildren() const override { return clips_; }

  /// The position of the container: (0, 0) shows the lower left end of the content,
  /// (0, view - content) its top.
  Point contentOffset() const { return container_->position(); }
  /// Every move of the content goes through here, an animated one in each frame. Lists build their
  /// visible part in it.
  virtual void setContentOffset(Point offset, bool animated = false);
  /// The offsets at which the content's edges meet those of the window.
  Point minOffset() const;
  Point maxOffset() const { return {0, std::max(minOffset().y, 0.0f)}; }
  /// How far the content is scrolled down.
  float depth() const { return contentOffset().y - minOffset().y; }
  /// Scrolls down by `depth` from the top, or to the end if the content is shorter than that.
  void scrollTo(float depth) {
    setContentOffset(limited({contentOffset().x, minOffset().y + depth}));
  }

  /// Whether the touch that is down has moved the content, or stopped it.
  bool isDragging() const { return motion_ == Motion::Drag; }

  void registerWithTouchDispatcher() override;
  bool onTouchBegan(const Touch& touch) override;
  void onTouchMoved(const Touch& touch) override;
  void onTouchEnded(const Touch& touch) override;
  void onTouchCancelled(const Touch& touch) override { ScrollView::onTouchEnded(touch); }
  bool isSlidingUnder(const Touch& touch) const override;
  bool onWheel(Point at, float way) override;
  void onEnter() override;

 protected:
  /// The nearest offset that is at most `slack` windows beyond the content's edge.
  Point limited(Point offset, float slack = 0) const;

 private:
  enum class Motion { Rest, Press, Drag, Slide, Glide };

  void move(float dt);
  void step(Point offset);
  void glideTo(Point offset, float seconds);
  void settle();
  /// How far the content moves when the finger goes from one point of the world to another.
  Point wayOf(Point from, Point to) const;
  Point speedOf(const Touch& touch) const;

  RetainRef<Node> container_;
  Direction direction_ = Both;
  bool bounces_ = true, clips_ = true;

  Motion motion_ = Motion::Rest;
  bool stepping_ = false;     // the offset is being set by the motion itself
  std::vector<Touch> trail_;  // the touch as it was at its beginning and after each move
  Point speed_;               // points a second
  Point from_, to_;           // of a glide
  float elapsed_ = 0, duration_ = 0;
};

}  // namespace kelvara
