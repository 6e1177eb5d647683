#include "screens/guild/GuildShopLayer.h"

#include "model/Player.h"
#include "screens/shop/ShopCommonLayer.h"

namespace kelvara {

void GuildShopLayer::onEnter() {
  GuildPage::onEnter();
  client().shop.shopKind = ShopKind::Guild;
  shop_ = make<ShopCommonLayer>();
  shop_->leaveLoadingToHost();
  shop_->showReturnButton(false);
  addChild(shop_);
}

void GuildShopLayer::onExit() {
  if (shop_) std::exchange(shop_, nullptr)->removeFromParent();
  GuildPage::onExit();
}

void GuildShopLayer::layout() {
  if (shop_) shop_->layout();
}

}  // namespace kelvara
