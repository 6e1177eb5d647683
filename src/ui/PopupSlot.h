#pragma once

#include "engine/Node.h"

namespace kelvara {

/// The place for one popup of a screen: opening another closes the first. The popup may remove
/// itself, and the screen may go before it.
template <class Popup>
class PopupSlot {
 public:
  PopupSlot() = default;
  PopupSlot(const PopupSlot&) = delete;
  ~PopupSlot() { close(); }

  /// Null, which a failed `create` gives, only closes.
  Popup* open(Node* screen, Popup* popup, int z = 0) {
    close();
    popup_ = popup;
    if (popup) screen->addChild(popup, z);
    return popup;
  }
  void close() {
    // Forgotten first: leaving can run code of the screen that opens the next one.
    const RetainRef<Popup> old = std::exchange(popup_, {});
    if (old) old->removeFromParent();
  }
  /// Null when none is open.
  Popup* get() const { return popup_ && popup_->parent() ? popup_.get() : nullptr; }

 private:
  RetainRef<Popup> popup_;
};

}  // namespace kelvara
