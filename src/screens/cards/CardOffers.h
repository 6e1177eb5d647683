#pragma once

#include <cstdint>
#include <memory>
#include <span>

#include "model/CardSelectInfo.h"
#include "model/Role.h"

// For the screens that use up cards: what they hand to a picker, and what they do with the picks.

namespace kelvara {

/// A record with which the screen `returnLayer` asks for up to `maxCount` picks.
std::shared_ptr<CardSelectInfo> pickerRecord(CardSelectInfo::Mode mode, int returnLayer,
                                             int32_t maxCount = 1);

/// Empties the candidates and all their marks. The picks and the filter stay.
void clearOffer(CardSelectInfo& info);
/// Lists a card that may be picked even from a deck; its icon tells when it is in one.
void offerToGrow(CardSelectInfo& info, const Role& role, const Card& card);
/// Lists a card, which can't be picked while it is locked.
void offerUnlessLocked(CardSelectInfo& info, const Card& card);
/// Lists a card, which can't be picked while it is locked or in a deck.
void offerToUseUp(CardSelectInfo& info, const Role& role, const Card& card);
/// Drops the picks that are no longer offered: a card may have gone since, or have been locked or
/// put into a deck.
void dropUnoffered(CardSelectInfo& info);

/// Takes cards from the player.
void useUpCards(std::span<const int64_t> uids);

}  // namespace kelvara
