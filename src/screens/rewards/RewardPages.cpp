#include "screens/rewards/RewardPages.h"

#include <algorithm>

#include "app/AppUtils.h"
#include "base/Log.h"
#include "base/Notifications.h"
#include "model/Player.h"
#include "model/RoleChanges.h"
#include "net/messages/RewardMessages.h"
#include "screens/rewards/GiftRow.h"
#include "ui/kit/Send.h"
#include "ui/kit/Texts.h"
#include "ui/scene/Overlays.h"
#include "ui/scene/UICommon.h"

namespace kelvara {

namespace {

enum Id { Rows = GiftRow::Own, Condition, Claimed, InProgress, Review };

constexpr Element condition(Point place) {
  return richText(Condition, 24, place, {400, 30.85f}).align(AlignX::Left, AlignY::Centre);
}
constexpr Element kInProgress = picture("UI/BonusMenu/tag_ing.png", {493, 70}).id(InProgress);

constexpr float kGiftHeight = 148;
constexpr auto kGift =
    giftRow(kGiftHeight, condition({153.8f, 102.5f}),
            picture("UI/BonusMenu/tag_get.png", {493, 70}).id(Claimed), kInProgress,
            button(Review, "APPCOMMENT", {493, 70}).textSize(28).inList());

constexpr Element kMilestones = tableView(Rows, {28.5f, 141}, {605, 611});
constexpr Size kMilestoneSize{583, 142};
constexpr float kIconStep = 89;
constexpr auto kMilestone = table(
    picture("UI/BonusMenu/img_awdBak.png", {0, 136})
        .anchor({0, 1})
        .holding(picture("UI/BonusMenu/img_bakTltBg400x40.png", {3.75f, 133.25f}).anchor({0, 1})),
    condition({24.5f, 102.4f}), receiveButton(GiftRow::Receive),
    kInProgress.at({421, 92.5f}).anchor({0, 1}), group(GiftRow::Icon, {19.5f, 89.85f}));

const Guild& guild() { return GuildManager::instance().guild; }

void onBtnAppComment() {
  if (player().level < kReviewLevel) return UICommon::tell(str("ERROR_APPCOMMENT"));
  client().notices.reviewPending = true;
  AppUtils::commentApp();
}

}  // namespace

void RewardPage::onEnter() {
  TitledLayer::onEnter();
  showRewards();
}

void RewardPage::claim(int32_t ruleId, int32_t index) {
  send(MessageReceiveReward{ruleId, index}, this, [this](auto& reply) {
    putRecord(role().rewardProgress, reply.progress);
    Overlays::grantRewards(reply.base, reply.rewards);
    if (isOnStage()) renew();
  });
}

void RewardPage::renew() {
  showRewards();
  if (onReceive_) onReceive_();
}

// --- The sign-in page

bool RewardDailyLayer::init() {
  elements_.build(this, giftList(Rows, kGiftHeight));
  setTitle("tlt_awdAcv");
  return true;
}

void RewardDailyLayer::onEnter() {
  RewardPage::onEnter();
  Notifications::instance().listen(this, "CommentApp", [this](const auto&) { onAppCommentBack(); });
}

void RewardDailyLayer::onExit() {
  Notifications::instance().forget(this);
  elements_.list(Rows)->clear();
  RewardPage::onExit();
}

void RewardDailyLayer::showRewards() {
  elements_.fill(
      Rows, signInRows(role(), guild()), kGift,
      [this](Elements& row, const SignInRow& gift) { showRow(row, gift); }, CellList::Keep);
}

void RewardDailyLayer::showRow(Elements& row, const SignInRow& gift) {
  const RewardInfo& entry = gift.entry;
  row.setText(Condition, entry.require);
  row.setText(GiftRow::Description, entry.reward);
  if (const std::string progress = gift.rule->getProgressStr(role(), entry); !progress.empty())
    row.setText(GiftRow::Progress, strf("E_REWARD_PROGRESS", progress));
  row.put(GiftRow::Icon, RewardIcon::create(entry.rewards, {.popupParent = this}));

  const bool isOpen = !entry.receivable && !entry.achieved;
  const bool isReview = gift.rule->id == RewardId::Review;
  row.setVisible(GiftRow::Receive, entry.receivable);
  row.setVisible(Claimed, entry.achieved);
  row.setVisible(Review, isOpen && isReview);
  row.setVisible(InProgress, isOpen && !isReview);
  row.onClick(Review, onBtnAppComment);
  row.onClick(GiftRow::Receive, [this, rule = gift.rule] {
    RewardInfo next;
    if (rule->getNextEnableReceiveRewardInfo(role(), guild(), next))
      claim(rule->id, next.index);
    else
      renew();  // the gift shown was yesterday's
  });
}

bool RewardDailyLayer::hasReceivable() const {
  return std::ranges::any_of(signInRows(role(), guild()),
                             [](const SignInRow& gift) { return gift.entry.receivable; });
}

void RewardDailyLayer::onAppCommentBack() {
  log("CommentAppBack");
  client().notices.reviewPending = false;
  scheduleOnce("reviewed", [this](float) { showRewards(); }, 1);
}

// --- The lists

bool RewardDetailLayer::init() {
  elements_.build(this, kMilestones);
  elements_.tableView(Rows)->setFillsFromTop(true);
  elements_.setRows(
      Rows, [this] { return static_cast<int>(entries_.size()); }, kMilestoneSize, kMilestone,
      [this](Elements& row, int index) { showRow(row, entries_[index]); });
  return true;
}

void RewardDetailLayer::onEnter() {
  RewardPage::onEnter();
  elements_.tableView(Rows)->scrollTo(0);  // what can be claimed comes first
}

void RewardDetailLayer::showRewards() {
  entries_ = openEntries(ruleId_, role(), guild());
  elements_.tableView(Rows)->reload();
}

void RewardDetailLayer::showRow(Elements& row, const RewardInfo& entry) {
  const std::string progress =
      RewardManager::instance().getRewardById(ruleId_)->getProgressStr(role(), entry);
  row.setText(Condition, entry.require + "(" + strf("E_REWARD_PROGRESS", progress) + ")");
  for (int k = 0; k < entry.getRewardCount(); ++k)
    row[GiftRow::Icon]->addChild(
        namedRowIcon(k, kIconStep, entry.rewards.getReward(k), this, {}, kNameInMiddle));
  row.setVisible(GiftRow::Receive, entry.receivable);
  row.setVisible(InProgress, !entry.receivable);
  row.onClick(GiftRow::Receive, [this, index = entry.index, vip = entry.vip] {
    if (UICommon::checkVipLevel(vip)) claim(ruleId_, index);
  });
}

bool RewardDetailLayer::hasReceivable() const {
  return std::ranges::any_of(openEntries(ruleId_, role(), guild()), &RewardInfo::receivable);
}

}  // namespace kelvara
