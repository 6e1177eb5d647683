#include "base/Lookup.h"
#include "model/StoryRules.h"
#include "net/messages/All.h"
#include "server/Answers.h"
#include "server/Calendar.h"
#include "server/EventCatalogue.h"
#include "server/Exchanges.h"
#include "server/TimedEvents.h"

namespace kelvara {

namespace {

// The buttons of the main screen have room for three digits of hours.
constexpr int32_t kDaysBefore = 7, kDaysAfter = 40;

/// A request that counts for the task of an event when it succeeds.
struct Deed {
  int32_t request, event;
};
constexpr auto kDeeds = std::to_array<Deed>({
    {MessageBattleEnd::typeId, 101},
    {MessageBattleExplore::typeId, 101},
    {MessageCompeteEnd::typeId, 102},
    {MessageBuyCard::typeId, 103},
    {MessageCardGrowup::typeId, 104},
    {MessageCardEvolve::typeId, 105},
    {MessageCardCompose::typeId, 106},
    {MessageTowerEnd::typeId, 107},
    {MessageGiftShopBuy::typeId, 108},
    {MessageBossEnd::typeId, 109},
});

bool isTask(int32_t type) { return type > EventReward::Activities; }

/// Tasks start again every day, the other events on the first day outside their dates: after their
/// end, or before their start if the clock was ahead when the dates were set.
TimedEvents& today(GameWorld& world) {
  TimedEvents& state = world.state<TimedEvents>();
  if (isNewDay(world, state.day)) {
    const auto ofTask = [](const auto& entry) { return isTask(entry.first); };
    std::erase_if(state.counts, ofTask);
    std::erase_if(state.claimed, ofTask);
    const auto isAway = [&](const auto& entry) {
      return !world.now().isIn(entry.second.start, entry.second.end);
    };
    if (std::ranges::all_of(state.events, isAway)) {
      state = {.day = state.day};
      state.start(world);
    }
  }
  return state;
}

/// The progress that the steps of an event are measured by.
int32_t progressValue(GameWorld& world, int32_t type) {
  if (type == EventReward::Level) return world.base().level;
  if (type != EventReward::Festival) return today(world).counts[type];
  int32_t stars = 0;
  for (const auto& [id, level] : world.role().levelProgress) stars += starsOf(world.role(), id);
  return stars;
}

EventRewardProgress progressOf(GameWorld& world, int32_t type) {
  return {type, progressValue(world, type), today(world).claimed[type], world.now()};
}

/// The event of a type, with the state of its steps up to date; null when there is none.
EventReward* eventOf(GameWorld& world, int32_t type) {
  auto& events = today(world).events;
  if (!events.contains(type)) return nullptr;
  const EventRewardProgress progress = progressOf(world, type);
  for (EventRewardInfo& step : events[type].rewardInfos) {
    step.canReceive =
        progress.value >= step.param1 && world.base().level >= step.unlockLevel && !step.isUsedUp();
    step.received = progress.claimed.hasReceiveIndex(step.param1);
  }
  return &events[type];
}

EventReward* runningEvent(GameWorld& world, int32_t type) {
  EventReward* event = eventOf(world, type);
  return event && (isTask(type) || world.now().isIn(event->start, event->end)) ? event : nullptr;
}

EventExchangeInfo exchangesOf(const EventReward& event) {
  EventExchangeInfo exchanges{.id = event.type};
  for (const EventExchangeOffer& offer : event.exchangeInfos)
    exchanges.counts.push_back(offer.used);
  return exchanges;
}

void listEvents(GameWorld& world, const MessageGetEventRewardInfo&,
                MessageReturnGetEventRewardInfo& reply) {
  reply.events = timedEvents(world);
  for (const auto& [type, event] : reply.events) reply.progress.push_back(progressOf(world, type));
}

/// For a type without an event, the reply holds one that never runs.
void tellEvent(GameWorld& world, const MessageGetEventRewardInfo2& request,
               MessageReturnGetEventRewardInfo2& reply) {
  if (const EventReward* event = eventOf(world, request.type))
    reply = {*event, progressOf(world, request.type), exchangesOf(*event)};
}

void claimStep(GameWorld& world, const MessageReceiveEventReward& request,
               MessageReturnReceiveEventReward& reply) {
  EventReward* event = runningEvent(world, request.type);
  if (!event) refuse("E_EVENT_CLOSE"_code);
  EventRewardInfo* step = findBy(event->rewardInfos, &EventRewardInfo::param1, request.step);
  if (!step) refuse("E_REWARD_NO_FOUND"_code);
  if (!step->canReceive || step->received) refuse("E_REWARD_CANNOT_RECEIVE"_code);
  if (step->countLimit >= 1) --step->count;
  world.state<TimedEvents>().claimed[request.type].addReceiveIndex(request.step);
  GeneralRewards rewards = step->rewards;
  rewards.setChestBox(request.choice);
  reply.rewards = grant(world, rewards);
  reply.progress = progressOf(world, request.type);
}

void exchangeOffer(GameWorld& world, const MessageFestivalEventExchange& request,
                   MessageReturnFestivalEventExchange& reply) {
  EventReward* event = runningEvent(world, request.type);
  if (!event) refuse("E_EVENT_CLOSE"_code);
  if (!findAt(event->exchangeInfos, request.offer)) refuse("E_REWARD_NO_FOUND"_code);
  EventExchangeOffer& offer = event->exchangeInfos[request.offer];
  if (world.base().vipLevel < offer.vip) refuse("E_NOT_ENOUGH_VIP"_code);
  reply.rewards = exchange(world, offer, request.choice, request.cards);
  reply.exchanges = exchangesOf(*event);
  reply.items = heldItems(world.role());
}

/// Calls `keep` with each record and the one that had its key before.
template <class Record>
void eachWithOld(std::vector<Record>& records, std::vector<Record> before, int32_t Record::* key,
                 auto keep) {
  for (Record& record : records) {
    const auto old = std::ranges::find(before, record.*key, key);
    if (old == before.end()) continue;
    keep(record, *old);
    before.erase(old);  // a copied line may bear the same key
  }
}

const Answers kAnswers{answer<listEvents>, answer<tellEvent>, answer<claimStep>,
                       answer<exchangeOffer>};

}  // namespace

std::map<int32_t, EventReward> timedEvents(GameWorld& world) {
  std::map<int32_t, EventReward> events;
  for (const auto& [type, event] : today(world).events) events[type] = *eventOf(world, type);
  return events;
}

void countDeed(GameWorld& world, int32_t requestId, int32_t times) {
  if (const Deed* deed = findBy(kDeeds, &Deed::request, requestId))
    today(world).counts[deed->event] += times;
}

void countRecharge(GameWorld& world, int32_t money) {
  TimedEvents& state = today(world);
  if (runningEvent(world, EventReward::Pay)) state.counts[EventReward::Pay] += money;
  if (runningEvent(world, EventReward::ContinuousPay) && isNewDay(world, state.lastRecharge))
    ++state.counts[EventReward::ContinuousPay];
}

void TimedEvents::renew(GameWorld& world) {
  if (eventCatalogue().events.empty()) return;  // a file that can't be read takes nothing away
  // A new event gets the dates of the others, since all begin again together.
  const bool isFirst = events.empty();
  const DateTime start = isFirst ? world.now().addDays(-kDaysBefore) : events.begin()->second.start;
  const DateTime end = isFirst ? world.now().addDays(kDaysAfter) : events.begin()->second.end;
  const auto before = std::exchange(events, {});
  for (const EventReward& listed : eventCatalogue().events) {
    EventReward& event = events[listed.type] = listed;
    const EventReward old =
        valueOr(findIn(before, listed.type), EventReward{.start = start, .end = end});
    event.start = old.start;
    event.end = old.end;
    eachWithOld(event.rewardInfos, old.rewardInfos, &EventRewardInfo::param1,
                [](EventRewardInfo& step, const EventRewardInfo& same) {
                  const int32_t claims = same.countLimit - same.count;
                  if (step.countLimit > 0) step.count = std::max(step.countLimit - claims, 0);
                });
    eachWithOld(event.exchangeInfos, old.exchangeInfos, &EventExchangeOffer::id,
                [](EventExchangeOffer& offer, const EventExchangeOffer& same) {
                  offer.used = std::min(same.used, offer.count);
                });
  }
}

}  // namespace kelvara
