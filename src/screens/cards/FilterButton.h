#pragma once

#include <functional>
#include <optional>
#include <span>

#include "ui/kit/Elements.h"
#include "ui/kit/PopupSlot.h"
#include "ui/widgets/SelectDlgLayer.h"

namespace kelvara {

/// The filters of a list, in the order in which the dialog offers them.
struct Filters {
  struct Choice {
    const char* key;
    std::optional<int32_t> value;  // without one the choice only closes the dialog
  };

  std::span<const Choice> choices;  // the first lets everything through
  SelectDlgLayer::Buttons buttons = SelectDlgLayer::Small;
  Colour shadow = kBrown;  // of the word on the button

  int32_t all() const { return choices.empty() ? 0 : choices.front().value.value_or(0); }
};

/// The button to the right of the title bar. It names the filter in force and offers the others.
class FilterButton : public Node {
 public:
  using Chosen = std::function<void(int32_t filter)>;

  static FilterButton* create(const Filters& filters, int band, Chosen chosen) {
    return make<FilterButton>(filters, band, std::move(chosen));
  }
  bool init(const Filters& filters, int band, Chosen chosen);
  void onExit() override;

  /// A value that is not among the choices leaves the button empty.
  void showFilterWord(int32_t filter);

 private:
  void onBtnSortOpen();
  void onSortReturn(int index);

  Filters filters_;
  Chosen chosen_;
  Elements elements_;
  PopupSlot<Node> dialog_;
};

}  // namespace kelvara
