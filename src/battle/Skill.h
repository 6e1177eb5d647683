#pragma once

#include <cstdint>
#include <iterator>
#include <memory>
#include <vector>

#include "battle/BattleCard.h"
#include "battle/BattleLogic.h"
#include "battle/BattlePlayer.h"
#include "battle/CardAffliction.h"
#include "battle/CardList.h"
#include "battle/GameEvent.h"
#include "battle/Numbers.h"
#include "battle/SkillKind.h"
#include "config/SkillConfig.h"

namespace kelvara {

/// One skill of a card in battle. Each kind is a class with little more than `act`, written with
/// the helpers below. The order in which it tests, chooses, rolls and posts is part of the rules.
class PrototypeSkill {
 public:
  virtual ~PrototypeSkill() = default;

  /// Acts once, unless its configuration gives fewer values than the kind needs.
  void exec() {
    if (values.size() >= kind->least) act();
  }
  /// Called when the skill is made and, if it is passive, once it is gone, for effects that it has
  /// on its owner even without acting.
  virtual void joined() {}
  virtual void left() {}

  /// Whether the skill fires. A code up to 100 is a chance and takes a roll; 100 plus n is a
  /// cool-down of n turns, 200 plus n one that also runs before the first time, 300 plus n a delay
  /// before the first time only.
  bool checkSuccess(int32_t code);
  /// Whether the cards on the owner's field meet the configured conditions. If so, the skill is
  /// treated as having just acted.
  bool checkSkillCondition();
  /// The same, but also shows the skill's name if the conditions are met.
  bool beginCast();
  /// The same for a skill that needs targets; it also announces its main event on them.
  bool beginCast(int32_t type, const CardList& targets);
  bool checkSkillConditionWithoutEffect() const;
  void playSkillNameEffect() const;
  void reset() { turnCounter = NeverActed; }
  /// Treats the skill as having just acted.
  void clearTurnCount() { turnCounter = 0; }
  /// False when the skill has no such value.
  bool replaceValue(int32_t index, int32_t value);

  bool isActiveSkill() const { return kind->type < FirstPassiveType; }
  bool isMagicSkill() const { return kind->magic; }
  bool isNormalShieldDodgeSkill() const { return kind->defence == Defence::Hits; }
  bool isMagicShieldDodgeSkill() const { return kind->defence == Defence::Magic; }
  bool hasSkillCondition() const { return !config->conditions.empty(); }
  bool canBeCopied() const;
  // The events that show the skill on its targets and on its owner: the standard ones, unless the
  // configuration replaces them. No skill uses `getEffectActiveID`.
  int32_t getEffectID(int32_t standard) const {
    return config->effect > 0 ? config->effect : standard;
  }
  int32_t getEffectActiveID(int32_t standard) const {
    return config->activeEffect > 0 ? config->activeEffect : standard;
  }
  /// A configured value; 0 if there are fewer. Each kind names its values in its first line.
  int32_t value(size_t index) const { return index < values.size() ? values[index] : 0; }
  bool gives(size_t index) const { return index < values.size(); }
  bool has(size_t count) const { return values.size() >= count; }

  static constexpr int32_t NeverActed = 99999;
  static constexpr int32_t Rested = 19999;  // passes every cool-down and delay

  const SkillKind* kind = nullptr;
  const SkillConfig* config = nullptr;
  BattleCard* owner = nullptr;
  SmallList<int32_t> values;         // of the configuration; whoever lends a skill may replace one
  int32_t turnCounter = NeverActed;  // turns of the owner since it last acted
  int32_t conditionStars = 0;        // of the cards that met the last condition check
  bool summon = false;               // acts when its card is summoned, not in its turn
  bool copyable = true;

  // Who lent the skill to the card, if anybody.
  bool strategySkill = false;
  int32_t auraTag = 0;
  int32_t sourceAffliction = -1;

 protected:
  virtual void act() {}

  BattleLogic& logic() const { return owner->logic(); }
  BattlePlayer& own() const { return *owner->owner; }
  BattlePlayer& enemy() const { return *owner->owner->getEnemyPlayer(); }

  /// Takes a roll.
  bool chance(int32_t percent) const { return percent >= logic().getRandomValue(); }
  /// A fixed amount and a percentage of the owner's attack.
  int32_t hit(int32_t fixed, int32_t percent) const {
    return trunc32(static_cast<float>(fixed) + pct(percent, owner->getAttack()));
  }
  /// The factor for amounts that grow with the stars of the cards that met the conditions; else 1.
  int32_t starFactor() const {
    return hasSkillCondition() && config->conditionStar ? conditionStars : 1;
  }

