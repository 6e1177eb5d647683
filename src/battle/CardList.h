#pragma once

#include "battle/SmallList.h"

namespace kelvara {

class BattleCard;

/// Cards in order: a zone, or the targets of a skill.
struct CardList : SmallList<BattleCard*> {
  CardList() = default;
  /// A list of that card alone; empty for null.
  CardList(BattleCard* card) {
    if (card) push_back(card);
  }
};

}  // namespace kelvara
