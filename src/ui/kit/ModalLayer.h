#pragma once

#include <span>

#include "ui/kit/Furniture.h"
#include "ui/kit/Popup.h"

namespace kelvara {

/// A popup on a dark mask that keeps all touches from the screen below. Its table begins with a
/// `panel`; a tap outside it closes the popup.
class ModalLayer : public Popup {
 public:
  bool init(std::span<const Element> content, int band = touch::kPopup) {
    constexpr int kMask = -1;  // the ids of tables start at 0
    elements_.setBand(band);
    elements_.build(this, mask(kMask));
    elements_.build(this, content);
    elements_.onClick(kMask, [this] { onMask(); });
    return true;
  }

 protected:
  virtual void onMask() { removeFromParent(); }
};

}  // namespace kelvara
