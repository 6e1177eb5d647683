#include "screens/battle/BattleBoard.h"

#include <cmath>
#include <utility>

#include "base/Lookup.h"
#include "base/Truncate.h"
#include "engine/Action.h"
#include "screens/battle/effects/GameEffectManager.h"
#include "screens/battle/effects/StagedEffects.h"
#include "ui/widgets/CardSprite.h"
#include "ui/widgets/EffectSprites.h"

namespace kelvara {

namespace {

constexpr int kSlots = BattlePlayer::kPlaces;

/// One half of the board.
struct Half {
  float fieldY, handY;
  Point deck;     // where cards go back to
  Point entry;    // where drawn cards come from
  float inwards;  // the direction of the middle
  int firstId;    // of its slot frames; the mark on its tomb follows them

  constexpr Point field(int slot) const { return {67.0f + 126 * slot, fieldY}; }
  constexpr Point hand(int slot) const { return {105.0f + 88 * slot, handY}; }
  constexpr Point tomb() const { return {580, handY}; }
  constexpr int tombMark() const { return firstId + kSlots; }
};

constexpr Half kLower{.fieldY = 405,
                      .handY = 258,
                      .deck = {150, 130},
                      .entry = {60, 135},
                      .inwards = 1,
                      .firstId = 0};
constexpr Half kUpper{.fieldY = 630,
                      .handY = 773,
                      .deck = {150, 900},
                      .entry = {60, 885},
                      .inwards = -1,
                      .firstId = kSlots + 1};

// A slot frame slides in from outside, overshoots and settles.
constexpr float kFrameWay = 40, kFrameOvershoot = 10;

constexpr auto halfTable(const Half& half) {
  std::array<Element, 2 * kSlots> slots;
  for (int i = 0; i < kSlots; ++i) {
    const Point outside = half.field(i) - Point{0, kFrameWay * half.inwards};
    slots[i] = picture("UI/BattleMenu/img_btlCrdBg.png", outside).id(half.firstId + i).opacity(0);
    slots[kSlots + i] = picture("UI/BattleMenu/img_btlHedBg.png", half.hand(i));
  }
  return table(
      slots, picture("UI/BattleMenu/img_btlRip.png", half.tomb()),
      picture("UI/BattleMenu/img_cross.png", half.tomb()).id(half.tombMark()).z(2).hidden());
}
constexpr auto kBoard = table(halfTable(kUpper), halfTable(kLower));

constexpr Point kUndrawn{67, 773};
constexpr float kHandStagger = 0.1f;  // seconds from one card of a hand to the next
constexpr int kDeathZ = 10;

const Half& halfOf(bool upper) { return upper ? kUpper : kLower; }
const Half& halfOf(const BattlePlayer& side) { return halfOf(!side.isPlayerDown()); }

std::array<const BattlePlayer*, 2> sidesOf(const BattleLogic& battle) {
  return {battle.getPlayerDown(), battle.getPlayerUp()};
}

}  // namespace

Point BattleBoard::getHandPosition(bool upper, int slot) { return halfOf(upper).hand(slot); }
Point BattleBoard::getFieldPosition(bool upper, int slot) { return halfOf(upper).field(slot); }
Point BattleBoard::getTombPosition(bool upper) { return halfOf(upper).tomb(); }

bool BattleBoard::comparePosition(Point a, Point b) {
  return std::abs(a.x - b.x) < 0.0001f && std::abs(a.y - b.y) < 0.0001f;
}

BattleBoard::BattleBoard(Node& root, CardTapped tapped) : root_(root), tapped_(std::move(tapped)) {
  elements_.build(&root, kBoard);
}

void BattleBoard::startCardBgEffect() {
  for (const Half& half : {kUpper, kLower})
    for (int i = 0; i < kSlots; ++i) {
      const Point inwards{0, half.inwards};
      auto* slide = Sequence::create(MoveBy::create(0.3f, inwards * (kFrameWay + kFrameOvershoot)),
                                     MoveBy::create(0.1f, inwards * -kFrameOvershoot));
      elements_[half.firstId + i]->runAction(
          Sequence::create(Delay::create(0.05f * i), Spawn::create(FadeIn::create(0.3f), slide)));
    }
}

// --- Widgets

CardSprite* BattleBoard::initCard(BattleCard* card) {
  CardSprite* widget = CardSprite::create(card, false);
  widget->setCardSpriteType(CardSprite::Field);
  widget->setPosition(kUndrawn);
  widget->setScale(kBoardCardScale);
  widget->setVisible(false);
  if (tapped_)
    widget->onClick([this, card] {
      if (findCardSprite(card)) tapped_(*card);  // not one that is fading away
    });
  root_.addChild(widget);
  cardSprites_.emplace(card, widget);
  return widget;
}

void BattleBoard::initCards(const BattleLogic& battle) {
  for (const BattlePlayer* side : sidesOf(battle))
    for (BattleCard* card : side->ownCards) initCard(card);
}

void BattleBoard::conjureCard(std::span<BattleCard* const> cards) {
  for (BattleCard* card : cards) {
    if (!card || findCardSprite(card)) continue;
    CardSprite* widget = initCard(card);
    widget->setPosition(halfOf(*card->owner).field(card->position));
    widget->setConjured(true);
  }
}

void BattleBoard::updateCardValues() {
  for (const auto& [card, widget] : cardSprites_) widget->updateCardValues(true, false);
}

CardSprite* BattleBoard::findCardSprite(const BattleCard* card) const {
  return valueOr(findIn(cardSprites_, card));
}

std::vector<CardSprite*> BattleBoard::findCardSprites(std::span<BattleCard* const> cards) const {
  std::vector<CardSprite*> widgets;
  for (const BattleCard* card : cards)
    if (card) widgets.push_back(findCardSprite(card));
  return widgets;
}

// --- Moves

void BattleBoard::updatePosition(const BattleLogic& battle) {
  for (const BattlePlayer* side : sidesOf(battle)) {
    updateHand(*side);
    updateField(*side);
  }
}

void BattleBoard::updateHand(const BattlePlayer& side) {
  const bool upper = !side.isPlayerDown();
  int slot = 0;
  for (const BattleCard* card : side.handCards) {
    CardSprite* widget = findCardSprite(card);
    if (!widget || widget->isMoving()) continue;
    widget->setCardSpriteType(CardSprite::Head);
    widget->updateCardValues(true, false);
    const Point place = halfOf(upper).hand(slot);
    const float delay = kHandStagger * slot++;
    if (!widget->isVisible()) {  // just drawn
      widget->setPosition(halfOf(upper).entry);
      widget->runActionMoveTo2(place, upper, delay, true, false);
      widget->updatePrepareTurns();
    } else if (!comparePosition(widget->position(), place)) {
      widget->runActionMoveTo3(place, upper, delay, true, false);
    }
    widget->setVisible(true);
    widget->setShowPrepareTurns(true, true);
  }
}

void BattleBoard::updateField(const BattlePlayer& side) {
  for (const BattleCard* card : side.fieldCards) {
    CardSprite* widget = findCardSprite(card);
    if (!widget) continue;
    widget->setCardSpriteType(CardSprite::Field);
    const Point place = halfOf(side).field(card->position);
    if (!widget->isVisible()) {
      widget->setPosition(place);
    } else if (comparePosition(widget->position(), place)) {
      widget->setZ(0);
    } else {
      widget->runActionMoveTo(place, 0, true, false);
      widget->setShowPrepareTurns(false, true);
      widget->setZ(1);
    }
    if (!widget->isConjured()) widget->setVisible(true);  // an effect reveals the others
  }
}

void BattleBoard::cardMove(const BattleCard* card) {
  CardSprite* widget = findCardSprite(card);
  if (!widget) return;
  widget->stopSwingEffect();
  const Half& half = halfOf(*card->owner);
  const float wait = GameEffectManager::instance().getWaitTime();
  switch (card->state) {
    case BattleCard::InDeck:
      widget->setCardSpriteType(CardSprite::Head);
      widget->runActionMoveTo(half.deck, 2 * wait, false, false);
      break;
    case BattleCard::InHand:
      widget->setCardSpriteType(CardSprite::Head);
      widget->runActionMoveTo(half.hand(card->getPositionInHand()), wait, true, false);
      widget->setShowPrepareTurns(true, true);
      widget->updatePrepareTurns();
      break;
    case BattleCard::OnField:
      widget->runActionMoveTo(half.field(card->position), wait, true, true);
      break;
    case BattleCard::Dead:
      widget->runActionMoveToDie(half.tomb(), wait);
      widget->setShowPrepareTurns(false, true);
      widget->addChild(GameEffect::create<GameEffectDie>(widget, trunc32(wait * 10)), kDeathZ);
      break;
    case BattleCard::Gone:
      cardSprites_.erase(card);
      widget->runActionConjureDestory(wait);
      break;
  }
  if (card->state != BattleCard::Gone) updateCardZOrder(*card, *widget);
  widget->updateCardValues(true, false);
  updateTombCrossSprite(card->logic());
}

/// The card that died last lies on top of the tomb, and is the one that a tap there finds.
void BattleBoard::updateCardZOrder(const BattleCard& card, CardSprite& widget) {
  const CardList dead = card.owner->getAllCardsDied();
  if (card.state != BattleCard::Dead) widget.setTouchPriority(0);
  widget.setZ(static_cast<int>(dead.size()));
  CardSprite* top = nullptr;
  for (CardSprite* buried : findCardSprites(dead)) {
    if (!buried) continue;
    buried->setZ(0);
    buried->setTouchPriority(0);
    top = buried;
  }
  if (!top) return;
  top->setZ(1);
  top->setTouchPriority(-1);
}

void BattleBoard::updateTombCrossSprite(const BattleLogic& battle) {
  for (const BattlePlayer* side : sidesOf(battle)) {
    Node* mark = elements_[halfOf(*side).tombMark()];
    const bool wasShown = mark->isVisible();
    mark->setVisible(!side->tombCards.empty());
    if (wasShown || !mark->isVisible()) continue;
    mark->setOpacity(0);
    mark->runAction(Sequence::create(Delay::create(paced(0.2f)), FadeIn::create(0.01f)));
  }
}

void BattleBoard::startSandClockEffect(const BattlePlayer& side) {
  for (CardSprite* widget : findCardSprites(side.handCards))
    if (widget) widget->startSandClockAnimation();
}

}  // namespace kelvara
