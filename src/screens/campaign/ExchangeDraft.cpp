#include "screens/campaign/ExchangeDraft.h"

#include <utility>

#include "base/Lookup.h"
#include "model/GrowthRules.h"
#include "model/Player.h"
#include "screens/cards/CardOffers.h"
#include "ui/kit/LayerId.h"

namespace kelvara {

namespace {

bool fits(const Card* card, const CardRewardInfo& wanted) {
  return card && card->id == wanted.id && card->stars == wanted.star;
}

}  // namespace

void ExchangeDraft::resume(int page) {
  const auto picker = std::exchange(picker_, nullptr);
  if (picker) filter_ = picker->filter;
  if (std::exchange(page_, page) != page || !picker) return clear();
  if (!picker->selected.empty()) picks_[picking_] = picker->selected.front();
}

std::shared_ptr<CardSelectInfo> ExchangeDraft::pickFor(const Slot& slot,
                                                       const CardRewardInfo& wanted,
                                                       const Role& role) {
  picker_ = pickerRecord(CardSelectInfo::PickOne, LayerId::WorkdayEvent);
  picker_->filter = filter_;
  for (const auto& [uid, card] : role.cards)
    if (fits(&card, wanted)) offerToUseUp(*picker_, role, card);
  for (const auto& [other, uid] : picks_)
    if (other.position == slot.position) picker_->candidates.erase(uid);
  picking_ = slot;
  return picker_;
}

std::vector<int64_t> ExchangeDraft::cardsFor(const EventExchangeOffer& offer, int32_t position,
                                             const Role& role) const {
  std::vector<int64_t> cards(offer.cost.items.size() + offer.goods.items.size(), kNoCard);
  for (int32_t k = 0; k < offer.cost.rewardCount(); ++k) {
    const GeneralRewardInfo& cost = offer.cost.getReward(k);
    if (cost.type != RewardType::Card) continue;
    const int64_t uid = valueOr(findIn(picks_, {position, offer.id, k}), kNotPicked);
    const Card* card = findIn(role.cards, uid);
    cards[k] = fits(card, cost.card) && isSpare(role, *card) ? uid : kNotPicked;
  }
  return cards;
}

const char* whyNotExchange(const EventExchangeOffer& offer, const std::vector<int64_t>& cards) {
  // `cards` has a value for each cost, but here, as on the server, the n-th card cost gets the n-th
  // value. That is the right one, since cards come first among the costs.
  GeneralRewards price = offer.cost;
  price.setCostCardUid(cards);
  const auto isShort = [](const GeneralRewardInfo& cost) {
    return client().getPlayerRewardCount(cost) < cost.getCount();
  };
  if (contains(cards, ExchangeDraft::kNotPicked) || std::ranges::any_of(price.items, isShort))
    return "E_EXCHANGE_COST_NOT_ENOUGH";
  return offer.used < offer.count ? nullptr : "E_EXCHANGE_COUNT_NOT_ENOUGH";
}

}  // namespace kelvara
