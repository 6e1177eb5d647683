#include "screens/cards/CardPieceViewLayer.h"

#include "config/Tables.h"
#include "model/CardRules.h"
#include "model/GrowthRules.h"
#include "model/Player.h"
#include "model/RoleChanges.h"
#include "net/messages/CardMessages.h"
#include "screens/cards/BagTabs.h"
#include "screens/cards/CardDetailLayer.h"
#include "screens/cards/CardFilters.h"
#include "screens/cards/FilterButton.h"
#include "ui/kit/Send.h"
#include "ui/kit/Texts.h"
#include "ui/scene/Overlays.h"
#include "ui/scene/UICommon.h"
#include "ui/widgets/CardSpriteMini.h"

namespace kelvara {

namespace {

enum Id { Pieces, Head, Lacking, Name, Count, Bar, Ready, ReadyName, ReadyCount, Compose };

constexpr Element kList = list(Pieces, {26, 140}, {620, 520}, {{300, 125}, 2}).noBounce();

constexpr Size kPlate{291, 117};
constexpr Point fromMiddle(float x, float y) {
  return {kPlate.width / 2 + x, kPlate.height / 2 + y};
}

constexpr auto kCell = table(
    picture("UI/CardMenu/img_cntBg291x117.png", {}).anchor({0, 0}), group(Head, fromMiddle(-90, 0)),
    group(Lacking, {})
        .holding(text(Name, 24, fromMiddle(40, 30)).fit({150, 0}),
                 text(Count, 26, fromMiddle(40, 0)),
                 picture("UI/CardMenu/img_crdSolBarBg.png", fromMiddle(-33, -43)).anchor({0, 0}),
                 bar(Bar, "UI/CardMenu/img_crdSolBar.png", fromMiddle(-30, -40))
                     .size({130, 16})
                     .scale(1.05f, 1)),
    group(Ready, {}).holding(
        text(ReadyName, 24, fromMiddle(-38, 30)).anchor({0, 0.5f}).fit({100, 32}),
        text(ReadyCount, 26, {0.86f * kPlate.width, 0.75f * kPlate.height})
            .scale(0.75f)
            .fit({98, 0}),
        button(Compose, "CARD_PIECE_COMPOSE", fromMiddle(45, -20)).textSize(28).inList().spends()));

}  // namespace

bool CardPieceViewLayer::init() {
  filterButton_ = FilterButton::create({.choices = cardFilters::kOfPieces, .shadow = kShadow},
                                       touch::kControl - 1, [this](int32_t to) { setFilter(to); });
  addChild(filterButton_);
  addChild(make<BagTabs>(LayerId::CardPieceView));
  elements_.build(this, kList);
  return true;
}

void CardPieceViewLayer::onEnter() {
  ReturnLayer::onEnter();
  setFilter(CardFilter::All);
}

void CardPieceViewLayer::onExit() {
  detail_.close();
  elements_.list(Pieces)->clear();
  ReturnLayer::onExit();
}

void CardPieceViewLayer::setFilter(int32_t filter) {
  filterButton_->showFilterWord(filter);
  if (client().isRestrictedBeginner()) return;
  elements_.fill(Pieces, listedPieces(role(), filter), kCell,
                 [this](Elements& cell, const CardPiece& piece) { showPiece(cell, piece.id); });
}

void CardPieceViewLayer::showPiece(Elements& cell, int32_t cardId) {
  const Card card = makeCard(cardId, 1, 1);
  CardSpriteMini* head = CardSpriteMini::create(card, CardSpriteMini::WithPieceTag);
  head->onClick([this, card] { detail_.open(this, cardDetail(card), DetailPopup::kZ); });
  cell.put(Head, head);
  for (const Id name : {Name, ReadyName}) cell.setText(name, tables().getCardConfig(cardId)->name);

  const int32_t held = countOf(role().cardPieces, cardId);
  const int32_t need = piecesNeeded(cardId);
  for (const Id count : {Count, ReadyCount})
    cell.setText(count, str("PIECE_AND_NUMBER", held, need));
  cell.setProgress(Bar, static_cast<float>(held) / static_cast<float>(need));
  cell.setVisible(Lacking, held < need);
  cell.setVisible(Ready, held >= need);
  cell.onClick(Compose, [this, cardId] { onCardBtnClicked(cardId); });
}

void CardPieceViewLayer::onCardBtnClicked(int32_t cardId) {
  if (!UICommon::checkBagHasRoom()) return;
  send(MessageCardPieceExchange{.cardId = cardId}, this,
       [this](auto& reply) { onWebExcange(reply.card); });
}

void CardPieceViewLayer::onWebExcange(const Card& card) {
  takeItem(role().cardPieces, card.id, piecesNeeded(card.id));
  addCard(role(), card);
  elements_.list(Pieces)->refresh();  // each cell keeps its place
  GeneralRewardsReturn gained;
  gained.cards = {card};
  Overlays::showRewards(gained);
}

}  // namespace kelvara
