// Damage that spreads, chains or comes later, executions, and hits by other cards of the side.

#include <algorithm>

#include "battle/Skill.h"

namespace kelvara {
namespace {

/// Hits enemy cards for fixed points or a share of their HP, by magic or past all wards.
struct Barrage : ActiveSkill {
  enum { Damage, Count, Chance, InPercent, Divine, AttackShare };
  void strike(const CardList& targets) {
    playSkillNameEffect();
    post(event::BarrageCast, nullptr, owner);
    announce(event::Barrage, owner, targets);
    const bool percent = value(InPercent) != 0, divine = value(Divine) != 0;
    for (BattleCard* target : targets) {
      if (percent && divine) {
        target->receiveDamagePercent(value(Damage));
      } else if (percent) {
        target->beginReceiveMagicDamagePercent(owner, value(Damage));
      } else if (divine) {
        target->receiveDivineDamage(hit(value(Damage), value(AttackShare)));
      } else {
        target->beginReceiveMagicDamage(owner, hit(value(Damage), value(AttackShare)));
      }
    }
  }
};

struct ActiveSkillMultiDamageEx : Barrage {
  void act() override {
    if (!checkSuccess(value(Chance))) return;
    const CardList targets = enemy().chooseCardsInField(value(Count), nullptr);
    if (targets.empty() || !checkSkillCondition()) return;
    strike(targets);
  }
};

/// Hits conjured enemy cards only.
struct ActiveSkillMultiDamageByConjure : Barrage {
  void act() override {
    const CardList targets = enemy().chooseConjureCardsInField(value(Count), nullptr);
    if (targets.empty() || !checkSuccess(value(Chance)) || !checkSkillCondition()) return;
    strike(targets);
  }
};

/// Runs along a row of enemy cards and grows with each.
struct ActiveSkillChainLighting : ActiveSkill {
  enum { Chance, Damage, Growth, Choice, Divine, AttackShare };
  void act() override {
    if (!checkSuccess(value(Chance))) return;
    const CardList starts = own().chooseOppositeOrRandomCards(1, value(Choice), owner);
    if (starts.empty() || !checkSkillCondition()) return;
    const CardList chain = enemy().chooseCardsMoreContinuousSideInFiled(starts.front());
    if (chain.empty()) return;
    playSkillNameEffect();
    if (config->activeEffect == event::ChainCast) post(event::ChainCast, owner, owner);
    for (size_t hop = 0; hop < chain.size(); ++hop) showHop(chain, hop);
    post(event::Refresh, nullptr, {});
    const bool divine = gives(AttackShare) && value(Divine) != 0;
    int32_t hops = 0;
    for (BattleCard* target : chain) {
      const int32_t base = hit(value(Damage), value(AttackShare));
      const int32_t damage = base + hops++ * value(Growth) * base / 100;
      if (divine) {
        target->receiveDivineDamage(damage);
      } else {
        target->beginReceiveMagicDamage(owner, damage);
      }
    }
  }

  void showHop(const CardList& chain, size_t hop) const {
    BattleCard* card = chain[hop];
    if (config->effect == event::ChainHop) {  // its value is the direction of the next hop
      const bool last = hop + 1 == chain.size();
      post(event::ChainHop, nullptr, card, last ? -1 : chain[hop + 1]->position >= card->position);
    } else if (hop == 0) {
      announce(event::ChainStart, nullptr, card);
    } else {
      const bool left = card->position < chain.front()->position;
      announce(left ? event::ChainLeft : event::ChainRight, nullptr, card);
    }
  }
};

/// Several hits that land as one.
struct ActiveSkillCombo : ActiveSkill {
  enum { Chance, Hits, AttackShare, Choice };
  void act() override {
    if (!checkSuccess(value(Chance))) return;
    const CardList targets = own().chooseOppositeOrRandomCards(1, value(Choice), owner);
    if (targets.empty() || !checkSkillCondition()) return;
    const int32_t hits = value(Hits), perHit = share(value(AttackShare), owner->getAttack());
    playSkillNameEffect();
    announce(event::Combo, nullptr, targets, hits + perHit * 100);
    post(event::Refresh, nullptr, targets);
    for (BattleCard* target : targets) target->receiveDivineDamage(hits * perHit);
  }
};

/// Heals its caster by a part of the damage.
struct ActiveSkillShotAndDrain : ActiveSkill {
  enum { Damage = 1, Count, Drained };
  void act() override {
    const CardList targets = enemy().chooseCardsInField(value(Count), nullptr);
    if (targets.empty() || !beginCast()) return;
    announce(event::DivineDamage, nullptr, targets);
    int32_t dealt = 0;
    for (BattleCard* target : targets) dealt += target->receiveDivineDamage(value(Damage));
    if (dealt <= 0 || owner->isFullHp()) return;
    post(event::Drain, nullptr, owner);
    owner->receiveHeal(share(value(Drained), dealt));
  }
};

struct ActiveSkillBomb : ActiveSkill {
  enum { Chance, Damage, Count, Turns };
  void act() override {
    const CardList targets = enemy().chooseCardsInField(value(Count), nullptr);
    if (!beginCast(event::NoPassive, targets)) return;
    const int32_t bomb = value(Turns) % 100 + value(Damage) * 100;
    for (BattleCard* target : targets)
      if (!target->has(affliction::Bomb) && chance(value(Chance)))
        target->beginReceiveAffliction(affliction::Bomb, bomb, owner, true);
  }
};

/// Silences the passives of enemy cards.
struct ActiveSkillNoPassive : ActiveSkill {
  enum { Chance, Count, Choice };
  void act() override {
    const CardList targets = own().chooseOppositeOrRandomCards(value(Count), value(Choice), owner);
    if (!beginCast(event::NoPassive, targets)) return;
    for (BattleCard* target : targets)
      if (chance(value(Chance)))
        target->beginReceiveAffliction(affliction::NoPassive, 1, owner, true);
  }
};

struct ActiveSkillExcutWeakThanSelf : ActiveSkill {
  enum { Chance, PastWards };
  void act() override {
    const CardList targets = enemy().chooseCardsBetweenHP(1, 0, owner->getHP() - 1);
    if (targets.empty() || !checkSuccess(value(Chance))) return;
    if (!beginCast(event::Execute, targets)) return;
    for (BattleCard* target : targets)
      if (reaches(*target, value(PastWards) == 1)) target->receiveDamageExecute();
  }
};

/// Executes a card of either side and takes over a part of its strength, more with every meal.
struct ActiveSkillEat : ActiveSkill {
  enum { Chance, Gain, Side, CapFactor, Growth, Choice, PastWards };
  void act() override {
    const CardList victims = chooseVictim();
    if (victims.empty() || !checkSuccess(value(Chance))) return;
    if (!beginCast(event::Execute, victims)) return;
    BattleCard* victim = victims.front();
    if (!reaches(*victim, value(PastWards) == 1)) return;
    const int32_t hp = victim->getHP(), attack = victim->getAttack();
    victim->receiveDamageExecute();
    const bool eaten = victim->state == BattleCard::Dead || victim->state == BattleCard::Gone;
    if (!eaten || value(Gain) <= 0) return;
    announce(event::Absorb, owner, owner);
    owner->hpMaxChange(gain(hp, owner->getHPBase()));
    owner->attackChange(gain(attack, owner->getAttackBase()));
    ++eatCount;
  }

