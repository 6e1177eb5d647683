#include "battle/BattleLogic.h"

#include <algorithm>

#include "battle/Skill.h"
#include "battle/VictoryCheck.h"

namespace kelvara {

BattleLogic::BattleLogic(GameEventManager& events) : events_(events) {}

BattleLogic::~BattleLogic() = default;

void BattleLogic::initPlayers(const std::vector<Card>& down, const std::vector<Card>& up,
                              int32_t bossPos, int32_t bossHp, int32_t bossCardHp) {
  setBossBattle(bossPos, bossHp);
  playerDown_.initCards(down, false);
  playerUp_.initCards(up, false, bossHp >= 0 ? bossPos : -1, bossCardHp);
}

void BattleLogic::setBossBattle(int32_t bossPos, int32_t bossHp) {
  if (bossPos < 0) return;
  bossPos_ = bossPos;
  bossHp_ = bossHp;
}

void BattleLogic::initPlayersDef(const std::vector<Card>& down, const std::vector<Card>& up) {
  initPlayers(down, up);
}

void BattleLogic::initPlayersExpedition(const std::vector<Card>& down,
                                        const std::vector<Card>& up) {
  playerDown_.initCards(down, true);
  playerUp_.initCards(up, true);
}

void BattleLogic::setMaxTurn(int32_t turns) {
  if (turns >= 0 && turns <= 180) maxTurn_ = turns;
}

void BattleLogic::initPlayerInfos(const BattlePlayerInfo* down, const BattlePlayerInfo* up) {
  const auto init = [](BattlePlayer& player, const BattlePlayerInfo* info) {
    if (!info) return;
    player.initPlayerHP(info->hp);
    player.initStrategy(info->strategy.id, info->strategy.level, info->strategyStartTurn);
  };
  init(playerDown_, down);
  init(playerUp_, up);
}

void BattleLogic::setCardBattleRandInfo(const BattleRandInfo& rolls) {
  randInfo_ = rolls;
  randInfo_.resetPosition();
}

void BattleLogic::setCardBattleSpecialInfo(const BattleSpecialInfo& special) {
  specialInfo_ = special;
  for (const ExtraCard& extra : special.extraCards)
    (extra.down ? playerDown_ : playerUp_).addExtraCard(extra);
}

void BattleLogic::start() {
  playerDown_.startExtraCard();
  playerUp_.startExtraCard();
}

bool BattleLogic::execTurn() {
  currentPhase_ = nextPhase_;
  execNewConjureCard();
  const bool worked = execPassiveSkillInList() || execCardDamageTemp() || execMovingCard() ||
                      execSummonSkillInList();
  if (!worked) execPhase();
  return battleEnd_;
}

bool BattleLogic::isQuiet() const {
  return triggeredPassiveSkills_.empty() && cardDamageTemps_.empty() && movingCards_.empty() &&
         summonSkills_.empty();
}

void BattleLogic::execNewConjureCard() {
  for (BattleCard* card : newConjureCards_) {
    card->owner->checkAura(card);
    card->onGotoFieldWithoutSummonSkill();
  }
  newConjureCards_.clear();
}

bool BattleLogic::execPassiveSkillInList() {
  for (PrototypeSkill* skill : removedPassiveSkills_) {
    triggeredPassiveSkills_.remove(skill);  // its first entry only
    skill->left();
  }
  removedPassiveSkills_.clear();
  if (triggeredPassiveSkills_.empty()) return false;
  triggeredPassiveSkills_.takeFront()->exec();
  return true;
}

bool BattleLogic::execCardDamageTemp() {
  if (cardDamageTemps_.empty()) return false;
  const auto [kind, value, source, target] = cardDamageTemps_.takeFront();
  switch (kind) {
    case CardDamageTemp::Normal: {
      const int32_t dealt = target->receiveNormalDamage(source, value);
      post({.type = event::CardDamaged, .cards = CardList(target)});
      source->onAttackedCard(target, dealt);
      break;
    }
    case CardDamageTemp::Magic:
      target->receiveMagicDamage(source, value);
      post({.type = event::CardDamaged, .cards = CardList(target)});
      break;
    case CardDamageTemp::ToPlayer: {
      BattlePlayer* player = target ? target->owner : source->owner->getEnemyPlayer();
      player->playerReceiveDamage(value);
      post({.type = event::CardHitsPlayer, .card = source, .player = target ? nullptr : player});
      break;
    }
    case CardDamageTemp::ToEnemyPlayer:
      source->owner->getEnemyPlayer()->playerReceiveDamage(value);
      post({.type = event::Refresh});
      break;
  }
  return true;
}

bool BattleLogic::execMovingCard() {
  if (movingCards_.empty()) return false;
  BattleCard* card = movingCards_.takeFront();
  if (card->state == BattleCard::Dead || card->state == BattleCard::Gone) {
    card->onDied();
  } else {
    post({.type = event::CardMoved, .card = card});
  }
  return true;
}

bool BattleLogic::execSummonSkillInList() {
  if (summonSkills_.empty()) return false;
  summonSkills_.takeFront()->exec();
  return true;
}

void BattleLogic::execPhase() {
  switch (currentPhase_) {
    case Draw:
      execDrawPhase();
      nextPhase_ = Summon;
      extraCardStarted_ = true;
      break;
    case Summon:
      playerCurrent_->summonCard();
      nextPhase_ = StrategyCheck;
      break;
    case StrategyCheck:
      nextPhase_ = playerCurrent_->execStrategyPre() ? Strategy : CardBattle;
      break;
    case Strategy:
      playerCurrent_->execStrategy();
      nextPhase_ = CardBattle;
      break;
    case CardBattle:
      if (playerCurrent_->execCardBattlePhase()) nextPhase_ = End;
      break;
    case End:
      execEndPhase();
      nextPhase_ = Draw;
      break;
  }
}

void BattleLogic::execDrawPhase() {
  ++currentTurn_;
  removeCardStrategySkill();
  post({.type = event::NewTurn});
  playerCurrent_->drawCardFromDeck();
}

void BattleLogic::removeCardStrategySkill() {
  for (BattleCard* card : playerCurrent_->fieldCards) card->removeStrategySkills();
}

/// Every rule is tested, and a later one overrides the winner of an earlier one.
void BattleLogic::execEndPhase() {
  if (currentTurn_ >= maxTurn_) {
    endBattle(false);
    timeOver_ = true;
  }
  const bool downEmpty = playerDown_.isCardsEmpty(), upEmpty = playerUp_.isCardsEmpty();
  if (downEmpty || upEmpty) endBattle(downEmpty && upEmpty ? isTurnOfPlayerDown() : upEmpty);
  if (playerDown_.getPlayerHP() <= 0) {
    endBattle(false);
  } else if (playerUp_.getPlayerHP() <= 0) {
    endBattle(true);
  }
  playerCurrent_->checkCardOnField();
  playerIdle_->checkCardOnField();
  if (battleEnd_) settleEnd();
  changeAttackDefence();
}

void BattleLogic::endBattle(bool downWins) {
  battleEnd_ = true;
  playerDownWin_ = downWins;
}

void BattleLogic::settleEnd() {
  if (playerDownWin_)
    playerConditionSuccess_ = std::ranges::all_of(
        specialInfo_.victoryConditions,
        [this](const VictoryCondition& one) { return checkVictoryCondition(one, *this); });
  checkBossHp();
}

void BattleLogic::checkBossHp() {
  for (const BattleCard* card : playerUp_.ownCards)
    if (card->boss) bossHp_ = std::max(card->getHP(), 0);
}

void BattleLogic::playerDie(const BattlePlayer* player) {
  endBattle(player == &playerUp_);
  playerDied_ = true;
  settleEnd();
}

int32_t BattleLogic::getRandomValue() {
  ++rollsDrawn_;
  return randInfo_.getRandomValue();
}

bool BattleLogic::triggerPassiveSkill(PassiveSkill* skill, BattleCard* card) {
  skill->trigger(card);
  if (skill->wakesAt(trigger::GuardHit)) {
    skill->exec();
  } else {
    triggeredPassiveSkills_.push_back(skill);
  }
  return skill->activated;
}

void BattleLogic::removeSummonSkillInList(const BattleCard* card) {
  summonSkills_.removeIf([&](const PrototypeSkill* skill) { return skill->owner == card; });
}

CardList& BattleLogic::triggerCards(uint32_t moment) {
  return moment == trigger::SomeoneDied ? someDieTriggers_ : playerDamagedTriggers_;
}

void BattleLogic::addTrigger(uint32_t moment, BattleCard* card) {
  CardList& cards = triggerCards(moment);
  if (!cards.contains(card)) cards.push_back(card);
}

void BattleLogic::removeTrigger(uint32_t moment, BattleCard* card) {
  triggerCards(moment).remove(card);
}

void BattleLogic::execTriggerCardWhenSomeDie(BattleCard* died) {
  for (BattleCard* card : someDieTriggers_)
    if (card->state == BattleCard::OnField) card->triggerCardWhenSomeDie(died);
}

bool BattleLogic::execTriggerCardWhenPlayerDamaged(BattlePlayer* player, BattleCard* card,
                                                   int32_t value) {
  return std::ranges::any_of(playerDamagedTriggers_, [&](BattleCard* responder) {
    return responder->state == BattleCard::OnField && responder->owner == player &&
           responder->triggerCardWhenPlayerDamaged(card, value);
  });
}

BattleCard* BattleLogic::makeCard(const Card& card, const CardConfig& config, BattlePlayer& owner,
                                  bool keepValues) {
  return &cards_.emplace_back(card, config, owner, keepValues);
}

PrototypeSkill* BattleLogic::keepSkill(std::unique_ptr<PrototypeSkill> skill) {
  return skills_.emplace_back(std::move(skill)).get();
}

void BattleLogic::dropSkill(PrototypeSkill* skill) {
  if (!skill->isActiveSkill()) removedPassiveSkills_.push_back(skill);
}

void startEngine(BattleLogic& battle, const BattleReplay& inputs) {
  const BattlePlayerInfo &down = inputs.playerInfoDown, &up = inputs.playerInfoUp;
  const BossFight& boss = inputs.boss;
  if (inputs.battleType == BattleType::Expedition)
    battle.initPlayersExpedition(down.cards, up.cards);
  else
    battle.initPlayers(down.cards, up.cards, boss.position, boss.hp, boss.cardHp);
  if (boss.limitTurn >= 1) battle.setMaxTurn(2 * boss.limitTurn);
  battle.initPlayerInfos(&down, &up);
  battle.setCardBattleRandInfo(inputs.randInfo);
  battle.setCardBattleSpecialInfo(inputs.specialInfo);
  if (!inputs.turnsOfStrategy.empty())
    battle.getPlayerDown()->setStrategyCommand(inputs.turnsOfStrategy);
  battle.start();
}

void runToEnd(BattleLogic& battle, int32_t stepsMade) {
  for (; !battle.isBattleEnd() && stepsMade < kMostBattleSteps; ++stepsMade) battle.execTurn();
}

void markNeverCast(std::vector<int32_t>& strategyTurns) {
  constexpr int32_t kNever = 99'999;
  if (strategyTurns.empty()) strategyTurns.push_back(kNever);
}

}  // namespace kelvara
