#pragma once

#include "net/messages/ShopMessages.h"
#include "ui/kit/ReturnLayer.h"

namespace kelvara {

/// The goods of one of the six shops, as a screen or as a page of another one. Whoever opens it
/// says which in `ShopState::shopKind`.
class ShopCommonLayer : public ReturnLayer {
 public:
  ShopCommonLayer() : ReturnLayer(LayerId::ShopCommon, LayerId::Main) {}
  bool init() override;
  void onEnter() override;
  void onExit() override;

  /// Fetches the goods of the shop that `ShopState` names. Until they arrive the old shop stays.
  void layout();
  /// For a host that calls `layout` itself whenever it shows the page.
  void leaveLoadingToHost() { loadsOnEntry_ = false; }

 private:
  void load(int32_t kind, CellList::Place place = CellList::ToTop);
  void onRefresh();
  void refresh();
  void buy(int index);
  void onWebBuy(const GoodsInfo& bought, const MessageReturnMesteryShopBuy& reply);

  void take(GoodsReply stock, CellList::Place place);
  void updateShopInfos(CellList::Place place);
  /// Shows what doesn't depend on the goods: the title and the player's balance.
  void showShop();
  void showGoods(Elements& cell, const GoodsInfo& goods, int index);
  int32_t refreshesLeft() const;

  bool loadsOnEntry_ = true;
  int32_t shopKind_ = 0;  // of the shop that is shown
  GoodsReply stock_;
};

/// The shop of a mode, as a page of the event hub, to which BACK returns.
struct EventShopLayer : ShopCommonLayer {
  void onReturn() override { returnToHost(); }
};

}  // namespace kelvara
