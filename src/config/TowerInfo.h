#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <string_view>

#include "base/DateTime.h"
#include "base/Service.h"
#include "base/Xml.h"
#include "config/LevelDifficulty.h"
#include "model/GeneralRewards.h"

namespace kelvara {

/// The tower as an event.
struct TowerConfig {
  int32_t towerreset = 0;
  DateTime starttime, endtime;  // all zero without a time
  GeneralRewards reward;

  void read(const XmlElement& row);
  bool operator==(const TowerConfig&) const = default;
};

/// One floor of the tower.
struct TowerInfo : LevelDifficulty {
  int32_t Floor = 0;
  int32_t StoryLock = 0;  // the level of the story to clear first

  void read(const XmlElement& row);
  bool operator==(const TowerInfo&) const = default;
};

class TowerInfoManager : public Service<TowerInfoManager> {
 public:
  bool load(std::string_view path);

  /// Null for a floor that the tower doesn't have.
  const TowerInfo* getTowerInfo(int32_t floor) const;
  const TowerConfig* getTowerConfig() const { return config_ ? &*config_ : nullptr; }
  const std::map<int32_t, TowerInfo>& floors() const { return floors_; }

  bool operator==(const TowerInfoManager&) const = default;

 private:
  std::optional<TowerConfig> config_;
  std::map<int32_t, TowerInfo> floors_;
};

}  // namespace kelvara
