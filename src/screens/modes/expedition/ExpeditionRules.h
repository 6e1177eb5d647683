#pragma once

#include <string>
#include <vector>

#include "config/ExpeditionManager.h"
#include "model/Role.h"

// What the expedition's screens show and allow. The `whyNo` functions return the text key of a
// refusal, or null.

namespace kelvara {

/// The index of the next level to fight in a battlefield: the number of levels once all are
/// cleared, and -1 for a battlefield of which the player has no record.
int getEnabledLevelIndex(const ExpeditionInfo& info, int32_t battlefield);
/// The stars earned on a battlefield, out of all that it has.
std::string starsText(const ExpeditionInfo& info, int32_t battlefield);

/// The countries whose cards may fight that level.
std::vector<int32_t> countriesOf(const ExpeditionLevelInfo& level);
const char* whyNoFight(const Role& role, const ExpeditionLevelInfo& level, const Deck& deck);

/// Whether a card of the deck has less than its full attack or HP, in whole points.
bool checkNeedRecover(const Role& role, const Deck& deck);
const char* whyNoRecover(const Role& role, const Deck& deck);
/// The price of the next recovery; null when none is left.
const int32_t* recoverPrice(const ExpeditionInfo& info);

}  // namespace kelvara
