#pragma once

#include <array>
#include <cstdint>
#include <string_view>
#include <vector>

#include "base/DateTime.h"
#include "base/Service.h"
#include "base/Xml.h"

namespace kelvara {

/// A card that can be bought with what smelting yields, between two dates.
struct SmeltingCardExchange {
  int32_t cardid = 0, cost = 0;
  DateTime start{2000, 1, 1, 0, 0, 0}, end{2030, 1, 1, 0, 0, 0};  // `end` is excluded

  void read(const XmlElement& row);
  bool operator==(const SmeltingCardExchange&) const = default;
};

/// What cards are worth when they are smelted.
class SmeltingInfo : public Service<SmeltingInfo> {
 public:
  void load(std::string_view path);

  /// 0 for fodder, which can't be smelted.
  int32_t getCardSmeltingValue(int32_t cardId, int32_t count) const;
  // The exchanges that run now.
  void getCurrentList(std::vector<SmeltingCardExchange>& exchanges) const;
  bool getCurrent(int32_t cardId, SmeltingCardExchange& exchange) const;

  bool operator==(const SmeltingInfo&) const = default;

 private:
  std::array<int32_t, 5> values_{};  // by rarity
  std::vector<SmeltingCardExchange> exchanges_;
};

}  // namespace kelvara
