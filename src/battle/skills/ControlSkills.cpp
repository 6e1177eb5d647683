// Skills that hinder enemy cards: afflictions, alienation, sending back, weaker attacks.

#include "battle/Skill.h"

namespace kelvara {
namespace {

/// Puts any affliction on enemy or own cards.
struct ActiveSkillAfflication : ActiveSkill {
  void act() override {
    if (!checkSuccess(value(6))) return;
    const CardList targets = chooseTargets();
    if (targets.empty() || !checkSkillCondition()) return;
    const int32_t type = value(0);
    if (const int32_t effect = affliction::effectOf(type); effect != -1) {
      playSkillNameEffect();
      announce(effect, nullptr, targets);
    }
    const bool magic = value(5) != 1;
    for (BattleCard* target : targets) target->beginReceiveAffliction(type, value(1), owner, magic);
  }

  CardList chooseTargets() const {
    if (value(2) != 0) return own().chooseOppositeOrRandomCards(value(3), value(4), owner);
    switch (value(4)) {
      case 1:
        return own().chooseCardsInField(value(3), nullptr);
      case 2:
        return own().chooseOneCardHpHighest();
      case 3:
        return own().chooseOneCardAttackHighest();
      default:
        return owner;
    }
  }
};

constexpr SkillKind kKinds[] = {
    {.type = 17, .magic = true, .least = 7, .make = make<ActiveSkillAfflication>},
};

}  // namespace

const SkillKinds kControlSkills = kKinds;

}  // namespace kelvara
