#pragma once

#include <functional>
#include <vector>

#include "ui/widgets/IconGridPopup.h"

namespace kelvara {

/// The inscriptions that a card can't take. A tap beside the panel closes it.
class InspConflictPopupLayer : public IconGridPopup {
 public:
  InspConflictPopupLayer() : IconGridPopup({.captionKey = "BLESS_CARD_CONFLICT"}) {}
  /// Shows each id once, in ascending order.
  bool init(const std::vector<int32_t>& ids);

 private:
  int iconCount() const override { return static_cast<int>(ids_.size()); }
  Node* makeIcon(int index) override;
  void onClickBG() override { removeFromParent(); }

  std::vector<int32_t> ids_;
};

/// The results of a ten-times blessing. The popup stays until its opener removes it.
class BlessTenShowLayer : public IconGridPopup {
 public:
  static constexpr int kGiveUp = 0;
  /// Called with an inscription id plus `kFirstInscriptionOffer`, or with `kGiveUp` for a tap
  /// beside the panel.
  using Callback = std::function<void(int offer)>;

  BlessTenShowLayer() : IconGridPopup({.captionKey = "SELECT_INSCRIPTION_DESC"}) {}
  bool init(const std::vector<int32_t>& ids, Callback callback);

 private:
  int iconCount() const override { return static_cast<int>(ids_.size()); }
  Node* makeIcon(int index) override;
  void onClickBG() override { callback_(kGiveUp); }

  std::vector<int32_t> ids_;
  Callback callback_;
};

}  // namespace kelvara
