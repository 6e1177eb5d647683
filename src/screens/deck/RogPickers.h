#pragma once

#include "screens/cards/CardSelectLayer.h"
#include "screens/cards/StrategySelectLayer.h"

// The popup pickers for what a roguelike run lends, by configuration ids instead of unique ids.

namespace kelvara {

class RogDeckCardSelectLayer : public DeckCardSelectLayer {
 protected:
  std::optional<Card> findCard(int64_t id) const override;
  bool takesLongPress() const override { return false; }
};

/// Chooses which of the lent cards gets the inscription that the run offers.
class RogBlessCardSelectLayer : public RogDeckCardSelectLayer {
 public:
  static RogBlessCardSelectLayer* create() { return make<RogBlessCardSelectLayer>(); }

  void setInscription(int32_t id) { inscription_ = id; }
  /// Called with the card's configuration id once the player has confirmed.
  void setCallback(std::function<void(int32_t cardId)> callback) { bless_ = std::move(callback); }

 private:
  void onClicked(int64_t id) override;

  int32_t inscription_ = 0;
  std::function<void(int32_t)> bless_;
};

/// Every strategy of the tables, at its highest level.
class RogDeckStrategySelectLayer : public DeckStrategySelectLayer {
  std::vector<Strategy> findStrategies() const override;
};

}  // namespace kelvara
