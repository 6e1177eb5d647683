#include "battle/CardAffliction.h"

#include "battle/BattleLogic.h"

namespace kelvara::affliction {
namespace {

bool hurt(BattleCard& card, int32_t type, int32_t value) {
  card.logic().post({.type = type, .cards = CardList(&card)});
  card.receiveDivineDamage(value);
  return false;
}

bool burn(BattleCard& card, int32_t& value) { return hurt(card, event::Fire, value); }
bool poison(BattleCard& card, int32_t& value) { return hurt(card, event::Poison, value); }

bool bomb(BattleCard& card, int32_t& value) {
  if (value % 100 > 0) {
    --value;
    return false;
  }
  const int32_t damage = value / 100;
  CardList targets(&card);
  for (BattleCard* neighbour : card.owner->chooseCardsNeighbor(&card)) targets.push_back(neighbour);
  card.logic().post({.type = event::Fire, .cards = targets});
  for (BattleCard* target : targets) target->beginReceiveMagicDamage(nullptr, damage);
  return true;
}

bool weaken(BattleCard& card, int32_t& value) {
  card.logic().post({.type = event::AttackDown, .cards = CardList(&card)});
  card.attackChange(-value);
  return false;
}

constexpr Kind kKinds[Count] = {
    /* Fire */ {.effect = event::Burn, .exec = burn},
    /* Poison */ {.effect = event::Poison, .exec = poison},
    /* Bomb */ {.effect = event::CardDamaged, .exec = bomb},
    /* NoAttack */ {.effect = event::NoAttack, .endsWithTurn = true},
    /* NoMagic */ {.effect = event::NoMagic, .endsWithTurn = true},
    /* Stun */ {.effect = event::Stun, .endsWithTurn = true},
    /* Wound */ {.effect = event::Wound},
    /* Curse */ {.effect = event::Curse},
    /* NoPassive */ {.effect = event::NoPassive, .endsWithTurn = true},
    /* Weak */ {.effect = event::CardDamaged, .exec = weaken},
    /* Taunt */ {.effect = event::CardDamaged},
    /* NormalDamage */ {.effect = event::CardDamaged, .lentSkill = 6016},
    /* MagicDamage */ {.effect = event::CardDamaged, .lentSkill = 6017},
    /* DivineDamage */ {.effect = event::CardDamaged, .lentSkill = 6018},
    /* NoAttack2 */ {.endsWithTurn = true},
    /* NoMagic2 */ {.endsWithTurn = true},
};

}  // namespace

const Kind& kindOf(int32_t type) { return kKinds[type]; }

}  // namespace kelvara::affliction
