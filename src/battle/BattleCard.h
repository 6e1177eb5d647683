#pragma once

#include <array>
#include <cstdint>
#include <initializer_list>
#include <memory>
#include <span>
#include <vector>

#include "battle/CardAffliction.h"
#include "battle/SmallList.h"
#include "model/Card.h"

namespace kelvara {

class BattleLogic;
class BattlePlayer;
class PassiveSkill;
class PassiveWalk;
class PrototypeSkill;
struct CardConfig;

/// One card of one side during a battle: its values, its skills and afflictions, and its own turn.
///
/// Each kind of damage has its own path, which triggers the card's passives in its own order and
/// ends in `receiveDamage`. The paths return the points dealt: 0 if the card was reached but has
/// lost no HP, -1 if nothing has landed. From `beginReceiveMagicDamage` and its percent
/// form, only the -1 is reliable.
class BattleCard {
 public:
  enum State : int32_t { InDeck, InHand, OnField, Dead, Gone };  // Gone: a dead conjured card

  /// With `keepValues` it has the attack and HP of the record instead of those of its level.
  BattleCard(const Card& card, const CardConfig& config, BattlePlayer& owner, bool keepValues);
  BattleCard(const BattleCard&) = delete;

  // Damage and healing
  int32_t beginReceiveNormalDamage(BattleCard* attacker, bool& dodged);
  int32_t receiveNormalDamage(BattleCard* attacker, int32_t points);  // after shield and guards
  int32_t beginReceiveMagicDamage(BattleCard* source, int32_t points);
  int32_t beginReceiveMagicDamagePercent(BattleCard* source, int32_t percent);
  int32_t receiveMagicDamage(BattleCard* source, int32_t points);  // after shield and guards
  int32_t receiveDivineDamage(int32_t points, BattleCard* source = nullptr);
  int32_t receiveDamagePercent(int32_t percent);
  int32_t receiveDamageExecute();
  int32_t receiveDamage(int32_t points);
  void receiveHeal(int32_t points);
  /// Triggers the card's wards against magic; true if it gets past them. `points` is its damage, -1
  /// for none; `sourceType` is the type of the skill, since some wards stop only certain types.
  bool checkCanBeMagic(BattleCard* source = nullptr, int32_t points = -1, int32_t sourceType = -1,
                       bool ignoreAntiAffliction = false);
  void onDied();

  // Values
  void attackChange(int32_t change);
  void attackChangeTo(int32_t value);
  void addAttackBonusOneTurn(int32_t change);
  void hpMaxChange(int32_t change);
  void hpChangeTo(int32_t value);
  void setShield(int32_t points);
  void changePrepareTurns(int32_t change);
  void makeBoss(int32_t hp);
  /// Restores the card's initial state, including attack and HP if `full`.
  void resetAttribute(bool full);

  int32_t getAttack() const { return attack_ + attackBonus_; }
  int32_t getAttackWithoutBonus() const { return attack_; }
  int32_t getAttackBase() const { return attackBase_; }
  int32_t getHP() const { return hp_; }
  int32_t getHPBase() const { return hpBase_; }
  int32_t getMaxHP() const { return maxHp_; }
  int32_t getShield() const { return shield_; }
  int32_t getState() const { return state; }
  float getHPPercent() const;
  bool isFullHp() const { return hp_ >= maxHp_; }
  bool isStealth() const { return stealth > 0; }
  bool isConjureCard() const { return conjurer; }
  bool isFemale() const { return female; }
  bool isNoPassive() const { return has(affliction::NoPassive); }
  bool isCardCanAttack() const;
  /// For skill conditions, in which some cards also belong to a second country or sex.
  bool isSameCountry(int32_t country) const;
  bool isSameSex(bool female) const;
  int32_t getArbitrarily() const;  // below 0 unless it is a wildcard card
  int32_t getPositionInHand() const;

  // Afflictions
  /// Wards and passives may keep the affliction away.
  void beginReceiveAffliction(int32_t type, int32_t value, BattleCard* source, bool magic);
  void receiveAffliction(int32_t type, int32_t value);
  bool removeAffliction(int32_t type);
  void removeAfflictionAll() { removeAfflictionsExcept({}); }
  void removeAfflictionAllExceptCurse() { removeAfflictionsExcept({affliction::Curse}); }
  void removeAfflictionAllExceptIncreaseDamage();
  /// The affliction's value; 0 for none.
  int32_t getAffliction(int32_t type) const;
  /// Whether the affliction is in force. `isAfflicted` also counts those with a value of 0 or less.
  bool has(affliction::Type type) const { return getAffliction(type) > 0; }
  bool isAfflicted() const;

  // The turn of the card
  /// One step: a skill, the attack, an affliction or the end. True when the turn is over.
  bool execBattlePhase();
  void doAttackPlayer(BattlePlayer& player);
  void doAttackCard(BattleCard* target);
  void onAttackedCard(BattleCard* target, int32_t dealt);
  void onAfterAttackedCard(BattleCard* target, int32_t value);
  void resetAttackPhase();
  /// Starts the skill phase again, for magic skills only, and ends all cool-downs except `keep`'s.
  void resetSkillPhase();
  void resetSkillPhase(PrototypeSkill* keep);

