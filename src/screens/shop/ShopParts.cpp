#include "screens/shop/ShopParts.h"

#include <algorithm>

#include "base/Files.h"
#include "base/Lookup.h"
#include "base/StringEx.h"
#include "model/Player.h"
#include "model/ShopRules.h"
#include "ui/kit/LayerId.h"
#include "ui/kit/Send.h"
#include "ui/kit/Texts.h"
#include "ui/scene/RefuseForToday.h"
#include "ui/scene/UICommon.h"

namespace kelvara {

namespace {

constexpr std::pair<int32_t, const char*> kCurrencyIcons[] = {
    {RewardType::Gold, "UI/Icon/icn_goldS.png"},
    {RewardType::Money, "UI/Icon/icn_moneyS.png"},
    {RewardType::Token, "UI/Icon/icn_tokenS.png"},
    {RewardType::Honor, "UI/Icon/icn_honorS.png"},
    {RewardType::Contribute, "UI/Icon/icn_contributeS.png"},
    {RewardType::Tiger, "UI/Icon/icn_tigerS.png"},
    {RewardType::Jade, "UI/Icon/icn_jadeS.png"},
    {RewardType::Dragon, "UI/Icon/icn_dragonS.png"},
    {RewardType::Crystal, "UI/Icon/icn_crystalS.png"},
};

struct Purse {
  int32_t currency;
  int32_t lacking;  // a result code
  const char* button;
  const char* ownIcon = nullptr;
};
constexpr Purse kPurses[] = {
    {ShopCurrency::Gold, "E_NOT_ENOUGH_GOLD"_code, kPlainButton},
    {ShopCurrency::Money, "E_NOT_ENOUGH_MONEY"_code, kYellowButton},
    {ShopCurrency::Festival, "E_FESTIVAL_MONEY0_NOT_ENOUGH"_code, kYellowButton,
     "UI/Festival/FestivalMoney0S.png"},
};

const Purse* purseOf(int32_t currency) { return findBy(kPurses, &Purse::currency, currency); }

constexpr Element tab(int id, float x, const char* file, const char* current = "") {
  return button(id, "", {x, 670}).look(file, current).anchor({0, 0}).still();
}

constexpr auto kOffersScreen = table(
    picture("UI/CardMenu/img_sptLbr.png", {320, 668}),
    list(offers::List, {28, 140}, {583, 520}, {offers::kRowSize}).noBounce(),
    tab(offers::DrawTab, 40, "UI/ShopMenu/btn_lbrStr1_1.png", "UI/ShopMenu/btn_lbrStr1_2.png"),
    tab(offers::GiftTab, 188, "UI/ShopMenu/btn_lbrStr2_1.png", "UI/ShopMenu/btn_lbrStr2_2.png"),
    tab(offers::PayTab, 458, "UI/ShopMenu/btn_lbrRcg.png"));

}  // namespace

const char* currencyIcon(int32_t type) {
  for (const auto& [currency, icon] : kCurrencyIcons)
    if (currency == type) return icon;
  return "";
}

bool checkPurse(int32_t currency, int32_t price) {
  const Purse* purse = purseOf(currency);
  if (!purse) return false;
  if (client().getPlayerRewardCount(priceIn(currency, price)) >= price) return true;
  UICommon::showMessageError(purse->lacking);
  return false;
}

std::string offerPicture(const std::string& name) {
  const std::string file = "UI/ShopMenu/" + name;
  const bool isUsable = !name.empty() && staysBelow(name) && Files::instance().exists(file);
  return isUsable ? file : "UI/ShopMenu/icn_str1_1.png";
}

void offers::buildScreen(Elements& elements, Node* screen, int self) {
  elements.build(screen, kOffersScreen);
  elements.setEnabled(self == LayerId::BuyCard ? DrawTab : GiftTab, false);
  elements.onClick(DrawTab, [self] { UICommon::enterLayer(self, LayerId::BuyCard); });
  elements.onClick(GiftTab, [self] { UICommon::enterLayer(self, LayerId::GiftShop); });
  elements.onClick(PayTab, [self] {
    client().picker.rechargeVisited = true;
    UICommon::visitLayer(self, LayerId::Pay);
  });
}

void offers::showRow(Elements& row, const std::string& name, const std::string& description,
                     int32_t currency) {
  row.setText(Name, name);
  row.setText(Description, description);
  if (const Purse* purse = purseOf(currency)) {
    row.setPicture(Currency, purse->ownIcon ? purse->ownIcon : currencyIcon(currency));
    backgrounds(row.button(Buy), purse->button);
  }
}

void offers::showPrice(Elements& row, int32_t price) {
  row.setText(Price, StringEx::getCountString(price));
}

void startRefreshCountdown(CountdownLabel* label, int32_t seconds) {
  label->start(seconds, "SHOP_UPDATE_TIME", "SHOP_UPDATE_TIME1");
}

void askForRefresh(int32_t refreshesLeft, int32_t price, Node* page, std::function<void()> refresh,
                   const std::function<void()>& renew) {
  if (refreshesLeft <= 0) return refuseForToday(str("SHOP_REFRESH_MAX"), renew);
  UICommon::ask(strf("SHOP_REFRESH_CONFIRM", price), page, std::move(refresh));
}

}  // namespace kelvara
