#include "screens/pvp/ArenaRules.h"

#include "base/Lookup.h"
#include "screens/deck/DefensiveDeckLayer.h"
#include "ui/kit/Texts.h"
#include "ui/widgets/EventClock.h"

namespace kelvara {

namespace {

/// The kinds of arena whose rule has a text of its own.
struct DeckError {
  int32_t type;
  const char* key;
};

constexpr std::array<DeckError, 3> kDefenceErrors{{{2, "E_COMPETE_DEF_DECK_ERROR2"},
                                                   {3, "E_COMPETE_DEF_DECK_ERROR3"},
                                                   {4, "E_COMPETE_DEF_DECK_ERROR4"}}};
constexpr std::array<DeckError, 4> kEntireErrors{{{1, "E_ENTIRE_COMPETE_DECK_ERROR2"},
                                                  {2, "E_ENTIRE_COMPETE_DECK_ERROR3"},
                                                  {3, "E_ENTIRE_COMPETE_DECK_ERROR4"},
                                                  {9, "E_ENTIRE_COMPETE_DECK_ERROR5"}}};

const char* errorKey(std::span<const DeckError> errors, int32_t type, const char* otherwise) {
  const DeckError* error = findBy(errors, &DeckError::type, type);
  return error ? error->key : otherwise;
}

/// The time until that hour of today; hours from 24 on fall on the following days.
std::string clockUntil(const char* key, int32_t hour, const DateTime& now) {
  const DateTime end(now.year, now.month, now.day, static_cast<int16_t>(hour), 0, 0);
  return clockText(key, DateTime::timeSpan(end, now));
}

}  // namespace

bool isOpen(const CompeteMode& mode, const DateTime& now) {
  return WeekHour{mode.startdayhour, mode.enddayhour}.isIn(now.hour);
}

std::string windowText(const CompeteMode& mode, const DateTime& now) {
  if (!isOpen(mode, now)) return str("DAILYRANK_TIME_OVER");
  const bool endsTomorrow = mode.enddayhour <= now.hour;
  return clockUntil("EVENT_MAIN_TIME", mode.enddayhour + (endsTomorrow ? 24 : 0), now);
}

std::string cooldownText(int64_t seconds) {
  return str("COOLDOWN_TIME", seconds / 60, seconds % 60);
}

const char* whyNoJoin(const CompeteMode& mode, const std::vector<Card>& deck,
                      const std::vector<Card>& defensiveDeck) {
  if (const char* refusal = whyNoCompeteDeck(deck, mode.type)) return refusal;
  if (defensiveDeck.empty()) return kNoDefensiveDeck;
  if (CompeteConfig::checkCompeteDeck(defensiveDeck, mode.type)) return nullptr;
  return errorKey(kDefenceErrors, mode.type, "E_COMPETE_DEF_DECK_ERROR");
}

const char* whyNoFight(const CompeteMode& mode, const DateTime& now, bool cooldownOver,
                       const std::vector<Card>& deck) {
  if (!isOpen(mode, now)) return "E_DAILY_RANK_CLOSE";
  if (!cooldownOver) return "E_PVP_NOT_CD";
  return whyNoCompeteDeck(deck, mode.type);
}

WindowTurn windowOf(const EntireCompeteConfig& event, const DateTime& now) {
  return wrappingTurn({event.starttime, event.endtime}, now);
}

bool isInProggress(const EntireCompeteConfig& event, const DateTime& now) {
  return windowOf(event, now).running;
}

std::string windowText(const EntireCompeteConfig& event, const DateTime& now) {
  const WindowTurn turn = windowOf(event, now);
  return turn.running || now.getWeekHour() < event.starttime ? eventClockText(turn, now) : "";
}

const char* whyNoEntireDeck(const std::vector<Card>& deck, const EntireCompeteMode& mode) {
  if (EntireCompeteManager::checkCompeteDeck(deck, mode.type, mode.cardpool)) return nullptr;
  return errorKey(kEntireErrors, mode.type, "E_ENTIRE_COMPETE_DECK_ERROR");
}

const char* whyNoFight(const EntireCompeteConfig& event, const EntireCompeteMode& mode,
                       const DateTime& now, int32_t battlesToday, const std::vector<Card>& deck) {
  if (!isInProggress(event, now)) return "E_ENTIRE_COMPETE_CLOSE";
  if (const char* refusal = whyNoEntireDeck(deck, mode)) return refusal;
  return battlesToday < event.dailycount ? nullptr : "E_ENTIRE_COMPETE_NOT_ENOUGH";
}

}  // namespace kelvara
