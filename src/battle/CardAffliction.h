#pragma once

#include <cstdint>

namespace kelvara {

class BattleCard;

/// A lasting condition of a card. A card has one place for each type: a second affliction of a type
/// can only raise the value of the first, and a second bomb has no effect.
struct CardAffliction {
  bool present = false;
  int32_t value = 0;  // a strength; for a bomb its damage times 100 plus the turns left
};

namespace affliction {

enum Type : int32_t {
  Fire,
  Poison,
  Bomb,
  NoAttack,
  NoMagic,
  Stun,
  Wound,  // cuts heals by its value in percent
  Curse,  // stays on a dead card, which then can't be revived
  NoPassive,
  Weak,  // lowers the attack every turn
  Taunt,
  NormalDamage,  // this and the next two lend the card a skill
  MagicDamage,
  DivineDamage,
  NoAttack2,
  NoMagic2,
  Count,
};

/// How a type of affliction behaves.
struct Kind {
  int32_t effect = -1;        // the usual event of skills that put it on a card; -1 none
  bool endsWithTurn = false;  // the next time its card's own turn ends
  int32_t lentSkill = 0;      // lent to the card, with the affliction's value as its first
  /// Runs at the end of the card's turn; true when the affliction is over.
  bool (*exec)(BattleCard& card, int32_t& value) = nullptr;
};

constexpr bool exists(int32_t type) { return type >= 0 && type < Count; }
/// `type` must exist.
const Kind& kindOf(int32_t type);
/// The event for putting that type on a card; -1 for none.
inline int32_t effectOf(int32_t type) { return exists(type) ? kindOf(type).effect : -1; }

}  // namespace affliction
}  // namespace kelvara
