#pragma once

#include <cstdint>
#include <map>
#include <string_view>
#include <vector>

#include "base/Service.h"
#include "model/RewardEvent.h"

namespace kelvara {

/// The lists of rewards that the periods of events refer to by id.
class SpecialEventRewardConfig : public Service<SpecialEventRewardConfig> {
 public:
  void load(std::string_view path);
  /// False, with the list as it was, for an unknown id.
  bool getRewardInfos(int32_t id, std::vector<EventRewardInfo>& rewards) const;

  bool operator==(const SpecialEventRewardConfig&) const = default;

 private:
  std::map<int32_t, std::vector<EventRewardInfo>> rewards_;
};

}  // namespace kelvara
