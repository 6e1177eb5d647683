#pragma once

#include "model/Items.h"
#include "ui/widgets/DetailPopup.h"

namespace kelvara {

/// One strategy with what it does at its level. A touch on its panel closes it.
class StrategyDetailLayer : public DetailPopup {
 public:
  StrategyDetailLayer();
  bool init(const Strategy& strategy, Callback callback = {});
};

/// The same popup with a button that takes the strategy into the deck.
class StrategyDetailDeckSelectLayer : public StrategyDetailLayer {
 public:
  bool init(const Strategy& strategy = {}, Callback callback = {});
};

}  // namespace kelvara
