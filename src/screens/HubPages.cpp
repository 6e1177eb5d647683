#include "config/SpecialLevelShow.h"
#include "config/Tables.h"
#include "model/CampaignRules.h"
#include "model/Player.h"
#include "model/RewardEvent.h"
#include "screens/boss/BossLayer.h"
#include "screens/boss/BossPages.h"
#include "screens/campaign/CampaignLayer.h"
#include "screens/campaign/FestivalEventLayer.h"
#include "screens/campaign/WorkdayEventLayer.h"
#include "screens/campaign/WorkdayLayer.h"
#include "screens/modes/expedition/ExpeditionLayer.h"
#include "screens/modes/expedition/ExpeditionPages.h"
#include "screens/pvp/WeekendPVPLayer.h"
#include "screens/pvp/WeekendPages.h"
#include "screens/rewards/RewardEventLayer.h"
#include "screens/shop/ExchangeShopLayer.h"
#include "screens/shop/ShopCommonLayer.h"
#include "screens/shop/SlotShopLayer.h"
#include "ui/scene/Screens.h"

namespace kelvara {

namespace {

bool isExchangeShopOpen() {
  const ExchangeShopInfo& shop = SpecialLevelShow::instance().exchangeShop;
  return player().level >= common().ExchangeShopLevel &&
         isInOneWeek({shop.starttime, shop.endtime}, DateTime::now().getWeekHour());
}

template <bool Notices::* flag>
bool isNoticed() {
  return client().notices.*flag;
}

// clang-format off
constexpr HubPageRow kPages[] = {
    {HubPage::ExchangeShop,  screen<ExchangeShopLayer>, "TLT_EXCHANGESHOP", 0, isExchangeShopOpen},
    {HubPage::ContinuousPay, screen<ContinuousPayLayer>, "TLT_CONTINUOUSPAY", EventReward::ContinuousPay},
    {HubPage::Festival,      screen<FestivalEventLayer>, "TLT_EVENTFESTIVAL", EventReward::Festival,
                             isNoticed<&Notices::festivalEventOpen>},
    {HubPage::Expedition,    screen<ExpeditionLayer>, "TLT_EXPEDITION"},
    {HubPage::SlotShop,      screen<SlotShopLayer>, "TLT_SLOTSHOP"},
    {HubPage::Level,         screen<RewardEventLayer>, "TLT_EVENTLEVEL", EventReward::Level,
                             isNoticed<&Notices::levelEventOpen>},
    {HubPage::Pay,           screen<RewardEventLayer>, "TLT_EVENTPAY", EventReward::Pay,
                             isNoticed<&Notices::payEventOpen>},
    {HubPage::Weekend,       screen<WeekendPVPLayer>, "TLT_PAIMINGSAI"},
    {HubPage::DailyBoss,     screen<DailyBossLayer>, "TLT_MOWANG"},
    {.id = HubPage::GuildBoss, .create = screen<GuildBossLayer>, .back = HubPage::DailyBoss, .z = 100},
    {HubPage::Experience,    screen<WorkdayLayer>, "TLT_EXPERIENCE", kExperienceEvent},
    {HubPage::Silver,        screen<WorkdayLayer>, "TLT_SILVER", kSilverEvent},
};

constexpr HubScreenRow kScreens[] = {
    {.id = HubScreen::WeekdayCampaign, .create = screen<DailyEventCampaignLayer>, .z = 30},

    {HubScreen::WeekendRule,         screen<WeekendPVPRuleLayer>, HubPage::Weekend},
    {HubScreen::WeekendTop10,        screen<WeekendPVPTop10Layer>, HubPage::Weekend},
    {HubScreen::WeekendLastTop10,    screen<WeekendPVPLastTop10Layer>, HubPage::Weekend},

    {HubScreen::DailyBossRule,       screen<DailyBossRuleLayer>, HubPage::DailyBoss},
    {HubScreen::DailyBossTop10,      screen<DailyBossTop10Layer>, HubPage::DailyBoss},
    {HubScreen::DailyBossLastTop10,  screen<DailyBossLastTop10Layer>, HubPage::DailyBoss},
    {HubScreen::GuildBossRule,       screen<GuildBossRuleLayer>, HubPage::GuildBoss},
    {HubScreen::GuildBossTop10,      screen<GuildBossTop10Layer>, HubPage::GuildBoss},
    {HubScreen::GuildBossLastTop10,  screen<GuildBossLastTop10Layer>, HubPage::GuildBoss},

    {HubScreen::ContinuousPayHelp,   screen<ContinuousPayHelpLayer>, HubPage::ContinuousPay},

    {HubScreen::ExpeditionHelp,      screen<ExpeditionHelpLayer>, HubPage::Expedition},
    {HubScreen::ExpeditionRule,      screen<ExpeditionRuleLayer>, HubPage::Expedition},
    {HubScreen::ExpeditionTop10,     screen<ExpeditionTop10Layer>, HubPage::Expedition},
    {HubScreen::ExpeditionLastTop10, screen<ExpeditionLastTop10Layer>, HubPage::Expedition},

    {HubScreen::SlotShopHelp,        screen<SlotShopHelpLayer>, HubPage::SlotShop},
    {HubScreen::WeekendShop,         screen<EventShopLayer>, HubPage::Weekend,    ShopKind::Weekend},
    {HubScreen::DailyBossShop,       screen<EventShopLayer>, HubPage::DailyBoss,  ShopKind::Boss},
    {HubScreen::ExpeditionShop,      screen<EventShopLayer>, HubPage::Expedition, ShopKind::Expedition},
};
// clang-format on

}  // namespace

std::span<const HubPageRow> hubPages() { return kPages; }
std::span<const HubScreenRow> hubScreens() { return kScreens; }

}  // namespace kelvara
