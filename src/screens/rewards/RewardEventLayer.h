#pragma once

#include "screens/rewards/EventPageLayer.h"
#include "ui/widgets/HelpLayer.h"

namespace kelvara {

class EnmotionCardSprite;

/// A page of the hub on which the innkeeper describes an event, above the steps not yet claimed.
class HostedEventLayer : public EventPageLayer {
 public:
  bool init() override;
  void onEnter() override;

 protected:
  virtual Node* makeRow(const EventRewardInfo& step) = 0;
  void say(const std::string& description);
  void showSteps();

 private:
  void startAnimation(float dt);

  EnmotionCardSprite* host_ = nullptr;  // null without a picture
  std::vector<EventRewardInfo> steps_;
};

/// The page of the pay event, and that of the level event.
class RewardEventLayer : public HostedEventLayer {
 public:
  bool init() override;
  void onEnter() override;

 private:
  void showEvent(const MessageReturnGetEventRewardInfo2& reply) override;
  Node* makeRow(const EventRewardInfo& step) override;
};

/// The page of the event that rewards paying day after day.
class ContinuousPayLayer : public HostedEventLayer {
 public:
  bool init() override;

 private:
  void showEvent(const MessageReturnGetEventRewardInfo2& reply) override;
  Node* makeRow(const EventRewardInfo& step) override;
};

struct ContinuousPayHelpLayer : HelpPageLayer {
  ContinuousPayHelpLayer() { HelpPageLayer::setParam("ContinuousPay"); }
  void onReturn() override { returnToHost(); }
};

}  // namespace kelvara
