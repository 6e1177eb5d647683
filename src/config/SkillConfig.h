#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "base/Xml.h"

namespace kelvara {

/// What a skill demands of the cards on its owner's field before it acts.
struct SkillCondition {
  enum Kind : int32_t { SpecialCard, MaleCards, FemaleCards, SameCountry, Rarity3, Rarity2 };

  int32_t kind = SpecialCard;
  int32_t value = 0;  // a card id for SpecialCard, otherwise the least number of cards

  /// False, with nothing changed, for an unknown kind or a value below 1.
  bool initData(int32_t kind, int32_t value);
  bool operator==(const SkillCondition&) const = default;
};

/// One skill. Its prototype names the class that acts in battle; what the values mean is up to it.
struct SkillConfig {
  std::string name, description;  // in the language of the data files
  std::string nameEffect;         // the text shown over the card as the skill fires, if any
  int32_t id = 0;
  int32_t prototype = 0;
  int32_t effect = -1, activeEffect = -1;  // above 0 they replace those of the class
  bool summon = false;                     // fires when its card is summoned
  bool conditionStar = false;  // scaled by the stars of the cards that met the conditions
  std::vector<int32_t> values;
  std::vector<SkillCondition> conditions;

  /// Adds conditions from a text like "b2,d3": two male cards and three of the owner's country.
  /// Items that can't be read are left out.
  void initCondition(std::string_view text);

  void read(const XmlElement& row);
  bool operator==(const SkillConfig&) const = default;
};

}  // namespace kelvara
