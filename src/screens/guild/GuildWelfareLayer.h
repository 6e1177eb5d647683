#pragma once

#include "config/GuildConfig.h"
#include "screens/guild/GuildPage.h"
#include "ui/widgets/AdjustPopupLayer.h"

namespace kelvara {

/// Asks how much gold to give to a welfare, in units of 10,000.
class ContributePopupLayer : public AdjustPopupLayer {
 public:
  static ContributePopupLayer* create(int32_t welfareId) {
    return make<ContributePopupLayer>(welfareId);
  }
  bool init(int32_t welfareId);

  /// Called only with an amount that the player can pay.
  void setOnContributeCallback(OnBuy callback);
};

/// The welfares, the progress of each, and the buttons to contribute.
class GuildWelfareLayer : public GuildPage {
 public:
  using Callback = std::function<void(int32_t welfareId, int32_t units)>;

  bool init();
  void onEnter() override;
  void layout() override;

  void setOnContributeCallback(Callback callback) { onContribute_ = std::move(callback); }

 private:
  void setGuildWelfare(Elements& row, const GuildWelfare& welfare, int32_t exp);
  void onBtnContribute(int32_t welfareId, bool isAtTop);
  void onSignalContribute(int32_t welfareId);

  Callback onContribute_;
  PopupSlot<ContributePopupLayer> popup_;
};

}  // namespace kelvara
