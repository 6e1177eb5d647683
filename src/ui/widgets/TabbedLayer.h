#pragma once

#include <string>
#include <vector>

#include "ui/kit/ReturnLayer.h"

namespace kelvara {

/// A screen of pages that share one place, with a strip of tabs above them to turn to them. It is
/// entered with the strip at its beginning and no tab selected.
class TabbedLayer : public ReturnLayer {
 public:
  using ReturnLayer::ReturnLayer;
  bool init() override;
  void onEnter() override;

  /// What a tap on a tab does. The page that is shown already is entered again.
  void setPage(int index);

 protected:
  /// `look` is the path of the tab's two pictures, without their "_1.png" and "_2.png".
  void addPage(Node* page, const std::string& labelKey, const std::string& look);
  /// Moves the strip no further than it takes to see the whole tab.
  void scrollToTab(int index);
  Node* tab(int index) const { return buttons_[index]; }

 private:
  /// -1 selects none.
  void selectTab(int index);

  ScrollView* strip_ = nullptr;
  MultiplexLayer* pages_ = nullptr;
  std::vector<Control*> buttons_;
};

}  // namespace kelvara
