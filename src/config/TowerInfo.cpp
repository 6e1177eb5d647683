#include "config/TowerInfo.h"

#include "base/Lookup.h"
#include "config/XmlTable.h"

namespace kelvara {

void TowerConfig::read(const XmlElement& row) {
  row("towerreset", towerreset);
  starttime.setTime_Str(row.text("starttime"));
  endtime.setTime_Str(row.text("endtime"));
  reward.load(row.child("Reward"));
}

void TowerInfo::read(const XmlElement& row) {
  row("Floor", Floor, "StoryLock", StoryLock);
  LevelDifficulty::read(row);
}

bool TowerInfoManager::load(std::string_view path) {
  const XmlFile file(path);
  readOptional(config_, file.child("Event"));
  refill(floors_, file.children("Level"), "Floor", replaceWithLast);
  return true;
}

const TowerInfo* TowerInfoManager::getTowerInfo(int32_t floor) const {
  return findIn(floors_, floor);
}

}  // namespace kelvara
