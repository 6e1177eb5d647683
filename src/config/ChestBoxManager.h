#pragma once

#include <cstdint>
#include <map>
#include <string_view>

#include "base/Service.h"
#include "model/GeneralRewards.h"

namespace kelvara {

/// Chests from which the player chooses one reward.
class ChestBoxManager : public Service<ChestBoxManager> {
 public:
  void load(std::string_view path);

  /// Empty for an unknown type.
  GeneralRewards getChestBoxContent(int32_t type) const;
  /// The one reward at that index; empty when there is none.
  GeneralRewards getChestBoxResult(int32_t type, int32_t index) const;

  bool operator==(const ChestBoxManager&) const = default;

 private:
  std::map<int32_t, GeneralRewards> chests_;
};

}  // namespace kelvara
