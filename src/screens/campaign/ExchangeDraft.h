#pragma once

#include <compare>
#include <map>
#include <memory>
#include <vector>

#include "model/CardSelectInfo.h"
#include "model/RewardEvent.h"
#include "model/Role.h"

namespace kelvara {

/// The cards that the player has picked to pay exchange offers with. It outlives the page that
/// shows the offers, which is gone while the picker is open.
class ExchangeDraft {
 public:
  static constexpr int64_t kNoCard = -1, kNotPicked = 0;

  /// One cost of the offer at a position of its list.
  struct Slot {
    int32_t position = 0, offerId = 0, cost = 0;
    auto operator<=>(const Slot&) const = default;
  };

  /// To be called by a page that was just built. If the player comes back from the picker, the new
  /// pick joins the others; otherwise all picks are dropped.
  void resume(int page);
  /// The record for the picker. It leaves out the cards picked for the offer's other costs.
  std::shared_ptr<CardSelectInfo> pickFor(const Slot& slot, const CardRewardInfo& wanted,
                                          const Role& role);
  void drop(const Slot& slot) { picks_.erase(slot); }
  void clear() { picks_.clear(); }

  /// What the server is sent: a value for each cost and then for each of the goods. A card that
  /// doesn't fit, or has gone, been locked or joined a deck since, is `kNotPicked`.
  std::vector<int64_t> cardsFor(const EventExchangeOffer& offer, int32_t position,
                                const Role& role) const;

 private:
  std::map<Slot, int64_t> picks_;
  int page_ = -1;
  Slot picking_;
  int32_t filter_ = CardSelectInfo::kAllCards;  // as the player left it in the picker
  std::shared_ptr<CardSelectInfo> picker_;      // while the player is there
};

/// The key of the text that says why the player can't have the offer for these cards, or null.
const char* whyNotExchange(const EventExchangeOffer& offer, const std::vector<int64_t>& cards);

}  // namespace kelvara
