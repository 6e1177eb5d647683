#pragma once

#include <string>
#include <vector>

#include "model/Progress.h"
#include "model/RewardEvent.h"
#include "screens/rewards/EventRow.h"
#include "ui/kit/ReturnLayer.h"

namespace kelvara {

struct MessageReturnGetEventRewardInfo2;

/// The base of the hub's pages for timed events. It fetches the event and claims its steps.
class EventPageLayer : public TitledLayer {
 public:
  using TitledLayer::TitledLayer;

  /// The type of the event.
  void setParam(const ScreenParam& type) override;
  void onEnter() override;

 protected:
  /// Fetches the event.
  void layout();
  /// Called on stage after each fetch, once `event_` and `progress_` are up to date.
  virtual void showEvent(const MessageReturnGetEventRewardInfo2& reply) = 0;

  /// The unclaimed steps of the period that runs now.
  std::vector<EventRewardInfo> unclaimedSteps() const;
  /// A row of `kEventRowSize`, with two rich texts in its title bar.
  Node* makeStepRow(const EventRewardInfo& step, const std::string& left, const std::string& right,
                    const EventRowLayout& places);
  std::string progressText(const EventRewardInfo& step) const;
  /// Claims a step, after letting the player choose from its chest if it has one, and then fetches
  /// the event again.
  void claim(const EventRewardInfo& step);

  int32_t type_ = 0;
  EventReward event_;
  EventRewardProgress progress_;
};

}  // namespace kelvara
