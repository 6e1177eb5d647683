#pragma once

#include "battle/SmallList.h"

namespace kelvara {

class BattleCard;

/// Cards in order: a zone, or the targets of a skill.
struct CardList : SmallList<BattleCard*> {
  CardList() = default;
  /// That card alone; nothing without one.
  CardList(BattleCard* card) {
    if (card) push_back(card);
  }
};

}  // namespace kelvara
