#include "engine/ScrollView.h"

#include <cmath>

#include "engine/Director.h"

namespace kelvara {

namespace {

constexpr float kGlideSeconds = 0.15f;
/// How much speed a slide keeps in a sixtieth of a second, and the speed at which it ends.
constexpr float kKeptSpeed = 0.95f, kLeastSpeed = 60;
/// How far a slide may go beyond the content's edge, as a fraction of the window.
constexpr float kSlack = 0.2f;

float length(Point way) { return std::hypot(way.x, way.y); }

}  // namespace

ScrollView::ScrollView() { setTouchEnabled(true); }

bool ScrollView::init(Size view, Node* container) {
  setContainer(container ? container : Node::create());
  setViewSize(view);
  if (!container) setContentSize(view);
  return true;
}

void ScrollView::setContainer(Node* container) {
  if (!container || container == container_) return;
  if (container_) Node::removeChild(container_, true);
  container_ = container;
  container->setIgnoresAnchor(false);
  container->setAnchorPoint(0, 0);
  Node::addChild(container, 0);
}

void ScrollView::addChild(Node* child, int z) { container_->addChild(child, z); }

void ScrollView::removeChild(Node* child, bool cleanup) {
  if (child != container_) container_->removeChild(child, cleanup);
}

void ScrollView::setViewSize(Size size) { Node::setContentSize(size); }

Size ScrollView::contentSize() const { return container_ ? container_->contentSize() : viewSize(); }

void ScrollView::setContentSize(Size size) {
  if (container_) container_->setContentSize(size);
}

Point ScrollView::minOffset() const {
  const Size view = viewSize(), content = contentSize();
  // Short content stays at the left and at the top.
  return {std::min(view.width - content.width, 0.0f), view.height - content.height};
}

Point ScrollView::limited(Point offset, float slack) const {
  const Point low = minOffset(), high = maxOffset();
  const Size more = viewSize() * slack;
  return {std::clamp(offset.x, low.x - more.width, high.x + more.width),
          std::clamp(offset.y, low.y - more.height, high.y + more.height)};
}

void ScrollView::setContentOffset(Point offset, bool animated) {
  if (!bounces_) offset = limited(offset);
  if (animated) return glideTo(offset, kGlideSeconds);
  if (!stepping_ && motion_ >= Motion::Slide) motion_ = Motion::Rest;
  container_->setPosition(offset);
}

/// Uses the virtual function, so that subclasses see every step.
void ScrollView::step(Point offset) {
  stepping_ = true;
  setContentOffset(offset);
  stepping_ = false;
}

void ScrollView::glideTo(Point offset, float seconds) {
  from_ = contentOffset();
  to_ = offset;
  elapsed_ = 0;
  duration_ = seconds;
  motion_ = Motion::Glide;
  schedule(&ScrollView::move);
}

void ScrollView::settle() {
  motion_ = Motion::Rest;
  const Point inside = limited(contentOffset());
  if (inside != contentOffset()) glideTo(inside, kGlideSeconds);
}

void ScrollView::move(float dt) {
  switch (motion_) {
    case Motion::Press:
    case Motion::Drag:
      return;
    case Motion::Slide: {
      step(contentOffset() + speed_ * dt);
      speed_ = speed_ * std::pow(kKeptSpeed, dt / Director::kFrameInterval);
      const Point offset = contentOffset();
      const bool tooFar = offset != limited(offset, kSlack);
      if (motion_ == Motion::Slide && (tooFar || length(speed_) < kLeastSpeed)) settle();
      return;
    }
    case Motion::Glide: {
      elapsed_ += dt;
      const bool ends = elapsed_ >= duration_ - kTimeTolerance;
      const float part = ends ? 1 : elapsed_ / duration_;
      if (ends) motion_ = Motion::Rest;
      step({std::lerp(from_.x, to_.x, part), std::lerp(from_.y, to_.y, part)});
      return;
    }
    case Motion::Rest:
      unschedule(&ScrollView::move);
  }
}

void ScrollView::registerWithTouchDispatcher() {
  Director::instance().touches().add(this, touchPriority(), false);
}

bool ScrollView::onTouchBegan(const Touch& touch) {
  if (!isHit(touch.location)) return false;
  motion_ = isSlidingUnder(touch) ? Motion::Drag : Motion::Press;
  trail_ = {touch};
  schedule(&ScrollView::move);  // early, since a slide would otherwise start a frame late
  return true;
}

bool ScrollView::isSlidingUnder(const Touch& touch) const {
  return motion_ == Motion::Slide && isTouchEnabled() && isHit(touch.location);
}

Point ScrollView::wayOf(Point from, Point to) const {
  const Point way = toNode(to) - toNode(from);
  return {direction_ & Horizontal ? way.x : 0, direction_ & Vertical ? way.y : 0};
}

Point ScrollView::speedOf(const Touch& touch) const {
  if (touch.seconds <= 0) return {};  // the whole touch has come between two frames
  const auto before = std::find_if(trail_.rbegin(), trail_.rend() - 1, [&](const Touch& earlier) {
    return earlier.seconds < touch.seconds - kFlickSeconds - kTimeTolerance;
  });
  return wayOf(before->location, touch.location) * (1 / std::min(touch.seconds, kFlickSeconds));
}

bool ScrollView::onWheel(Point at, float way) {
  if (!isHit(at)) return false;
  const Point step = direction_ == Horizontal ? Point{way, 0} : Point{0, -way};
  setContentOffset(limited(contentOffset() + step));
  return true;
}

void ScrollView::onTouchMoved(const Touch& touch) {
  if (motion_ != Motion::Press && motion_ != Motion::Drag) return;
  if (motion_ == Motion::Press && length(touch.location - touch.start) <= kDragDistance) return;
  // The content catches up with the finger when the drag begins.
  const Point from = motion_ == Motion::Press ? touch.start : touch.previous;
  motion_ = Motion::Drag;
  trail_.push_back(touch);
  step(contentOffset() + wayOf(from, touch.location));
}

void ScrollView::onTouchEnded(const Touch& touch) {
  if (motion_ == Motion::Drag) speed_ = speedOf(touch);
  if (motion_ == Motion::Drag && length(speed_) >= kLeastSpeed) {
    motion_ = Motion::Slide;
  } else if (motion_ == Motion::Press || motion_ == Motion::Drag) {
    settle();
  }
}

void ScrollView::onEnter() {
  Node::onEnter();
  // The view may have left the stage in the middle of a move.
  if (motion_ == Motion::Glide) {
    schedule(&ScrollView::move);
  } else if (motion_ != Motion::Rest) {
    settle();
  }
}

}  // namespace kelvara
