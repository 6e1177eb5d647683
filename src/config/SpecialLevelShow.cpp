#include "config/SpecialLevelShow.h"

#include "config/BossConfig.h"
#include "config/ExpeditionManager.h"
#include "config/LevelInfoManager.h"

namespace kelvara {

namespace {

template <class Config>
std::optional<EventShow> bossShow(const std::optional<Config>& config, EventShow::Type type) {
  if (!config) return {};
  const Boss now = config->getNowBoss();
  const Boss boss = now.bossid != 0 ? now : config->getNextBoss();
  const WeekHour window{boss.starttime, boss.endtime};
  return EventShow{config->eventdesc, type, turnOf(window, DateTime::now(), now.bossid != 0)};
}

}  // namespace

const PVPConfig* SpecialLevelShow::getPVPConfig() const {
  const auto& config = PVPConfigManager::instance().config;
  return config ? &*config : nullptr;
}

std::optional<EventShow> SpecialLevelShow::getCurrentShow() const {
  for (const auto& show : {getWeekendShow(), getBossShow()})
    if (show && show->window.running) return show;
  return {};
}

std::optional<EventShow> SpecialLevelShow::getWeekendShow() const {
  const PVPConfig* match = getPVPConfig();
  if (!match) return {};
  return EventShow{match->tip1, EventShow::WeekendPvp,
                   wrappingTurn({match->starttime, match->endtime}, DateTime::now())};
}

std::optional<EventShow> SpecialLevelShow::getBossShow() const {
  return bossShow(BossConfigManager::instance().config, EventShow::DailyBoss);
}

std::optional<EventShow> SpecialLevelShow::getGuildBossShow() const {
  return bossShow(GuildBossConfigManager::instance().config, EventShow::GuildBoss);
}

std::optional<EventShow> SpecialLevelShow::getWorkDayShow(int32_t type) const {
  for (const auto& [id, event] : LevelInfoManager::instance().workdayEvents()) {
    if (event.type != type) continue;
    const DateTime now = DateTime::now();
    return EventShow{
        event.tip1, type,
        event.windows.isEmpty() ? turnOf({}, now, false) : nearestTurn(event.windows, now)};
  }
  return {};
}

WindowTurn SpecialLevelShow::getExpeditionShow() const {
  const ExpeditionManager& expedition = ExpeditionManager::instance();
  return wrappingTurn({expedition.starttime, expedition.endtime}, DateTime::now());
}

bool SpecialLevelShow::getAllQuickEventShow(QuickEventShow& show) const {
  bool any = false;
  const auto put = [&](QuickEventShow::Event event, const WindowTurn& turn) {
    if (turn.running)
      show.events[event] = turn;
    else
      show.events[event].running = false;
    any |= turn.running;
  };
  const DateTime now = DateTime::now();
  if (const auto boss = getBossShow()) put(QuickEventShow::DailyBoss, boss->window);
  if (const auto boss = getGuildBossShow()) put(QuickEventShow::GuildBoss, boss->window);
  if (const auto match = getWeekendShow()) put(QuickEventShow::WeekendPvp, match->window);
  put(QuickEventShow::SlotShop, wrappingTurn({slotShop.starttime, slotShop.endtime}, now));
  put(QuickEventShow::Expedition, getExpeditionShow());
  put(QuickEventShow::ExchangeShop,
      turnInOneWeek({exchangeShop.starttime, exchangeShop.endtime}, now));
  return any;
}

}  // namespace kelvara
