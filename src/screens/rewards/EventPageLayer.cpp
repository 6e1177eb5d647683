#include "screens/rewards/EventPageLayer.h"

#include "model/Player.h"
#include "net/messages/RewardMessages.h"
#include "screens/rewards/RewardRules.h"
#include "ui/kit/Send.h"
#include "ui/kit/Texts.h"
#include "ui/scene/Overlays.h"
#include "ui/widgets/RewardPopups.h"

namespace kelvara {

namespace {

enum Id { Left, Right, Icons, Receive, InProgress, UsedUp };

constexpr Element mark(Id id, const char* file) {
  return picture(file, {421, 80}).id(id).anchor({0, 1});
}

constexpr auto stepRow(const EventRowLayout& places) {
  return eventRow(places, Left, Right, group(Icons, places.icons),
                  eventRowButton(Receive, "REWARD_RECEIVE", places.buttonHeight),
                  mark(InProgress, "UI/BonusMenu/tag_ing.png"),
                  mark(UsedUp, "UI/BonusMenu/tag_ing2.png"));
}

}  // namespace

void EventPageLayer::setParam(const ScreenParam& type) {
  if (const auto* number = std::get_if<int64_t>(&type)) type_ = static_cast<int32_t>(*number);
}

void EventPageLayer::onEnter() {
  TitledLayer::onEnter();
  layout();
}

void EventPageLayer::layout() {
  send(MessageGetEventRewardInfo2{type_}, this, [this](auto& reply) {
    event_ = reply.event;
    progress_ = reply.progress;
    if (isOnStage()) showEvent(reply);
  });
}

std::vector<EventRewardInfo> EventPageLayer::unclaimedSteps() const {
  std::vector<EventRewardInfo> steps = event_.getRewardsInfo();
  std::erase_if(steps, [this](const EventRewardInfo& step) {
    return progress_.claimed.hasReceiveIndex(step.param1);
  });
  return steps;
}

Node* EventPageLayer::makeStepRow(const EventRewardInfo& step, const std::string& left,
                                  const std::string& right, const EventRowLayout& places) {
  Node* node = Node::create();
  Elements row;
  row.build(node, stepRow(places));
  setTitleBar(row, Left, left, Right, right);
  for (int k = 0; k < step.rewards.rewardCount(); ++k)
    row[Icons]->addChild(namedRowIcon(k, places.iconStep, step.rewards.getReward(k), this));

  const StepState state = stateOf(step, event_, progress_, player().level);
  row.setVisible(Receive, state == StepState::Receivable);
  row.setVisible(InProgress, state == StepState::InProgress);
  row.setVisible(UsedUp, state == StepState::UsedUp);
  row.onClick(Receive, [this, step] { claim(step); });
  return node;
}

std::string EventPageLayer::progressText(const EventRewardInfo& step) const {
  return strf("E_REWARD_PROGRESS", fmt::format("{}/{}", progress_.value, step.param1));
}

void EventPageLayer::claim(const EventRewardInfo& step) {
  const auto receive = [this, key = step.param1](int choice) {
    send(MessageReceiveEventReward{type_, key, choice}, this, [this](auto& reply) {
      progress_ = reply.progress;
      Overlays::grantRewards(reply.base, reply.rewards);
      if (isOnStage()) layout();
    });
  };
  if (!chooseFromChest(this, step.rewards, receive)) receive(0);
}

}  // namespace kelvara
