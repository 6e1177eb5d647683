#pragma once

#include <map>
#include <string>
#include <vector>

#include "model/ActivityRecords.h"
#include "model/RewardEvent.h"

namespace kelvara {

/// What the server gives away besides the reward rules, from "server/Events.xml".
struct EventCatalogue {
  std::vector<EventReward> events;  // without their dates
  std::vector<ActivityInfo> activities;
  std::map<std::string, GeneralRewards> giftCodes;
};

/// Read on the first call, which the first world makes.
const EventCatalogue& eventCatalogue();

}  // namespace kelvara
