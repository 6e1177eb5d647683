#pragma once

#include "screens/cards/SaleLayer.h"

namespace kelvara {

struct MessageReturnInscriptionSell;

/// Sells inscriptions up to a certain rarity, for crystals: one copy of each that is picked.
class SellInscriptionLayer : public SaleLayer {
 public:
  SellInscriptionLayer();

 private:
  void offer(CardSelectInfo& info) override;
  void showPicks() override;
  int32_t highestPickedRarity() const override;
  void sell() override;
  void onWebSell(const MessageReturnInscriptionSell& reply);

  std::vector<int32_t> pickedIds() const { return {picks().begin(), picks().end()}; }
};

}  // namespace kelvara
