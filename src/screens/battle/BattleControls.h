#pragma once

#include <cstdint>
#include <functional>

#include "ui/kit/Elements.h"

namespace kelvara {

/// The bar below the board, with speed, round, skip and auto, and the question whether to cast the
/// strategy. It sets the speed itself and tells of all else.
class BattleControls {
 public:
  struct Handlers {
    std::function<void()> onBtnSkip, onBtnAuto;
    std::function<void(bool cast)> onBtnStrategy;
  };

  /// The question goes into `field`, where it waits behind the player's bar. All starts hidden.
  BattleControls(Node& root, Node& field, Handlers handlers);

  void setSkipButton(bool givesUp, bool enabled);
  void showRound();
  /// The skip button takes the place of the auto button when that has nothing to offer.
  void showButtons(bool automatic);
  void setRound(int32_t round);

  void showStrategyDialog();
  bool isAsking() const { return asking_; }

 private:
  void onBtnSpeed();
  void showSpeed();
  void slideDialog(bool in, float seconds);

  Elements elements_;
  int32_t round_ = 0;
  bool asking_ = false;
};

}  // namespace kelvara
