#pragma once

#include <cstdint>
#include <functional>

#include "ui/kit/Elements.h"

namespace kelvara {

/// The bar below the board, with speed, round, skip and auto, and the question whether to cast the
/// strategy. It sets the speed itself and leaves the rest to the handlers.
class BattleControls {
 public:
  struct Handlers {
    std::function<void()> onBtnSkip, onBtnAuto;
    std::function<void(bool cast)> onBtnStrategy;
  };

  /// The question goes into `field`, behind the player's bar. All controls start hidden.
  BattleControls(Node& root, Node& field, Handlers handlers);

  void setSkipButton(bool givesUp, bool enabled);
  void showRound();
  /// Shows the skip button in an automatic battle, otherwise the auto button in the same place.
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
