#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "base/DateTime.h"
#include "base/Service.h"
#include "base/Xml.h"
#include "config/BattleFields.h"
#include "config/LevelDifficulty.h"
#include "model/GeneralRewards.h"

namespace kelvara {

/// A visit to a cleared level without a battle.
struct LevelExplore {
  int32_t ap = 0;
  GeneralRewards reward;

  void read(const XmlElement& row);
  bool operator==(const LevelExplore&) const = default;
};

/// One level of the story.
struct LevelInfo {
  int32_t id = 0;
  int32_t preid = 0;  // the level to clear first; none if below 0
  int32_t icon = 0;
  std::string name, desc, warning;
  int32_t x = 0, y = 0;  // on the map
  int32_t mode = 0;
  int32_t chance = 0;  // fights a day; 0: can be won only once
  int32_t starttime = -1, endtime = -1;
  std::optional<LevelExplore> explore;
  std::vector<LevelDifficulty> difficulties;

  void read(const XmlElement& row);
  bool operator==(const LevelInfo&) const = default;
};

/// One floor of a campaign.
struct CampaignFloor {
  std::string name;  // of the enemy, as are the values up to `icon`
  int32_t lv = 0, hp = 0;
  int32_t StrategyID = 0, StrategyLevel = 0;
  int32_t icon = 0;
  int32_t ap = 0;  // cost of a fight
  int32_t BackGround = 0;
  int32_t AI = 0;  // the round from which the strategy may be cast
  std::vector<CardLevelInfo> cards;
  GeneralRewards reward;  // its gold and experience are fixed amounts

  void read(const XmlElement& row);
  bool operator==(const CampaignFloor&) const = default;
};

/// Floors that are fought one after the other, on the days of a weekday event.
struct CampaignInfo {
  std::string name, desc, warning;
  int32_t id = 0;
  int32_t x = 0, y = 0;  // on the map
  int32_t BackGround = 0;
  int32_t AI = 0;
  int32_t daycount = -1;
  std::vector<CampaignFloor> floors;
  GeneralRewards cardPoolReward, rewardShow;

  void read(const XmlElement& row);
  bool operator==(const CampaignInfo&) const = default;
};

/// One chapter of the map.
struct BattleFieldInfo {
  int32_t bfid = 0, prebfid = 0;
  int32_t AI = 0;  // the round from which enemies may cast strategies; a level can set its own
  std::string name;
  int32_t x = 0, y = 0;         // on the map
  std::vector<int32_t> levels;  // all in the table of levels
  int32_t campaign = -1;        // in the table of campaigns, -1 without one

  bool operator==(const BattleFieldInfo&) const = default;
};

/// Opens campaigns in windows of the week.
struct WorkdayEventInfo {
  int32_t weid = 0;
  int32_t type = 0;
  std::string name, tip1, tip2;
  int32_t chance = 0;
  int32_t delay = 0;
  WeekHourList windows;
  std::vector<int32_t> campaigns;  // all in the table of campaigns

  bool operator==(const WorkdayEventInfo&) const = default;
};

/// The levels that can be fought again and again for a card or pieces of it.
struct LevelDropInfo {
  int32_t cardId = 0;
  std::set<int32_t> levels;

  bool operator==(const LevelDropInfo&) const = default;
};

/// The story map. The millions of a campaign id, if any, are the weekday on which the campaign
/// begins: 3000105 is campaign 105.
class LevelInfoManager : public Service<LevelInfoManager>,
                         public BattleFields<LevelInfo, BattleFieldInfo> {
 public:
  bool load(std::string_view path);
  void clear() { *this = {}; }

  // Null for an unknown id.
  const CampaignInfo* getCampaignInfo(int32_t campaignId) const;
  const WorkdayEventInfo* getWorkdayEventInfo(int32_t weid) const;
  const LevelDropInfo* getDropInfo(int32_t cardId) const;

  /// -1 for a campaign that no chapter holds.
  int32_t getCampaignBattleFieldId(int32_t campaignId) const;

  int32_t getCampaignStartWeekday(int32_t campaignId) const { return campaignId / 1'000'000; }
  bool isWorkdayEvent(int32_t campaignId) const { return getCurrentWorkdayEventInfo(campaignId); }
  bool isCampaignOpen(int32_t campaignId) const;
  /// The event that opens the campaign, whether it runs or not.
  const WorkdayEventInfo* getCurrentWorkdayEventInfo(int32_t campaignId) const;
  /// The event that runs now.
  const WorkdayEventInfo* getCurrentWorkdayEventInfo() const;

  // The pictures of a chapter; those of the first one for an unknown id.
  std::string getBattleFieldSceneBg(int32_t id) const;
  std::string getBattleFieldSceneTitleBg(int32_t id) const;

  const std::map<int32_t, WorkdayEventInfo>& workdayEvents() const { return workdayEvents_; }

  bool operator==(const LevelInfoManager&) const = default;

 private:
  struct Scene {
    std::string background, title;
    void read(const XmlElement& row) { row("str", background, "title", title); }
    bool operator==(const Scene&) const = default;
  };

  Scene sceneOf(int32_t id) const;
  void loadLevelDropInfo();

  std::map<int32_t, CampaignInfo> campaigns_;
  std::map<int32_t, WorkdayEventInfo> workdayEvents_;
  std::map<int32_t, Scene> scenes_;
  std::map<int32_t, LevelDropInfo> drops_;  // by card
};

}  // namespace kelvara
