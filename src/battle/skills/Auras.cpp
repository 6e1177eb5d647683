// Passives that work on the cards of a side for as long as their owner stands on the field.

#include <algorithm>
#include <array>
#include <cstdlib>

#include "battle/skills/SharedPassives.h"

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

/// Raises a value of its cards by a fixed amount, or by a capped share of its base.
struct ValueAura : ScopedAura {
  bool byShare() const { return value(1) != 0; }
  int32_t capped(int32_t points) const {
    return byShare() && has(4) ? std::min(points, value(3)) : points;
  }
  /// Shows a new member, and gives its points. They come from the exact share, unlike those of the
  /// cards that were there before.
  int32_t welcome(int32_t effect, BattleCard& card, int32_t base) const {
    announce(event::Refresh, nullptr, {});
    announce(effect, nullptr, &card);
    return capped(byShare() ? share(value(0), base) : value(0));
  }
};

struct PassiveSkillAuraAttackUp : ValueAura {
  void start() override {
    const CardList cards = members();
    announce(event::AttackUp, nullptr, cards);
    for (BattleCard* card : cards) card->attackChange(capped(amount(value(0), *card)));
    own().auraAdd(this);
  }
  /// Takes back whole shares: more than it gave where the cap had cut them. The cap is a highest
  /// number here as well, so it limits only what an aura that weakens gives back.
  void end() override {
    const CardList cards = members();
    post(event::Refresh, nullptr, cards);
    for (BattleCard* card : cards) card->attackChange(capped(amount(-value(0), *card)));
    own().auraRemove(this);
  }
  void onTriggerNewMember(BattleCard& card) override {
    if (takesIn(card)) card.attackChange(welcome(event::AttackUp, card, card.getAttackBase()));
  }

  int32_t amount(int32_t points, const BattleCard& card) const {
    return byShare() ? points * card.getAttackBase() / 100 : points;
  }
};

struct PassiveSkillAuraHpUp : ValueAura {
  void start() override {
    const CardList cards = members();
    announce(event::MaxHpUp, nullptr, cards);
    for (BattleCard* card : cards) card->hpMaxChange(amount(*card));
    own().auraAdd(this);
  }
  void end() override {
    const CardList cards = members();
    post(event::Refresh, nullptr, cards);
    for (BattleCard* card : cards) card->hpMaxChange(-amount(*card));
    own().auraRemove(this);
  }
  void onTriggerNewMember(BattleCard& card) override {
    if (takesIn(card)) card.hpMaxChange(welcome(event::MaxHpUp, card, card.getHPBase()));
  }

  /// Of whole hundreds of HP.
  int32_t amount(const BattleCard& card) const {
    return capped(byShare() ? value(0) * (card.getHPBase() / 100) : value(0));
  }
};

/// Adds a skill to the hits of its owner and the cards beside it, or of the whole field.
struct PassiveSkillAuraAttackEffect : PassiveSkillAura {
  void start() override { own().attackEffectAuraAdd(this); }
  void end() override { own().attackEffectAuraRemove(this); }
  bool checkPositionInAura(const BattleCard& attacker) const override {
    if (attacker.position < 0 || owner->position < 0) return false;
    if (value(4) == 1 && attacker.country != owner->country) return false;
    return value(1) != 0 || std::abs(attacker.position - owner->position) <= 1;
  }
};

/// An aura for the cards of one sex: 0 male, 1 female, 2 both.
struct SexAura : ScopedAura {
  /// Other values than these reach nobody, though they let every new member in.
  CardList membersOfSex() const {
    CardList cards;
    if (value(1) < 0 || value(1) > 2) return cards;
    for (BattleCard* card : members())
      if (passesSexFilter(value(1), card)) cards.push_back(card);
    return cards;
  }
  bool takesInBySex(const BattleCard& newMember) const {
    return takesIn(newMember) && passesSexFilter(value(1), &newMember);
  }
};

struct PassiveSkillAuraLucky : SexAura {
  void start() override {
    for (BattleCard* card : membersOfSex()) card->luck = value(0);
    own().auraAdd(this);
  }
  void end() override {
    for (BattleCard* card : membersOfSex()) card->luck = 0;
    own().auraRemove(this);
  }
  void onTriggerNewMember(BattleCard& card) override {
    if (takesInBySex(card)) card.luck = value(0);
  }
};

/// Lends a skill.
struct PassiveSkillAuraSkillsEffect : SexAura {
  void start() override {
    for (BattleCard* card : membersOfSex()) lend(*card);
    own().auraAdd(this);
  }
  /// Takes back what any card of the owner's id has lent.
  void end() override {
    for (BattleCard* card : membersOfSex()) card->removeExtraAuraSkills(owner->id);
    own().auraRemove(this);
  }
  void onTriggerNewMember(BattleCard& card) override {
    if (takesInBySex(card)) lend(card);
  }

  void lend(BattleCard& card) const {
    if (!card.isConjureCard()) card.initExtraAuraSkill(std::array{value(0)}, owner->id);
  }
};

/// Lowers the damage to the player.
struct PassiveSkillAuraWallProtect : PassiveSkillAura {
  void start() override { own().changePlayerDamageRate(-value(0), true); }
  void end() override { own().changePlayerDamageRate(-value(0), false); }
};

/// Cards that enter the field use their summon skills twice.
struct PassiveSkillAuraSummon : PassiveSkillAura {
  void start() override {
    if (checkSuccess(value(0))) own().auraAdd(this);
  }
  void end() override { own().auraRemove(this); }
  void onTriggerNewMember(BattleCard& card) override {
    if (card.isConjureCard()) return;
    SmallList<int32_t> ids;
    for (const PrototypeSkill* skill : card.getSkills())
      if (skill->summon) ids.push_back(skill->config->id);
    card.initExtraAuraSkill(ids, owner->id);
  }
};

constexpr SkillKind aura(int32_t type, uint32_t least, decltype(SkillKind::make) make) {
  return {.type = type, .trigger = trigger::FieldChanged, .least = least, .make = make};
}

constexpr SkillKind kKinds[] = {
    aura(300, 3, makeSkill<PassiveSkillAuraAttackUp>),
    aura(301, 3, makeSkill<PassiveSkillAuraHpUp>),
    aura(302, 4, makeSkill<PassiveSkillAuraAttackEffect>),
    aura(303, 3, makeSkill<PassiveSkillAuraLucky>),
    aura(304, 3, makeSkill<PassiveSkillAuraSkillsEffect>),
    aura(310, 1, makeSkill<PassiveSkillAuraWallProtect>),
    aura(311, 1, makeSkill<PassiveSkillAuraSummon>),
};

}  // namespace

const SkillKinds kAuras = kKinds;

}  // namespace kelvara
