#include "screens/cards/SaleLayer.h"

#include "base/Lookup.h"
#include "model/GrowthRules.h"
#include "model/Player.h"
#include "net/messages/CardMessages.h"
#include "screens/cards/CardOffers.h"
#include "ui/kit/Send.h"
#include "ui/kit/Texts.h"
#include "ui/scene/UICommon.h"
#include "ui/widgets/CardSprite.h"
#include "ui/widgets/IconParts.h"

namespace kelvara {

namespace {

constexpr int32_t kMostPicks = 9999;
constexpr int kColumns = 3, kFrames = 9;
constexpr Size kCell{109, 107};
constexpr float kGap = 21;  // between two rows; there is none below the last

constexpr Point placeOf(int index, float firstRowY) {
  const int column = index % kColumns, row = index / kColumns;
  return {kCell.width * static_cast<float>(column),
          firstRowY - kCell.height * static_cast<float>(row)};
}

enum CardYield { Tokens = SaleLayer::FirstYield, Gold };
constexpr auto kCardSale =
    table(saleRows("SELECT_CARD"), amountRow(Tokens, "SELL_GET", "UI/Icon/icn_tokenS.png", 210),
          amountRow(Gold, "SELL_GET", "UI/Icon/icn_goldS.png", 170, 1));

}  // namespace

SaleLayer::SaleLayer(const Kind& kind)
    : RecyclingScreen(kind.screen, kind.mode, kMostPicks, kind.table), kind_(kind) {}

void SaleLayer::showIcons(int count, std::function<Node*(int)> icon) {
  CellList* area = elements_.list(Area);
  area->clear();
  const int rows = (count + kColumns - 1) / kColumns;
  area->setContentHeight(kCell.height * static_cast<float>(rows) - kGap);
  // The frames stay at the bottom, however far the picks reach.
  for (int i = 0; i < kFrames; ++i)
    attach(area, sprite("UI/Common/img_crdHedBg.png"), placeOf(i, 2 * kCell.height))
        ->setAnchorPoint(0, 0);
  for (int i = 0; i < count; ++i)
    if (Node* pick = icon(i))
      attach(area, Node::create(), placeOf(i, area->contentSize().height))->addChild(pick);
}

void SaleLayer::recycle() {
  if (highestPickedRarity() < kind_.rare) return sell();
  UICommon::ask(str(kind_.rareKey), this, [this] { sell(); });
}

SellCardLayer::SellCardLayer()
    : SaleLayer({.screen = {LayerId::SellCard, "tlt_sellcard", "UI/BackGround/rl.jpg"},
                 .mode = CardSelectInfo::PickMaterials,
                 .table = kCardSale,
                 .rare = 3,
                 .rareKey = "CARD_SELL_HAVE_RARE_CARD"}) {}

void SellCardLayer::offer(CardSelectInfo& info) {
  for (const auto& [uid, card] : role().cards)
    if (isSpare(role(), card)) info.candidates.insert(uid);
}

void SellCardLayer::showPicks() {
  showIcons(static_cast<int>(picks().size()), [this](int index) -> Node* {
    const Card* card = findIn(role().cards, picks()[index]);
    if (!card) return nullptr;
    CardSprite* icon = CardSprite::create(*card, false);
    icon->setCardSpriteType(CardSprite::Head);
    icon->setScale(0.381f);
    icon->setAnchorPoint(0, 0);
    icon->setPosition(-21, -137);
    return icon;
  });
  const SaleYield yield = saleYield(heldCards(role(), picks()));
  elements_.setText(Tokens, yield.token);
  elements_.setText(Gold, yield.gold);
}

int32_t SellCardLayer::highestPickedRarity() const {
  return highestRarity(heldCards(role(), picks()));
}

void SellCardLayer::sell() {
  send(MessageCardSell{.cards = picks()}, this, [this](auto& reply) { onWebSellCard(reply); });
}

void SellCardLayer::onWebSellCard(const MessageReturnCardSell& reply) {
  const int32_t gold = reply.gold - std::exchange(player().gold, reply.gold);
  const int32_t tokens = reply.token - std::exchange(player().token, reply.token);
  useUpCards(reply.cards);
  clearPicks();
  UICommon::tell(strf("SELL_SUCCESS", gold, tokens));
}

}  // namespace kelvara
