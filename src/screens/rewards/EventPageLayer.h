#pragma once

#include <string>
#include <vector>

#include "model/Progress.h"
#include "model/RewardEvent.h"
#include "screens/rewards/EventRow.h"
#include "ui/kit/ReturnLayer.h"

namespace kelvara {

struct MessageReturnGetEventRewardInfo2;

/// What the hub's pages of timed events share: they ask for their event and claim its steps.
class EventPageLayer : public TitledLayer {
 public:
  using TitledLayer::TitledLayer;

  /// The type of the event.
  void setParam(const ScreenParam& type) override;
  void onEnter() override;

 protected:
  /// Asks for the event.
  void layout();
  /// Runs after every answer, when `event_` and `progress_` are those of the reply.
  virtual void showEvent(const MessageReturnGetEventRewardInfo2& reply) = 0;

  /// The unclaimed steps of the period that runs now.
  std::vector<EventRewardInfo> unclaimedSteps() const;
  /// A row of `kEventRowSize`, with two rich texts in its title bar.
  Node* makeStepRow(const EventRewardInfo& step, const std::string& left, const std::string& right,
                    const EventRowLayout& places);
  std::string progressText(const EventRewardInfo& step) const;
  /// Lets the player choose from its chest, if it has one, and asks for the event anew in the end.
  void claim(const EventRewardInfo& step);

  int32_t type_ = 0;
  EventReward event_;
  EventRewardProgress progress_;
};

}  // namespace kelvara
