#pragma once

#include <cstdint>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "base/Service.h"
#include "base/Xml.h"
#include "model/GeneralRewards.h"

namespace kelvara {

struct Guild;
struct Role;
struct RewardRuleKind;

/// The ids of the rules that screens refer to.
struct RewardId {
  enum : int32_t {
    MonthCard = 3,
    SeasonCard = 4,
    Share = 5,
    Vip = 6,
    Stars = 8,
    Calendar = 9,
    Review = 10,
    Levels = 11,
    Recharges = 13,
    Collection = 14,
    Draws = 15,
    Invited = 16,
    GuildGift = 17,
    Logins = 18,
  };
};

/// Whether the store of this channel lets players review the game, and from which level they may.
bool hasReviews();
constexpr int32_t kReviewLevel = 10;

/// One reward of a rule.
struct RewardInfo {
  int32_t index = -1;           // for claiming it
  std::string require, reward;  // as shown: what to do, and what it gives
  int32_t param1 = 0, param2 = 0, param3 = 0, param4 = 0;  // of the condition
  int32_t vip = 0;  // the level that some pages require, and that doubles the reward on others
  bool achieved = false, receivable = false;  // not in the file: for the screens
  GeneralRewards rewards;

  const std::vector<GeneralRewardInfo>& getRewards() const { return rewards.items; }
  int32_t getRewardCount() const { return rewards.rewardCount(); }

  bool load(const XmlElement& element);
  /// Entries with the same condition are the same, whatever they give.
  bool operator==(const RewardInfo& other) const {
    return param1 == other.param1 && param2 == other.param2 && param3 == other.param3 &&
           param4 == other.param4;
  }
};

/// A rule by which the player may claim rewards: for a level reached, for a day logged in. The
/// server decides; these functions tell what to show. Those with an `index` and an `info` also copy
/// that entry into `info`.
class Reward {
 public:
  int32_t id = 0;
  std::string title;

  /// How far the player is; empty for rules that don't show it.
  std::string getProgressStr(const Role& role, const RewardInfo& info) const;
  bool enableReceive(const Role& role, const Guild& guild, int32_t index, RewardInfo& info) const;
  /// Whether the entry is to be shown as received. Rules that never show it leave `info` alone.
  bool hasReceived(const Role& role, const Guild& guild, int32_t index, RewardInfo& info) const;
  /// Whether the entry was claimed; for a daily rule, whether any entry was claimed today.
  bool isClaimed(const Role& role, int32_t index) const;
  /// False past the last entry. Monthly rules count only the entries of the current month.
  bool getRewardInfo(const Role& role, int32_t index, RewardInfo& info) const;

  // Find the first entry to receive, or to show as received. Without one they return false, and
  // `info` is the last entry that was looked at.
  bool getNextEnableReceiveRewardInfo(const Role& role, const Guild& guild, RewardInfo& info) const;
  bool getNextHasAchievedRewardInfo(const Role& role, const Guild& guild, RewardInfo& info) const;
  /// Adds the index of every entry to receive.
  void getAllEnableReceiveRewardInfo(const Role& role, const Guild& guild,
                                     std::set<int32_t>& indexes) const;

  /// False for an unknown kind of rule, or one with an empty reward.
  bool load(const XmlElement& element);
  bool operator==(const Reward&) const = default;

 private:
  const RewardRuleKind* kind_ = nullptr;
  std::vector<RewardInfo> entries_;
};

/// All rules, in the order of the file. Of several with the same id only the first is found.
class RewardManager : public Service<RewardManager> {
 public:
  void load(std::string_view path);
  void clear() { rewards_.clear(); }

  const Reward* getRewardById(int32_t id) const;
  bool getRewardInfo(const Role& role, int32_t id, int32_t index, RewardInfo& info) const;
  bool enableReceiveReward(const Role& role, const Guild& guild, int32_t id, int32_t index,
                           RewardInfo& info) const;
  /// The next reward to receive from each rule that has one. `counts` can exclude rules.
  void checkAllNextReward(const Role& role, const Guild& guild, std::vector<RewardInfo>& next,
                          bool (*counts)(int32_t rule) = nullptr) const;
  /// Adds a key for every reward to receive: the rule's id, and in the low 16 bits the index.
  void getAllUnlockedReward(const Role& role, const Guild& guild, std::set<int32_t>& keys) const;

  bool operator==(const RewardManager&) const = default;

 private:
  std::vector<Reward> rewards_;
};

}  // namespace kelvara
