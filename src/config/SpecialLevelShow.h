#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "base/Service.h"
#include "config/PVPConfig.h"
#include "config/WeekWindows.h"
#include "model/ActivityRecords.h"
#include "model/ShopRecords.h"

namespace kelvara {

/// An event as the screens announce it.
struct EventShow {
  enum Type : int32_t { WeekendPvp = 0, DailyBoss = 5, GuildBoss = 6 };

  std::string text;
  int32_t type = 0;  // a weekday event has a type of its own
  WindowTurn window;

  bool operator==(const EventShow&) const = default;
};

/// The events that can have a button on the main screen.
struct QuickEventShow {
  enum Event {
    DailyBoss,
    GuildBoss,
    WeekendPvp,
    Pay,
    Level,
    Festival,
    SlotShop,
    Expedition,
    ExchangeShop,
    kCount
  };

  std::array<WindowTurn, kCount> events;
};

/// The timetable: which events of the week run now, and when the others begin. The server sends
/// parts of it at login.
class SpecialLevelShow : public Service<SpecialLevelShow> {
 public:
  /// The weekend's ranking match if it is running, or else the daily boss if that is.
  std::optional<EventShow> getCurrentShow() const;

  // The current or next turn of one event; nothing when the tables have no such event.
  std::optional<EventShow> getWeekendShow() const;
  std::optional<EventShow> getBossShow() const;
  std::optional<EventShow> getGuildBossShow() const;
  std::optional<EventShow> getWorkDayShow(int32_t type) const;
  WindowTurn getExpeditionShow() const;

  /// Fills in the events that run and clears the running flag of the rest; true when any runs.
  /// Leaves alone the three events that come from the server with their dates.
  bool getAllQuickEventShow(QuickEventShow& show) const;

  /// Null when there is no match.
  const PVPConfig* getPVPConfig() const;

  std::vector<ActivityInfo> activities;
  SlotShopInfo slotShop;
  ExchangeShopInfo exchangeShop;
};

}  // namespace kelvara
