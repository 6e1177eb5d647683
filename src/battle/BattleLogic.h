#pragma once

#include <cstdint>
#include <deque>
#include <memory>
#include <utility>
#include <vector>

#include "battle/BattleCard.h"
#include "battle/BattlePlayer.h"
#include "battle/GameEvent.h"
#include "model/BattlePlayerInfo.h"
#include "model/BattleRandInfo.h"
#include "model/BattleSpecialInfo.h"

namespace kelvara {

class PassiveSkill;
class PrototypeSkill;

/// Damage that waits for a later step.
struct CardDamageTemp {
  enum Kind : int32_t {
    Normal,
    Magic,
    ToPlayer,      // of the target's side, else of the source's enemy
    ToEnemyPlayer  // shown as a change of values
  };

  Kind kind = Normal;
  int32_t value = 0;
  BattleCard* source = nullptr;
  BattleCard* target = nullptr;
};

/// One battle between two sides, step by step, without pictures, sound or a clock. The same cards,
/// rolls and strategy turns give the same battle, event for event.
///
///   BattleLogic battle;
///   battle.initPlayers(down.cards, up.cards);
///   battle.initPlayerInfos(&down, &up);
///   battle.setCardBattleRandInfo(rolls);
///   battle.setCardBattleSpecialInfo(special);
///   battle.start();
///   while (!battle.execTurn()) {}
///
/// Some battles never end by the rules, so loops need a limit. Cards and skills stay in memory
/// until the battle is destroyed, whatever happens to them in the game: everybody else keeps plain
/// pointers to them.
class BattleLogic {
 public:
  enum Phase : int32_t { Draw, Summon, StrategyCheck, Strategy, CardBattle, End };

  explicit BattleLogic(GameEventManager& events = GameEventManager::instance());
  ~BattleLogic();
  BattleLogic(const BattleLogic&) = delete;

  // Set-up, in this order
  /// `bossPos` is a place in the list of the up side; -1 without a boss.
  void initPlayers(const std::vector<Card>& down, const std::vector<Card>& up, int32_t bossPos = -1,
                   int32_t bossHp = -1, int32_t bossCardHp = -1);
  /// For a battle against a defence deck, and for the expedition, where cards keep the attack and
  /// HP of their records.
  void initPlayersDef(const std::vector<Card>& down, const std::vector<Card>& up);
  void initPlayersExpedition(const std::vector<Card>& down, const std::vector<Card>& up);
  /// Notes a boss as `initPlayers` does, but marks no card.
  void setBossBattle(int32_t bossPos, int32_t bossHp);
  void setMaxTurn(int32_t turns);
  void initPlayerInfos(const BattlePlayerInfo* down, const BattlePlayerInfo* up);
  void setCardBattleRandInfo(const BattleRandInfo& rolls);
  void setCardBattleSpecialInfo(const BattleSpecialInfo& special);
  void start();

  /// One step: the first thing that waits, or else a phase. True when the battle is over.
  bool execTurn();
  /// The start of each step: conjured cards meet the auras of their side and begin their own.
  void execNewConjureCard();

  BattlePlayer* getPlayerDown() { return &playerDown_; }
  BattlePlayer* getPlayerUp() { return &playerUp_; }
  const BattlePlayer* getPlayerDown() const { return &playerDown_; }
  const BattlePlayer* getPlayerUp() const { return &playerUp_; }
  BattlePlayer* getPlayerCurrent() const { return playerCurrent_; }
  BattlePlayer* getPlayerIdle() const { return playerIdle_; }
  bool isTurnOfPlayerDown() const { return playerCurrent_ == &playerDown_; }
  int32_t getCurrentTurn() const { return currentTurn_; }  // of either side, from 1
  int32_t getCurrentPhase() const { return currentPhase_; }
  int32_t getNextPhase() const { return nextPhase_; }
  bool isQuiet() const;  // nothing waits in a queue
  bool isBattleEnd() const { return battleEnd_; }
  bool isPlayerDownWin() const { return playerDownWin_; }
  bool isPlayerConditionSuccess() const { return playerConditionSuccess_; }
  bool isTimeOver() const { return timeOver_; }
  bool isPlayerDied() const { return playerDied_; }
  bool isExtraCardStarted() const { return extraCardStarted_; }  // a first turn has begun
  int32_t getBossPos() const { return bossPos_; }
  int32_t getBossHp() const { return bossHp_; }  // what is left, once the battle is over
  const BattleRandInfo& getCardBattleRandInfo() const { return randInfo_; }
  const BattleSpecialInfo& getCardBattleSpecialInfo() const { return specialInfo_; }
  int32_t getRollsDrawn() const { return rollsDrawn_; }

