#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "base/Service.h"
#include "base/Xml.h"
#include "config/RankRewards.h"

namespace kelvara {

/// The ranking match of the weekend.
struct PVPConfig {
  std::string name, desc, tip1, tip2;
  int32_t starttime = 0, endtime = 0;  // hours of the week
  int32_t ap = 1;                      // cost of a fight, in PP
  SpecialReward reward;

  void read(const XmlElement& row);
  bool operator==(const PVPConfig&) const = default;
};

class PVPConfigManager : public Service<PVPConfigManager> {
 public:
  /// False, with no match, when the file has none.
  bool load(std::string_view path);
  void clear() { config.reset(); }

  std::optional<PVPConfig> config;

  bool operator==(const PVPConfigManager&) const = default;
};

}  // namespace kelvara
