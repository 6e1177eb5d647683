#pragma once

#include "model/SocialRecords.h"
#include "screens/campaign/ExchangeCounter.h"
#include "screens/rewards/EventPageLayer.h"

namespace kelvara {

/// The hub's page of the festival: its exchange offers, and below them the steps not yet claimed.
class FestivalEventLayer : public EventPageLayer {
 public:
  FestivalEventLayer();
  bool init() override;
  void onExit() override;

 private:
  void showEvent(const MessageReturnGetEventRewardInfo2& reply) override;
  /// 0 until the event has arrived.
  int rowCount() const { return static_cast<int>(offers_.size() + steps_.size()); }
  void showRows(const EventExchangeInfo& exchanges);
  Node* makeRow(int index);
  void exchange(const ExchangeOrder& order);

  ExchangeCounter counter_;
  std::vector<EventExchangeOffer> offers_;
  std::vector<EventRewardInfo> steps_;
};

}  // namespace kelvara
