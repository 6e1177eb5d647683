#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "base/Service.h"
#include "base/Xml.h"
#include "config/RankRewards.h"
#include "model/BattlePlayerInfo.h"
#include "model/GeneralRewards.h"

// The boss that every player fights and the one that guilds fight. Each has a file with the week's
// schedule and the bosses.

namespace kelvara {

/// A window of the week, in hours, and the boss that can be fought in it.
struct Boss {
  int32_t bossid = 0;  // 0: there is none
  int32_t starttime = 0, endtime = 0;
  int32_t reborn = 0;

  void read(const XmlElement& row) {
    row("bossid", bossid, "starttime", starttime, "endtime", endtime, "reborn", reborn);
  }
  bool operator==(const Boss&) const = default;
};

/// What a player gets for an amount of damage.
struct BossBonus {
  int64_t damage = 0;
  std::string desc;
  GeneralRewards rewards;

  void read(const XmlElement& row);
  bool operator==(const BossBonus&) const = default;
};

/// The schedule of a boss event and what it gives.
struct BossConfig {
  std::string name, eventdesc, weekdesc, globaldesc;
  int32_t maxfight = 0;
  int32_t starttime = 0, endtime = 0;  // without effect: each boss has its own
  std::vector<Boss> bosses;            // in the order in which they begin
  std::vector<BossBonus> slayRewards;
  std::vector<int32_t> testPrices;  // of the first test fight, the second ...
  SpecialReward reward, weekReward, globalReward;

  /// The boss that can be fought now: of several, the last in the schedule.
  Boss getNowBoss() const;
  /// The boss that begins next; while one is running, the first one of the schedule.
  Boss getNextBoss() const;
  /// The running boss that ends first; when none is running, the first of the week to end.
  Boss serverGetBoss() const;

  void read(const XmlElement& row);
  bool operator==(const BossConfig&) const = default;
};

/// The player who slays a boss gets `slayReward`, whatever the damage.
struct GuildBossConfig : BossConfig {
  GeneralRewards slayReward;

  void read(const XmlElement& row);
  bool operator==(const GuildBossConfig&) const = default;
};

class BossConfigManager : public Service<BossConfigManager> {
 public:
  /// False, with no schedule, when the file has none.
  bool Load(std::string_view path);
  void clear() { config.reset(); }

  std::optional<BossConfig> config;

  bool operator==(const BossConfigManager&) const = default;
};

class GuildBossConfigManager : public Service<GuildBossConfigManager> {
 public:
  bool load(std::string_view path);
  void clear() { config.reset(); }

  std::optional<GuildBossConfig> config;

  bool operator==(const GuildBossConfigManager&) const = default;
};

/// One boss: its side of the battle, and the cards that it favours or doesn't admit.
struct BossShowInfo {
  std::string name;
  int32_t id = -1;
  int32_t limitTurn = 0;  // rounds of a fight, 1 to 90; otherwise the engine's own limit
  int32_t baseHP = 0;
  int32_t bossPos = 0;
  int32_t effectParam = 5;  // percent that each favoured card adds to the points
  int32_t specialSex = -1;  // 1 female, 2 male
  std::vector<int32_t> specialCards, specialForces;  // a force is a country
  std::vector<int32_t> abandonCards, abandonForces;
  BattlePlayerInfo battle;

  std::string getEffectDesc() const;
  std::string getAbandonDesc() const;

  void read(const XmlElement& row);
  bool operator==(const BossShowInfo&) const = default;
};

class BossShowInfoManager : public Service<BossShowInfoManager> {
 public:
  /// False when the file has no list of bosses.
  bool load(std::string_view path);
  bool loadGuild(std::string_view path);

  /// False, with `info` untouched, for an unknown id.
  bool getBossShowInfo(int32_t id, BossShowInfo& info) const;
  bool getGuildBossShowInfo(int32_t id, BossShowInfo& info) const;
  /// Whether the boss admits the deck.
  static bool checkDeck(const std::vector<Card>& deck, const BossShowInfo& info);

  bool operator==(const BossShowInfoManager&) const = default;

 private:
  std::vector<BossShowInfo> bosses_, guildBosses_;
};

}  // namespace kelvara
