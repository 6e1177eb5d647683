#include "model/StoryRules.h"
#include "net/ErrorKeys.h"
#include "net/messages/RewardMessages.h"
#include "server/Answers.h"
#include "server/Exchanges.h"
#include "server/TimedEvents.h"

namespace kelvara {

namespace {

constexpr int32_t kDaysBefore = 7, kDaysAfter = 90;

// As in the data files, without the dates. In a cost, cards stand first.
constexpr const char* kEvents = R"(
<Events>
  <Event type="20" title="The lanterns are lit. Win stars, and trade what you have gathered.">
    <ExchangeInfo id="1" title="A purse of gold" count="5">
      <Cost><FestivalMoney id="0" value="20"/></Cost>
      <Goods><Gold value="20000"/></Goods>
    </ExchangeInfo>
    <ExchangeInfo id="2" title="Two for a hero" count="1" vip="1">
      <Cost><Card id="5"/><Card id="5"/><FestivalMoney id="1" value="50"/></Cost>
      <Goods><ChestBox type="1"/></Goods>
    </ExchangeInfo>
    <RewardInfo require="Win 10 stars" param1="10"><ChestBox type="2"/><Gold value="5000"/></RewardInfo>
    <RewardInfo require="Win 30 stars" param1="30"><FestivalMoney id="0" value="40"/></RewardInfo>
    <RewardInfo require="Win 60 stars" param1="60"><FestivalMoney id="1" value="50"/></RewardInfo>
  </Event>
</Events>)";

/// What the steps of an event count.
int32_t progressValue(GameWorld& world, int32_t /*type*/) {
  int32_t stars = 0;
  for (const auto& [id, level] : world.role().levelProgress) stars += starsOf(world.role(), id);
  return stars;
}

EventRewardProgress progressOf(GameWorld& world, int32_t type) {
  return {type, progressValue(world, type), world.state<TimedEvents>().claimed[type], world.now()};
}

/// With the marks of its steps up to date. Null for a type without an event.
EventReward* eventOf(GameWorld& world, int32_t type) {
  auto& events = world.state<TimedEvents>().events;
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
  return event && world.now().isIn(event->start, event->end) ? event : nullptr;
}

EventExchangeInfo exchangesOf(const EventReward& event) {
  EventExchangeInfo exchanges{.id = event.type};
  for (const EventExchangeOffer& offer : event.exchangeInfos)
    exchanges.counts.push_back(offer.used);
  return exchanges;
}

int32_t listEvents(GameWorld& world, const MessageGetEventRewardInfo&,
                   MessageReturnGetEventRewardInfo& reply) {
  reply.events = timedEvents(world);
  for (const auto& [type, event] : reply.events) reply.progress.push_back(progressOf(world, type));
  return 0;
}

/// A type without an event gives one that never runs.
int32_t tellEvent(GameWorld& world, const MessageGetEventRewardInfo2& request,
                  MessageReturnGetEventRewardInfo2& reply) {
  if (const EventReward* event = eventOf(world, request.type))
    reply = {*event, progressOf(world, request.type), exchangesOf(*event)};
  return 0;
}

int32_t claimStep(GameWorld& world, const MessageReceiveEventReward& request,
                  MessageReturnReceiveEventReward& reply) {
  EventReward* event = runningEvent(world, request.type);
  if (!event) return "E_EVENT_CLOSE"_code;
  const auto step = std::ranges::find(event->rewardInfos, request.step, &EventRewardInfo::param1);
  if (step == event->rewardInfos.end()) return "E_REWARD_NO_FOUND"_code;
  if (!step->canReceive || step->received) return "E_REWARD_CANNOT_RECEIVE"_code;
  if (step->countLimit >= 1) --step->count;
  world.state<TimedEvents>().claimed[request.type].addReceiveIndex(request.step);
  GeneralRewards rewards = step->rewards;
  rewards.setChestBox(request.choice);
  reply = {grant(world, rewards), world.base(), progressOf(world, request.type)};
  return 0;
}

int32_t exchangeOffer(GameWorld& world, const MessageFestivalEventExchange& request,
                      MessageReturnFestivalEventExchange& reply) {
  EventReward* event = runningEvent(world, request.type);
  if (!event) return "E_EVENT_CLOSE"_code;
  if (!findAt(event->exchangeInfos, request.offer)) return "E_REWARD_NO_FOUND"_code;
  EventExchangeOffer& offer = event->exchangeInfos[request.offer];
  if (world.base().vipLevel < offer.vip) return "E_NOT_ENOUGH_VIP"_code;
  if (const int32_t result = exchange(world, offer, request.choice, request.cards, reply.rewards))
    return result;
  reply.base = world.base();
  reply.exchanges = exchangesOf(*event);
  reply.items = heldItems(world.role());
  return 0;
}

const Answers kAnswers{answer<listEvents>, answer<tellEvent>, answer<claimStep>,
                       answer<exchangeOffer>};

}  // namespace

std::map<int32_t, EventReward> timedEvents(GameWorld& world) {
  std::map<int32_t, EventReward> events;
  for (const auto& [type, event] : world.state<TimedEvents>().events)
    events[type] = *eventOf(world, type);
  return events;
}

void TimedEvents::start(GameWorld& world) {
  tinyxml2::XMLDocument document;
  document.Parse(kEvents);
  for (const XmlElement& row : XmlElement(document.RootElement()).children("Event")) {
    EventReward& event = events[row.number("type")];
    event.load(row);
    event.start = world.now().addDays(-kDaysBefore);
    event.end = world.now().addDays(kDaysAfter);
  }
}

}  // namespace kelvara
