#pragma once

#include <map>
#include <optional>

#include "model/ShopRules.h"
#include "ui/kit/ReturnLayer.h"

namespace kelvara {

/// Packs of rewards for gold or money. Of one particular pack, several can be bought at once, up
/// to a daily limit.
class GiftShopLayer : public ReturnLayer {
 public:
  GiftShopLayer() : ReturnLayer(LayerId::GiftShop, LayerId::Main, "tlt_shangcheng") {}
  bool init() override;
  void onEnter() override;
  void onExit() override;

 private:
  void updateShop(const PlayerGiftShopInfo& shop, CellList::Place place);
  void showRow(Elements& row, const GiftServerInfo& pack);
  void onBtnBuy(const GiftServerInfo& pack);
  void askHowMany(int32_t packId, const GiftAllowance& allowance);
  void buy(int32_t packId, int32_t count);
  std::optional<GiftAllowance> allowanceOf(const GiftServerInfo& pack) const;

  std::map<int32_t, GiftDBInfo> purchases_;  // by pack
  PopupSlot<Node> chooser_;
};

}  // namespace kelvara
