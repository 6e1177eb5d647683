#pragma once

#include "battle/Skill.h"

namespace kelvara {

/// A sex filter of 0 lets male cards through, 1 female ones. Any other value lets everything
/// through, even if `card` is null.
inline bool passesSexFilter(int32_t filter, const BattleCard* card) {
  return filter < 0 || filter > 1 || (card && filter == int32_t{card->female});
}

/// Damage that a card takes for another, less a percentage.
inline int32_t softened(int32_t damage, int32_t percent) {
  return trunc32(static_cast<float>(damage) - pct(percent, damage));
}

/// Raises its owner's attack whenever it wakes.
struct PowerupSelf : PassiveSkill {
  enum { Amount, Measure };
  void act() override {
    if (owner->state != BattleCard::OnField || !checkSkillCondition() || !gives(Amount)) return;
    announce(event::AttackChanged, nullptr, owner);
    owner->attackChange(amount());
  }

  int32_t amount() const {
    switch (value(Measure)) {
      case 1:
        return share(value(Amount), owner->getAttackBase());
      case 2:
        return share(value(Amount), owner->getAttack());
      default:
        return value(Amount);
    }
  }
};

}  // namespace kelvara
