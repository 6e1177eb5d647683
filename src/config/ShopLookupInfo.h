#pragma once

#include <array>
#include <cstdint>
#include <set>
#include <string_view>

#include "base/Service.h"

namespace kelvara {

/// Which shops sell a card or an evolve pill. `kind` is 0 for a card, anything else for a pill.
class ShopLookupInfo : public Service<ShopLookupInfo> {
 public:
  bool load(std::string_view path);

  bool isInCardShop(int32_t id, int32_t kind) const { return isIn(CardShop, id, kind); }
  bool isInMesteryShop(int32_t id, int32_t kind) const { return isIn(MysteryShop, id, kind); }
  bool isInGuildShop(int32_t id, int32_t kind) const { return isIn(GuildShop, id, kind); }
  bool isInGiuldInstance(int32_t id, int32_t kind) const { return isIn(GuildInstance, id, kind); }
  bool isInCompeteShop(int32_t id, int32_t kind) const { return isIn(CompeteShop, id, kind); }
  bool isInSlotShop(int32_t id, int32_t kind) const { return isIn(SlotShop, id, kind); }
  bool isInBossShop(int32_t id, int32_t kind) const { return isIn(BossShop, id, kind); }
  bool isInWeekendPVPShop(int32_t id, int32_t kind) const { return isIn(WeekendShop, id, kind); }
  bool isInExpeditionShop(int32_t id, int32_t kind) const { return isIn(ExpeditionShop, id, kind); }

  bool operator==(const ShopLookupInfo& other) const { return shops_ == other.shops_; }

 private:
  enum Place {
    CardShop,
    MysteryShop,
    GuildShop,
    GuildInstance,
    CompeteShop,
    SlotShop,
    BossShop,
    WeekendShop,
    ExpeditionShop,
    kShops
  };
  struct Shop {
    std::set<int32_t> cards, pills;
    bool operator==(const Shop&) const = default;
  };

  bool isIn(Place place, int32_t id, int32_t kind) const {
    return (kind == 0 ? shops_[place].cards : shops_[place].pills).contains(id);
  }

  std::array<Shop, kShops> shops_;
};

}  // namespace kelvara