  // Coming and going
  void onGotoField();
  void onGotoFieldWithoutSummonSkill();
  void onStayFieldWithoutSummonSkill();
  void onLeaveField(bool died);

  // Skills
  const std::vector<PrototypeSkill*>& getSkills() const { return skills_; }
  /// One of the copyable magic skills without conditions, picked by a roll; null if there are none.
  PrototypeSkill* chooseOneMagicSkill() const { return chooseMagicSkill(false); }
  PrototypeSkill* chooseOneMagicConditionSkill() const { return chooseMagicSkill(true); }
  /// Adds skills that stay for the whole battle.
  void initExtraSkill(std::span<const int32_t> ids);
  void initExtraAuraSkill(std::span<const int32_t> ids, int32_t tag);
  void removeExtraAuraSkills(int32_t tag);
  /// Adds a skill and replaces its value at `index`, from 0, with `value`. Does nothing if the
  /// skill has no such value.
  void addStrategySkill(int32_t skillId, int32_t value, int32_t index);
  void removeStrategySkills();
  /// Makes a skill for one use against `target`, with one value replaced; `index` counts from 1.
  void triggerAttackEffectAura(BattleCard* target, int32_t value, int32_t skillId,
                               int32_t skillValue, int32_t index);

  // Woken by what happens to others
  void triggerCardWhenSomeDie(BattleCard* died);
  /// True when a passive lets the card take the damage instead.
  bool triggerCardWhenPlayerDamaged(BattleCard* card, int32_t value);

  BattleLogic& logic() const;

  BattlePlayer* const owner;
  const CardConfig* const config;
  const int64_t uid;  // of its record; 0 for cards outside any collection
  const int32_t id, level, stars, exp, inscription, rune, skin, evolve;
  const int32_t country;
  const bool female;

  BattleCard* conjurer = nullptr;  // whose skill made this card
  State state = InDeck;
  int32_t position = -1;  // on the field, from 0
  int32_t wait = 0;       // turns in hand before it may be summoned
  int32_t luck = 0;
  int32_t stealth = 0;  // hidden while above 0

  // Marks that skills leave on their card.
  int32_t percentDefence = 0;  // if above 0, replaces the maximum HP in percentage damage
  bool hasPercentDefence = false;
  int32_t fakeDieCount = 0, fakeDieLeft = 0;
  bool undying = false;  // stays at 1 HP for the rest of the turn
  bool ignoreDodge = false, ignoreReduce = false;
  bool ignoreRevengeCounter = false, ignoreRevengeReflect = false;
  bool hasSomeDieTrigger = false, hasPlayerDamagedTrigger = false;
  bool boss = false;

 private:
  enum SubPhase { SkillPhase, AttackPhase, EndPhase };

  /// The passives for these moments; `awake` gives none while no-passive silences them.
  PassiveWalk passives(uint32_t moments) const;
  PassiveWalk awake(uint32_t moments) const;
  bool wake(PassiveSkill* skill, BattleCard* cause) const;
  bool guard(PassiveWalk guards, BattleCard* cause, int32_t& points) const;
  bool shieldTakes(int32_t& points);
  int32_t duringReceiveNormalDamage(BattleCard* attacker);
  int32_t duringReceiveMagicDamage(BattleCard* source, int32_t points);
  int32_t percentOfHp(int32_t percent) const;
  int32_t calcHealReduce(int32_t points) const;
  void attackBonusOneTurnClear();

  bool isHindered() const;
  bool execBattlePhaseSkill();
  void onSkillPhaseOver();
  bool canAct(const PrototypeSkill& skill) const;
  void execBattlePhaseAttack();
  void onAttackPhaseOver();
  bool execBattlePhaseEnd();
  void execSkillCD();
  void execNoEffectAffliction();
  bool execAffliction(int32_t type);
  void removeAfflictionsExcept(std::initializer_list<int32_t> kept);
  void enterField(bool summonSkills, bool playerTrigger);

  PrototypeSkill* addSkill(std::unique_ptr<PrototypeSkill> skill);
  PrototypeSkill* lendSkill(int32_t skillId, int32_t value, int32_t index);
  template <class Test>
  void removeSkills(Test test);
  void addAfflictionSkill(int32_t type, int32_t skillId, int32_t value);
  void removeAfflictionSkill(int32_t type);
  void removeExtraAuraSkills();
  void removeOnceSkills();
  PrototypeSkill* chooseMagicSkill(bool withConditions) const;
  bool hasMark(int32_t type, int32_t value) const;

  int32_t attack_, attackBase_;
  int32_t attackBonus_ = 0;  // of this turn
  int32_t hp_, hpBase_, maxHp_;
  int32_t baseWait_;
  int32_t shield_ = 0;
  int32_t shieldTurn_ = 0;  // when it was set

  std::array<CardAffliction, affliction::Count> afflictions_;
  std::vector<PrototypeSkill*> skills_;        // by sort order
  SmallList<PassiveSkill*> afflictionSkills_;  // its own guards against afflictions, not lent ones
  SmallList<PrototypeSkill*> onceSkills_;      // lent until the end of the card's turn
  size_t skillCursor_ = 0;                     // the next one to try
  SubPhase subPhase_ = SkillPhase;
  int32_t afflictionIndex_ = 0;   // the next damaging one to run
  bool skillPhaseRerun_ = false;  // only magic skills act
};

}  // namespace kelvara
