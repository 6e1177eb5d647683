#pragma once

#include <string>
#include <vector>

#include "config/CompeteConfig.h"
#include "config/WeekWindows.h"

// When the player can join the two arenas and fight in them, and what their clocks say. The `whyNo`
// functions return the text key of a refusal, or null.

namespace kelvara {

// --- The arena

bool isOpen(const CompeteMode& mode, const DateTime& now);
/// How long the arena stays open, or that it is closed.
std::string windowText(const CompeteMode& mode, const DateTime& now);
/// Minutes and seconds.
std::string cooldownText(int64_t seconds);

/// The refusal that also makes the dot on the defensive deck's button blink again.
inline constexpr char kNoDefensiveDeck[] = "E_COMPETE_DEF_DECK_EMPTY";

const char* whyNoJoin(const CompeteMode& mode, const std::vector<Card>& deck,
                      const std::vector<Card>& defensiveDeck);
const char* whyNoFight(const CompeteMode& mode, const DateTime& now, bool cooldownOver,
                       const std::vector<Card>& deck);

// --- The cross-server arena

WindowTurn windowOf(const EntireCompeteConfig& event, const DateTime& now);
bool isInProggress(const EntireCompeteConfig& event, const DateTime& now);
/// Empty after the end, until the next week.
std::string windowText(const EntireCompeteConfig& event, const DateTime& now);

const char* whyNoEntireDeck(const std::vector<Card>& deck, const EntireCompeteMode& mode);
const char* whyNoFight(const EntireCompeteConfig& event, const EntireCompeteMode& mode,
                       const DateTime& now, int32_t battlesToday, const std::vector<Card>& deck);

}  // namespace kelvara
