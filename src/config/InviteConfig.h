#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <string_view>

#include "base/Service.h"
#include "base/Xml.h"
#include "model/GeneralRewards.h"

namespace kelvara {

/// What the player receives once enough invited players have reached a level.
struct InviteReward : GeneralRewards {
  int32_t Index = 0;  // from 1: they are received one after the other
  int32_t PlayerNumber = 0;
  std::string Desc;

  void read(const XmlElement& row);
  bool operator==(const InviteReward&) const = default;
};

/// The rewards for one level of invited players.
struct InvitePlayerLevel {
  int32_t id = 0;  // the level
  std::string Title;
  std::map<int32_t, InviteReward> rewards;  // by index

  void read(const XmlElement& row);
  bool operator==(const InvitePlayerLevel&) const = default;
};

struct InviteConfig : Service<InviteConfig> {
  std::map<int32_t, InvitePlayerLevel> levels;

  void load(std::string_view path);
  bool operator==(const InviteConfig&) const = default;
};

}  // namespace kelvara
