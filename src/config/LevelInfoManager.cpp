#include "config/LevelInfoManager.h"

#include <algorithm>

#include "config/XmlTable.h"

namespace kelvara {

void LevelExplore::read(const XmlElement& row) {
  row("ap", ap);
  reward.load(row.child("Reward"));
}

// The y coordinate of a level or battlefield is called "y" or "Y" in the file.
void LevelInfo::read(const XmlElement& row) {
  row("id", id, "preid", preid, "icon", icon, "name", name, "desc", desc, "warning", warning, "x",
      x, "y", y, "Y", y, "mode", mode, "chance", chance);
  readIfThere(row, "starttime", starttime);
  readIfThere(row, "endtime", endtime);
  readOptional(explore, row.child("Explore"));
  fill(difficulties, row.children("Difficulty"));
}

void CampaignFloor::read(const XmlElement& row) {
  row("name", name, "lv", lv, "hp", hp, "StrategyID", StrategyID, "StrategyLevel", StrategyLevel,
      "icon", icon, "ap", ap, "BackGround", BackGround, "AI", AI);
  fill(cards, row.children("Card"));
  reward.load(row.child("Reward"));
  for (GeneralRewardInfo& item : reward.items)
    if (item.type == RewardType::Gold || item.type == RewardType::Exp) item.valueMax = item.value;
}

void CampaignInfo::read(const XmlElement& row) {
  row("name", name, "desc", desc, "warning", warning, "id", id, "x", x, "y", y, "BackGround",
      BackGround, "AI", AI);
  readIfThere(row, "daycount", daycount);
  fill(floors, row.children("Floor"));
  cardPoolReward.load(row.child("CardPoolReward"));
  rewardShow.load(row.child("RewardShow"));
}

bool LevelInfoManager::load(std::string_view path) {
  clear();
  const XmlFile root(path);

  fill(scenes_, root.child("SceneBG").children("SceneBgString"), "id", keepFirst);
  fill(levels_, root.children("Story"), "id", keepFirst);
  fill(campaigns_, root.children("Campaign"), "id", keepFirst);

  const auto readField = [this](BattleFieldInfo& field, const XmlElement& row) {
    row("bfid", field.bfid, "prebfid", field.prebfid, "AI", field.AI, "name", field.name, "x",
        field.x, "y", field.y, "Y", field.y);
    readLevels(field, row);
    const XmlElement named = row.child("CampaignId");
    const CampaignInfo* campaign = named ? getCampaignInfo(named.number("id")) : nullptr;
    if (campaign) field.campaign = campaign->id;
  };
  fill(battleFields_, root.children("BattleField"), "bfid", keepFirst, readField);

  const auto readEvent = [this](WorkdayEventInfo& event, const XmlElement& row) {
    row("weid", event.weid, "type", event.type, "name", event.name, "tip1", event.tip1, "tip2",
        event.tip2, "chance", event.chance, "delay", event.delay);
    for (const XmlElement& time : row.children("Time"))
      event.windows.addWeekTime({time.number("starttime"), time.number("endtime")});
    for (const XmlElement& child : row.children("CampaignId"))
      if (const CampaignInfo* campaign = getCampaignInfo(child.number("id", -1)))
        event.campaigns.push_back(campaign->id);
  };
  fill(workdayEvents_, root.children("WorkdayEvent"), "weid", keepFirst, readEvent);

  loadLevelDropInfo();
  return static_cast<bool>(root);
}

const CampaignInfo* LevelInfoManager::getCampaignInfo(int32_t campaignId) const {
  return findIn(campaigns_, campaignId % 1'000'000);
}

const WorkdayEventInfo* LevelInfoManager::getWorkdayEventInfo(int32_t weid) const {
  return findIn(workdayEvents_, weid);
}

const LevelDropInfo* LevelInfoManager::getDropInfo(int32_t cardId) const {
  return findIn(drops_, cardId);
}

int32_t LevelInfoManager::getCampaignBattleFieldId(int32_t campaignId) const {
  if (!campaigns_.contains(campaignId)) return -1;
  for (const auto& [id, field] : battleFields_)
    if (field.campaign == campaignId) return id;
  return -1;
}

bool LevelInfoManager::isCampaignOpen(int32_t campaignId) const {
  const int32_t now = DateTime::now().getWeekHour();
  return std::ranges::any_of(workdayEvents_, [&](const auto& entry) {
    return contains(entry.second.campaigns, campaignId % 1'000'000) &&
           entry.second.windows.isIn(now);
  });
}

const WorkdayEventInfo* LevelInfoManager::getCurrentWorkdayEventInfo(int32_t campaignId) const {
  for (const auto& [id, event] : workdayEvents_)
    if (contains(event.campaigns, campaignId % 1'000'000)) return &event;
  return nullptr;
}

const WorkdayEventInfo* LevelInfoManager::getCurrentWorkdayEventInfo() const {
  const int32_t now = DateTime::now().getWeekHour();
  for (const auto& [id, event] : workdayEvents_)
    if (event.windows.isIn(now)) return &event;
  return nullptr;
}

LevelInfoManager::Scene LevelInfoManager::sceneOf(int32_t id) const {
  return scenes_.empty() ? Scene{} : valueOr(findIn(scenes_, id), scenes_.begin()->second);
}

std::string LevelInfoManager::getBattleFieldSceneBg(int32_t id) const {
  return sceneOf(id).background;
}

std::string LevelInfoManager::getBattleFieldSceneTitleBg(int32_t id) const {
  return sceneOf(id).title;
}

void LevelInfoManager::loadLevelDropInfo() {
  for (const auto& [bfid, field] : battleFields_) {
    for (int32_t levelId : field.levels) {
      const LevelInfo& level = levels_.at(levelId);
      if (level.chance <= 0) continue;
      for (const LevelDifficulty& difficulty : level.difficulties) {
        for (const GeneralRewardInfo& item : difficulty.reward.items) {
          if (item.type != RewardType::Card && item.type != RewardType::CardPiece) continue;
          const int32_t id = item.type == RewardType::Card ? item.card.id : item.cardPiece.id;
          LevelDropInfo& drop = drops_[id];
          drop.cardId = id;
          drop.levels.insert(levelId);
        }
      }
    }
  }
}

}  // namespace kelvara
