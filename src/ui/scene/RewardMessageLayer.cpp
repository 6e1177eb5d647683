#include "ui/scene/RewardMessageLayer.h"

#include <ranges>
#include <utility>

#include "config/BossConfig.h"
#include "engine/Action.h"
#include "model/Player.h"
#include "ui/scene/RewardItems.h"
#include "ui/scene/RewardMessageNodes.h"

namespace kelvara {

namespace {

constexpr Point kWaiting{1040, 480}, kGone{-600, 480};
constexpr float kSlideTime = 0.3f, kNodeTime = 15.6f;
constexpr float kSkipped = 0.30001f;  // the slide out begins with the next frame
constexpr int kMostItems = 20;        // that are shown one by one

/// Chooses the panels for a reward, in the order in which they play.
class Panels {
 public:
  Panels(const Role& before, const Role& after, const GeneralRewardsReturn& rewards,
         RewardOccasion occasion)
      : before_(before), after_(after), rewards_(rewards), occasion_(occasion) {
    addOpening();
    if (after.base.level > before.base.level)
      add<RewardMessageLevelupNode>(before.base, after.base);
    if (nodes.empty() || !dynamic_cast<RewardMessageItemListNode*>(nodes.front()))
      for (const GeneralRewardInfo& item : items_.items | std::views::take(kMostItems))
        add<RewardMessageItemNode>(item);
  }

  std::deque<RewardMessageNode*> nodes;

 private:
  using enum RewardOccasion;

  template <class Panel, class... Args>
  void add(const Args&... args) {
    nodes.push_back(make<Panel>(args...));
  }

  void addOpening() {
    switch (occasion_) {
      case BattleWon:
      case BattleWonUnpassed:
      case BattleLost:
      case CampaignWon:
      case CampaignLost:
        return addBattleResult();
      case Explore:
        return add<RewardMessageItemListNode>(rewards_);
      case AllMails:
        return addPlainList();
      default:  // what comes with vigour is shown one by one
        return rewards_.ap != 0 || items_.rewardCount() < 2 ? addGold() : addPlainList();
    }
  }

  void addBattleResult() {
    const int32_t type = client().battle.battleType;
    const bool passed = occasion_ == BattleWon || occasion_ == CampaignWon;
    switch (type) {
      case BattleType::Weekend:
        if (passed)
          add<RewardMessagePVPNode>(before_.pvpEvent.points, after_.pvpEvent.points,
                                    rewards_.points, rewards_.ptsRatio, after_.pvpEvent.combo);
        else
          add<RewardMessagePVPFailNode>();
        return addGold();
      case BattleType::Boss:
      case BattleType::BossTest:
        return addBoss(&Role::bossEvent, BossConfigManager::instance().config,
                       type == BattleType::BossTest);
      case BattleType::GuildBoss:
      case BattleType::GuildBossTest:
        return addBoss(&Role::guildBossEvent, GuildBossConfigManager::instance().config,
                       type == BattleType::GuildBossTest);
      case BattleType::GuildInstance:
        return add<RewardMessageGuildInstanceNode>(rewards_, client().display.guildInstanceResult);
      case BattleType::VipStage:
      case BattleType::DailyEvent:
        return add<RewardMessageItemListNode>(rewards_);
      case BattleType::EntireCompete:
        return add<RewardMessageEntireCompeteNode>(rewards_, after_.entireCompete);
      default:
        const bool unpassed = occasion_ == BattleWonUnpassed;
        const bool hasCondition = occasion_ == BattleWon || unpassed;
        return add<RewardMessageExpGoldNode>(rewards_, passed || unpassed,
                                             hasCondition ? client().display.rewardText : "",
                                             !unpassed);
    }
  }

  template <class Event, class Config>
  void addBoss(Event Role::* event, const std::optional<Config>& config, bool test) {
    const Event& now = after_.*event;
    const int32_t count = test ? now.testCount : (config ? config->maxfight : 0) - now.chancesLeft;
    add<RewardMessageBossNode>((before_.*event).points, rewards_.points, count, rewards_.ptsRatio,
                               test);
  }

  /// None if there is nothing to list: mails may bring only experience.
  void addPlainList() {
    if (!listedItemsWithGold(rewards_).items.empty())
      add<RewardMessageItemListNodeWithoutExp>(rewards_);
  }

  void addGold() {
    if (rewards_.gold > 0) add<RewardMessageGoldNode>(rewards_.gold, rewards_.goldRatio);
  }

  const Role &before_, &after_;
  const GeneralRewardsReturn& rewards_;
  const RewardOccasion occasion_;
  const GeneralRewards items_ = singleItems(rewards_);
};

}  // namespace

bool RewardMessageLayer::init() {
  setTouchPriority(touch::kRewards);
  setTouchEnabled(true);
  return true;
}

bool RewardMessageLayer::showRewardMessage(const Role& before, const Role& after,
                                           const GeneralRewardsReturn& rewards,
                                           RewardOccasion occasion, std::function<void()> ended) {
  Panels panels(before, after, rewards, occasion);
  if (panels.nodes.empty()) return false;
  ended_ = std::move(ended);
  for (Node* old : std::exchange(waiting_, std::move(panels.nodes))) old->removeFromParent();
  for (Node* node : waiting_) {
    node->setPosition(kWaiting);
    node->setVisible(false);
    addChild(node);
  }
  schedule(&RewardMessageLayer::exec);
  nextNode();
  return true;
}

void RewardMessageLayer::endRewardMessage(bool runCallback) {
  const auto ended = std::exchange(ended_, {});
  waiting_.clear();
  current_ = nullptr;
  removeAllChildren();
  removeFromParent();
  if (runCallback && ended) ended();
}

void RewardMessageLayer::nextNode() {
  if (waiting_.empty()) return endRewardMessage(true);
  current_ = waiting_.front();
  waiting_.pop_front();
  remaining_ = kNodeTime;
  current_->setVisible(true);
  current_->runAction(MoveTo::create(kSlideTime, kCentre));
  current_->startMoveIn();
}

void RewardMessageLayer::exec(float dt) {
  const bool stood = remaining_ >= kSlideTime;
  remaining_ -= dt;
  if (stood && remaining_ < kSlideTime) {
    current_->setPosition(kCentre);
    current_->runAction(MoveTo::create(kSlideTime, kGone));
  }
  if (remaining_ <= 0) nextNode();
}

bool RewardMessageLayer::onTouchBegan(const Touch&) {
  const bool stands = remaining_ > kSlideTime && remaining_ < kNodeTime - kSlideTime;
  if (stands && current_ && current_->isSkippable()) remaining_ = kSkipped;
  return true;
}

}  // namespace kelvara
