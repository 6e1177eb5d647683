#include "model/BattleSpecialInfo.h"

#include <iterator>

#include "base/Format.h"
#include "config/Tables.h"
#include "config/TextStrings.h"

namespace kelvara {

namespace {

enum class Names { Nothing, Value, Card, Strategy };

struct ConditionText {
  const char* key;
  Names names;  // what is inserted into the text
};

// The texts of the conditions, by type.
constexpr ConditionText kTexts[] = {
    {"CONDITION_ENEMY_ALL_DIED", Names::Nothing},
    {"CONDITION_SELF_ALL_LIVE", Names::Value},
    {"CONDITION_ENEMY_PLAYER_DIED", Names::Nothing},
    {"CONDITION_SELF_PLAYER_HP_REMAIN", Names::Value},
    {"CONDITION_TURN_LIMIT", Names::Value},
    {"CONDITION_ENEMY_CARD_DIED", Names::Card},
    {"CONDITION_SELF_CARD_ALIVE", Names::Card},
    {"CONDITION_SPECIAL_STRATEGY", Names::Strategy},
    {"CONDITION_WEI_CARD", Names::Value},
    {"CONDITION_SHU_CARD", Names::Value},
    {"CONDITION_WU_CARD", Names::Value},
    {"CONDITION_QUN_CARD", Names::Value},
    {"CONDITION_FEMALE_CARD", Names::Value},
    {"CONDITION_CARD_COUNT_LIMIT", Names::Value},
};
static_assert(std::size(kTexts) == VictoryCondition::CardsAtMost + 1);

template <class Config>
std::string withName(const std::string& text, const Config* config) {
  return config ? formatText(text, config->name) : "";
}

}  // namespace

void ExtraCard::load(const XmlElement& element) {
  *this = {};
  element("down", down, "id", id, "level", level, "star", star, "ins", ins, "rune", rune, "skin",
          skin);
}

void VictoryCondition::load(const XmlElement& element) {
  *this = {};
  element("down", down, "type", type, "value", value);
}

void BattleSpecialInfo::load(const XmlElement& element) {
  for (const XmlElement& row : element.children("ExtraCard")) extraCards.emplace_back().load(row);
  for (const XmlElement& row : element.children("VictoryCondition"))
    victoryConditions.emplace_back().load(row);
  if (const XmlElement dialog = element.child("Dialog")) dialogId = dialog.number("id");
}

std::string BattleSpecialInfo::getConditionDescription() const {
  const auto text = [](const char* key) { return TextStrings::getString(key); };
  if (victoryConditions.empty()) return text("CONDITION_NONE");
  const auto& [down, type, value] = victoryConditions.front();
  if (type < 0 || value < 0) return text("CONDITION_NONE");
  if (type >= std::ssize(kTexts)) return {};
  if (type == VictoryCondition::StrategyIs && value == 0)
    return text("CONDITION_SPECIAL_NO_STRATEGY");

  std::string description = text(kTexts[type].key);
  switch (kTexts[type].names) {
    case Names::Nothing:
      return description;
    case Names::Value:
      return formatText(description, value);
    case Names::Card:
      return withName(description, tables().getCardConfig(value));
    case Names::Strategy:
      return withName(description, tables().getStrategyConfig(value));
  }
  return {};
}

}  // namespace kelvara
