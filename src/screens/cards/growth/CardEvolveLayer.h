#pragma once

#include "screens/cards/GrowthScreen.h"

namespace kelvara {

struct CardEvolveConfig;
struct MessageReturnCardEvolve;

/// Takes the mother to her next stage, for gold and pills: ten more levels, and rarer inscriptions.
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
