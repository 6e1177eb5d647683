#pragma once

#include <cstdint>
#include <memory>
#include <span>

#include "model/CardSelectInfo.h"
#include "model/Role.h"

// For the screens that use up cards: what they hand to a picker, and what follows for the bag.

namespace kelvara {

/// A record with which the screen `returnLayer` asks for up to `maxCount` picks.
std::shared_ptr<CardSelectInfo> pickerRecord(CardSelectInfo::Mode mode, int returnLayer,
                                             int32_t maxCount = 1);

/// Empties the candidates and all their marks. The picks and the filter stay.
void clearOffer(CardSelectInfo& info);
/// As one that may be picked wherever it is, and that tells when it is in a deck.
void offerToGrow(CardSelectInfo& info, const Role& role, const Card& card);
/// As one that is listed, but can't be picked while it is locked.
void offerUnlessLocked(CardSelectInfo& info, const Card& card);
/// The same, nor while it is in a deck.
void offerToUseUp(CardSelectInfo& info, const Role& role, const Card& card);

/// Takes cards from the player. The bag will open at the same rows, though it has fewer.
void useUpCards(std::span<const int64_t> uids);

}  // namespace kelvara
