#pragma once

#include <cstdint>
#include <string>

#include "base/Xml.h"

namespace kelvara {

/// One kind of strategy, the extra card of a deck. The game knows it by its place in the table,
/// from 1, not by `id`.
struct StrategyConfig {
  std::string name;
  std::string description;  // with a placeholder "%d" for the parameter of the level
  int32_t id = 0;
  int32_t prototype = 0;                       // names the class that acts in battle
  int32_t cooldown = 0, cooldownPerLevel = 0;  // in turns, the first at level 1
  int32_t rarity = 0;
  int32_t piece = 0;
  int32_t exp = 0;  // given by one of level 1 when consumed
  int32_t gold = 0;
  int32_t growType = 0;
  int32_t skillId = 0;          // given to cards by a strategy that grants a skill
  int32_t skillValueSlot = -1;  // which value of that skill receives the strategy's parameter
  int32_t param = 0;            // the number table of the parameter

  void read(const XmlElement& row);
  bool operator==(const StrategyConfig&) const = default;
};

}  // namespace kelvara
