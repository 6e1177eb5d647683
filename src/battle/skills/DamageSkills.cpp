// Magic, divine and psychic hits on enemy cards, and executions.

#include "battle/Skill.h"

namespace kelvara {
namespace {

/// A magic hit on one enemy card.
struct ActiveSkillSingleDamage : ActiveSkill {
  void act() override {
    if (!checkSuccess(value(3))) return;
    const CardList targets = own().chooseOppositeOrRandomCards(1, value(2), owner);
    if (targets.empty() || !checkSkillCondition()) return;
    playSkillNameEffect();
    announce(event::SingleDamage, owner, targets);
    for (BattleCard* target : targets)
      target->beginReceiveMagicDamage(owner, hit(value(0), value(1)));
  }
};

constexpr SkillKind kKinds[] = {
    {.type = 1, .magic = true, .least = 4, .make = make<ActiveSkillSingleDamage>},
};

}  // namespace

const SkillKinds kDamageSkills = kKinds;

}  // namespace kelvara
