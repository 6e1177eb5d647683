#pragma once

#include "screens/cards/SaleLayer.h"

namespace kelvara {

struct MessageReturnInscriptionSell;

/// Sells inscriptions up to a certain rarity, for crystals. An id is picked once for each copy to
/// be sold.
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
