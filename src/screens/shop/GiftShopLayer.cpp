#include "screens/shop/GiftShopLayer.h"

#include "model/Player.h"
#include "net/messages/ShopMessages.h"
#include "screens/shop/ShopParts.h"
#include "ui/kit/Furniture.h"
#include "ui/kit/Send.h"
#include "ui/kit/Texts.h"
#include "ui/scene/Overlays.h"
#include "ui/scene/UICommon.h"
#include "ui/widgets/AdjustPopupLayer.h"

namespace kelvara {

namespace {

enum Id { Icon = offers::FirstOwnId, Count, Dot };

constexpr auto kRow =
    table(offers::row("UI/ActivityMenu/img_tskBak.png"), picture(Icon, offers::kPicturePlace),
          text(Count, 22, {400, 114}).anchor({1, 0.5f}),
          picture(kDotFile, {562, 72}).id(Dot).scale(0.9f));

constexpr float kGap = 8;
constexpr int32_t kMarkedKind = 2;
constexpr int kMostAtOnce = 150;

int32_t vipLevel() { return player().vipLevel; }

}  // namespace

bool GiftShopLayer::init() {
  offers::buildScreen(elements_, this, LayerId::GiftShop);
  return true;
}

void GiftShopLayer::onEnter() {
  ReturnLayer::onEnter();
  send(MessageGiftShopGet{}, this, [this](auto& reply) {
    purchases_ = reply.bought;
    updateShop(reply.shop, CellList::ToTop);
    elements_.list(offers::List)->slideIn();
  });
}

void GiftShopLayer::onExit() {
  chooser_.close();
  elements_.list(offers::List)->clear();
  ReturnLayer::onExit();
}

void GiftShopLayer::updateShop(const PlayerGiftShopInfo& shop, CellList::Place place) {
  if (!isOnStage()) return;
  elements_.fill(
      offers::List, shop.gifts, kRow,
      [this](Elements& row, const GiftInfo& gift) { showRow(row, gift.offer); }, place);
}

void GiftShopLayer::showRow(Elements& row, const GiftServerInfo& pack) {
  offers::showRow(row, pack.name, pack.description, pack.currency);
  offers::showPrice(row, pack.price);
  row.setPicture(Icon, offerPicture(pack.icon));
  if (const auto allowance = allowanceOf(pack)) {
    row.setText(Count, fmt::format("{}/{}", allowance->bought, allowance->limit));
    // The name ends before the count.
    const float room = row[Count]->boundingBox().x - row[offers::Name]->boundingBox().x - kGap;
    row.get<Label>(offers::Name)->setRoom({room, offers::kNameRoom.height});
  }
  row.setVisible(Dot, pack.kind == kMarkedKind && vipLevel() >= pack.vip);
  row.onClick(offers::Buy, [this, &pack] { onBtnBuy(pack); });
}

void GiftShopLayer::onBtnBuy(const GiftServerInfo& pack) {
  if (vipLevel() < pack.vip) return UICommon::showMessageError("E_NOT_ENOUGH_VIP"_code);
  // Whether the player can pay in any other currency is left to the server.
  const bool isChecked =
      pack.currency == ShopCurrency::Gold || pack.currency == ShopCurrency::Money;
  if (isChecked && !checkPurse(pack.currency, pack.price)) return;
  const auto allowance = allowanceOf(pack);
  if (!allowance) return buy(pack.id, 1);
  if (allowance->left() <= 0) return UICommon::tell(str("GIFT_BUY_LIMIT"));
  askHowMany(pack.id, *allowance);
}

void GiftShopLayer::askHowMany(int32_t packId, const GiftAllowance& allowance) {
  auto* chooser = AdjustPopupLayer::create(AdjustPopupLayer::Buy, packId, kMostAtOnce);
  chooser->setCountParam(allowance.bought, allowance.limit);
  chooser->showTips(str("GIFT_TIPS", allowance.bought, allowance.limit));
  chooser->setOnCancelCallback([this] { chooser_.close(); });
  chooser->setOnBuyCallback([this](int id, int count) {
    chooser_.close();
    buy(id, count);
  });
  chooser_.open(this, chooser, 1);
}

void GiftShopLayer::buy(int32_t packId, int32_t count) {
  send(MessageGiftShopBuy{packId, count}, this, [this](auto& reply) {
    Overlays::grantRewards(reply.base, reply.rewards);
    purchases_[reply.gift] = reply.bought;
    updateShop(reply.shop, CellList::Keep);
  });
}

std::optional<GiftAllowance> GiftShopLayer::allowanceOf(const GiftServerInfo& pack) const {
  return giftAllowance(pack, purchases_, vipLevel(), DateTime::now());
}

}  // namespace kelvara
