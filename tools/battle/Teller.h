#pragma once

#include <array>
#include <map>
#include <ostream>
#include <vector>

#include "tools/battle/BattleRun.h"

namespace kelvara {

/// Tells a battle in sentences, and under each what it changed.
class Teller {
 public:
  explicit Teller(std::ostream& out) : out_(out) {}

  void tell(const BattleRun& run, const GameEvent& event);
  void tellEnd(const BattleRun& run);

 private:
  /// What was last told of a card.
  struct Known {
    const BattleCard* card;
    BattleCard::State state = BattleCard::InDeck;
    int32_t attack = 0, hp = 0, shield = 0;
    std::array<bool, affliction::Count> afflicted{};
  };

  void tellChanges(const BattleLogic& logic);
  void tellChanges(Known& known);
  void tellValue(std::string_view who, std::string_view what, int32_t& known, int32_t now);

  std::ostream& out_;
  std::vector<Known> cards_;  // in the order in which they appeared
  std::map<const BattlePlayer*, int32_t> playerHp_;
};

}  // namespace kelvara
