#include "config/RewardManager.h"

#include <algorithm>
#include <array>

#include "base/Format.h"
#include "base/LoginType.h"
#include "base/Lookup.h"
#include "base/Settings.h"
#include "base/Surroundings.h"
#include "config/LevelInfoManager.h"
#include "config/Tables.h"
#include "config/XmlTable.h"
#include "model/ClientInfoManager.h"
#include "model/GuildRules.h"
#include "model/StoryRules.h"

namespace kelvara {

namespace {

/// The player and the entry that a rule is evaluated for.
struct Question {
  const Role& role;
  const Guild& guild;
  const RewardInfo& entry;
};

}  // namespace

/// Everything in which kinds of rules differ. An entry can be claimed when `reached` is at least
/// `goal`, unless it has been already.
struct RewardRuleKind {
  enum Claims { Once, Daily };  // one claim of any entry closes a daily rule until tomorrow
  enum Progress { NotShown, Reached, OfGoal };
  enum Received { NeverShown, OnceClaimed, WhileReached, UntilPassed };

  const char* element;
  Claims claims;
  int32_t (*reached)(const Question&) = nullptr;  // null: always reached; below 0: never
  int32_t RewardInfo::* goal = nullptr;           // null: 1
  Progress progress = NotShown;
  Received received = NeverShown;  // when a claimed entry is to be shown as received
  bool isMonthly = false;          // `param1` is the month of an entry
  // The factor of an entry's first reward, and how many rewards of the first entry are gold.
  int32_t (*times)(const Question&) = nullptr;
  size_t goldRewards = 0;
};

namespace {

int32_t level(const Question& q) { return q.role.base.level; }

int32_t starsOf(const LevelProcess& level) {
  return static_cast<int32_t>(
      std::ranges::count_if(level.cleared, [](int16_t flag) { return flag > 0; }));
}

int32_t allStars(const Question& q) {
  int32_t stars = 0;
  for (const auto& [id, level] : q.role.levelProgress) stars += starsOf(level);
  return stars;
}

int32_t starsOfBattleField(const Question& q) {
  const BattleFieldInfo* field = LevelInfoManager::instance().getBattleFieldInfo(q.entry.param1);
  return field ? starsOf(q.role, *field).won : -1;
}

int32_t explored(const Question& q) {
  int32_t count = 0;
  for (const auto& [id, level] : q.role.levelProgress) count += level.exploreCount;
  return count;
}

int32_t campaigns(const Question& q) {
  int32_t count = 0;
  for (const auto& [id, campaign] : q.role.campaignProgress) count += campaign.rewardCounter;
  return count;
}

int32_t cards(const Question& q) {
  return static_cast<int32_t>(std::ranges::count_if(q.role.cards, [&](const auto& entry) {
    const Card& card = entry.second;
    const CardConfig* config = tables().getCardConfig(card.id);
    return config && config->rarity == q.entry.param1 && card.stars >= q.entry.param2 &&
           card.level >= q.entry.param3;
  }));
}

int32_t strategies(const Question& q) {
  return static_cast<int32_t>(std::ranges::count_if(
      q.role.strategies, [&](const auto& entry) { return entry.second.level >= q.entry.param1; }));
}

int32_t sharedToday(const Question&) {
  return DateTime::isSameDay(ClientInfoManager::instance().notices.shareTime, DateTime::now());
}

int32_t isValid(const DateTime& end) { return end.getTime_t() >= DateTime::now().getTime_t(); }

/// Whether the player was sent to the review page. Below `kReviewLevel` that is reset.
int32_t reviewed(const Question& q) {
  if (!hasReviews()) return false;
  Settings& settings = Settings::instance();
  const int32_t state = settings.get(stored::kAppCommentState);
  if (q.role.base.level >= kReviewLevel) return state == 1;
  if (state != 0) {
    settings.set(stored::kAppCommentState, 0);
    settings.flush();
  }
  return false;
}

int32_t hasGuildGift(const Question& q) {
  if (q.guild.id == 0) return false;  // the player has no guild

  constexpr int32_t kGift = 4;  // the welfare that gives it
  const GuildWelfareLevel* level = welfareLevelOf(q.guild, kGift);
  return level && level->level == q.entry.param1;
}

// clang-format off
using Kind = RewardRuleKind;
constexpr auto kKinds = std::to_array<Kind>({
    {.element = "DailyLevelReward", .claims = Kind::Daily, .times = level, .goldRewards = SIZE_MAX},
    {.element = "DailyStarsReward", .claims = Kind::Daily, .times = allStars, .goldRewards = 1},
    {.element = "DailyShareReward", .claims = Kind::Daily, .reached = sharedToday,
     .received = Kind::WhileReached},
    {.element = "DailyMaxLevelReward", .claims = Kind::Daily, .reached = level,
     .goal = &RewardInfo::param1},
    {.element = "DailyVipReward", .claims = Kind::Daily,
     .reached = [](const Question& q) -> int32_t { return q.role.base.vipLevel == q.entry.param1; },
     .received = Kind::WhileReached},
    {.element = "MonthGiftReward", .claims = Kind::Daily,
     .reached = [](const Question& q) { return isValid(q.role.base.monthCardEnd); },
     .received = Kind::WhileReached},
    {.element = "SeasonGiftReward", .claims = Kind::Daily,
     .reached = [](const Question& q) { return isValid(q.role.base.seasonCardEnd); },
     .received = Kind::WhileReached},
    {.element = "GuildGiftReward", .claims = Kind::Daily, .reached = hasGuildGift,
     .received = Kind::WhileReached},
    {.element = "BotReward", .claims = Kind::Daily,
     .reached = [](const Question& q) -> int32_t { return q.role.base.botState == 2; }},

    {.element = "MonthLoginReward", .claims = Kind::Once,
     .reached = [](const Question& q) { return q.role.base.loginDays; },
     .goal = &RewardInfo::param2, .progress = Kind::OfGoal, .received = Kind::UntilPassed,
     .isMonthly = true},
    {.element = "TotalLoginReward", .claims = Kind::Once,
     .reached = [](const Question& q) { return q.role.base.totalLoginDays; },
     .goal = &RewardInfo::param1, .progress = Kind::OfGoal},
    {.element = "PlayerLevelReward", .claims = Kind::Once, .reached = level,
     .goal = &RewardInfo::param1, .progress = Kind::Reached},
    {.element = "CardGatherReward", .claims = Kind::Once, .reached = cards,
     .goal = &RewardInfo::param4, .progress = Kind::OfGoal},
    {.element = "StrategyGatherReward", .claims = Kind::Once, .reached = strategies,
     .goal = &RewardInfo::param2, .progress = Kind::OfGoal},
    {.element = "LevelPassReward", .claims = Kind::Once, .reached = starsOfBattleField,
     .goal = &RewardInfo::param2, .progress = Kind::OfGoal},
    {.element = "PlayerStarsReward", .claims = Kind::Once, .reached = allStars,
     .goal = &RewardInfo::param1, .progress = Kind::Reached},
    {.element = "PlayerExploreReward", .claims = Kind::Once, .reached = explored,
     .goal = &RewardInfo::param1, .progress = Kind::OfGoal},
    {.element = "PlayerCompaignReward", .claims = Kind::Once, .reached = campaigns,
     .goal = &RewardInfo::param1, .progress = Kind::OfGoal},
    {.element = "PlayerPayReward", .claims = Kind::Once,
     .reached = [](const Question& q) { return q.role.base.vipRecharge * 10; },
     .goal = &RewardInfo::param1, .progress = Kind::Reached},
    {.element = "PlayerInvitedReward", .claims = Kind::Once,
     .reached = [](const Question& q) -> int32_t { return q.role.base.inviteEntered > 0; },
     .progress = Kind::OfGoal, .received = Kind::WhileReached},
    {.element = "PlayerInviteCountReward", .claims = Kind::Once,
     .reached = [](const Question& q) { return q.role.invite.getPlayerLevelNum(1); },
     .goal = &RewardInfo::param1, .progress = Kind::OfGoal},
    {.element = "CommentReward", .claims = Kind::Once, .reached = reviewed,
     .received = Kind::OnceClaimed},
    {.element = "CardGuideReward", .claims = Kind::Once,
     .reached = [](const Question& q) { return static_cast<int32_t>(q.role.guideCards.size()); },
     .goal = &RewardInfo::param1, .progress = Kind::Reached},
    {.element = "BuyCardReward", .claims = Kind::Once,
     .reached = [](const Question& q) { return q.role.base.moneyCardDraws; },
     .goal = &RewardInfo::param1, .progress = Kind::Reached},
});
// clang-format on

int32_t goalOf(const RewardRuleKind& kind, const RewardInfo& entry) {
  return kind.goal ? entry.*kind.goal : 1;
}

}  // namespace

bool hasReviews() {
  const int32_t type = Surroundings::instance().loginType();
  return type == LoginType::Own || type == LoginType::OwnStore || type == LoginType::International;
}

bool RewardInfo::load(const XmlElement& element) {
  element("require", require, "reward", reward, "param1", param1, "param2", param2, "param3",
          param3, "param4", param4, "vip", vip);
  rewards.load(element);
  return !rewards.items.empty();
}

bool Reward::load(const XmlElement& element) {
  kind_ = findBy(kKinds, &RewardRuleKind::element, std::string_view(element.name()));
  if (!kind_) return false;
  element("id", id, "title", title);
  for (const XmlElement& row : element.children("RewardInfo"))
    if (!entries_.emplace_back().load(row)) return false;
  if (entries_.empty()) return true;

  std::vector<GeneralRewardInfo>& first = entries_[0].rewards.items;
  for (size_t i = 0; i < std::min(kind_->goldRewards, first.size()); ++i)
    first[i].type = RewardType::Gold;
  return true;
}

bool Reward::getRewardInfo(const Role& role, int32_t index, RewardInfo& info) const {
  const int32_t month = DateTime::now().month;
  int32_t left = index;
  for (const RewardInfo& entry : entries_) {
    if ((kind_->isMonthly && entry.param1 != month) || left-- != 0) continue;
    info = entry;
    info.index = index;
    if (kind_->times) {
      GeneralRewardInfo& reward = info.rewards.items[0];
      reward.value *= kind_->times({role, {}, entry});
      reward.valueMax = reward.value;
      info.reward = entries_[0].reward;
    }
    return true;
  }
  return false;
}

bool Reward::isClaimed(const Role& role, int32_t index) const {
  const Progress* progress = role.getRewardProgress(id);
  if (!progress) return false;
  return kind_->claims == Kind::Daily ? DateTime::isSameDay(progress->time, DateTime::now())
                                      : progress->claimed.hasReceiveIndex(index);
}

std::string Reward::getProgressStr(const Role& role, const RewardInfo& info) const {
  if (kind_->progress == Kind::NotShown) return "";
  const int32_t reached = kind_->reached({role, {}, info});
  if (reached < 0) return "";
  return kind_->progress == Kind::Reached ? fmt::to_string(reached)
                                          : fmt::format("{}/{}", reached, goalOf(*kind_, info));
}

bool Reward::enableReceive(const Role& role, const Guild& guild, int32_t index,
                           RewardInfo& info) const {
  return getRewardInfo(role, index, info) && !isClaimed(role, index) &&
         (!kind_->reached || kind_->reached({role, guild, info}) >= goalOf(*kind_, info));
}

bool Reward::hasReceived(const Role& role, const Guild& guild, int32_t index,
                         RewardInfo& info) const {
  if (kind_->received == Kind::NeverShown || !getRewardInfo(role, index, info) ||
      !isClaimed(role, index))
    return false;
  if (kind_->received == Kind::OnceClaimed) return true;
  const int32_t reached = kind_->reached({role, guild, info});
  const int32_t goal = goalOf(*kind_, info);
  return kind_->received == Kind::WhileReached ? reached >= goal : reached <= goal;
}

bool Reward::getNextEnableReceiveRewardInfo(const Role& role, const Guild& guild,
                                            RewardInfo& info) const {
  for (size_t i = 0; i < entries_.size(); ++i)
    if (enableReceive(role, guild, static_cast<int32_t>(i), info)) return true;
  return false;
}

bool Reward::getNextHasAchievedRewardInfo(const Role& role, const Guild& guild,
                                          RewardInfo& info) const {
  for (size_t i = 0; i < entries_.size(); ++i) {
    if (!hasReceived(role, guild, static_cast<int32_t>(i), info)) continue;
    info.achieved = true;
    return true;
  }
  return false;
}

void Reward::getAllEnableReceiveRewardInfo(const Role& role, const Guild& guild,
                                           std::set<int32_t>& indexes) const {
  RewardInfo info;
  for (size_t i = 0; i < entries_.size(); ++i)
    if (enableReceive(role, guild, static_cast<int32_t>(i), info)) indexes.insert(i);
}

void RewardManager::load(std::string_view path) {
  clear();
  const XmlFile file(path);
  for (const XmlElement& row : file.children())
    if (Reward reward; reward.load(row)) rewards_.push_back(std::move(reward));
}

const Reward* RewardManager::getRewardById(int32_t id) const {
  return findBy(rewards_, &Reward::id, id);
}

bool RewardManager::getRewardInfo(const Role& role, int32_t id, int32_t index,
                                  RewardInfo& info) const {
  const Reward* reward = getRewardById(id);
  return reward && reward->getRewardInfo(role, index, info);
}

bool RewardManager::enableReceiveReward(const Role& role, const Guild& guild, int32_t id,
                                        int32_t index, RewardInfo& info) const {
  const Reward* reward = getRewardById(id);
  return reward && reward->enableReceive(role, guild, index, info);
}

void RewardManager::checkAllNextReward(const Role& role, const Guild& guild,
                                       std::vector<RewardInfo>& next,
                                       bool (*counts)(int32_t rule)) const {
  next.clear();
  RewardInfo info;
  for (const Reward& reward : rewards_)
    if ((!counts || counts(reward.id)) && reward.getNextEnableReceiveRewardInfo(role, guild, info))
      next.push_back(info);
}

void RewardManager::getAllUnlockedReward(const Role& role, const Guild& guild,
                                         std::set<int32_t>& keys) const {
  for (const Reward& reward : rewards_) {
    std::set<int32_t> indexes;
    reward.getAllEnableReceiveRewardInfo(role, guild, indexes);
    for (int32_t index : indexes) keys.insert(reward.id << 16 | index);
  }
}

}  // namespace kelvara