  /// Whether the skill gets past the card's wards as a spell without damage.
  bool reaches(BattleCard& card, bool pastMildWards = false) const {
    return card.checkCanBeMagic(nullptr, -1, kind->type, pastMildWards);
  }

  /// Posts the skill's main event, which the configuration may replace; `post` posts a fixed one.
  void announce(int32_t type, BattleCard* card, const CardList& targets, int32_t value = -1) const {
    post(getEffectID(type), card, targets, value);
  }
  void post(int32_t type, BattleCard* card, const CardList& targets, int32_t value = -1) const {
    logic().post({.type = type, .card = card, .cards = targets, .value = value});
  }

  /// An active skill for a single cast by the owner, ready to act; null if `skillId` isn't one.
  std::unique_ptr<PrototypeSkill> makeOneCast(int32_t skillId) const;

 private:
  bool delayPassed_ = false;
};

/// Acts in its card's turn, or as the card is summoned.
class ActiveSkill : public PrototypeSkill {};

/// Wakes at the moments of its kind: decides at once in `onTrigger`, and acts in a later step.
class PassiveSkill : public PrototypeSkill {
 public:
  void trigger(BattleCard* card) {
    triggerCard = card;
    onTrigger(card);
  }

  bool wakesAt(uint32_t moments) const { return kind->trigger & moments; }

  BattleCard* triggerCard = nullptr;  // who caused the last trigger; may be null
  int32_t triggerValue = 0;           // of the last trigger
  SmallList<int32_t> triggerValues;   // of the triggers that the skill has not dealt with yet
  CardList targets;
  bool activated = false;  // whether the trigger took effect; stays until a trigger changes it

 protected:
  virtual void onTrigger(BattleCard*) { targets.clear(); }

  /// Takes the oldest or the newest of `triggerValues`; `none` if there are none.
  int32_t takeOldest(int32_t none);
  int32_t takeNewest(int32_t none);
  /// Casts an active skill once, under this skill's name.
  void castOnce(int32_t skillId) const;
};

/// A guard: changes the points of damage before its owner takes them. Every kind that wakes at
/// `GuardHit`, `GuardMagic` or `GuardDivine` must be one.
class PassiveProtectSkill : public PassiveSkill {
 public:
  virtual int32_t calcDamage(int32_t damage) const = 0;
};

/// Affects the cards of its side for as long as its owner is on the field.
class PassiveSkillAura : public PassiveSkill {
 public:
  /// Called when a card enters the side's field while the aura runs.
  virtual void onTriggerNewMember(BattleCard&) {}
  /// Whether the attack effect reaches that attacker.
  virtual bool checkPositionInAura(const BattleCard&) const { return true; }
  /// Called when an attacker whom the effect reaches has hit `target` for so many points.
  virtual void addAttackEffect(BattleCard& /*attacker*/, BattleCard* /*target*/, int32_t) const {}

 protected:
  virtual void start() = 0;
  virtual void end() = 0;

  void onTrigger(BattleCard*) override;
  void act() override { onField_ ? start() : end(); }

 private:
  bool onField_ = true;
};

/// The passives among a card's skills that wake at one of the moments, in order. The list may
/// change during the walk.
class PassiveWalk {
 public:
  PassiveWalk() = default;
  PassiveWalk(const std::vector<PrototypeSkill*>& skills, uint32_t moments)
      : skills_(&skills), moments_(moments) {
    find();
  }

  /// Null when there is none.
  PassiveSkill* first() const { return skill_; }

  PassiveWalk begin() const { return *this; }
  std::default_sentinel_t end() const { return {}; }
  PassiveSkill* operator*() const { return skill_; }
  void operator++() {
    ++place_;
    find();
  }
  bool operator==(std::default_sentinel_t) const { return !skill_; }

 private:
  void find() {
    for (skill_ = nullptr; place_ < skills_->size(); ++place_)
      if ((*skills_)[place_]->kind->trigger & moments_) {
        skill_ = static_cast<PassiveSkill*>((*skills_)[place_]);
        return;
      }
  }

  const std::vector<PrototypeSkill*>* skills_ = nullptr;
  uint32_t moments_ = trigger::None;
  size_t place_ = 0;
  PassiveSkill* skill_ = nullptr;
};

template <class Skill>
std::unique_ptr<PrototypeSkill> makeSkill() {
  return std::make_unique<Skill>();
}

}  // namespace kelvara
