#include "screens/shop/ShopCommonLayer.h"

#include <algorithm>

#include "base/Lookup.h"
#include "config/Tables.h"
#include "model/Guild.h"
#include "model/Player.h"
#include "screens/shop/ShopParts.h"
#include "ui/kit/Send.h"
#include "ui/kit/Texts.h"
#include "ui/scene/Overlays.h"
#include "ui/scene/UICommon.h"
#include "ui/widgets/RewardIcon.h"

namespace kelvara {

namespace {

enum Id {
  Goods,
  Refresh,
  Countdown,
  BalanceBar,
  Balance,
  BalanceIcon,
  Icon,
  Currency,
  Price,
  Buy,
  SoldOut
};

constexpr auto kScreen =
    table(list(Goods, {28, 235}, {583, 500}, {.cell = {295, 158}, .columns = 2, .roomPerRow = 162}),
          picture("UI/Common/img_txtBg279x35.png", {175, 210})
              .id(BalanceBar)
              .hidden()
              .holding(text(Balance, 24, {15, 15}).anchor(kLeft),
                       picture(BalanceIcon, {85, 15}).scale(0.9f)),
          refreshBar(Countdown, 175), refreshButton(Refresh));

constexpr auto kCell =
    picture("UI/ShopMenu/img_cntBg291x157.png", {0, 5})
        .anchor({0, 0})
        .holding(group(Icon, {15, 140}), picture(Currency, {135, 105}).anchor(kLeft),
                 text(Price, 24, {180, 105}).anchor(kLeft).fit({104, 0}),
                 button(Buy, "BUY", {200, 50}).look(kPlainButton).textSize(28).inList(),
                 group(SoldOut, {0, 0})
                     .holding(picture("UI/ActivityMenu/img_wfrBarBlk.png", {0, 0})
                                  .anchor({0, 0})
                                  .scale(145.5f, 78.5f),
                              picture("UI/ShopMenu/tag_salOut.png", {65, 81})
                                  .holding(text("SALEOUT", 20, {})
                                               .from({0.48f, 0.5f})
                                               .fit({96, 0})
                                               .colour(kBlack)
                                               .shadow(kShadow, 0)
                                               .rotation(-15))));

struct Shop {
  int32_t kind;
  const char *titleKey, *balanceKey;
  int32_t currency;
};
// clang-format off
constexpr Shop kShops[] = {
    {ShopKind::Mystery,    "tlt_str",           "TOKEN_COUNT",      RewardType::Token},
    {ShopKind::Arena,      "tlt_pvpStr",        "HONOR_COUNT",      RewardType::Honor},
    {ShopKind::Guild,      "tlt_guildStr",      "CONTRIBUTE_COUNT", RewardType::Contribute},
    {ShopKind::Boss,       "tlt_bossStr",       "TIGER_COUNT",      RewardType::Tiger},
    {ShopKind::Weekend,    "tlt_weekendpvpStr", "JADE_COUNT",       RewardType::Jade},
    {ShopKind::Expedition, "tlt_expeditionStr", "DRAGON_COUNT",     RewardType::Dragon},
};
// clang-format on

int32_t balanceOf(int32_t currency) {
  if (currency != RewardType::Contribute) return player().*getRewardKind(currency)->balance;
  const GuildMember* self = GuildManager::instance().GetSelfMember();
  return self ? self->contribution : 0;
}

}  // namespace

bool ShopCommonLayer::init() {
  elements_.build(this, kScreen);
  elements_.onClick(Refresh, [this] { onRefresh(); });
  return true;
}

void ShopCommonLayer::onEnter() {
  ReturnLayer::onEnter();
  shopKind_ = client().shop.shopKind;
  showShop();
  elements_.countdown(Countdown)->stop();
  elements_.setVisible(Refresh, false);
  if (loadsOnEntry_) layout();
}

void ShopCommonLayer::onExit() {
  elements_.list(Goods)->clear();
  ReturnLayer::onExit();
}

void ShopCommonLayer::layout() { load(client().shop.shopKind); }

void ShopCommonLayer::load(int32_t kind, CellList::Place place) {
  send(MessageMesteryShopGet{kind}, this, [this, kind, place](auto& reply) {
    shopKind_ = kind;
    take(reply, place);
    elements_.setVisible(Refresh, true);
  });
}

void ShopCommonLayer::onRefresh() {
  askForRefresh(
      refreshesLeft(), stock_.refreshPrice, this, [this] { refresh(); },
      [this] { load(shopKind_, CellList::Keep); });
}

void ShopCommonLayer::refresh() {
  send(MessageMesteryShopRefresh{shopKind_}, this, [this](auto& reply) {
    client().updateReward(reply.base, {});
    take(reply, CellList::ToTop);
  });
}

void ShopCommonLayer::buy(int index) {
  if (index >= std::ssize(stock_.goods)) return;
  send(MessageMesteryShopBuy{shopKind_, index}, this,
       onCode("E_SHOP_REFRESH"_code, [this] { load(shopKind_); }).thenError(),
       [this, bought = stock_.goods[index]](auto& reply) { onWebBuy(bought, reply); });
}

void ShopCommonLayer::onWebBuy(const GoodsInfo& bought, const MessageReturnMesteryShopBuy& reply) {
  Overlays::grantRewards(reply.base, reply.rewards);
  // The reply doesn't say what contribution the player has left.
  GuildMember* self = GuildManager::instance().GetSelfMember();
  if (self && bought.costType == RewardType::Contribute) self->contribution -= bought.price;
  take({reply.refreshSeconds, reply.refreshPrice, stock_.refreshesUsed, reply.goods},
       CellList::Keep);
}

void ShopCommonLayer::take(GoodsReply stock, CellList::Place place) {
  stock_ = std::move(stock);
  startRefreshCountdown(elements_.countdown(Countdown), stock_.refreshSeconds);
  if (isOnStage()) updateShopInfos(place);
}

void ShopCommonLayer::updateShopInfos(CellList::Place place) {
  elements_.fill(Goods, stock_.goods, kCell, std::bind_front(&ShopCommonLayer::showGoods, this),
                 place);
  elements_.setText(Refresh, str("SHOP_REFRESH", refreshesLeft()));
  showShop();
}

void ShopCommonLayer::showShop() {
  const Shop* shop = findBy(kShops, &Shop::kind, shopKind_);
  if (!shop) return;
  setTitle(shop->titleKey);
  elements_.setVisible(BalanceBar, true);
  elements_.setText(Balance, str(shop->balanceKey, balanceOf(shop->currency)));
  elements_.setPicture(BalanceIcon, currencyIcon(shop->currency));
}

void ShopCommonLayer::showGoods(Elements& cell, const GoodsInfo& goods, int index) {
  cell.put(Icon,
           RewardIcon::create(goods.goods, {.popupParent = this, .showText = goods.stock != 0}));
  cell.setPicture(Currency, currencyIcon(goods.costType));
  cell.setText(Price, goods.price);
  if (goods.costType == RewardType::Money) backgrounds(cell.button(Buy), kYellowButton);
  cell.setEnabled(Buy, goods.stock >= 1);
  cell.setVisible(SoldOut, goods.stock == 0);
  cell.onClick(Buy, [this, index] {
    UICommon::ask(str("MESTERY_BUY_CONFIRM"), this, [this, index] { buy(index); });
  });
}

int32_t ShopCommonLayer::refreshesLeft() const {
  return common().ShopMaxRefresh - stock_.refreshesUsed;
}

}  // namespace kelvara
