#pragma once

// What the event hub's pages need to know of it. A page is a `ScreenLayer` that is built each time
// it is shown; its row is in screens/HubPages.cpp.

namespace kelvara {

/// For `openers::setEventPage`.
struct HubPage {
  enum : int {
    None = -1,
    Silver,
    Experience,
    DailyBoss,
    Weekend,
    Pay,
    Level,
    SlotShop,
    Expedition,
    Festival,
    ContinuousPay,
    ExchangeShop,
    First = 98,      // whichever has the first tab
    GuildBoss = 99,  // shares the tab of the daily boss
  };
};

/// The screens that the hub's pages open. All go back with `ScreenLayer::returnToHost`.
enum class HubScreen {
  WeekdayCampaign,
  WeekendRule,
  WeekendTop10,
  WeekendLastTop10,
  WeekendShop,
  DailyBossRule,
  DailyBossTop10,
  DailyBossLastTop10,
  DailyBossShop,
  GuildBossRule,
  GuildBossTop10,
  GuildBossLastTop10,
  SlotShopHelp,
  ContinuousPayHelp,
  ExpeditionHelp,
  ExpeditionRule,
  ExpeditionTop10,
  ExpeditionLastTop10,
  ExpeditionShop,
};

/// Both functions remove the page that calls them.
namespace EventHub {
void open(HubScreen screen);
/// Opens the page of the guild's boss, or tells the player that they have no guild.
void openGuildBoss();
}  // namespace EventHub

}  // namespace kelvara
