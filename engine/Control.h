#pragma once

#include <functional>
#include <vector>

#include "engine/Node.h"

namespace kelvara {

/// A node that can be pressed, and calls its handlers then. Its lower left corner lies at its
/// position until `setIgnoresAnchor(false)`.
class Control : public Node {
 public:
  enum Event : int {
    TouchDown = 1,
    DragInside = 2,
    DragOutside = 4,
    DragEnter = 8,
    DragExit = 16,
    Click = 32,  // released inside
    ReleaseOutside = 64,
    Cancelled = 128,
    LongPress = 512,
  };
  enum State : int { Normal = 1, Highlighted = 2, Disabled = 4, Selected = 8 };
  using Handler = std::function<void(Control* sender, int event)>;

  Control();
  static Control* create() { return make<Control>(); }

  /// `events` are bits of `Event`. Handlers run in the order they were added. The result is for
  /// `removeHandler`.
  int addHandler(int events, Handler handler);
  int onClick(std::function<void()> handler);
  void removeHandler(int number);
  void sendEvent(int event);

  bool isEnabled() const { return enabled_; }
  virtual void setEnabled(bool enabled);
  bool isSelected() const { return selected_; }
  virtual void setSelected(bool selected);
  bool isHighlighted() const { return highlighted_; }
  virtual void setHighlighted(bool highlighted);
  /// Disabled takes precedence over highlighted, and that over selected.
  State state() const;

  /// Updates the looks; called after every change of state.
  virtual void layout() {}
  virtual bool isTouchInside(const Touch& touch) const { return isHit(touch.location); }

  bool onTouchBegan(const Touch& touch) override;
  void onTouchMoved(const Touch& touch) override;
  void onTouchEnded(const Touch& touch) override;
  void onTouchCancelled(const Touch& touch) override;
  void onExit() override;

 protected:
  /// Between touch down and release.
  bool isPushed() const { return pushed_; }
  void setPushed(bool pushed) { pushed_ = pushed; }

 private:
  struct Listener : Ref {
    int number = 0, events = 0;
    Handler handler;
  };
  std::vector<RetainRef<Listener>> listeners_;
  int lastNumber_ = 0;
  bool enabled_ = true, selected_ = false, highlighted_ = false, pushed_ = false;
};

}  // namespace kelvara
