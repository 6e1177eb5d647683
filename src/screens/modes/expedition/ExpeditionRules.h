#pragma once

#include <string>
#include <vector>

#include "config/ExpeditionManager.h"
#include "model/Role.h"

// What the expedition's screens show and allow. A refusal is the key of its text, null for none.

namespace kelvara {

/// The place of the level to fight next in its battlefield: the number of levels once all are
/// cleared, and -1 for a battlefield of which the player has no record.
int getEnabledLevelIndex(const ExpeditionInfo& info, int32_t battlefield);
/// The stars earned on a battlefield, and all that it has.
std::string starsText(const ExpeditionInfo& info, int32_t battlefield);

/// The countries whose cards may fight that level.
std::vector<int32_t> countriesOf(const ExpeditionLevelInfo& level);
const char* whyNoFight(const Role& role, const ExpeditionLevelInfo& level, const Deck& deck);

/// Whether a card of the deck has lost a whole point of attack or HP.
bool checkNeedRecover(const Role& role, const Deck& deck);
const char* whyNoRecover(const Role& role, const Deck& deck);
/// The price of the next recovery; null when all are used.
const int32_t* recoverPrice(const ExpeditionInfo& info);

}  // namespace kelvara
