#pragma once

#include "screens/cards/GrowthScreen.h"

namespace kelvara {

struct CardEvolveConfig;
struct MessageReturnCardEvolve;

/// Evolves a card, the mother, for gold and pills. She can then gain ten more levels and take rarer
/// inscriptions.
class CardEvolveLayer : public GrowthScreen {
 public:
  CardEvolveLayer();
  bool init() override;
  void onExit() override;

 private:
  void show(const Card* mother) override;
  void setLevel(const Card& mother);
  void showPrice(const CardEvolveConfig& price);
  void onDrop();
  void grow() override;
  void onWebEvolve(const MessageReturnCardEvolve& reply);

  PopupSlot<Node> drops_;
};

}  // namespace kelvara
