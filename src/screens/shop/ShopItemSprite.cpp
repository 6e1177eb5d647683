#include "screens/shop/ShopItemSprite.h"

#include <algorithm>

#include "model/Player.h"
#include "screens/shop/ShopParts.h"
#include "ui/kit/Texts.h"
#include "ui/scene/Overlays.h"

namespace kelvara {

namespace {

enum Id { Icon = offers::FirstOwnId, Hot, DiscountTag, LimitedTag, Countdown };

constexpr auto kRow =
    table(offers::row("UI/BonusMenu/img_awdBak.png"),
          button(Icon, "", offers::kPicturePlace)
              .look("")
              .inList()
              .holding(picture("UI/ShopMenu/hot.png", {20, 98}).id(Hot),
                       picture("UI/ShopMenu/iconDiscount.png", {86, 98}).id(DiscountTag),
                       picture("UI/ShopMenu/tag_tLmtShp.png", {53, 8}).id(LimitedTag)),
          text(Countdown, 18, {138, 26}).anchor({0, 0.5f}).colour({249, 119, 0}));
constexpr Size kDescriptionAboveCountdown{270, 56};

/// The texts of the countdown, by `PriceTag::State`.
constexpr const char* kCountdownKeys[] = {nullptr, "LIMIT_LAST_TIME", "LIMIT_EXPIRE_TIME",
                                          "DISCOUNT_LAST_TIME", "DISCOUNT_SOON_TIME"};

std::string countdownText(const PriceTag& tag) {
  const char* key = kCountdownKeys[tag.state];
  if (!key) return "";
  if (tag.state == PriceTag::Expired) return str(key);
  const int64_t minutes = std::max<int64_t>(tag.seconds / 60, 1);
  return str(key, minutes / 1440, minutes / 60 % 24, minutes % 60);
}

}  // namespace

bool ShopItemSprite::init(const ShopInfo& offer) {
  offer_ = offer;
  setContentSize(offers::kRowSize);
  elements_.build(this, kRow);
  offers::showRow(elements_, offer.name, offer.description, offer.currency);
  backgrounds(elements_.button(Icon), offerPicture(offer.icon));
  elements_.setVisible(Hot, offer.hot >= 1);
  elements_.setVisible(LimitedTag, offer.limited);
  updateCountDown();
  schedule(&ShopItemSprite::updateCountDown, 1);
  return true;
}

void ShopItemSprite::onBuy(std::function<void()> handler) {
  elements_.onClick(offers::Buy, std::move(handler));
}

void ShopItemSprite::onInfo(std::function<void()> handler) {
  elements_.onClick(Icon, std::move(handler));
}

void ShopItemSprite::setTutorialListener() {
  Overlays::addTutorialListener(elements_.button(offers::Buy));
}

void ShopItemSprite::updateCountDown(float) {
  const DateTime now = DateTime::now();
  const auto discount = suitableDiscount(client().shop.shopDiscounts, offer_.currency, now);
  const PriceTag tag = priceTag(offer_, discount, now);
  cost_ = tag.cost;
  offers::showPrice(elements_, cost_);
  const std::string countdown = countdownText(tag);
  elements_.setText(Countdown, countdown);
  elements_.get<Label>(offers::Description)
      ->setBox(countdown.empty() ? offers::kDescriptionBox : kDescriptionAboveCountdown);
  elements_.setVisible(DiscountTag, tag.state == PriceTag::Discounted);
  if (tag.state == PriceTag::Expired) elements_.setEnabled(offers::Buy, false);
}

}  // namespace kelvara
