#pragma once

#include "ui/kit/Popup.h"

namespace kelvara {

struct IconGridLook {
  const char* captionKey;
  int band = touch::kPicker;
  float rowHeight = 110;
  float barScaleY = 1;   // of the bar behind the caption; 0 is as much as its width
  bool bounces = false;  // at the ends of the grid
};

/// Icons in rows of five under a caption, on a panel that is as high as they need; more than four
/// rows scroll. It asks for its icons when it enters, and for each when that comes into sight.
class IconGridPopup : public Popup {
 public:
  explicit IconGridPopup(const IconGridLook& look) : look_(look) {}
  void onEnter() override;

 protected:
  /// Builds the panel anew, as every entry does.
  virtual void refresh();
  /// By default the text of the look's `captionKey`.
  virtual std::string caption() const;
  virtual int iconCount() const = 0;
  /// The icon is placed by its upper left corner and takes touches at `band()`. It may be null.
  virtual Node* makeIcon(int index) = 0;
  /// A tap beside the panel.
  virtual void onClickBG() = 0;

  int band() const { return look_.band; }

 private:
  Node* makeCell(int index);

  IconGridLook look_;
};

}  // namespace kelvara
