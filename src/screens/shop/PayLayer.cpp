#include "screens/shop/PayLayer.h"

#include <functional>

#include "app/AccessPlatform.h"
#include "app/Purchasing.h"
#include "base/LoginType.h"
#include "base/Notifications.h"
#include "config/RewardManager.h"
#include "model/Player.h"
#include "model/ShopRules.h"
#include "net/ClientManager.h"
#include "screens/shop/ShopParts.h"
#include "ui/kit/Texts.h"
#include "ui/scene/UICommon.h"
#include "ui/widgets/IconParts.h"
#include "ui/widgets/RewardIcon.h"

namespace kelvara {

namespace {

enum Id {
  Products,
  Vip,
  Banner,
  Heading,
  Price,
  Amount,
  MoneyIcon,
  Money,
  Pay,
  Bonus,
  Double,
  CardName,
  Validity
};

constexpr float kBannerRoom = 190, kBannerHeight = 185, kRowHeight = 108;
constexpr Element kMoneyIcon = picture("UI/Icon/icn_moneyS.png", {}).anchor(kLeft);

constexpr auto kScreen =
    table(cornerButton(Vip, "VIP_BTN").textSize(28).colour({253, 252, 12}).touch(touch::kPicker),
          list(Products, {28, 141}, {585, 600}));

constexpr auto kBanner = picture("UI/ShopMenu/img_rcgBnrBg.png", {0, 0})
                             .id(Banner)
                             .anchor({0, 0})
                             .holding(vipTitle("", {292, 160}, 0.9f).id(Heading));

constexpr auto kRow =
    picture("UI/ShopMenu/img_rcgBak.png", {0, 0})
        .anchor({0, 0})
        .holding(
            text(Price, 24, {15, 45}).anchor(kLeft).fit({124, 0}),
            group(Amount, {130, 45})
                .holding(kMoneyIcon.id(MoneyIcon), text(Money, 24, {}).anchor(kLeft).fit({86, 0})),
            button(Pay, "PAY", {488, 45}).look(kYellowButton).textSize(28).inList());

constexpr auto kBonus =
    table(picture("UI/ShopMenu/img_song.png", {270, 45}), kMoneyIcon.at({295, 45}),
          text(Bonus, 24, {337.5f, 45}).anchor(kLeft).fit({71, 0}),
          vipTitle("tlt_double", {45, 82.5f}, 0.45f).id(Double).rotation(-20));

constexpr float kCardLine = 65;
constexpr auto kCardGift =
    table(vipTitle("", {30, 82.5f}, 0.55f).id(CardName).rotation(-20),
          text("MONTH_GIFT", 24, {225, kCardLine}).anchor(kLeft).fit({82, 0}),
          kMoneyIcon.at({325, kCardLine}), text(Bonus, 24, {368, kCardLine}).anchor(kLeft),
          text(Validity, 24, {130, 20}).anchor(kLeft).fit({270, 0}));

/// A product that gives money every day for a limited time.
struct GiftCard {
  const char* setting;  // names its id in the store
  const char *titleKey, *validKey, *expiredKey;
  DateTime RoleBase::* end;
};
constexpr GiftCard kGiftCards[] = {
    {"monthCardProduct", "tlt_mcard", "MONTH_GIFT_VALIDITY", "MONTH_GIFT_NOT_EXIST",
     &RoleBase::monthCardEnd},
    {"seasonCardProduct", "tlt_scard", "SEASON_GIFT_VALIDITY", "SEASON_GIFT_NOT_EXIST",
     &RoleBase::seasonCardEnd},
};
constexpr int32_t kDailyGift = 100;

constexpr int32_t kRechargeReward = 13;
constexpr int32_t kLongPriceChannel = LoginType::SocialSite;

/// The dearest products are for the best customers of the game's own channel.
bool isOffered(const Product& product) {
  return product.amount < 3000 ||
         (AccessPlatform::loginType() == LoginType::Own && player().vipLevel >= 15);
}

/// Sets `tier` to the first tier that the player has not reached, and returns its index; or -1.
int getNextReward(const Reward* reward, RewardInfo& tier) {
  for (int index = 0; reward && reward->getRewardInfo(role(), index, tier); ++index)
    if (tier.param1 > vipPoints(player())) return index;
  return -1;
}

const GiftCard* giftCardOf(const Product& product) {
  for (const GiftCard& card : kGiftCards)
    if (product.product == ClientManager::instance().getAddress(card.setting)) return &card;
  return nullptr;
}

std::string validityText(const GiftCard& card) {
  const DateTime& end = player().*card.end;
  if (DateTime::timeSpan(DateTime::now(), end) >= 0) return str(card.expiredKey);
  return str(card.validKey) + fmt::format("{}-{:02}-{:02}", end.year, end.month, end.day);
}

Node* createRow(const Product& product, int band) {
  Node* node = Node::create();
  Elements row(band);
  row.build(node, kRow);
  row.setText(Price, Purchasing::getLocalizedPrice(product));
  row[Price]->setScale(AccessPlatform::loginType() == kLongPriceChannel ? 0.7f : 0.9f);
  row.setText(Money, product.money);
  row[Money]->setPosition(std::floor(row[MoneyIcon]->contentSize().width - 2.5f), 0);
  row.onClick(Pay, [id = product.id] {
    if (const Product* sold = ProductManager::instance().getProduct(id))
      Purchasing::purchase(*sold);
  });

  const bool isFirst = role().getPayCount(product.product) == 0;
  const int32_t bonus = isFirst ? product.first : product.extra;
  if (const GiftCard* card = giftCardOf(product)) {
    row.build(node, kCardGift);
    row[Amount]->setPositionY(kCardLine);
    row.setText(CardName, TextStrings::getTitle(card->titleKey));
    row.setText(Bonus, kDailyGift);
    row.setText(Validity, validityText(*card));
  } else if (bonus > 0) {
    row.build(node, kBonus);
    row.setText(Bonus, bonus);
    row.setVisible(Double, isFirst);
  }
  return node;
}

}  // namespace

bool PayLayer::init() {
  elements_.build(this, kScreen);
  elements_.onClick(Vip, [] { UICommon::enterLayer(LayerId::Pay, LayerId::VipInfo); });
  return true;
}

void PayLayer::onEnter() {
  RechargeScreen::onEnter();
  updatePay(CellList::ToTop);
  Notifications::instance().listen(this, "PurchasesCredited",
                                   [this](const auto&) { updatePay(CellList::Keep); });
}

void PayLayer::onExit() {
  Notifications::instance().forget(this);
  elements_.list(Products)->clear();
  RechargeScreen::onExit();
}

void PayLayer::updatePay(CellList::Place place) {
  RewardInfo tier;
  const int next = getNextReward(RewardManager::instance().getRewardById(kRechargeReward), tier);
  const float bannerRoom = next >= 0 ? kBannerRoom : 0;
  std::vector<Product> products = ProductManager::instance().products();
  std::erase_if(products, std::not_fn(isOffered));

  CellList* list = elements_.list(Products);
  list->clear();
  list->setContentHeight(bannerRoom + kRowHeight * static_cast<float>(products.size()), place);
  const float top = list->contentSize().height;
  if (next >= 0) attach(list, createBanner(tier, next == 0), {0, top - kBannerHeight});
  float y = top - bannerRoom;
  for (const Product& product : products)
    attach(list, createRow(product, elements_.band()), {0, y -= kRowHeight});
}

Node* PayLayer::createBanner(const RewardInfo& tier, bool isFirst) {
  Node* node = Node::create();
  Elements banner;
  banner.build(node, kBanner);
  banner.setText(Heading, isFirst ? TextStrings::getTitle("tlt_rcgBnrTltFst")
                                  : TextStrings::getTitle("tlt_rcgBnrTlt") +
                                        std::to_string(tier.param1) +
                                        TextStrings::getTitle("tlt_rcgBnrTlt2"));
  if (!isFirst) banner[Heading]->setPositionX(banner[Banner]->contentSize().width / 2);
  float x = 310 - 65 * static_cast<float>(tier.getRewardCount());
  for (const GeneralRewardInfo& reward : tier.getRewards()) {
    attach(node,
           RewardIcon::create(reward, {.popupParent = this, .touchPriority = elements_.band()}),
           {x, 128});
    x += 130;
  }
  return node;
}

}  // namespace kelvara
