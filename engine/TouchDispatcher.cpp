#include "engine/TouchDispatcher.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace kelvara {

namespace {
/// The longest pause between the taps of a double tap.
constexpr float kDoubleTapSeconds = 0.25f;
/// How long players take to notice that the view has changed under their finger: at first, and in a
/// series of quick taps.
constexpr float kNoticeSeconds = 0.7f, kSeriesSeconds = 2;
constexpr float kSamePlaceWay = 60;  // a finger drifts between taps on one place
}  // namespace

void TouchDispatcher::add(Node* node, int priority, bool swallows) {
  insert({node, priority, swallows, ++asked_});
}

void TouchDispatcher::insert(const Handler& handler) {
  const auto place = std::upper_bound(
      handlers_.begin(), handlers_.end(), handler, [](const Handler& a, const Handler& b) {
        return a.priority != b.priority ? a.priority < b.priority : a.number > b.number;
      });
  handlers_.insert(place, handler);
}

void TouchDispatcher::changePriority(Node* node, int from, int to) {
  if (from == to) return;
  std::vector<Handler> moving;
  std::erase_if(handlers_, [&](const Handler& handler) {
    const bool moves = handler.node == node && handler.priority == from;
    if (moves) moving.push_back(handler);
    return moves;
  });
  for (Handler& handler : moving) {
    handler.priority = to;
    insert(handler);
  }
}

void TouchDispatcher::remove(Node* node) {
  for (auto* list : {&handlers_, &covers_})
    std::erase_if(*list, [node](const Handler& handler) { return handler.node == node; });
  std::replace(claimers_.begin(), claimers_.end(), node, static_cast<Node*>(nullptr));
  if (node == ignored_) ignored_ = nullptr;
}

void TouchDispatcher::ignore(Node* branch) {
  ignored_ = branch;
  for (size_t i = 0; i < claimers_.size(); ++i) {
    if (isIgnored(claimers_[i])) std::exchange(claimers_[i], nullptr)->onTouchCancelled(touch_);
  }
}

bool TouchDispatcher::isIgnored(const Node* node) const {
  while (node && node != ignored_) node = node->parent();
  return node;
}

bool TouchDispatcher::isCovered(const Handler& handler) const {
  return !handler.swallows && std::ranges::any_of(covers_, [&](const Handler& cover) {
    return cover.number > handler.number && handler.priority == cover.priority - 1 &&
           cover.node->isShown();
  });
}

void TouchDispatcher::passTime(float seconds) {
  touch_.seconds += seconds;
  sinceRelease_ += seconds;
  sinceChange_ += seconds;
}

/// The list that is sliding under the touch, if it is `node` or contains it.
Node* TouchDispatcher::slidingAround(Node* node) const {
  while (node && !node->isSlidingUnder(touch_)) node = node->parent();
  return node;
}

void TouchDispatcher::began(Point at, int finger) {
  if (down_ && finger != finger_) return;
  if (down_) cancelled();
  const Point way = at - touch_.location;
  if (std::hypot(way.x, way.y) > kSamePlaceWay) sinceChange_ = kLongAgo;  // a deliberate tap
  const bool isQuick = sinceRelease_ < kDoubleTapSeconds;
  isHasty_ = sinceChange_ < (isHasty_ && isQuick ? kSeriesSeconds : kNoticeSeconds);
  touch_ = {at, at, at};
  finger_ = finger;
  down_ = true;
  claimers_.clear();
  if (!isQuick || sinceChange_ >= kNoticeSeconds) offer();
}

/// Offers the touch to the handlers in order, until one swallows it.
void TouchDispatcher::offer() {
  const std::vector<Handler> asked = handlers_;
  for (const Handler& handler : asked) {
    // An earlier one may have removed it.
    const bool stays = std::any_of(handlers_.begin(), handlers_.end(), [&](const Handler& other) {
      return other.number == handler.number;
    });
    if (!stays || !handler.node->isShown() || isIgnored(handler.node) || isCovered(handler))
      continue;
    if (std::find(claimers_.begin(), claimers_.end(), handler.node) != claimers_.end()) continue;
    Node* list = slidingAround(handler.node);
    const RetainRef<Node> node(list ? list : handler.node);
    if (!node->onTouchBegan(touch_)) continue;
    if (node->isOnStage()) claimers_.push_back(node);
    if (handler.swallows || list) break;
  }
}

void TouchDispatcher::tell(Callback callback) {
  // By index: a claimer that leaves is set to null.
  for (size_t i = 0; i < claimers_.size(); ++i) {
    if (const RetainRef<Node> node = claimers_[i]) (node->*callback)(touch_);
  }
}

void TouchDispatcher::moved(Point at, int finger) {
  if (!down_ || finger != finger_ || at == touch_.location) return;
  touch_.previous = touch_.location;
  touch_.location = at;
  tell(&Node::onTouchMoved);
}

void TouchDispatcher::ended(Point at, int finger) {
  if (!down_ || finger != finger_) return;
  touch_.previous = touch_.location;
  touch_.location = at;
  down_ = false;
  sinceRelease_ = 0;
  tell(&Node::onTouchEnded);
  claimers_.clear();
}

void TouchDispatcher::cancelled() {
  if (!down_) return;
  down_ = false;
  tell(&Node::onTouchCancelled);
  claimers_.clear();
}

void TouchDispatcher::wheel(Point at, float way) {
  for (const Handler& handler : handlers_) {
    if (!handler.node->isShown() || isIgnored(handler.node) || isCovered(handler)) continue;
    for (Node* node = handler.node; node; node = node->parent())
      if (node->onWheel(at, way)) return;  // the list of handlers may have changed
    if (handler.swallows && handler.node->isHit(at)) return;
  }
}

}  // namespace kelvara
