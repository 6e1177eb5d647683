// Passives that work on the cards of a side for as long as their owner stands on the field.

#include <algorithm>

#include "battle/Skill.h"

namespace kelvara {
namespace {

/// The cards of an aura: the whole side, one country of it, or its owner alone.
struct ScopedAura : PassiveSkillAura {
  CardList members() const {
    switch (value(2)) {
      case 0:
        return own().getAllCardsInField();
      case -1:
        return owner;
      default:
        return own().getAllCardsInField(owner->country);
    }
  }
  bool takesIn(const BattleCard& newMember) const {
    const int32_t scope = value(2);
    return scope != -1 && (scope <= 0 || newMember.country == owner->country);
  }
};

/// Raises the attack.
struct PassiveSkillAuraAttackUp : ScopedAura {
  void start() override {
    const CardList cards = members();
    announce(event::AttackUp, nullptr, cards);
    for (BattleCard* card : cards) card->attackChange(capped(amount(value(0), *card)));
    own().auraAdd(this);
  }
  /// Takes back whole shares: more than it gave where the cap had cut them.
  void end() override {
    const CardList cards = members();
    post(event::Refresh, nullptr, cards);
    for (BattleCard* card : cards) card->attackChange(amount(-value(0), *card));
    own().auraRemove(this);
  }
  void onTriggerNewMember(BattleCard& card) override {
    if (!takesIn(card)) return;
    announce(event::Refresh, nullptr, {});
    announce(event::AttackUp, nullptr, &card);
    card.attackChange(value(1) == 0 ? value(0) : capped(share(value(0), card.getAttackBase())));
  }

  int32_t amount(int32_t points, const BattleCard& card) const {
    return value(1) == 0 ? points : points * card.getAttackBase() / 100;
  }
  int32_t capped(int32_t points) const {
    return value(1) != 0 && has(4) ? std::min(points, value(3)) : points;
  }
};

constexpr SkillKind kKinds[] = {
    {.type = 300,
     .trigger = trigger::FieldChanged,
     .least = 3,
     .make = make<PassiveSkillAuraAttackUp>},
};

}  // namespace

const SkillKinds kAuras = kKinds;

}  // namespace kelvara
