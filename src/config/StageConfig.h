#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "base/Lookup.h"
#include "base/Service.h"
#include "base/Xml.h"
#include "model/BattlePlayerInfo.h"
#include "model/BattleSpecialInfo.h"
#include "model/GeneralRewards.h"

// Two modes with a fixed list of stages: those for VIP players and the guild instance.

namespace kelvara {

/// What both kinds of stage have.
struct StageInfo {
  int32_t id = 0;
  std::string name;
  std::string icon;  // picture
  int32_t unlockLevel = 0;
  BattlePlayerInfo battle;
  GeneralRewards reward, rewardDisplay;

  void read(const XmlElement& row);
  bool operator==(const StageInfo&) const = default;
};

struct VipLevelBaseInfo : StageInfo {
  int32_t ap = 0;  // cost of a fight
  BattleSpecialInfo special;
  GeneralRewards rewardDisplay2;

  void read(const XmlElement& row);
  bool operator==(const VipLevelBaseInfo&) const = default;
};

struct GuildInstanceDetailConfig : StageInfo {
  int32_t limitTurn = 0;  // rounds of a fight, 1 to 90; otherwise the engine's own limit
  int32_t baseHP = 0;
  int32_t bossPos = 0;
  GeneralRewards slayReward, guildReward;

  void read(const XmlElement& row);
  bool operator==(const GuildInstanceDetailConfig&) const = default;
};

/// How often and when the stages of a mode can be fought.
struct StageTimes {
  int32_t count = 0;                           // fights a day
  int32_t weekstarthour = 0, weekendhour = 0;  // hours of the week
  int32_t daystarthour = 0, dayendhour = 0;    // hours of each day; VIP stages ignore them

  void read(const XmlElement& root);
  bool operator==(const StageTimes&) const = default;
};

template <class Stage>
struct StageTable : StageTimes {
  std::map<int32_t, Stage> stages;  // by id

  bool operator==(const StageTable&) const = default;

 protected:
  void read(const XmlElement& root) {
    *this = {};
    StageTimes::read(root);
    // Every element after the first stage is a stage, whatever its name.
    for (XmlElement row = root.child("LevelInfo"); row; row = row.next()) {
      Stage& stage = stages[row.number("id")] = {};
      stage.read(row);
    }
  }
};

class VipLevelInfo : public Service<VipLevelInfo>, public StageTable<VipLevelBaseInfo> {
 public:
  bool load(std::string_view path);
  /// Null for an unknown id.
  const VipLevelBaseInfo* getVipLevelInfo(int32_t id) const { return findIn(stages, id); }

  bool operator==(const VipLevelInfo&) const = default;
};

class GuildInstanceConfig : public Service<GuildInstanceConfig>,
                            public StageTable<GuildInstanceDetailConfig> {
 public:
  bool load(std::string_view path);
  /// Null for an unknown id.
  const GuildInstanceDetailConfig* getInstanceById(int32_t id) const { return findIn(stages, id); }
  /// The price of new chances after `n` purchases; the last one holds for all further purchases.
  int32_t getResetChanceCost(int32_t n) const { return priceAfter(resetCosts_, n); }

  bool operator==(const GuildInstanceConfig&) const = default;

 private:
  std::vector<int32_t> resetCosts_;
};

}  // namespace kelvara
