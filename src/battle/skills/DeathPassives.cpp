// Passives that answer the lethal hit on their owner, or the death of others.

#include <algorithm>

#include "battle/Skill.h"

namespace kelvara {
namespace {

/// Survives a lethal hit, once in each life for every such skill.
struct PassiveSkillFakeDie : PassiveSkill {
  void joined() override {
    ++owner->fakeDieCount;
    ++owner->fakeDieLeft;
  }
  void left() override {
    owner->fakeDieCount = std::max(owner->fakeDieCount - 1, 0);
    owner->fakeDieLeft = std::max(owner->fakeDieLeft - 1, 0);
  }
  void onTrigger(BattleCard*) override {
    targets.clear();
    activated = owner->fakeDieLeft > 0;
    if (activated) --owner->fakeDieLeft;
  }
  void act() override {
    if (!activated) return;
    playSkillNameEffect();
    const int32_t hp = value(0);
    if (hp >= 1) announce(event::Heal, nullptr, owner);
    owner->receiveHeal((hp >= 1 ? hp : owner->getMaxHP()) - owner->getHP());
  }
};

constexpr SkillKind kKinds[] = {
    {.type = 338,
     .trigger = trigger::LethalHit,
     .sortOrder = -500,
     .make = make<PassiveSkillFakeDie>},
};

}  // namespace

const SkillKinds kDeathPassives = kKinds;

}  // namespace kelvara
