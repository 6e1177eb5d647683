#pragma once

#include <set>

#include "model/Card.h"
#include "screens/cards/PickerList.h"

namespace kelvara {

/// Cards, four to a row.
class CardScrollView : public PickerList {
 public:
  static constexpr float kWidth = 472;

  static CardScrollView* create(std::vector<Card> cards, Rect area, int band) {
    return make<CardScrollView>(std::move(cards), area, band);
  }
  bool init(std::vector<Card> cards, Rect area, int band);
  void onEnter() override;

  void updateLocked(std::set<int64_t> locked);
  /// Redraws a card that is listed with another skin.
  void updateSkin(const Card& card);

 private:
  MarkedIcon* buildIcon(int index) override;

  std::vector<Card> cards_;
};

}  // namespace kelvara
