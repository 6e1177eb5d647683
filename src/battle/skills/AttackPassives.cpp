// Passives that add to their owner's attack: a second one, more targets, a heal after it.

#include <utility>

#include "battle/Skill.h"

namespace kelvara {
namespace {

/// Attacks a second time in the same turn if a card stands opposite.
struct PassiveSkillDoubleAttack : PassiveSkill {
  enum { Chance };
  void act() override {
    if (std::exchange(attackedAgain_, false)) return;
    if (!own().findOppositeCard(owner) || !chance(value(Chance))) return;
    playSkillNameEffect();
    attackedAgain_ = true;
    owner->resetAttackPhase();
  }

 private:
  bool attackedAgain_ = false;
};

struct PassiveSkillHealAfterAttack : PassiveSkill {
  enum { Chance, AttackShare };
  void act() override {
    if (!owner->isCardCanAttack() || owner->state != BattleCard::OnField || owner->isFullHp())
      return;
    if (!chance(value(Chance)) || !checkSkillCondition()) return;
    announce(event::Drain, nullptr, owner);
    owner->receiveHeal(share(value(AttackShare), owner->getAttack()));
  }
};

/// Replaces the normal attack. It has a chance to hit the neighbours of the card opposite as well,
/// or the whole field. If its conditions fail, there is no attack at all.
struct PassiveSkillSplashAttack : PassiveSkill {
  enum { Chance, WholeField };
  void act() override {
    if (!checkSkillCondition()) return;
    BattlePlayer& enemies = *logic().getPlayerIdle();
    const bool spread = chance(value(Chance));
    targets = spread ? spreadTargets(enemies) : CardList(own().findOppositeCard(owner));
    if (targets.empty()) return owner->doAttackPlayer(enemies);
    if (spread) {
      playSkillNameEffect();
      CardList others = targets;
      announce(event::Splash, owner, others.takeFront(), 1);
      announce(event::Splash, owner, others);
    } else {
      post(event::CardHitsCard, owner, targets);
    }
    attackTargets();
  }

  CardList spreadTargets(const BattlePlayer& enemies) const {
    if (value(WholeField) == 0) return enemies.findOpposite3Cards(owner, true);
    BattleCard* opposite = own().findOppositeCard(owner);
    if (!opposite) return {};
    CardList cards = enemies.getAllCardsInField();
    cards.remove(opposite);
    cards.push_front(opposite);
    return cards;
  }

  void attackTargets() {
    bool reached = false;
    for (BattleCard* target : targets) {
      bool dodged;
      const int32_t dealt = target->beginReceiveNormalDamage(owner, dodged);
      if (dealt > 0) owner->onAttackedCard(target, dealt);
      reached |= dealt >= 0 || !dodged;
    }
    if (reached) owner->onAfterAttackedCard(nullptr, 0);
  }
};

constexpr SkillKind kKinds[] = {
    {.type = 260, .trigger = trigger::AttackOver, .make = makeSkill<PassiveSkillDoubleAttack>},
    {.type = 261,
     .trigger = trigger::AttackOver,
     .sortOrder = -100,
     .make = makeSkill<PassiveSkillHealAfterAttack>},
    {.type = 270, .trigger = trigger::AttackInstead, .make = makeSkill<PassiveSkillSplashAttack>},
};

}  // namespace

const SkillKinds kAttackPassives = kKinds;

}  // namespace kelvara
