#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/Node.h"
#include "model/RewardEvent.h"
#include "net/messages/SharedReplies.h"
#include "screens/rewards/EventRow.h"

namespace kelvara {

class ExchangeDraft;

struct ExchangeOrder {
  int32_t position = 0;  // of the offer in its list
  int32_t choice = 0;    // the index of the reward chosen from its chest
  std::vector<int64_t> cards;
};

/// The rows of exchange offers on a page of the event hub, and the steps from a row to an order:
/// picking cards to pay with, confirming, the checks and the choice from a chest. It must be a
/// member of its page, since the rows refer to it.
class ExchangeCounter {
 public:
  static constexpr Size kRowSize = kEventRowSize;
  using Place = std::function<void(const ExchangeOrder&)>;

  /// `id` is the `HubPage`; the festival's offers also ask for a VIP level. `renew` fetches the
  /// offers of a new day.
  ExchangeCounter(Node* page, int id, Place place, std::function<void()> renew);

  /// The row of an offer, placed by its lower left corner.
  Node* makeRow(const EventExchangeOffer& offer, int32_t position);
  /// Applies the reply to an order and shows its rewards. The page must then rebuild its rows.
  void complete(const RoleBase& base, const GeneralRewardsReturn& rewards, const HeldItems& items);
  /// To be called when the offers of the list are replaced.
  void forgetPicks();

 private:
  Node* makeCost(const EventExchangeOffer& offer, int32_t position, int32_t k);
  void order(const EventExchangeOffer& offer, int32_t position);

  Node* page_;
  bool asksForVip_;
  Place place_;
  std::function<void()> renew_;
  std::shared_ptr<ExchangeDraft> draft_;
};

}  // namespace kelvara
