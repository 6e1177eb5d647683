#include "model/RewardEvent.h"

#include <optional>

#include "config/SpecialEventRewardConfig.h"
#include "config/WeekWindows.h"

namespace kelvara {

namespace {

struct Period {
  DateTime start, end;
  const std::vector<EventRewardInfo>* rewardInfos;
};

bool isMainPeriod(const EventReward& event) { return DateTime::now().isIn(event.start, event.end); }

std::optional<Period> runningPeriod(const EventReward& event) {
  const DateTime now = DateTime::now();
  if (now.isIn(event.start, event.end)) return Period{event.start, event.end, &event.rewardInfos};
  if (event.type != EventReward::Pay) return {};
  for (const EventReward::EventDate& date : event.dates)
    if (now.isIn(date.start, date.end)) return Period{date.start, date.end, &date.rewardInfos};
  for (const EventReward::EventTime& time : event.times) {
    WeekHour window{time.startHour, time.endHour};
    if (!window.isIn(now.getWeekHour())) continue;
    if (window.end < 0) window.end = kWeekHours;  // without an end, it runs to the end of the week
    const WindowTurn turn = turnOf(window, now, true);
    return Period{turn.start, turn.end, &time.rewardInfos};
  }
  return {};
}

/// The list, or an empty one for null.
template <class List>
const List& orEmpty(const List* list) {
  static const List kEmpty;
  return list ? *list : kEmpty;
}

template <class List>
void loadAll(List& list, const XmlElement::Children& rows) {
  list.clear();
  for (const XmlElement& row : rows) list.emplace_back().load(row);
}

}  // namespace

void EventRewardInfo::load(const XmlElement& element) {
  element("require", require, "reward", reward, "param1", param1, "param2", param2, "param3",
          param3, "param4", param4, "unlockLevel", unlockLevel, "specialid", specialid);
  count = countLimit = element.number("count", -1);
  rewards.load(element);
}

bool EventRewardInfo::parseRewardXml(std::string_view text) {
  tinyxml2::XMLDocument document;
  document.Parse(text.data(), text.size());
  const XmlElement element = document.FirstChildElement("reward");
  rewards.load(element);
  return static_cast<bool>(element);
}

void EventExchangeOffer::load(const XmlElement& element) {
  element("id", id, "title", title);
  used = 0;
  count = element.number("count", -1);
  vip = element.number("vip");
  vip2 = element.number("vip2");
  level = element.number("level");
  level2 = element.number("level2");
  cost.load(element.child("Cost"));
  goods.load(element.child("Goods"));
}

void EventDropInfo::load(const XmlElement& element) {
  element("type", type);
  for (const XmlElement& row : element.children("DropFestivalMoney")) {
    SEventDrop& drop = drops.emplace_back();
    row("id", drop.id, "count", drop.count, "rate", drop.rate);
  }
}

bool EventReward::load(const XmlElement& element) {
  if (!element) return false;
  const auto special = [](const XmlElement& row, std::vector<EventRewardInfo>& infos) {
    return SpecialEventRewardConfig::instance().getRewardInfos(row.number("rewardid", -1), infos);
  };
  type = element.number("type");
  title = element.text("title");
  start.setTime_Str(element.text("starttime"));
  end.setTime_Str(element.text("endtime"));
  dates.clear();
  for (const XmlElement& row : element.children("Date")) {
    EventDate date;
    date.start.setTime_Str(row.text("startdate"));
    date.end.setTime_Str(row.text("enddate"));
    if (!special(row, date.rewardInfos)) return false;
    dates.push_back(std::move(date));
  }
  times.clear();
  for (const XmlElement& row : element.children("Time")) {
    EventTime time{row.number("starttime", -1), row.number("endtime", -1), {}};
    if (!special(row, time.rewardInfos)) return false;
    times.push_back(std::move(time));
  }
  loadAll(rewardInfos, element.children("RewardInfo"));
  for (EventRewardInfo& info : rewardInfos) info.type = type;
  loadAll(exchangeInfos, element.children("ExchangeInfo"));
  loadAll(dropInfos, element.children("EventDrop"));
  return true;
}

bool EventReward::isValid() const { return type > Activities || runningPeriod(*this); }

void EventReward::getDate(DateTime& start, DateTime& end) const {
  if (const auto period = runningPeriod(*this)) {
    start = period->start;
    end = period->end;
  }
}

const std::vector<EventRewardInfo>& EventReward::getRewardsInfo() const {
  const auto period = runningPeriod(*this);
  return orEmpty(period ? period->rewardInfos : nullptr);
}

const std::vector<EventExchangeOffer>& EventReward::getExchangeInfo() const {
  return orEmpty(isMainPeriod(*this) ? &exchangeInfos : nullptr);
}

const std::vector<EventDropInfo>& EventReward::getDropInfo() const {
  return orEmpty(isMainPeriod(*this) ? &dropInfos : nullptr);
}

}  // namespace kelvara
