#pragma once

#include <functional>
#include <map>
#include <vector>

#include "ui/widgets/IconGridPopup.h"

namespace kelvara {

/// The cards that a draw can give, with their chances. A tap on a card reports it and closes the
/// popup; a tap outside the popup only closes it.
class BuyCardIconPopupLayer : public IconGridPopup {
 public:
  using Chances = std::map<int32_t, float>;  // in per cent, by card id

  BuyCardIconPopupLayer()
      : IconGridPopup({.captionKey = "BUY_CARD_INFO", .rowHeight = 143, .barScaleY = 1.1f}) {}
  static BuyCardIconPopupLayer* create() { return make<BuyCardIconPopupLayer>(); }

  /// To be called before the popup enters. The cards of the second table follow those of the first,
  /// and bear a tag.
  void setCardInfo(const Chances& first, const Chances& second);
  void setCallback(std::function<void(int cardId)> callback) { callback_ = std::move(callback); }

 private:
  struct Odds {
    int32_t cardId;
    float chance;
    bool isTagged;
  };

  void append(const Chances& chances, bool isTagged);
  int iconCount() const override { return static_cast<int>(odds_.size()); }
  Node* makeIcon(int index) override;
  void onClickBG() override { removeFromParent(); }
  void onClickCard(int cardId);

  std::vector<Odds> odds_;
  std::function<void(int)> callback_;
};

/// Whether card `a` goes before `b`: the rarer first, then by country and id. Those that the tables
/// lack come last.
bool buyCardGuideSortFunction(int32_t a, int32_t b);

}  // namespace kelvara
