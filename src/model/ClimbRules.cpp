#include "model/ClimbRules.h"

#include <algorithm>

#include "config/Tables.h"
#include "model/StoryRules.h"

namespace kelvara {

namespace {

constexpr int32_t kLentStars = 5;

/// Null outside its window, which includes both ends.
const TowerConfig* runningTowerEvent(const DateTime& now) {
  const TowerConfig* event = TowerInfoManager::instance().getTowerConfig();
  const int64_t time = now.getTime_t();
  const bool runs =
      event && event->starttime.getTime_t() <= time && time <= event->endtime.getTime_t();
  return runs ? event : nullptr;
}

}  // namespace

const TowerInfo* nextTowerFloor(const RoleBase& base) {
  return TowerInfoManager::instance().getTowerInfo(base.towerFloor + 1);
}

bool storyUnlock(const Role& role, const TowerInfo* floor) {
  return floor && starsOf(role, floor->StoryLock) > 0;
}

int32_t towerResetsLeft(const RoleBase& base, const DateTime& now) {
  const TowerConfig* event = runningTowerEvent(now);
  const int32_t allowance = event ? event->towerreset : vipOf(base).towerReset;
  const int32_t used = DateTime::isSameDay(base.towerResetTime, now) ? base.towerResetCount : 0;
  // An event that began or ended today may allow fewer than were used before.
  return std::max(allowance + 1 - used, 0);
}

const GeneralRewards& repeatRewards(const TowerInfo& floor, const DateTime& now) {
  const TowerConfig* event = runningTowerEvent(now);
  return event && !event->reward.items.empty() ? event->reward : floor.reward;
}

int32_t quickClearCount(const RoleBase& base, const TowerInfo& next) {
  return std::min(base.towerTopFloor - base.towerFloor, next.ap == 0 ? 0 : base.ap / next.ap);
}

bool isInProggress(const Climb& climb, const DateTime& now) {
  return climb.config &&
         WeekHour{climb.config->starttime, climb.config->endtime}.isIn(now.getWeekHour());
}

bool canExplore(const SmashInfo& run) { return common().SmashExplore && run.floor < run.progress; }

bool needsEventPay(const RogInfo& run) {
  return run.floor >= common().RogMoneyLevel && run.eventPaid < common().RogEventMoney;
}

Card lentCard(const RogInfo& run, int32_t cardId, int32_t inscription) {
  return makeCard(cardId, RogManager::getRogPlayerLevel(run.floor), kLentStars, inscription);
}

int32_t rogDeckCount(const Role& role) {
  return std::clamp<int32_t>(vipOf(role.base).rogDeck, 0, std::ssize(role.rog.decks));
}

}  // namespace kelvara
