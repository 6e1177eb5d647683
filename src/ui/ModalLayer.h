#pragma once

#include <array>
#include <span>

#include "ui/Elements.h"
#include "ui/ScreenLayer.h"

namespace kelvara {

/// The panel of a modal popup.
struct ModalPanel {
  const char* file = "UI/Common/img_cmnBgS.png";
  Point place{320, 480};
  Size size = {};  // that of the picture when empty
  int priority = touch::kPopup;
};

/// A popup with a panel on a dark veil. A tap beside the panel closes it.
class ModalLayer : public ScreenLayer {
 public:
  static ModalLayer* create(const ModalPanel& panel, std::span<const Element> content) {
    return make<ModalLayer>(panel, content);
  }
  /// The content lies on the panel. Its buttons take the priority of the popup by themselves.
  bool init(const ModalPanel& panel, std::span<const Element> content);

  /// The tap beside the panel.
  virtual void onMask() { removeFromParent(); }

  Elements& elements() { return elements_; }
  Node* panel() const { return panel_; }

 protected:
  Elements elements_;

 private:
  GameButton* panel_ = nullptr;
};

/// CONFIRM and CANCEL side by side, as most questions have them.
constexpr std::array<Element, 2> confirmPair(int confirm, int cancel, float y = 59) {
  return {button(confirm, "CONFIRM", {143, y}), button(cancel, "CANCEL", {367, y})};
}

}  // namespace kelvara
