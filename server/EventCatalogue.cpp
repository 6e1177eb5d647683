#include "server/EventCatalogue.h"

#include "server/ServerFile.h"

namespace kelvara {

namespace {

EventReward readEvent(const XmlElement& row) {
  EventReward event;
  event.load(row);
  // The game's own tables have no subtitle for a step, so `load` doesn't read it.
  for (size_t i = 0; const XmlElement& step : row.children("RewardInfo"))
    event.rewardInfos[i++].subtitle = step.text("subtitle");
  return event;
}

ActivityInfo readActivity(const XmlElement& row) {
  ActivityInfo activity{.type = ActivityInfo::kOncePerWindow};
  row("id", activity.id, "name", activity.name, "text", activity.text);
  for (const XmlElement& hours : row.children("Hours"))
    activity.times.push_back({.startHour = hours.number("from"), .endHour = hours.number("to")});
  activity.rewards.load(row.child("Rewards"));
  return activity;
}

EventCatalogue readCatalogue(const XmlElement& root) {
  EventCatalogue catalogue;
  for (const XmlElement& row : root.children("Event")) catalogue.events.push_back(readEvent(row));
  for (const XmlElement& row : root.children("Activity"))
    catalogue.activities.push_back(readActivity(row));
  for (const XmlElement& row : root.children("GiftCode"))
    catalogue.giftCodes[std::string(row.text("code"))].load(row);
  return catalogue;
}

}  // namespace

const EventCatalogue& eventCatalogue() {
  static const EventCatalogue catalogue = readCatalogue(*loadServerFile("server/Events.xml"));
  return catalogue;
}

}  // namespace kelvara
