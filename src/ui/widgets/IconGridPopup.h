#pragma once

#include "ui/kit/Popup.h"

namespace kelvara {

struct IconGridLook {
  const char* captionKey;
  int band = touch::kPicker;
  float rowHeight = 110;
  float barScaleY = 1;   // of the bar behind the caption; 0 scales it like its width
  bool bounces = false;  // at the ends of the grid
};

/// Icons in rows of five under a caption, on a panel that is as high as they need; more than four
/// rows scroll. Each icon is made when it first scrolls into view.
class IconGridPopup : public Popup {
 public:
  explicit IconGridPopup(const IconGridLook& look) : look_(look) {}
  void onEnter() override;

 protected:
  /// Rebuilds the panel. This also happens on every entry.
  virtual void refresh();
  /// By default the text of the look's `captionKey`.
  virtual std::string caption() const;
  virtual int iconCount() const = 0;
  /// The icon is placed by its upper left corner and takes touches at `band()`. It may be null.
  virtual Node* makeIcon(int index) = 0;
  /// Called for a tap outside the panel.
  virtual void onClickBG() = 0;

  int band() const { return look_.band; }

 private:
  Node* makeCell(int index);

  IconGridLook look_;
};

}  // namespace kelvara
