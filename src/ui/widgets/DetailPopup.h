#pragma once

#include <functional>

#include "ui/kit/ShieldedLayer.h"

namespace kelvara {

/// What the player chose in a detail popup.
struct DetailResult {
  enum Code : int { Close, Change, Remove, IntoDeck, Select, Lock };
};

/// Shows one card, strategy, skin or item, and keeps all touches from what lies below. The callback
/// gets the player's choice, and has to close the popup. Without one any choice closes it.
class DetailPopup : public ShieldedLayer {
 public:
  using Callback = std::function<void(int result)>;
  static constexpr int kZ = 30;  // above everything that its opener shows

  /// `band` is the touch priority of its buttons.
  explicit DetailPopup(int band = touch::kDetail) : ShieldedLayer(band) {}

  void setCallback(Callback callback) { callback_ = std::move(callback); }

 protected:
  void report(int result) { callback_ ? callback_(result) : removeFromParent(); }
  /// A click on that button reports its id.
  void reportClicks(int button) {
    elements_.onClick(button, [this, button] { report(button); });
  }

 private:
  Callback callback_;
};

}  // namespace kelvara
