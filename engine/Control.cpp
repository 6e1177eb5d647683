#include "engine/Control.h"

namespace kelvara {

Control::Control() {
  setAnchorPoint(0.5f, 0.5f);
  setIgnoresAnchor(true);
  setTouchPriority(1);
  setTouchEnabled(true);
}

int Control::addHandler(int events, Handler handler) {
  auto listener = makeRef<Listener>();
  listener->number = ++lastNumber_;
  listener->events = events;
  listener->handler = std::move(handler);
  listeners_.push_back(listener);
  return lastNumber_;
}

int Control::onClick(std::function<void()> handler) {
  return addHandler(Click, [handler = std::move(handler)](Control*, int) { handler(); });
}

void Control::removeHandler(int number) {
  std::erase_if(listeners_, [number](Listener* listener) {
    if (listener->number != number) return false;
    listener->events = 0;  // `sendEvent` may be about to call it
    return true;
  });
}

void Control::sendEvent(int event) {
  const RetainRef<Control> keep(this);
  const auto listeners = listeners_;
  for (Listener* listener : listeners) {
    if (listener->events & event) listener->handler(this, event);
  }
}

void Control::setEnabled(bool enabled) {
  enabled_ = enabled;
  layout();
}

void Control::setSelected(bool selected) {
  selected_ = selected;
  layout();
}

void Control::setHighlighted(bool highlighted) {
  highlighted_ = highlighted;
  layout();
}

Control::State Control::state() const {
  if (!enabled_) return Disabled;
  if (highlighted_) return Highlighted;
  return selected_ ? Selected : Normal;
}

bool Control::onTouchBegan(const Touch& touch) {
  if (!enabled_ || !isShown() || !isTouchInside(touch)) return false;
  pushed_ = true;
  setHighlighted(true);
  sendEvent(TouchDown);
  return true;
}

void Control::onTouchMoved(const Touch& touch) {
  if (!enabled_ || !pushed_ || selected_) {
    if (highlighted_) setHighlighted(false);
    return;
  }
  const bool inside = isTouchInside(touch);
  if (inside == highlighted_) return sendEvent(inside ? DragInside : DragOutside);
  setHighlighted(inside);
  sendEvent(inside ? DragEnter : DragExit);
}

void Control::onTouchEnded(const Touch& touch) {
  pushed_ = false;
  setHighlighted(false);
  sendEvent(isTouchInside(touch) ? Click : ReleaseOutside);
}

void Control::onTouchCancelled(const Touch&) {
  pushed_ = false;
  setHighlighted(false);
  sendEvent(Cancelled);
}

void Control::onExit() {
  // The rest of the touch won't come.
  pushed_ = false;
  if (highlighted_) setHighlighted(false);
  Node::onExit();
}

}  // namespace kelvara
