#include "config/StageConfig.h"

#include "config/LevelDifficulty.h"
#include "config/XmlTable.h"

namespace kelvara {

void StageInfo::read(const XmlElement& row) {
  row("id", id, "name", name, "icon", icon, "unlockLevel", unlockLevel);
  readBattleSide(battle, row.child("Battle"));
  reward.load(row.child("Reward"));
  rewardDisplay.load(row.child("RewardDisplay"));
}

void VipLevelBaseInfo::read(const XmlElement& row) {
  StageInfo::read(row);
  row("ap", ap);
  special.load(row.child("SpecialInfo"));
  rewardDisplay2.load(row.child("RewardDisplay2"));
}

void GuildInstanceDetailConfig::read(const XmlElement& row) {
  StageInfo::read(row);
  row("limitTurn", limitTurn, "baseHP", baseHP, "bossPos", bossPos);
  slayReward.load(row.child("SlayReward"));
  guildReward.load(row.child("GuildReward"));
}

void StageTimes::read(const XmlElement& root) {
  root.child("Chance")("count", count);
  root.child("Time")("weekstarthour", weekstarthour, "weekendhour", weekendhour, "daystarthour",
                     daystarthour, "dayendhour", dayendhour);
}

bool VipLevelInfo::load(std::string_view path) {
  read(XmlFile(path));
  return true;
}

bool GuildInstanceConfig::load(std::string_view path) {
  const XmlFile file(path);
  read(file);
  refill(resetCosts_, file.child("ResetChance").children("ResetChanceCost"), "cost");
  return true;
}

}  // namespace kelvara
