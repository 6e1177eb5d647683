#include "battle/BattlePlayer.h"

#include <algorithm>
#include <utility>

#include "battle/Skill.h"
#include "config/ConfigManager.h"

namespace kelvara {
namespace {

bool hasPlace(const CardList& zone) { return std::ssize(zone) < BattlePlayer::kPlaces; }

}  // namespace

/// Null when the record's card is unknown.
BattleCard* BattlePlayer::makeCard(const Card& card, bool keepValues) {
  const CardConfig* config = configOf(card);
  return config ? logic->makeCard(card, *config, *this, keepValues) : nullptr;
}

void BattlePlayer::initCards(const std::vector<Card>& cards, bool keepValues, int32_t bossIndex,
                             int32_t bossCardHp) {
  for (const Card& record : cards) {
    BattleCard* card = record.id > 0 ? makeCard(record, keepValues) : nullptr;
    if (card) {
      deckCards.push_back(card);
      ownCards.push_back(card);
      if (bossIndex == 0) card->makeBoss(bossCardHp);
    }
    --bossIndex;
  }
}

void BattlePlayer::initCards(const std::vector<Card>& cards,
                             const std::vector<int32_t>& extraSkills) {
  initCards(cards, false);
  for (BattleCard* card : ownCards) card->initExtraSkill(extraSkills);
}

void BattlePlayer::initStrategy(int32_t id, int32_t level, int32_t startRound) {
  if (id <= 0 || strategy) return;
  strategy = createPrototypeStrategy(id, level, *this);
  if (strategy) strategyStartRound_ = startRound;
}

void BattlePlayer::addExtraCard(const ExtraCard& extra) {
  if (!hasPlace(fieldCards)) return;
  const Card record =
      kelvara::makeCard(extra.id, extra.level, extra.star, extra.ins, extra.rune, extra.skin);
  BattleCard* card = makeCard(record, false);
  if (!card) return;
  card->resetAttribute(true);
  card->state = BattleCard::OnField;
  card->position = static_cast<int32_t>(fieldCards.size());
  ownCards.push_back(card);
  fieldCards.push_back(card);
}

void BattlePlayer::startExtraCard() {
  for (BattleCard* card : fieldCards) card->onStayFieldWithoutSummonSkill();
}

bool BattlePlayer::drawCardFromDeck() {
  for (BattleCard* card : handCards)
    if (card->wait > 0) --card->wait;
  if (!hasPlace(handCards) || deckCards.empty()) return false;
  BattleCard* card = deckCards.takeFront();
  card->resetAttribute(false);
  card->state = BattleCard::InHand;
  handCards.push_back(card);
  return true;
}

void BattlePlayer::summonCard() {
  for (size_t i = 0; i < handCards.size();) {
    BattleCard* card = handCards[i];
    if (card->wait > 0 || !hasPlace(fieldCards)) {
      ++i;
      continue;
    }
    card->state = BattleCard::OnField;
    card->position = static_cast<int32_t>(fieldCards.size());
    fieldCards.push_back(card);
    handCards.remove(card);
    checkAura(card);
    card->onGotoField();
  }
}

void BattlePlayer::specialSummonCard(BattleCard* card) {
  if (!hasPlace(fieldCards) || !handCards.remove(card)) return;
  card->state = BattleCard::OnField;
  insertToEmptyPositionOnField(card);
  checkAura(card);
  card->onGotoField();
}

/// Puts the card into the first gap of the field, or behind the last card.
void BattlePlayer::insertToEmptyPositionOnField(BattleCard* card) {
  int32_t before = -1;
  for (auto place = fieldCards.begin(); place != fieldCards.end(); ++place) {
    if ((*place)->position > before + 1) {
      card->position = before + 1;
      fieldCards.insert(place, card);
      if (before < currentCardIndex_) ++currentCardIndex_;
      return;
    }
    before = (*place)->position;
  }
  card->position = before + 1;
  fieldCards.push_back(card);
}

BattleCard* BattlePlayer::conjureCard(const Card& record, BattleCard* conjurer, bool keepValues) {
  BattleCard* card = hasPlace(fieldCards) ? makeCard(record, keepValues) : nullptr;
  if (!card) return nullptr;
  card->resetAttribute(!keepValues);
  card->conjurer = conjurer;
  card->state = BattleCard::OnField;
  conjuredCards.push_back(card);
  insertToEmptyPositionOnField(card);
  logic->onNewConjureCard(card);
  return card;
}

void BattlePlayer::dieCard(BattleCard* card) {
  if (!fieldCards.contains(card)) return;
  const int32_t position = card->position;
  if (card->isConjureCard()) {
    dieConjureCard(card);
    fieldCards.remove(card);
  } else {
    card->state = BattleCard::Dead;
    fieldCards.remove(card);
    tombCards.push_back(card);
    card->onLeaveField(true);
    logic->onCardMoving(card);
  }
  if (currentCardIndex_ != -1 && position < currentCardIndex_) --currentCardIndex_;
}

void BattlePlayer::dieConjureCard(BattleCard* card) {
  if (!conjuredCards.remove(card)) return;
  card->state = BattleCard::Gone;
  card->onLeaveField(true);
  logic->onCardMoving(card);
}

bool BattlePlayer::takeFromTomb(BattleCard* card) {
  if (!card || card->state != BattleCard::Dead || !tombCards.remove(card)) return false;
  logic->removeSummonSkillInList(card);
  card->resetAttribute(true);
  return true;
}

void BattlePlayer::reviveCard(BattleCard* card) {
  if (!takeFromTomb(card)) return;
  if (hasPlace(handCards)) {
    card->state = BattleCard::InHand;
    handCards.push_back(card);
  } else {
    card->state = BattleCard::InDeck;
    deckCards.push_front(card);
  }
  logic->onCardMoving(card);
}

void BattlePlayer::reviveCardToDeck(BattleCard* card) {
  if (!takeFromTomb(card)) return;
  card->state = BattleCard::InDeck;
  deckCards.push_front(card);
  logic->onCardMoving(card);
}

void BattlePlayer::sendBackCard(BattleCard* card) {
  if (!fieldCards.contains(card) || !card->checkCanBeMagic()) return;
  if (card->isConjureCard()) return dieConjureCard(card);  // keeps its place until the end phase
  logic->removeSummonSkillInList(card);
  card->resetAttribute(true);
  card->state = BattleCard::InDeck;
  logic->onCardMoving(card);
  card->onLeaveField(false);
  deckCards.push_front(card);
  fieldCards.remove(card);
}

void BattlePlayer::checkCardOnField() {
  int32_t position = 0;
  for (BattleCard* card : CardList(fieldCards)) {
    card->undying = false;
    if (card->state == BattleCard::OnField) {
      card->position = position++;
      continue;
    }
    fieldCards.remove(card);
    if (!card->isConjureCard()) tombCards.push_back(card);
  }
}

int32_t BattlePlayer::playerReceiveDamage(int32_t damage) {
  const int32_t points = share(damageRate_, damage);
  if (points < 0) return points;
  if (logic->execTriggerCardWhenPlayerDamaged(this, nullptr, points)) return -1;
  const int32_t before = playerHp_;
  playerHp_ = std::max(playerHp_ - points, 0);
  if (playerHp_ > 0) return points;
  logic->playerDie(this);
  return before;
}

void BattlePlayer::playerReceiveHeal(int32_t amount) {
  if (amount >= 0) playerHp_ = std::min(playerHp_ + amount, playerMaxHp_);
}

void BattlePlayer::changePlayerDamageRate(int32_t value, bool add) {
  if (add) {
    damageRateModifiers_.push_back(value);
  } else {
    damageRateModifiers_.remove(value);
  }
  int32_t strongest = 0, weakest = 0;
  for (int32_t modifier : damageRateModifiers_) {
    strongest = std::max(strongest, modifier);
    weakest = std::min(weakest, modifier);
  }
  damageRate_ = 100 + strongest + weakest;
}

float BattlePlayer::getPlayerHPPercent() const {
  return playerMaxHp_ > 0 ? static_cast<float>(playerHp_) / static_cast<float>(playerMaxHp_) : 0.0f;
}

BattlePlayer* BattlePlayer::getEnemyPlayer() const {
  return isPlayerDown() ? logic->getPlayerUp() : logic->getPlayerDown();
}

bool BattlePlayer::execStrategyPre() { return strategy && strategy->checkCD(); }

void BattlePlayer::execStrategy() {
  if (!strategy || strategy->getCD() > 0) return;
  if (strategyReplay_) {
    if (checkStrategyCommand()) strategy->exec();
    return;
  }
  if (!strategyEnabled) return;
  const int32_t turn = logic->getCurrentTurn();
  if (strategyWaitStartRound && strategyStartRound_ > (turn + 1) / 2) return;
  strategy->exec();
  strategyUseTurns.push_back(turn);
}

void BattlePlayer::setStrategyCommand(std::vector<int32_t> turns) {
  strategyReplay_ = true;
  strategyUseTurns = std::move(turns);
}

bool BattlePlayer::checkStrategyCommand() {
  if (strategyUseTurns.empty() || strategyUseTurns.front() != logic->getCurrentTurn()) return false;
  strategyUseTurns.erase(strategyUseTurns.begin());
  return true;
}

bool BattlePlayer::execCardBattlePhase() {
  if (fieldCards.empty()) return true;
  currentCardIndex_ = std::max(currentCardIndex_, 0);
  BattleCard* card = getCurrentCardInBattle();
  if (!card) {
    resetCardBattlePhase();
    return true;
  }
  if (card->execBattlePhase()) ++currentCardIndex_;
  return false;
}

BattleCard* BattlePlayer::getCurrentCardInBattle() const {
  const bool acts = currentCardIndex_ >= 0 && currentCardIndex_ < std::ssize(fieldCards);
  return acts ? fieldCards[currentCardIndex_] : nullptr;
}

void BattlePlayer::checkAura(BattleCard* card) {
  for (PassiveSkillAura* aura : auras_) aura->onTriggerNewMember(*card);
}

void BattlePlayer::checkAuraAttack(BattleCard* card) { checkAurasOfType(AuraAttackUpType, card); }
void BattlePlayer::checkAuraHp(BattleCard* card) { checkAurasOfType(AuraHpUpType, card); }

void BattlePlayer::checkAurasOfType(int32_t type, BattleCard* card) {
  for (PassiveSkillAura* aura : auras_)
    if (aura->kind->type == type) aura->onTriggerNewMember(*card);
}

void BattlePlayer::checkAttackEffectAura(BattleCard* attacker, BattleCard* target, int32_t value) {
  if (attacker->position < 0) return;
  for (PassiveSkillAura* aura : attackEffectAuras_)
    if (aura->checkPositionInAura(*attacker)) aura->addAttackEffect(*attacker, target, value);
}

}  // namespace kelvara
