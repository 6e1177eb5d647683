#pragma once

#include <algorithm>
#include <cstdint>
#include <map>
#include <vector>

#include "base/Lookup.h"
#include "config/XmlTable.h"

namespace kelvara {

/// Levels, and the battlefields that hold them. The story and the expedition each have their own.
template <class Level, class BattleField>
class BattleFields {
 public:
  // Null for an unknown id.
  const Level* getLevelInfo(int32_t levelId) const { return findIn(levels_, levelId); }
  const BattleField* getBattleFieldInfo(int32_t bfid) const { return findIn(battleFields_, bfid); }

  /// -1 for a level that no battlefield holds.
  int32_t getLevelBattleFieldId(int32_t levelId) const {
    const BattleField* field = battleFieldOf(levelId);
    return field ? field->bfid : -1;
  }
  int32_t getLevelBattleFieldStrategyStartTurn(int32_t levelId) const {
    const BattleField* field = battleFieldOf(levelId);
    return field ? field->AI : 0;
  }

  const std::map<int32_t, Level>& levels() const { return levels_; }
  const std::map<int32_t, BattleField>& battleFields() const { return battleFields_; }

  bool operator==(const BattleFields&) const = default;

 protected:
  /// Reads which levels a battlefield holds, without those that aren't in the table.
  void readLevels(BattleField& field, const XmlElement& row) const {
    fill(field.levels, row.children("BattleId"), "id");
    std::erase_if(field.levels, [this](int32_t id) { return !getLevelInfo(id); });
  }

  std::map<int32_t, Level> levels_;
  std::map<int32_t, BattleField> battleFields_;

 private:
  const BattleField* battleFieldOf(int32_t levelId) const {
    const auto entry = std::ranges::find_if(
        battleFields_, [=](const auto& each) { return contains(each.second.levels, levelId); });
    return entry == battleFields_.end() ? nullptr : &entry->second;
  }
};

}  // namespace kelvara