  CardList chooseVictim() const {
    const int32_t side = value(Side), order = value(Choice);
    if (side == 1) return enemy().chooseCardsInField(1, nullptr);
    if (side != 2) return own().findOppositeCard(owner);
    if (order != 1 && order != 2) return own().chooseCardsInField(1, owner);
    return own().chooseOneCardInFiledMoreThenHpAttack(-1, -1, order == 2, owner);
  }
  int32_t gain(int32_t eaten, int32_t base) const {
    const float growth = 1.0f + pct(value(Growth), eatCount);
    return std::min(trunc32(growth * pct(value(Gain), eaten)), (value(CapFactor) - 1) * base);
  }

  int32_t eatCount = 0;
};

/// Lets another card of the side hit whatever stands opposite that card.
struct ActiveSkillAssistAttack : ActiveSkill {
  enum { Chance, SameCountry, AttackShare, Strongest };
  void act() override {
    const bool strongest = value(Strongest) == 1;
    const int32_t most = strongest ? BattlePlayer::kPlaces : 1;
    const CardList candidates =
        value(SameCountry) == 1 ? own().chooseCardsSameCountryInField(most, owner->country, owner)
                                : own().chooseCardsInField(most, owner);
    if (candidates.empty()) return;
    BattleCard* assistant =
        strongest ? BattlePlayer::chooseOneCardAttackHighest(candidates) : candidates.front();
    if (!checkSuccess(value(Chance)) || !checkSkillCondition()) return;
    BattleCard* opposite = own().findOppositeCard(assistant);
    const int32_t damage = share(value(AttackShare), assistant->getAttack());
    playSkillNameEffect();
    announce(event::Absorb, owner, assistant);
    if (opposite) {
      post(event::CardHitsCard, assistant, opposite);
      opposite->receiveDivineDamage(damage);
    } else {
      logic().addCardDamageTemp({CardDamageTemp::ToPlayer, damage, assistant});
    }
  }
};

constexpr SkillKind kKinds[] = {
    {.type = 60, .magic = true, .least = 6, .make = makeSkill<ActiveSkillMultiDamageEx>},
    {.type = 68, .magic = true, .least = 5, .make = makeSkill<ActiveSkillChainLighting>},
    {.type = 69, .magic = true, .least = 3, .make = makeSkill<ActiveSkillNoPassive>},
    {.type = 71, .magic = true, .least = 4, .make = makeSkill<ActiveSkillCombo>},
    {.type = 73, .magic = true, .least = 4, .make = makeSkill<ActiveSkillShotAndDrain>},
    {.type = 74, .magic = true, .least = 4, .make = makeSkill<ActiveSkillBomb>},
    {.type = 91, .magic = true, .least = 2, .make = makeSkill<ActiveSkillExcutWeakThanSelf>},
    {.type = 96, .magic = true, .least = 6, .make = makeSkill<ActiveSkillEat>},
    {.type = 97, .magic = true, .least = 4, .make = makeSkill<ActiveSkillAssistAttack>},
    {.type = 104, .magic = true, .least = 6, .make = makeSkill<ActiveSkillMultiDamageByConjure>},
};

}  // namespace

const SkillKinds kChainSkills = kKinds;

}  // namespace kelvara
