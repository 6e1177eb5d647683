#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "base/Json.h"
#include "base/Xml.h"

namespace kelvara {

/// A card that is on the field from the start of the battle.
struct ExtraCard {
  bool down = false;  // on the local side
  int32_t id = 0, level = 0, star = 0;
  int32_t ins = 0, rune = 0, skin = 0;

  void load(const XmlElement& element);

  static bool json(auto& self, auto& io) {
    return io("downplayer", self.down, "cardid", self.id, "cardlevel", self.level, "cardstar",
              self.star, "cardins", self.ins, "cardrune"_orEmpty, self.rune, "cardskin"_orEmpty,
              self.skin);
  }
  bool operator==(const ExtraCard&) const = default;
};

/// Something the local side must achieve besides winning.
struct VictoryCondition {
  enum Type : int32_t {
    EnemyCardsGone,
    OwnDeadAtMost,
    EnemyPlayerDead,
    OwnHpAtLeast,
    RoundsAtMost,
    EnemyCardDead,
    OwnCardAlive,
    StrategyIs,
    WeiCards,
    ShuCards,
    WuCards,
    QunCards,
    FemaleCards,
    CardsAtMost
  };

  bool down = false;
  int32_t type = 0;
  int32_t value = 0;

  void load(const XmlElement& element);

  static bool json(auto& self, auto& io) {
    return io("downplayer", self.down, "type", self.type, "value", self.value);
  }
  bool operator==(const VictoryCondition&) const = default;
};

/// What makes a battle special: cards on the field, conditions of victory, a dialogue before it.
struct BattleSpecialInfo {
  int32_t dialogId = 0;  // none below 1
  std::vector<ExtraCard> extraCards;
  std::vector<VictoryCondition> victoryConditions;  // all must hold

  /// Appends the cards and conditions, and replaces the dialogue if the element names one.
  void load(const XmlElement& element);
  void clear() { *this = {}; }
  /// The text of the first condition, the only one that is shown.
  std::string getConditionDescription() const;

  static bool fields(auto& self, auto& io) {
    return io(self.extraCards, self.victoryConditions, self.dialogId);
  }
  /// Saved replays leave the dialogue out, and spell "conditon" like this.
  static bool json(auto& self, auto& io) {
    return io("listextracard", self.extraCards, "listvictoryconditon", self.victoryConditions);
  }
  bool operator==(const BattleSpecialInfo&) const = default;
};

}  // namespace kelvara
