#pragma once

#include "config/GuideConfig.h"
#include "ui/widgets/TabbedLayer.h"

namespace kelvara {

/// One entry of the help, on a page that scrolls.
class HelpPageLayer : public TitledLayer {
 public:
  bool init() override;

  /// The name of the entry; an unknown one gives an empty page. It shows when the page is next
  /// entered.
  void setParam(const ScreenParam& name) override;
  /// An entry of the general help, by its place.
  void setInfo(int index);
  void showReturnButton(bool shown);

  void onEnter() override;

 private:
  void showContent();

  HelpConfig help_;
  Elements bar_;  // its own title bar: the base's would stay for an entry without a title
};

/// The general help: a page for each entry, and a strip of tabs to turn to them.
class HelpLayer : public TabbedLayer {
 public:
  HelpLayer() : TabbedLayer(LayerId::Help, LayerId::Menu) {}
  bool init() override;
  void onEnter() override;
};

}  // namespace kelvara
