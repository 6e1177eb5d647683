#pragma once

#include "model/Card.h"

namespace kelvara {

/// What a screen that works on one card shows to those who open it.
class GrowthScreen {
 public:
  /// Makes `card` the one to work on at the next entry.
  virtual void setSelect(const Card& card) = 0;

 protected:
  ~GrowthScreen() = default;
};

/// Enters the growth screen `to` with that card; its BACK then leads to `from`.
void enterGrowthScreen(int from, int to, const Card& card);

}  // namespace kelvara
