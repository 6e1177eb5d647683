#include "screens/cards/CardViewLayer.h"

#include "base/Lookup.h"
#include "config/Tables.h"
#include "model/Player.h"
#include "net/messages/AccountMessages.h"
#include "net/messages/CardMessages.h"
#include "screens/cards/CardDetailLayer.h"
#include "screens/cards/CardScrollView.h"
#include "ui/kit/Send.h"
#include "ui/kit/Texts.h"
#include "ui/scene/UICommon.h"

namespace kelvara {

namespace {

enum Id { Count, Buy };

constexpr auto kBagTip =
    table(picture("UI/Common/img_tipBgS.png", {320, 165}).z(1).holding(text(Count, 22, {103, 26})),
          // Its touches come before those of the list that slides below it.
          button(Buy, "", {440, 168}).look("UI/Common/img_plus.png").z(1).touch(-2));

/// The currencies that buy room in the bag.
struct Currency {
  int32_t type;
  int32_t RoleBase::* held;
  const char* questionKey;
  int lackCode;
};
constexpr Currency kCurrencies[] = {
    {RewardType::Gold, &RoleBase::gold, "BUY_BAG_TIP_GOLD", "E_NOT_ENOUGH_GOLD"_code},
    {RewardType::Money, &RoleBase::money, "BUY_BAG_TIP_MONEY", "E_NOT_ENOUGH_MONEY"_code},
};

const Currency* currencyOf(const BagConfig& step) {
  return findBy(kCurrencies, &Currency::type, step.costType);
}

std::optional<BagConfig> stepAfter(int32_t bought) {
  BagConfig step;
  return tables().getBagConfig(bought, step) ? std::optional(step) : std::nullopt;
}

}  // namespace

bool CardViewLayer::init() {
  if (!CardSelectLayer::init()) return false;
  elements_.build(this, kBagTip);
  elements_.onClick(Buy, [this] { onBtnBuyBag(); });
  return true;
}

void CardViewLayer::onEnter() {
  const PickerState& noted = client().picker;
  if (noted.keepCardListPosition) info().filter = noted.cardSort;
  CardSelectLayer::onEnter();
  if (noted.keepCardListPosition) list()->scrollTo(noted.cardListDepth);
  updateBagTip();
}

void CardViewLayer::onExit() {
  PickerState& noted = client().picker;
  noted.cardSort = info().filter;
  noted.cardListDepth = list()->depth();
  noted.keepCardListPosition = false;
  CardSelectLayer::onExit();
}

void CardViewLayer::fillBag(CardSelectInfo& bag) {
  for (const auto& [uid, card] : role().cards) {
    bag.candidates.insert(uid);
    if (card.locked) bag.locked.insert(uid);
  }
}

DetailPopup* CardViewLayer::createDetail(int64_t id, bool) {
  const std::optional<Card> card = findCard(id);
  return card ? cardDetail<CardLockDetailLayer>(*card) : nullptr;
}

void CardViewLayer::onClicked(int64_t id) {
  showDetail(id);
  if (auto* opened = static_cast<CardDetailLayer*>(detail())) opened->showNotifications();
}

void CardViewLayer::onDetailCallBack(int64_t id, int result) {
  CardSelectLayer::onDetailCallBack(id, result);
  static_cast<CardScrollView*>(list())->updateSkin(role().getCard(id));
  if (result == DetailResult::Lock) toggleLock(id);
}

void CardViewLayer::toggleLock(int64_t uid) {
  send(MessageCardLock{.card = uid, .locked = role().getCard(uid).locked ? 0 : 1}, this,
       [this](auto& reply) { onWebLockCard(reply.card); });
}

void CardViewLayer::onWebLockCard(const Card& card) {
  role().cards[card.uid] = card;
  if (!isOnStage()) return;
  if (card.locked)
    info().locked.insert(card.uid);
  else
    info().locked.erase(card.uid);
  static_cast<CardScrollView*>(list())->updateLocked(info().locked);
}

void CardViewLayer::updateBagTip() {
  elements_.setText(Count, str("CARD_BAG_NUMBER", role().cards.size(), bagCapacity(player())));
  // A purchase looks up its step without subtracting `vipBag`, so the button can still be there
  // after the last one.
  const int32_t vipBag = vipOf(player()).bag;
  elements_.setVisible(Buy, stepAfter(player().extraCardBag - vipBag).has_value());
  elements_.setEnabled(Buy, true);
}

void CardViewLayer::onBtnBuyBag() {
  const int32_t bought = player().extraCardBag;
  const std::optional<BagConfig> step = stepAfter(bought);
  if (!step) return UICommon::tell(str("BUY_BAG_FULL"));
  const Currency* currency = currencyOf(*step);
  if (!currency) return elements_.setEnabled(Buy, false);
  UICommon::ask(strf(currency->questionKey, step->cost, step->max - bought), this,
                [this] { onBuyBagConfirm(); });
}

void CardViewLayer::onBuyBagConfirm() {
  const std::optional<BagConfig> step = stepAfter(player().extraCardBag);
  const Currency* currency = step ? currencyOf(*step) : nullptr;
  if (!currency) return elements_.setEnabled(Buy, false);
  if (player().*currency->held < step->cost) return UICommon::showMessageError(currency->lackCode);
  send(MessageBuyBag{}, this, [this](auto& reply) { onWebBuyBag(reply.base); });
}

void CardViewLayer::onWebBuyBag(const RoleBase& base) {
  player() = base;
  updateBagTip();
  elements_.setEnabled(Buy, stepAfter(base.extraCardBag).has_value());
  UICommon::tell(strf("BUY_BAG_SUCCESS", bagCapacity(base)));
}

}  // namespace kelvara
