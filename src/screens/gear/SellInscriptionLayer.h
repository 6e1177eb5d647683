#pragma once

#include "screens/cards/SaleLayer.h"

namespace kelvara {

struct MessageReturnInscriptionSell;

/// Sells inscriptions up to some rarity, for crystals. An id is picked as often as it is to be
/// sold.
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
