#pragma once

#include <string>
#include <vector>

#include "ui/kit/ReturnLayer.h"

namespace kelvara {

/// A screen with several pages in one place, and a strip of tabs above to switch between them. On
/// entry the strip is at its start and no tab is selected.
class TabbedLayer : public ReturnLayer {
 public:
  TabbedLayer(int self, int back);
  void onEnter() override;

  /// What a tap on a tab does. A page that is already shown is entered again.
  void setPage(int index);

 protected:
  /// `look` is the path of the tab's two pictures, without their "_1.png" and "_2.png".
  void addPage(Node* page, const std::string& labelKey, const std::string& look);
  /// Scrolls the strip only as far from its start as it takes to show the whole tab.
  void scrollToTab(int index);
  Node* tab(int index) const { return buttons_[index]; }

 private:
  /// -1 selects none.
  void selectTab(int index);

  ScrollView* strip_ = nullptr;
  MultiplexLayer* pages_ = MultiplexLayer::create();
  std::vector<Control*> buttons_;
};

}  // namespace kelvara
