#include "model/ClientInfoManager.h"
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

// clang-format off
constexpr HubPageRow kPages[] = {
    {HubPage::Silver,        screen<WorkdayLayer>, kSilverEvent},
    {HubPage::Experience,    screen<WorkdayLayer>, kExperienceEvent},

    {HubPage::DailyBoss,     screen<DailyBossLayer>},
    {.id = HubPage::GuildBoss, .create = screen<GuildBossLayer>, .back = HubPage::DailyBoss, .z = 100},

    {HubPage::Weekend,       screen<WeekendPVPLayer>},

    {HubPage::Pay,           screen<RewardEventLayer>, EventReward::Pay},
    {HubPage::Level,         screen<RewardEventLayer>, EventReward::Level},
    {HubPage::ContinuousPay, screen<ContinuousPayLayer>, EventReward::ContinuousPay},

    {HubPage::Festival,      screen<FestivalEventLayer>, EventReward::Festival},

    {HubPage::SlotShop,      screen<SlotShopLayer>},
    {HubPage::ExchangeShop,  screen<ExchangeShopLayer>},

    {HubPage::Expedition,    screen<ExpeditionLayer>},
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
    {HubScreen::ExchangeShopHelp,    screen<SlotShopHelpLayer>, HubPage::ExchangeShop},
    {HubScreen::WeekendShop,         screen<EventShopLayer>, HubPage::Weekend,    ShopKind::Weekend},
    {HubScreen::DailyBossShop,       screen<EventShopLayer>, HubPage::DailyBoss,  ShopKind::Boss},
    {HubScreen::ExpeditionShop,      screen<EventShopLayer>, HubPage::Expedition, ShopKind::Expedition},
};
// clang-format on

}  // namespace

std::span<const HubPageRow> hubPages() { return kPages; }
std::span<const HubScreenRow> hubScreens() { return kScreens; }

}  // namespace kelvara
