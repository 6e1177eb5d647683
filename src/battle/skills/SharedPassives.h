#pragma once

#include "battle/Skill.h"

namespace kelvara {

/// A sex filter of 0 lets male cards through, 1 female ones, any other value all.
inline bool passesSexFilter(int32_t filter, const BattleCard& card) {
  return filter < 0 || filter > 1 || filter == int32_t{card.female};
}

/// Raises its owner's attack whenever it wakes.
struct PowerupSelf : PassiveSkill {
  void act() override {
    if (owner->state != BattleCard::OnField || !checkSkillCondition() || !has(1)) return;
    announce(event::AttackChanged, nullptr, owner);
    owner->attackChange(amount());
  }

  int32_t amount() const {
    switch (value(1)) {
      case 1:
        return share(value(0), owner->getAttackBase());
      case 2:
        return share(value(0), owner->getAttack());
      default:
        return value(0);
    }
  }
};

}  // namespace kelvara
