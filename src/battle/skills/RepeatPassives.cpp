// Passives that give their owner more attacks or skills.

#include "battle/Skill.h"

namespace kelvara {
namespace {

/// Two more attacks for one success, as long as a card stands opposite.
struct PassiveSkillTripleAttack : PassiveSkill {
  enum { Chance };
  void act() override {
    if (extraAttacks == 2 || !own().findOppositeCard(owner)) {
      extraAttacks = 0;
      return;
    }
    if (extraAttacks == 0 && !checkSuccess(value(Chance))) return;
    playSkillNameEffect();
    ++extraAttacks;
    owner->resetAttackPhase();
  }

  int32_t extraAttacks = 0;
};

/// Lets its card cast the magic skills once more.
struct PassiveSkillDoubleSkill : PassiveSkill {
  enum { Chance };
  void act() override {
    if (repeating) {
      repeating = false;
      return;
    }
    if (!checkSuccess(value(Chance))) return;
    playSkillNameEffect();
    repeating = true;
    owner->resetSkillPhase();
  }

  bool repeating = false;
};

/// Casts a skill after its owner was hit.
struct PassiveSkillAfterNormalDamagedSkill : PassiveSkill {
  enum { Chance, SkillId };
  void act() override {
    if (checkSuccess(value(Chance))) castOnce(value(SkillId));
  }
};
using PassiveSkillAfterMagicDamagedSkill = PassiveSkillAfterNormalDamagedSkill;

constexpr SkillKind kKinds[] = {
    {.type = 262,
     .trigger = trigger::AttackOver,
     .least = 1,
     .make = makeSkill<PassiveSkillTripleAttack>},
    {.type = 344,
     .trigger = trigger::SkillsOver,
     .least = 1,
     .make = makeSkill<PassiveSkillDoubleSkill>},
    {.type = 347,
     .trigger = trigger::Hit,
     .least = 2,
     .make = makeSkill<PassiveSkillAfterNormalDamagedSkill>},
    {.type = 348,
     .trigger = trigger::MagicHit,
     .least = 2,
     .make = makeSkill<PassiveSkillAfterMagicDamagedSkill>},
};

}  // namespace

const SkillKinds kRepeatPassives = kKinds;

}  // namespace kelvara
