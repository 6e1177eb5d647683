#include "screens/gear/SellInscriptionLayer.h"

#include "config/Tables.h"
#include "model/GrowthRules.h"
#include "model/Player.h"
#include "net/messages/CardMessages.h"
#include "screens/gear/GearKind.h"
#include "ui/kit/Send.h"
#include "ui/scene/Overlays.h"
#include "ui/widgets/IconParts.h"
#include "ui/widgets/ItemSprite.h"

namespace kelvara {

namespace {

constexpr int kCrystals = SaleLayer::FirstYield;

constexpr auto kSale = table(saleRows("SELECT_INCRIPTION"),
                             amountRow(kCrystals, "SELL_GET", "UI/Icon/icn_crystalS.png", 170));

Node* iconOf(int32_t id) {
  auto* icon = InscriptionSprite::create(id, 1, ItemSprite::Across);
  if (!icon) return nullptr;
  attach(icon, shadow(iconLabel("X 1", 20)), {50, 25})->setAnchorPoint(0.5f, 1);
  icon->setScale(0.77f);
  icon->setAnchorPoint(0, 0);
  icon->setPosition(5, -81);
  return icon;
}

}  // namespace

SellInscriptionLayer::SellInscriptionLayer()
    : SaleLayer({.screen = {LayerId::SellInscription, "tlt_sellinscription",
                            "UI/BackGround/rl2.jpg", LayerId::SellInscriptionSelect},
                 .mode = CardSelectInfo::PickSeveral,
                 .table = kSale,
                 .rare = 4,
                 .rareKey = "INSCRIPTION_SELL_HAVE_RARE_INSP"}) {}

void SellInscriptionLayer::offer(CardSelectInfo& info) {
  info.filter = kInscriptions.picker.filters.all();
  for (const auto& [id, held] : role().inscriptions) {
    if (held.count < 1 || !isSellableInscription(id)) continue;
    info.candidates.insert(id);
    info.held[id] = held.count;
  }
}

void SellInscriptionLayer::showPicks() {
  const std::vector<int32_t> ids = pickedIds();
  showIcons(static_cast<int>(ids.size()), [&](int index) { return iconOf(ids[index]); });
  int32_t crystals = 0;
  for (const int32_t id : ids) crystals += inscriptionYield(id);
  elements_.setText(kCrystals, crystals);
}

int32_t SellInscriptionLayer::highestPickedRarity() const {
  int32_t highest = 0;
  for (const int32_t id : pickedIds())
    if (const InscriptionConfig* config = tables().getInscriptionConfig(id))
      highest = std::max(highest, config->rarity);
  return highest;
}

void SellInscriptionLayer::sell() {
  send(MessageInscriptionSell{.inscriptions = pickedIds()}, this,
       [this](auto& reply) { onWebSell(reply); });
}

void SellInscriptionLayer::onWebSell(const MessageReturnInscriptionSell& reply) {
  const Role before = role();
  player().crystal += reply.crystal;
  auto& held = role().inscriptions;
  for (const int32_t id : reply.inscriptions)
    if (const auto entry = held.find(id); entry != held.end() && --entry->second.count <= 0)
      held.erase(entry);
  clearPicks();
  client().updateReward(player(), reply.rewards);
  Overlays::showRewardMessage(before, role(), reply.rewards, RewardOccasion::Plain);
}

}  // namespace kelvara