  // For cards, skills and strategies
  /// The next roll, 1 to 100. A chance succeeds when it is at least the roll.
  int32_t getRandomValue();
  /// Takes a roll for one of `count` places, also when there are none.
  size_t rollIndex(size_t count) { return placeOfRoll(getRandomValue(), count); }
  void post(const GameEvent& event) const { events_.post(event); }

  /// Lets the skill decide now and queues what it does. True when it took effect.
  bool triggerPassiveSkill(PassiveSkill* skill, BattleCard* card);
  void triggerSummonSkill(PrototypeSkill* skill) { summonSkills_.push_back(skill); }
  void removeSummonSkillInList(const BattleCard* card);
  void onCardMoving(BattleCard* card) { movingCards_.push_back(card); }
  void onNewConjureCard(BattleCard* card) { newConjureCards_.push_back(card); }
  void addCardDamageTemp(const CardDamageTemp& damage) { cardDamageTemps_.push_back(damage); }
  /// Cards that answer `SomeoneDied` or `PlayerHit`, in the order in which they came.
  void addTrigger(uint32_t moment, BattleCard* card);
  void removeTrigger(uint32_t moment, BattleCard* card);
  void execTriggerCardWhenSomeDie(BattleCard* died);
  /// True when a card of the side takes the damage over.
  bool execTriggerCardWhenPlayerDamaged(BattlePlayer* player, BattleCard* card, int32_t value);
  void playerDie(const BattlePlayer* player);

  BattleCard* makeCard(const Card& card, const CardConfig& config, BattlePlayer& owner,
                       bool keepValues);
  PrototypeSkill* keepSkill(std::unique_ptr<PrototypeSkill> skill);
  /// The skill left its card. A passive loses one place in the queue at the next step; whatever
  /// else still refers to the skill goes on as before.
  void dropSkill(PrototypeSkill* skill);

 private:
  bool execPassiveSkillInList();
  bool execCardDamageTemp();
  bool execMovingCard();
  bool execSummonSkillInList();
  void execPhase();
  void execDrawPhase();
  void removeCardStrategySkill();
  void execEndPhase();
  void changeAttackDefence() { std::swap(playerCurrent_, playerIdle_); }
  void endBattle(bool downWins);
  void settleEnd();
  void checkBossHp();
  CardList& triggerCards(uint32_t moment);

  GameEventManager& events_;
  BattlePlayer playerDown_{*this, 1}, playerUp_{*this, 2};
  BattlePlayer *playerCurrent_ = &playerDown_, *playerIdle_ = &playerUp_;
  int32_t currentPhase_ = Draw, nextPhase_ = Draw;
  int32_t currentTurn_ = 0;
  int32_t maxTurn_ = 80;
  int32_t bossPos_ = -1, bossHp_ = -1;
  bool battleEnd_ = false, playerDownWin_ = false, playerConditionSuccess_ = false;
  bool timeOver_ = false, playerDied_ = false, extraCardStarted_ = false;
  BattleRandInfo randInfo_;
  BattleSpecialInfo specialInfo_;
  int32_t rollsDrawn_ = 0;

  // What waits for a later step, first in, first out.
  SmallList<PassiveSkill*, 32> triggeredPassiveSkills_;
  SmallList<CardDamageTemp> cardDamageTemps_;
  CardList movingCards_;
  SmallList<PrototypeSkill*> summonSkills_;
  CardList newConjureCards_;
  SmallList<PrototypeSkill*> removedPassiveSkills_;
  CardList someDieTriggers_, playerDamagedTriggers_;

  std::deque<BattleCard> cards_;
  std::vector<std::unique_ptr<PrototypeSkill>> skills_;
};

}  // namespace kelvara
