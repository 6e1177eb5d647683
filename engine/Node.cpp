#include "engine/Node.h"

#include <cmath>
#include <numbers>

#include "base/Log.h"
#include "engine/Action.h"
#include "engine/Census.h"
#include "engine/Director.h"

namespace kelvara {

struct Node::Timer : Ref {
  bool is(TimerKey key) const { return method == key.method && name == key.name; }

  Method method = nullptr;
  std::string name;
  std::function<void(float)> callback;
  float wait = 0, interval = 0, elapsed = 0;
  bool once = false;
  bool started = false;  // the first frame on stage only starts its clock
};

namespace {

size_t nodeCount = 0;

float radians(float degrees) { return degrees * (std::numbers::pi_v<float> / 180); }

/// The smallest upright box around a content box that `by` has transformed.
Rect bounds(const Affine& by, Size size) {
  const Point corners[] = {by.apply({0, 0}), by.apply({size.width, 0}), by.apply({0, size.height}),
                           by.apply({size.width, size.height})};
  Point low = corners[0], high = corners[0];
  for (const Point corner : corners) {
    low = {std::min(low.x, corner.x), std::min(low.y, corner.y)};
    high = {std::max(high.x, corner.x), std::max(high.y, corner.y)};
  }
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}

bool isBefore(int z, uint32_t order, int otherZ, uint32_t otherOrder) {
  return z != otherZ ? z < otherZ : order < otherOrder;
}

uint8_t product(uint8_t a, uint8_t b) { return static_cast<uint8_t>((a * b + 127) / 255); }

}  // namespace

size_t liveNodes() { return nodeCount; }

Node::Node() { ++nodeCount; }

Node::~Node() {
  --nodeCount;
  for (Node* child : children_) child->parent_ = nullptr;
  for (Action* action : actions_) action->stop();
}

// --- Place

void Node::setPosition(Point position) {
  position_ = position;
  moved_ = true;
}

void Node::setContentSize(Size size) {
  contentSize_ = size;
  moved_ = true;
}

void Node::setAnchorPoint(Point anchor) {
  anchorPoint_ = anchor;
  moved_ = true;
}

void Node::setIgnoresAnchor(bool ignores) {
  ignoresAnchor_ = ignores;
  moved_ = true;
}

void Node::setScale(float x, float y) {
  scaleX_ = x;
  scaleY_ = y;
  moved_ = true;
}

void Node::setRotation(float x, float y) {
  rotationX_ = x;
  rotationY_ = y;
  moved_ = true;
}

void Node::setTilt(float x, float y) {
  tiltX_ = x;
  tiltY_ = y;
  moved_ = true;
}

const Affine& Node::toParent() const {
  if (!moved_) return toParent_;
  moved_ = false;
  const Point anchor{anchorPoint_.x * contentSize_.width, anchorPoint_.y * contentSize_.height};
  float a = scaleX_, b = 0, c = 0, d = scaleY_;
  if (tiltX_ != 0 || tiltY_ != 0) {
    a *= std::cos(radians(tiltY_));
    d *= std::cos(radians(tiltX_));
  }
  if (rotationX_ != 0 || rotationY_ != 0) {
    b = -a * std::sin(radians(rotationY_));
    a *= std::cos(radians(rotationY_));
    c = d * std::sin(radians(rotationX_));
    d *= std::cos(radians(rotationX_));
  }
  const Point centre = ignoresAnchor_ ? position_ + anchor : position_;
  toParent_ = {a,
               b,
               c,
               d,
               centre.x - (a * anchor.x + c * anchor.y),
               centre.y - (b * anchor.x + d * anchor.y)};
  return toParent_;
}

Affine Node::toWorld() const { return parent_ ? parent_->toWorld() * toParent() : toParent(); }

Rect Node::boundingBox() const { return bounds(toParent(), contentSize_); }

Rect Node::worldBox() const { return bounds(toWorld(), contentSize_); }

// --- Looks

void Node::setVisible(bool visible) { visible_ = visible; }

bool Node::isShown() const {
  for (const Node* node = this; node; node = node->parent_) {
    if (!node->visible_) return false;
  }
  return onStage_;
}

void Node::setOpacity(uint8_t opacity) { opacity_ = opacity; }

void Node::setColour(Colour colour) { colour_ = colour; }

uint8_t Node::displayedOpacity() const {
  if (!parent_ || !parent_->cascadesOpacity_) return opacity_;
  return product(opacity_, parent_->displayedOpacity());
}

Colour Node::displayedColour() const {
  if (!parent_ || !parent_->cascadesColour_) return colour_;
  const Colour above = parent_->displayedColour();
  return {product(colour_.r, above.r), product(colour_.g, above.g), product(colour_.b, above.b)};
}

const std::string& Node::text() const {
  static const std::string none;
  return none;
}

// --- Family

/// Calls `action` for each child; it may add and remove children.
template <class Do>
void Node::eachChild(Do action) {
  const std::vector<RetainRef<Node>> children = children_;
  for (Node* child : children) {
    if (child->parent_ == this) action(child);
  }
}

void Node::insertSorted(Node* child) {
  const auto place = std::upper_bound(
      children_.begin(), children_.end(), child, [](const Node* added, const Node* other) {
        return isBefore(added->z_, added->order_, other->z_, other->order_);
      });
  children_.insert(place, child);
}

void Node::addChild(Node* child, int z) {
  if (!child) {
    log("a null child is not added");
    return;
  }
  const RetainRef<Node> keep(child);
  child->removeFromParent(false);
  child->z_ = z;
  child->order_ = nextOrder_++;
  child->parent_ = this;
  insertSorted(child);
  if (!onStage_) return;
  child->onEnter();
  if (entryFinished_ && child->parent_ == this) child->onEnterTransitionDidFinish();
}

void Node::addChild(Node* child, int z, int tag) {
  if (child) child->setTag(tag);
  addChild(child, z);
}

void Node::removeChild(Node* child, bool cleanup) {
  if (!child || child->parent_ != this) return;
  if (child->leaving_) {
    // The child is just exiting: whatever made it exit removes it afterwards.
    child->unwanted_ = true;
    return;
  }
  if (child->onStage_) child->leave();
  child->unwanted_ = false;
  if (cleanup) child->cleanup();
  child->parent_ = nullptr;
  child->retain();
  releaseLater(child);
  const auto last = std::find(children_.rbegin(), children_.rend(), child);
  children_.erase(std::next(last).base());
}

void Node::removeAllChildren(bool cleanup) {
  const std::vector<RetainRef<Node>> children = children_;
  for (auto child = children.rbegin(); child != children.rend(); ++child) {
    Node::removeChild(*child, cleanup);
  }
}

void Node::removeFromParent(bool cleanup) {
  if (parent_) parent_->removeChild(this, cleanup);
}

void Node::cleanup() {
  actionsPaused_ = false;
  stopAllActions();
  unscheduleAll();
  for (Node* child : children_) child->cleanup();
}

Node* Node::childByTag(int tag) const {
  for (Node* child : children_) {
    if (child->tag_ == tag) return child;
  }
  return nullptr;
}

void Node::setZ(int z) {
  if (z == z_) return;
  z_ = z;
  if (!parent_) return;
  const RetainRef<Node> keep(this);
  auto& siblings = parent_->children_;
  siblings.erase(std::find(siblings.begin(), siblings.end(), this));
  parent_->insertSorted(this);
}

// --- Life on stage

void Node::onEnter() {
  onStage_ = true;
  if (touchEnabled_) registerWithTouchDispatcher();
  if (!actions_.empty()) Director::instance().actions().add(this);
  if (!timers_.empty()) Director::instance().timers().add(this);
  eachChild([this](Node* child) {
    // An earlier child may have taken this node off the stage.
    if (onStage_ && !child->onStage_) child->onEnter();
  });
}

void Node::onEnterTransitionDidFinish() {
  entryFinished_ = true;
  eachChild([](Node* child) {
    if (child->onStage_ && !child->entryFinished_) child->onEnterTransitionDidFinish();
  });
}

void Node::leave() {
  leaving_ = true;
  onExit();
  leaving_ = false;
}

void Node::onExit() {
  onStage_ = entryFinished_ = false;
  Director& director = Director::instance();
  director.touches().remove(this);
  director.actions().remove(this);
  director.timers().remove(this);
  eachChild([this](Node* child) {
    if (child->leaving_) return;  // its own exit is taking this node off the stage
    if (child->onStage_) child->leave();
    if (child->unwanted_) removeChild(child);
  });
}

// --- Actions and timers

/// While the lists are being run, a removal leaves a gap, so that indices stay valid.
template <class T>
void Node::removeSlot(std::vector<RetainRef<T>>& slots, size_t at) {
  if (stepping_) {
    slots[at] = {};
  } else {
    slots.erase(slots.begin() + at);
  }
}

void Node::endStep() {
  stepping_ = false;
  std::erase(actions_, nullptr);
  std::erase(timers_, nullptr);
}

Action* Node::runAction(Action* action) {
  if (!action) return nullptr;
  const RetainRef<Action> keep(action);
  if (action->target_) action->target_->stopAction(action);
  action->target_ = this;
  action->started_ = false;
  actions_.push_back(action);
  if (onStage_) Director::instance().actions().add(this);
  return action;
}

void Node::stopAction(Action* action) {
  const auto found = std::find(actions_.begin(), actions_.end(), action);
  if (!action || found == actions_.end()) return;
  const RetainRef<Action> keep(action);
  removeSlot(actions_, found - actions_.begin());
  action->stop();
}

void Node::stopAction(int tag) { stopAction(actionByTag(tag)); }

void Node::stopAllActions() {
  for (size_t i = actions_.size(); i-- > 0;) stopAction(actions_[i]);
}

Action* Node::actionByTag(int tag) const {
  for (Action* action : actions_) {
    if (action && action->tag() == tag) return action;
  }
  return nullptr;
}

bool Node::hasActions() const {
  return std::any_of(actions_.begin(), actions_.end(), [](Action* action) { return action; });
}

void Node::runActions(float dt) {
  stepping_ = true;
  const size_t count = actions_.size();
  for (size_t i = 0; i < count && onStage_ && !actionsPaused_; ++i) {
    const RetainRef<Action> action = actions_[i];
    if (!action) continue;
    const bool begins = !action->started_;
    if (begins) action->start(this);
    const bool ended = action->advance(begins ? 0 : dt) != Action::kRunning;
    if (!ended || actions_[i] != action) continue;
    actions_[i] = {};
    action->stop();
  }
  endStep();
  if (actions_.empty()) Director::instance().actions().remove(this);
}

void Node::addTimer(TimerKey key, std::function<void(float)> callback, float interval, float first,
                    bool once) {
  auto timer = makeRef<Timer>();
  timer->method = key.method;
  timer->name = key.name;
  timer->callback = std::move(callback);
  timer->interval = interval;
  timer->wait = first < 0 ? interval : first;
  timer->once = once;
  const auto same = std::find_if(timers_.begin(), timers_.end(),
                                 [&](Timer* other) { return other && other->is(key); });
  if (same != timers_.end()) {
    // Scheduling an every-frame timer again must not make it miss a frame.
    timer->started = (*same)->started && timer->wait == 0;
    *same = timer;
    return;
  }
  timers_.push_back(timer);
  if (onStage_) Director::instance().timers().add(this);
}

void Node::removeTimer(TimerKey key) {
  for (size_t i = 0; i < timers_.size(); ++i) {
    if (timers_[i] && timers_[i]->is(key)) return removeSlot(timers_, i);
  }
}

bool Node::hasTimer(TimerKey key) const {
  return std::any_of(timers_.begin(), timers_.end(),
                     [&](Timer* timer) { return timer && timer->is(key); });
}

void Node::schedule(std::string_view name, std::function<void(float)> callback, float interval,
                    float first) {
  addTimer({nullptr, name}, std::move(callback), interval, first, false);
}

void Node::scheduleOnce(std::string_view name, std::function<void(float)> callback, float delay) {
  addTimer({nullptr, name}, std::move(callback), delay, delay, true);
}

void Node::unschedule(std::string_view name) { removeTimer({nullptr, name}); }

bool Node::isScheduled(std::string_view name) const { return hasTimer({nullptr, name}); }

void Node::unscheduleAll() {
  for (size_t i = timers_.size(); i-- > 0;) removeSlot(timers_, i);
}

void Node::runTimers(float dt) {
  stepping_ = true;
  const size_t count = timers_.size();
  for (size_t i = 0; i < count && onStage_; ++i) {
    const RetainRef<Timer> timer = timers_[i];
    if (!timer) continue;
    if (!timer->started) {
      timer->started = true;
      continue;
    }
    timer->elapsed += dt;
    if (timer->elapsed < timer->wait - kTimeTolerance) continue;
    const float passed = std::exchange(timer->elapsed, 0.0f);
    timer->wait = timer->interval;
    if (timer->once) timers_[i] = {};
    if (timer->method) {
      (this->*timer->method)(passed);
    } else if (timer->callback) {
      timer->callback(passed);
    }
  }
  endStep();
  if (timers_.empty()) Director::instance().timers().remove(this);
}

// --- Touches

void Node::setTouchEnabled(bool enabled) {
  if (enabled == touchEnabled_) return;
  touchEnabled_ = enabled;
  if (!onStage_) return;
  if (enabled) {
    registerWithTouchDispatcher();
  } else {
    Director::instance().touches().remove(this);
  }
}

void Node::setTouchPriority(int priority) {
  if (onStage_) Director::instance().touches().changePriority(this, touchPriority_, priority);
  touchPriority_ = priority;
}

void Node::registerWithTouchDispatcher() {
  Director::instance().touches().add(this, touchPriority_, true);
}

bool Node::isHit(Point world, const Rect& box) const {
  const Affine out = toWorld();
  if (out.a * out.d == out.b * out.c) return false;  // scaled to nothing
  return box.contains(out.inverse().apply(world)) && clipBox().contains(world);
}

Rect Node::clipBox() const {
  Rect box{-1e6f, -1e6f, 2e6f, 2e6f};
  for (const Node* node = parent_; node; node = node->parent_) {
    if (node->clipsChildren()) box = box.intersection(node->worldBox());
  }
  return box;
}

// --- Drawing

void Node::visit(Canvas& canvas, const Affine& parentToWorld) {
  if (!visible_) return;
  const Affine toWorld = parentToWorld * toParent();
  const bool clips = clipsChildren();
  if (clips) canvas.clip(bounds(toWorld, contentSize_));
  size_t i = 0;
  for (; i < children_.size() && children_[i]->z_ < 0; ++i) children_[i]->visit(canvas, toWorld);
  draw(canvas, toWorld);
  for (; i < children_.size(); ++i) children_[i]->visit(canvas, toWorld);
  if (clips) canvas.unclip();
}

}  // namespace kelvara
