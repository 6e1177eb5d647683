#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "base/Service.h"

namespace kelvara {

/// Descriptions of the items that have no table of their own.
struct ItemDesc : Service<ItemDesc> {
  std::string tiliwanDesc, jingliwanDesc;  // the pills that refill AP and PP
  std::string crystalDesc;
  std::vector<std::string> evolvePillDesc;     // by level, from 1
  std::vector<std::string> festivalMoneyDesc;  // by kind, from 0

  void load(std::string_view path);
  bool operator==(const ItemDesc&) const = default;
};

}  // namespace kelvara
