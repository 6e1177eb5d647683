#pragma once

#include <utility>

#include "engine/Node.h"

namespace kelvara {

/// Holds the one popup of its opener, a screen or an icon on it: opening another closes the first.
/// The popup may remove itself, and it stays on its screen when the opener is removed.
template <class Popup>
class PopupSlot {
 public:
  /// Null, as from a failed `create`, only closes the old popup.
  Popup* open(Node* screen, Popup* popup, int z = 0) {
    close();
    popup_ = popup;
    if (popup) screen->addChild(popup, z);
    return popup;
  }
  void close() {
    // Forgotten first: removing the popup can run code that opens the next one.
    if (const RetainRef<Popup> old = std::exchange(popup_, {})) old->removeFromParent();
  }

  /// Null when none is open.
  Popup* get() const { return popup_ && popup_->parent() ? popup_.get() : nullptr; }

 private:
  RetainRef<Popup> popup_;
};

}  // namespace kelvara
