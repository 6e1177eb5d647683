#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "base/DateTime.h"
#include "base/Xml.h"
#include "model/GeneralRewards.h"

namespace kelvara {

/// One step of an event: what the player must reach and receives for it.
struct EventRewardInfo {
  std::string require;   // the description
  std::string reward;    // a text of the data files; not shown
  std::string subtitle;  // set by the server only
  int32_t param1 = 0;    // the progress that the step needs; also its key
  int32_t param2 = 0, param3 = 0, param4 = 0;
  int32_t type = -1;  // of the event
  int32_t unlockLevel = 0;
  int32_t specialid = 0;
  int32_t count = 0;       // claims left
  int32_t countLimit = 0;  // claims in all; unlimited below 1
  uint8_t canReceive = 0, received = 0;
  GeneralRewards rewards;

  bool isUsedUp() const { return countLimit >= 1 && count == 0; }
  void load(const XmlElement& element);
  /// Reads the rewards from an XML text with the root element "reward".
  bool parseRewardXml(std::string_view text);
  const std::vector<GeneralRewardInfo>& getRewards() const { return rewards.items; }

  static bool fields(auto& self, auto& io) {
    return io(self.type, self.rewards, self.param1, self.param2, self.param3, self.param4,
              self.require, self.reward, self.canReceive, self.received, self.subtitle,
              self.unlockLevel, self.specialid, self.count, self.countLimit);
  }
  bool operator==(const EventRewardInfo&) const = default;
};

/// Things to exchange for others, in festival events and in the exchange shop.
struct EventExchangeOffer {
  int32_t id = 0;
  std::string title;
  int32_t used = 0;   // exchanges made
  int32_t count = 0;  // exchanges allowed
  int32_t vip = 0, vip2 = 100;
  int32_t level = 0, level2 = 100;
  GeneralRewards cost, goods;

  void load(const XmlElement& element);

  static bool fields(auto& self, auto& io) {
    return io(self.id, self.goods, self.cost, self.title, self.used, self.count, self.vip,
              self.vip2, self.level, self.level2);
  }
  bool operator==(const EventExchangeOffer&) const = default;
};

/// Festival money that battles drop while an event runs.
struct EventDropInfo {
  struct SEventDrop {
    int32_t kind = 0;  // 0 festival money
    int32_t id = 0, count = 0, rate = 0;
    bool operator==(const SEventDrop&) const = default;
  };
  int32_t type = 0;
  std::vector<SEventDrop> drops;

  void load(const XmlElement& element);

  bool operator==(const EventDropInfo&) const = default;
};

/// An event that runs for a time and rewards what the player reaches in it.
struct EventReward {
  enum Type : int32_t { Pay = 4, Level = 14, Festival = 20, ContinuousPay = 21, Activities = 100 };

  struct EventDate {
    DateTime start, end;
    std::vector<EventRewardInfo> rewardInfos;
    bool operator==(const EventDate&) const = default;
  };
  /// Hours of every week, from Monday 00:00; `endHour` is exclusive.
  struct EventTime {
    int32_t startHour = 0, endHour = 0;
    std::vector<EventRewardInfo> rewardInfos;
    bool operator==(const EventTime&) const = default;
  };

  // Further periods of a pay event, with steps of their own.
  std::vector<EventDate> dates;
  std::vector<EventTime> times;
  int32_t type = 0;
  std::string title;
  DateTime start, end;  // of the main period, both included
  std::vector<EventRewardInfo> rewardInfos;
  std::vector<EventExchangeOffer> exchangeInfos;
  std::vector<EventDropInfo> dropInfos;  // only in data files, never sent

  /// False when `SpecialEventRewardConfig` lacks the steps of a further period.
  bool load(const XmlElement& element);

  /// Whether the event is running now. Types above `Activities` always are.
  bool isValid() const;
  bool isServerValid() const { return isValid(); }
  /// The period that runs now; leaves both as they were when none does.
  void getDate(DateTime& start, DateTime& end) const;
  // What applies now: the steps of the current period, and the offers and drops, which only the
  // main period has. The references are valid until the event changes.
  const std::vector<EventRewardInfo>& getRewardsInfo() const;
  const std::vector<EventExchangeOffer>& getExchangeInfo() const;
  const std::vector<EventDropInfo>& getDropInfo() const;

  static bool fields(auto& self, auto& io) {
    return io(self.type, self.title, self.start, self.end, self.rewardInfos, self.exchangeInfos,
              self.dates, self.times);
  }
  bool operator==(const EventReward&) const = default;
};

}  // namespace kelvara
