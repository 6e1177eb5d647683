#pragma once

#include <cstdint>
#include <deque>
#include <memory>
#include <utility>
#include <vector>

#include "battle/BattleCard.h"
#include "battle/BattlePlayer.h"
#include "battle/GameEvent.h"
#include "model/BattleReplay.h"

namespace kelvara {

class PassiveSkill;
class PrototypeSkill;

/// Damage that waits for a later step.
struct CardDamageTemp {
  enum Kind : int32_t {
    Normal,
    Magic,
    ToPlayer,      // the target's own player; without a target, the source's enemy
    ToEnemyPlayer  // the source's enemy; the screen shows new numbers, but no hit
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
///   startEngine(battle, inputs);
///   runToEnd(battle);
///
/// Cards and skills live as long as the battle, whatever happens to them in the game, so plain
/// pointers to them stay valid. Only the skills of `makeOneCast` are gone after their cast.
class BattleLogic {
 public:
  enum Phase : int32_t { Draw, Summon, StrategyCheck, Strategy, CardBattle, End };

  explicit BattleLogic(GameEventManager& events = GameEventManager::instance());
  ~BattleLogic();
  BattleLogic(const BattleLogic&) = delete;

  // Set-up, in this order
  /// `bossPos` is the boss's index in `up`; -1 without a boss.
  void initPlayers(const std::vector<Card>& down, const std::vector<Card>& up, int32_t bossPos = -1,
                   int32_t bossHp = -1, int32_t bossCardHp = -1);
  /// The same without a boss.
  void initPlayersDef(const std::vector<Card>& down, const std::vector<Card>& up);
  /// For the expedition, where cards keep the attack and HP of their records.
  void initPlayersExpedition(const std::vector<Card>& down, const std::vector<Card>& up);
  /// Sets the boss's index and HP as `initPlayers` does, but marks no card as the boss.
  void setBossBattle(int32_t bossPos, int32_t bossHp);
  void setMaxTurn(int32_t turns);
  void initPlayerInfos(const BattlePlayerInfo* down, const BattlePlayerInfo* up);
  void setCardBattleRandInfo(const BattleRandInfo& rolls);
  void setCardBattleSpecialInfo(const BattleSpecialInfo& special);
  void start();

  /// Runs the first thing queued, or else one step of the phase. True when the battle is over.
  bool execTurn();
  /// Called at the start of each step: newly conjured cards come under the auras of their side and
  /// start their own.
  void execNewConjureCard();

  BattlePlayer* getPlayerDown() { return &playerDown_; }
  BattlePlayer* getPlayerUp() { return &playerUp_; }
  const BattlePlayer* getPlayerDown() const { return &playerDown_; }
  const BattlePlayer* getPlayerUp() const { return &playerUp_; }
  BattlePlayer* getPlayerCurrent() const { return playerCurrent_; }
  BattlePlayer* getPlayerIdle() const { return playerIdle_; }
  bool isTurnOfPlayerDown() const { return playerCurrent_ == &playerDown_; }
  int32_t getCurrentTurn() const { return currentTurn_; }  // counts the turns of both sides, from 1
  int32_t getCurrentPhase() const { return currentPhase_; }
  int32_t getNextPhase() const { return nextPhase_; }
  bool isQuiet() const;  // no skill, damage or moved card is queued
  bool isBattleEnd() const { return battleEnd_; }
  bool isPlayerDownWin() const { return playerDownWin_; }
  bool isPlayerConditionSuccess() const { return playerConditionSuccess_; }
  bool isTimeOver() const { return timeOver_; }
  bool isPlayerDied() const { return playerDied_; }
  bool isExtraCardStarted() const { return extraCardStarted_; }  // the first turn has begun
  int32_t getBossPos() const { return bossPos_; }
  int32_t getBossHp() const { return bossHp_; }  // what is left, once the battle is over
  const BattleRandInfo& getCardBattleRandInfo() const { return randInfo_; }
  const BattleSpecialInfo& getCardBattleSpecialInfo() const { return specialInfo_; }
  int32_t getRollsDrawn() const { return rollsDrawn_; }

  // For cards, skills and strategies
  /// The next roll, 1 to 100. A chance succeeds when it is at least the roll.
  int32_t getRandomValue();
  /// Picks one of `count` places with a roll, which is taken even if `count` is 0.
  size_t rollIndex(size_t count) { return placeOfRoll(getRandomValue(), count); }
  void post(const GameEvent& event) const { events_.post(event); }

  /// Triggers the skill and queues its action; a skill for `GuardHit` acts at once. True when the
  /// trigger took effect.
  bool triggerPassiveSkill(PassiveSkill* skill, BattleCard* card);
  void triggerSummonSkill(PrototypeSkill* skill) { summonSkills_.push_back(skill); }
  void removeSummonSkillInList(const BattleCard* card);
  void onCardMoving(BattleCard* card) { movingCards_.push_back(card); }
  void onNewConjureCard(BattleCard* card) { newConjureCards_.push_back(card); }
  void addCardDamageTemp(const CardDamageTemp& damage) { cardDamageTemps_.push_back(damage); }
  /// Cards that react to `SomeoneDied` or `PlayerHit` do so in the order in which they were added.
  void addTrigger(uint32_t moment, BattleCard* card);
  void removeTrigger(uint32_t moment, BattleCard* card);
  void execTriggerCardWhenSomeDie(BattleCard* died);
  /// True when a card of that side takes the damage instead.
  bool execTriggerCardWhenPlayerDamaged(BattlePlayer* player, BattleCard* card, int32_t value);
  void playerDie(const BattlePlayer* player);

  BattleCard* makeCard(const Card& card, const CardConfig& config, BattlePlayer& owner,
                       bool keepValues);
  PrototypeSkill* keepSkill(std::unique_ptr<PrototypeSkill> skill);
  /// Called when a skill has left its card. If it is a passive, the next step cancels the first of
  /// its queued actions. Any others still run, and an aura that has started stays in effect.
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
  CardList someDieTriggers_, playerDamagedTriggers_;  // see `addTrigger`

  std::deque<BattleCard> cards_;
  std::vector<std::unique_ptr<PrototypeSkill>> skills_;
};

/// Under the rules, some battles would never end. After this many steps they are lost on time.
constexpr int32_t kMostBattleSteps = 200'000;

/// Sets a new engine up and starts it. The local side casts only on `turnsOfStrategy`, unless that
/// is empty.
void startEngine(BattleLogic& battle, const BattleReplay& inputs);
/// Computes the rest of a battle that has made `stepsMade` steps.
void runToEnd(BattleLogic& battle, int32_t stepsMade = 0);
/// Gives an empty list a turn that is never reached: empty, it would mean "as soon as possible".
void markNeverCast(std::vector<int32_t>& strategyTurns);

}  // namespace kelvara
