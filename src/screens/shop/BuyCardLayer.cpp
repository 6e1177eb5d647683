#include "screens/shop/BuyCardLayer.h"

#include "base/Lookup.h"
#include "model/Player.h"
#include "screens/cards/CardDetailLayer.h"
#include "screens/shop/BuyCardIconPopupLayer.h"
#include "screens/shop/ShopItemSprite.h"
#include "screens/shop/ShopParts.h"
#include "ui/scene/LoginScene.h"
#include "ui/scene/UICommon.h"

namespace kelvara {

namespace {

// In restricted mode beginners see only one offer.
constexpr int32_t kRestrictedOffer = 3;

/// The tutorial can't go on without this offer: it is there and open, whatever the server lists.
ShopInfo tutorialOffer(const std::vector<ShopInfo>& listed) {
  ShopInfo offer = valueOr(findBy(listed, &ShopInfo::id, kTutorialOffer), {.id = kTutorialOffer});
  offer.limited = false;
  return offer;
}

std::vector<ShopInfo> offersOnSale(const ClientInfoManager& player, const DateTime& now) {
  std::vector<ShopInfo> offers = player.shop.shopItems;
  if (!player.isTutorialFinished()) return {tutorialOffer(offers)};
  std::erase_if(offers, [&](const ShopInfo& offer) {
    return offer.id == kTutorialOffer || !isOnSale(offer, now) ||
           (player.isRestrictedBeginner() && offer.id != kRestrictedOffer);
  });
  return offers;
}

/// The tutorial's draw is open to everybody: only the server knows what it costs a newcomer.
bool canPay(const ShopItemSprite& row) {
  return !client().isTutorialFinished() || (UICommon::checkVipLevel(row.getVipRequired()) &&
                                            checkPurse(row.offer().currency, row.getCurrentCost()));
}

void onBtnBuy(const ShopItemSprite& row) {
  if (!canPay(row)) return;
  client().shop.buyingItem = row.offer();
  if (UICommon::checkBagHasRoom()) UICommon::enterLayer(LayerId::BuyCard, LayerId::BuyCardDetail);
}

void showCard(int cardId) {
  if (cardId == 0) return;
  LoginScene::getLoginScene()->addChild(cardDetail<CardShowDetailLayer>(makeCard(cardId, 1, 1)),
                                        DetailPopup::kZ);
}

void onBtnShopInfo(const ShopInfo& offer) {
  auto* popup = BuyCardIconPopupLayer::create();
  popup->setCardInfo(offer.cards, offer.cards2);
  popup->setCallback(showCard);
  LoginScene::getLoginScene()->addChild(popup, DetailPopup::kZ);
}

Node* createRow(const ShopInfo& offer) {
  ShopItemSprite* row = ShopItemSprite::create(offer);
  row->onBuy([row] { onBtnBuy(*row); });
  row->onInfo([row] { onBtnShopInfo(row->offer()); });
  if (offer.id == kTutorialOffer) row->setTutorialListener();
  return row;
}

}  // namespace

bool BuyCardLayer::init() {
  offers::buildScreen(elements_, this, LayerId::BuyCard);
  return true;
}

void BuyCardLayer::setParam(const ScreenParam& param) {
  const auto* offers = std::get_if<std::shared_ptr<const ShopStruct>>(&param);
  if (!offers || !*offers) return;
  auto& shop = client().shop;
  shop.shopItems = (*offers)->infos;
  shop.shopDiscounts = (*offers)->discounts;
}

void BuyCardLayer::onEnter() {
  ReturnLayer::onEnter();
  updateShop();
}

void BuyCardLayer::onExit() {
  elements_.list(offers::List)->clear();
  ReturnLayer::onExit();
}

void BuyCardLayer::updateShop() {
  std::vector<ShopInfo> shown = offersOnSale(client(), DateTime::now());
  const int count = static_cast<int>(shown.size());
  CellList* list = elements_.list(offers::List);
  list->fill(count, [shown = std::move(shown)](int index) { return createRow(shown[index]); });
  list->slideIn();
}

}  // namespace kelvara
