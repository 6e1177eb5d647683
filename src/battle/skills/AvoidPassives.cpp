// Passives that keep hits, magic or afflictions away from their owner.
//
// The code that wakes them reads `activated` at once. Some keep its value from an earlier trigger.

#include "battle/Skill.h"

namespace kelvara {
namespace {

/// Avoids a normal hit.
struct PassiveSkillDodge : PassiveSkill {
  enum { Chance };
  void onTrigger(BattleCard* attacker) override {
    if (!gives(Chance)) return;
    if (attacker->ignoreDodge || !chance(value(Chance))) {
      activated = false;
    } else if (checkSkillCondition()) {
      activated = true;
      playSkillNameEffect();
    }
  }
};

/// Avoids a spell with damage.
struct PassiveSkillMagicDodge : PassiveSkill {
  enum { Chance };
  void onTrigger(BattleCard*) override {
    activated = gives(Chance) && chance(value(Chance)) && checkSkillCondition();
    if (activated) playSkillNameEffect();
  }
};

/// Wards off every spell, or only the skill kinds in its values. There, -1 stands for magic that
/// comes without a kind, such as damage and afflictions.
struct PassiveSkillAntiMagic : PassiveSkill {
  void onTrigger(BattleCard*) override {
    if (checkSkillCondition()) activated = !has(1) || values.contains(takeNewest(-1));
  }
  void act() override {
    if (!activated) return;
    playSkillNameEffect();
    announce(event::Ward, owner, owner);
  }
};

/// Wards off spells without damage.
struct PassiveSkillAntiAfflictionMagic : PassiveSkill {
  void onTrigger(BattleCard*) override { activated |= checkSkillCondition(); }
  void act() override {
    if (activated) playSkillNameEffect();
  }
};

/// Holds off every affliction at first; those that it doesn't guard against land in a later step.
struct PassiveSkillAntiAffliction : PassiveSkill {
  void onTrigger(BattleCard*) override {
    targets.clear();
    activated = !owner->isNoPassive() && checkSkillCondition();
  }
  void act() override {
    if (!activated) return;
    const bool known = !triggerValues.empty();
    const int32_t strength = takeNewest(-1), type = takeNewest(-1);
    if (known && (!has(1) || values.contains(type))) {
      playSkillNameEffect();
      announce(event::Ward, owner, owner);
    } else {
      post(event::Refresh, nullptr, owner);
      if (owner->checkCanBeMagic()) owner->receiveAffliction(type, strength);
    }
  }
};

constexpr SkillKind kKinds[] = {
    {.type = DodgeType,
     .trigger = trigger::BeforeHit,
     .defence = Defence::Hits,
     .sortOrder = -100,
     .make = makeSkill<PassiveSkillDodge>},
    {.type = 230,
     .trigger = trigger::BeforeMagic | trigger::BeforeSpell,
     .defence = Defence::Magic,
     .make = makeSkill<PassiveSkillAntiMagic>},
    {.type = 231,
     .trigger = trigger::BeforeMagic,
     .defence = Defence::Magic,
     .sortOrder = -100,
     .make = makeSkill<PassiveSkillMagicDodge>},
    {.type = 240,
     .trigger = trigger::BeforeMildSpell,
     .defence = Defence::Magic,
     .sortOrder = 200,
     .make = makeSkill<PassiveSkillAntiAfflictionMagic>},
    {.type = 241,
     .trigger = trigger::BeforeAffliction,
     .defence = Defence::Magic,
     .make = makeSkill<PassiveSkillAntiAffliction>},
};

}  // namespace

const SkillKinds kAvoidPassives = kKinds;

}  // namespace kelvara
