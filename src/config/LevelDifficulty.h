#pragma once

#include <cstdint>
#include <cstdlib>
#include <string>
#include <vector>

#include "base/Xml.h"
#include "model/BattlePlayerInfo.h"
#include "model/BattleSpecialInfo.h"
#include "model/GeneralRewards.h"

// How data files describe a battle against the game.

namespace kelvara {

/// One of the cards that a random slot may hold.
struct LevelRandomCard {
  int32_t id = 0, level = 0, star = 0, ins = 0;
  int32_t rate = 0;

  void read(const XmlElement& row) {
    row("id", id, "level", level, "star", star, "ins", ins, "rate", rate);
  }
  bool operator==(const LevelRandomCard&) const = default;
};

/// One of the inscriptions that a card may carry.
struct LevelRandomInscription {
  int32_t id = 0;
  int32_t rate = 0;

  void read(const XmlElement& row) { row("id", id, "rate", rate); }
  bool operator==(const LevelRandomInscription&) const = default;
};

/// One card of the enemy. What is random about it is drawn by `getCard`.
struct CardLevelInfo {
  enum Kind : int32_t { Fixed, RandomInscription, RandomCard };

  int32_t id = 0, level = 1, star = 1, ins = 0;
  int32_t kind = Fixed;
  std::vector<LevelRandomCard> cards;
  std::vector<LevelRandomInscription> inscriptions;

  /// Settles what is random: takes one of the choices, weighted by their rates.
  void getCard(int32_t roll = std::rand());

  void read(const XmlElement& row);
  bool operator==(const CardLevelInfo&) const = default;
};

/// The enemy's cards.
struct BattleInfo {
  std::vector<CardLevelInfo> cards;

  void read(const XmlElement& row);
  bool operator==(const BattleInfo&) const = default;
};
using MercenaryInfo = BattleInfo;

struct LevelCondition {
  int32_t type = 0;
  int32_t param1 = 0, param2 = 0, param3 = 0;

  void read(const XmlElement& row) {
    row("type", type, "param1", param1, "param2", param2, "param3", param3);
  }
  bool operator==(const LevelCondition&) const = default;
};

struct StrategyLevelInfo {
  int32_t id = 0, amount = 0;

  void read(const XmlElement& row) { row("id", id, "amount", amount); }
  bool operator==(const StrategyLevelInfo&) const = default;
};

struct LevelReward {
  int32_t gold = 0, exp = 0, pts = 0;
  std::vector<CardLevelInfo> cards;
  std::vector<StrategyLevelInfo> strategies;

  void read(const XmlElement& row);
  bool operator==(const LevelReward&) const = default;
};

struct CardPoolReward {
  int32_t count = 0, cardpooltype = 0;

  void read(const XmlElement& row) { row("count", count, "cardpooltype", cardpooltype); }
  bool operator==(const CardPoolReward&) const = default;
};

/// The enemy of one battle, and what a victory gives.
struct LevelEnemy {
  std::string name;
  int32_t icon = 0, level = 0, HP = 0;
  int32_t StrategyID = 0, StrategyLevel = 0;
  int32_t AI = 0;  // the round from which the strategy may be cast
  BattleInfo battle;
  BattleSpecialInfo special;
  GeneralRewards reward;

  void read(const XmlElement& row);
  bool operator==(const LevelEnemy&) const = default;
};

/// One battle of a level.
struct LevelDifficulty : LevelEnemy {
  std::string desc;
  int32_t ap = 0;
  int32_t BackGround = 0;
  std::vector<LevelCondition> conditions;
  GeneralRewards firstReward;  // on top, for the first victory

  void read(const XmlElement& row);
  bool operator==(const LevelDifficulty&) const = default;
};

/// Reads the element `Battle` of a stage or a boss: an enemy without random cards.
void readBattleSide(BattlePlayerInfo& side, const XmlElement& battle);

}  // namespace kelvara
