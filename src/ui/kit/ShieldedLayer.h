#pragma once

#include "ui/kit/Popup.h"

namespace kelvara {

/// A popup that takes every touch that its own elements don't. Only a button of its own closes it.
class ShieldedLayer : public Popup {
 public:
  explicit ShieldedLayer(int band) {
    elements_.setBand(band);
    setTouchPriority(band + 1);
    setTouchEnabled(true);
  }

  bool onTouchBegan(const Touch&) override { return true; }
};

}  // namespace kelvara
