#include "screens/main/MainButtons.h"

#include "app/AccessPlatform.h"
#include "config/Tables.h"
#include "model/CampaignRules.h"
#include "model/Player.h"
#include "screens/EventHub.h"
#include "screens/Openers.h"
#include "ui/scene/UICommon.h"

namespace kelvara {

namespace {

constexpr int32_t kChannelWithoutInvitations = LoginType::Oppo;

// --- Who has a button

bool always() { return true; }
bool hasRanking() { return client().login.rankSwitch; }
bool unrestricted() { return !client().isRestrictedBeginner(); }

bool mayInvite() {
  const bool barred =
      client().login.restrictedMode && AccessPlatform::loginType() == kChannelWithoutInvitations;
  return unrestricted() && !barred;
}

bool mayExchange() { return unrestricted() && player().level >= common().ExchangeShopLevel; }

// --- Gates

bool mayFight() { return UICommon::checkBagHasRoom() && UICommon::checkLevel(common().OpenEvent); }

template <int page>
bool turnTo() {
  openers::setEventPage(page);
  return true;
}

bool toStrategies() { return UICommon::checkLevel(common().OpenStrategy); }
bool toMail() {
  client().notices.mailNeedsFetch = true;
  return true;
}
bool toBoss() { return turnTo<HubPage::DailyBoss>() && mayFight(); }
bool toWeekend() { return turnTo<HubPage::Weekend>() && mayFight(); }

bool toEvents() {
  if (!playableEvents(role()).empty()) turnTo<HubPage::First>();
  return mayFight();
}

bool toGuildBoss() {
  return UICommon::checkInGuild() && turnTo<HubPage::GuildBoss>() && mayFight();
}

using enum MainButton::Name;
using Quick = QuickEventShow;
constexpr int kHub = LayerId::WorkdayEvent;

// clang-format off
constexpr MainButton kBottom[] = {
    {Cards,      1,  "tlt_kapai",      LayerId::CardView},
    {Strategies, 2,  "tlt_bingfa",     LayerId::StrategyView, always, toStrategies},
    {Other,      3,  "tlt_recycle",    LayerId::Recycle},
    {Mailbox,    4,  "tlt_mail",       LayerId::Mail,         always, toMail},
    {Rewards,    5,  "tlt_jiangli",    LayerId::Reward},
    {Menu,       6,  "tlt_caidan",     LayerId::Menu},
    {Other,      7,  "tlt_bag",        LayerId::Bag},
    {Other,      8,  "tlt_globalrank", LayerId::Global,       hasRanking},
    {Other,      9,  "tlt_jishi",      LayerId::Shop,         unrestricted},
    {Chat,       10, "tlt_chat",       LayerId::None},
};

constexpr MainButton kTop[] = {
    {Activities, 2,  "tlt_activity",             LayerId::Activity},
    {Events,     1,  "tlt_event",                kHub, unrestricted, toEvents},
    {Other,      3,  "tlt_quickeventboss",       kHub, unrestricted, toBoss,                        Quick::DailyBoss},
    {Other,      7,  "tlt_quickguildboss",       kHub, unrestricted, toGuildBoss,                   Quick::GuildBoss},
    {Other,      4,  "tlt_quickeventpvp",        kHub, unrestricted, toWeekend,                     Quick::WeekendPvp},
    {Other,      5,  "tlt_quickeventinvite",     LayerId::Invite, mayInvite},
    {Other,      6,  "tlt_quickeventpay",        kHub, unrestricted, turnTo<HubPage::Pay>,          Quick::Pay},
    {Other,      8,  "tlt_quickeventconsume",    kHub, unrestricted, turnTo<HubPage::Level>,        Quick::Level},
    {Other,      9,  "tlt_quickeventslot",       kHub, unrestricted, turnTo<HubPage::SlotShop>,     Quick::SlotShop},
    {Other,      10, "tlt_quickeventexpedition", kHub, unrestricted, turnTo<HubPage::Expedition>,   Quick::Expedition},
    {Other,      11, "tlt_quickeventfestival",   kHub, unrestricted, turnTo<HubPage::Festival>,     Quick::Festival},
    {Other,      12, "tlt_quickeventexchange",   kHub, mayExchange,  turnTo<HubPage::ExchangeShop>, Quick::ExchangeShop},
};
// clang-format on

}  // namespace

std::span<const MainButton> bottomButtons() { return kBottom; }
std::span<const MainButton> topButtons() { return kTop; }

}  // namespace kelvara
