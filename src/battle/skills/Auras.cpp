// Passives that affect the cards of their side for as long as their owner is on the field.

#include <algorithm>
#include <array>
#include <cstdlib>

#include "battle/skills/SharedPassives.h"

namespace kelvara {
namespace {

/// An aura for its whole side, for the cards of its owner's country, or for its owner alone.
struct ScopedAura : PassiveSkillAura {
  enum { Scope = 2 };
  CardList members() const {
    switch (value(Scope)) {
      case 0:
        return own().getAllCardsInField();
      case -1:
        return owner;
      default:
        return own().getAllCardsInField(owner->country);
    }
  }
  bool takesIn(const BattleCard& newMember) const {
    const int32_t scope = value(Scope);
    return scope != -1 && (scope <= 0 || newMember.country == owner->country);
  }
};

/// Raises the attack or HP of its cards by a fixed amount, or by a share of the base value up to a
/// cap.
struct ValueAura : ScopedAura {
  enum { Amount, InPercent, Cap = 3 };
  bool byShare() const { return value(InPercent) != 0; }
  int32_t capped(int32_t points) const {
    return byShare() && gives(Cap) ? std::min(points, value(Cap)) : points;
  }
  /// Shows the effect on a new member and returns its points. For the cards that were there before,
  /// a share is rounded differently: see `amount`.
  int32_t welcome(int32_t effect, BattleCard& card, int32_t base) const {
    announce(event::Refresh, nullptr, {});
    announce(effect, nullptr, &card);
    return capped(byShare() ? share(value(Amount), base) : value(Amount));
  }
};

struct PassiveSkillAuraAttackUp : ValueAura {
  void start() override {
    const CardList cards = members();
    announce(event::AttackUp, nullptr, cards);
    for (BattleCard* card : cards) card->attackChange(capped(amount(value(Amount), *card)));
    own().auraAdd(this);
  }
  /// Takes back the full share, even if the cap had reduced what the aura gave: a cap limits only
  /// increases. So here it limits only what a weakening aura gives back.
  void end() override {
    const CardList cards = members();
    post(event::Refresh, nullptr, cards);
    for (BattleCard* card : cards) card->attackChange(capped(amount(-value(Amount), *card)));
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

  /// A share counts only whole hundreds of HP.
  int32_t amount(const BattleCard& card) const {
    return capped(byShare() ? value(Amount) * (card.getHPBase() / 100) : value(Amount));
  }
};

/// Adds a skill to the hits of its owner and the cards beside it, or of the whole field.
struct PassiveSkillAuraAttackEffect : PassiveSkillAura {
  enum { Effect, WholeField, EffectValue, EffectPlace, SameCountry };
  void start() override { own().attackEffectAuraAdd(this); }
  void end() override { own().attackEffectAuraRemove(this); }
  bool checkPositionInAura(const BattleCard& attacker) const override {
    if (attacker.position < 0 || owner->position < 0) return false;
    if (value(SameCountry) == 1 && attacker.country != owner->country) return false;
    return value(WholeField) != 0 || std::abs(attacker.position - owner->position) <= 1;
  }
  void addAttackEffect(BattleCard& attacker, BattleCard* target, int32_t dealt) const override {
    attacker.triggerAttackEffectAura(target, dealt, value(Effect), value(EffectValue),
                                     value(EffectPlace));
  }
};

/// An aura for the cards of one sex: 0 male, 1 female, 2 both.
struct SexAura : ScopedAura {
  enum { Sex = 1 };
  /// Any other value reaches none of the cards that are there, but every new one.
  CardList membersOfSex() const {
    CardList cards;
    if (value(Sex) < 0 || value(Sex) > 2) return cards;
    for (BattleCard* card : members())
      if (passesSexFilter(value(Sex), card)) cards.push_back(card);
    return cards;
  }
  bool takesInBySex(const BattleCard& newMember) const {
    return takesIn(newMember) && passesSexFilter(value(Sex), &newMember);
  }
};

struct PassiveSkillAuraLucky : SexAura {
  enum { Luck };
  void start() override {
    for (BattleCard* card : membersOfSex()) card->luck = value(Luck);
    own().auraAdd(this);
  }
  void end() override {
    for (BattleCard* card : membersOfSex()) card->luck = 0;
    own().auraRemove(this);
  }
  void onTriggerNewMember(BattleCard& card) override {
    if (takesInBySex(card)) card.luck = value(Luck);
  }
};

/// Lends a skill.
struct PassiveSkillAuraSkillsEffect : SexAura {
  enum { SkillId };
  void start() override {
    for (BattleCard* card : membersOfSex()) lend(*card);
    own().auraAdd(this);
  }
  /// Also takes back what other cards with the owner's id have lent.
  void end() override {
    for (BattleCard* card : membersOfSex()) card->removeExtraAuraSkills(owner->id);
    own().auraRemove(this);
  }
  void onTriggerNewMember(BattleCard& card) override {
    if (takesInBySex(card)) lend(card);
  }

  void lend(BattleCard& card) const {
    if (!card.isConjureCard()) card.initExtraAuraSkill(std::array{value(SkillId)}, owner->id);
  }
};

/// Lowers the damage to the player.
struct PassiveSkillAuraWallProtect : PassiveSkillAura {
  enum { Percent };
  void start() override { own().changePlayerDamageRate(-value(Percent), true); }
  void end() override { own().changePlayerDamageRate(-value(Percent), false); }
};

/// Cards that are summoned use their summon skills twice.
struct PassiveSkillAuraSummon : PassiveSkillAura {
  enum { Chance };
  void start() override {
    if (checkSuccess(value(Chance))) own().auraAdd(this);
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
    aura(AuraAttackUpType, 3, makeSkill<PassiveSkillAuraAttackUp>),
    aura(AuraHpUpType, 3, makeSkill<PassiveSkillAuraHpUp>),
    aura(302, 4, makeSkill<PassiveSkillAuraAttackEffect>),
    aura(303, 3, makeSkill<PassiveSkillAuraLucky>),
    aura(304, 3, makeSkill<PassiveSkillAuraSkillsEffect>),
    aura(310, 1, makeSkill<PassiveSkillAuraWallProtect>),
    aura(311, 1, makeSkill<PassiveSkillAuraSummon>),
};

}  // namespace

const SkillKinds kAuras = kKinds;

}  // namespace kelvara
