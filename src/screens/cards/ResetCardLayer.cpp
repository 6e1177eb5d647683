#include "screens/cards/ResetCardLayer.h"

#include "base/Lookup.h"
#include "config/ConfigManager.h"
#include "model/GrowthRules.h"
#include "model/Player.h"
#include "net/messages/CardMessages.h"
#include "screens/cards/CardOffers.h"
#include "screens/cards/GrowthScreen.h"
#include "ui/kit/Furniture.h"
#include "ui/kit/Send.h"
#include "ui/kit/Texts.h"
#include "ui/scene/Overlays.h"
#include "ui/scene/UICommon.h"

namespace kelvara {

struct ResetKind {
  RecyclingKind screen;
  MessageCardReset::Kind code;
  const ResetRule& rule;
  const char *buttonKey, *confirmKey;
  Element description;
};

namespace {

enum OwnId { Slot = RecyclingScreen::OwnIds, Picked, Cost, Box };

constexpr auto kScreen =
    table(cardSlot(Slot, {320, 470}, {0.5f, 0}), group(Picked, {320, 590}).scale(0.5f),
          selectButton("SELECT_CARD", {320, 430}), recycleButton(""),
          amountRow(Cost, "CARDGROWUP_GOLD", "UI/Icon/icn_crystalS.png", 170),
          frame(kBoxFile, {320, 300}, {540, 115}).id(Box));

constexpr Element description(const char* key, float y) {
  return richText(key, 22, {280, y}, {520, 100}).fit({0, 70}).anchor({0.5f, 1});
}

constexpr ResetKind kGrowth{
    .screen = {LayerId::ResetCardGrowup, "tlt_resetcardgrowup", "UI/BackGround/rl3.jpg"},
    .code = MessageCardReset::Growth,
    .rule = kGrowthReset,
    .buttonKey = "RESET_GROWUP",
    .confirmKey = "CARD_RESET_GROWUP_CONFIRM",
    .description = description("RESET_GROWUP_DESC", 60)};

constexpr ResetKind kBless{
    .screen = {LayerId::ResetCardBless, "tlt_resetcardbless", "UI/BackGround/rl4.jpg"},
    .code = MessageCardReset::Bless,
    .rule = kBlessReset,
    .buttonKey = "RESET_BLESS",
    .confirmKey = "CARD_RESET_BLESS_CONFIRM",
    .description = description("RESET_BLESS_DESC", 40)};

constexpr ResetKind kEnchant{
    .screen = {LayerId::ResetCardEnchant, "tlt_resetcardenchant", "UI/BackGround/rl4.jpg"},
    .code = MessageCardReset::Enchant,
    .rule = kEnchantReset,
    .buttonKey = "RESET_BLESS",
    .confirmKey = "CARD_RESET_ENCHANT_CONFIRM",
    .description = description("RESET_ENCHANT_DESC", 40)};

}  // namespace

ResetCardGrowupLayer::ResetCardGrowupLayer() : ResetCardLayer(kGrowth) {}
ResetCardBlessLayer::ResetCardBlessLayer() : ResetCardLayer(kBless) {}
ResetCardEnchantLayer::ResetCardEnchantLayer() : ResetCardLayer(kEnchant) {}

ResetCardLayer::ResetCardLayer(const ResetKind& kind)
    : RecyclingScreen(kind.screen, CardSelectInfo::PickOne, 1, kScreen), kind_(kind) {}

bool ResetCardLayer::init() {
  elements_.setText(Recycle, str(kind_.buttonKey));
  elements_.build(elements_[Box], kind_.description);
  elements_.onClick(Slot, [this] {
    if (!card()) onSelect();
  });
  return true;
}

const Card* ResetCardLayer::card() const {
  return findIn(role().cards, valueOr(findAt(picks(), 0)));
}

void ResetCardLayer::offer(CardSelectInfo& info) {
  for (const auto& [uid, card] : role().cards) {
    if (!configOf(card) || !kind_.rule.applies(card)) continue;
    if (kind_.rule.needsBareCard)
      offerToUseUp(info, role(), card);
    else
      offerUnlessLocked(info, card);
  }
}

void ResetCardLayer::showPicks() {
  elements_.put(Picked, card() ? CardSprite::create(*card(), true) : nullptr);
  elements_.setText(Cost, card() ? kind_.rule.cost(*card()).value_or(0) : 0);
}

void ResetCardLayer::recycle() {
  const std::optional<int32_t> cost = card() ? kind_.rule.cost(*card()) : std::nullopt;
  if (!cost) return;
  if (player().crystal < *cost) return UICommon::tell(str("E_NOT_ENOUGH_CRYSTAL"));
  if (kind_.rule.needsBareCard && hasGear(*card()))
    return UICommon::tell(str("E_CARD_REESET_ERROR"));
  UICommon::ask(strf(kind_.confirmKey, *cost), this, [this, uid = card()->uid] { sendReset(uid); });
}

void ResetCardLayer::sendReset(int64_t uid) {
  send(MessageCardReset{.card = uid, .kind = kind_.code}, this,
       [this](auto& reply) { return onWebResetCard(reply); });
}

bool ResetCardLayer::onWebResetCard(const MessageReturnCardReset& reply) {
  if (reply.kind != kind_.code) return false;
  role().cards[reply.card.uid] = reply.card;
  clearPicks();
  Overlays::grantRewards(reply.base, reply.rewards);
  return true;
}

}  // namespace kelvara
