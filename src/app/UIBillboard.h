#pragma once

#include <functional>

#include "ui/kit/PopupLayer.h"

namespace kelvara {

/// The announcements of the player's region.
class UIBillboard : public PopupLayer {
 public:
  UIBillboard() : PopupLayer(true, kCentre, touch::kDetail) {}
  /// `closed` runs when the popup begins to close.
  bool init(std::function<void()> closed);

 private:
  Node* getRoot() override;
  void onBeginDisappear() override;
  void showContent();

  std::function<void()> closed_;
};

}  // namespace kelvara
