#include "config/ShopLookupInfo.h"

#include "config/XmlTable.h"

namespace kelvara {

bool ShopLookupInfo::load(std::string_view path) {
  constexpr const char* kNames[kShops] = {"CardShop",      "MesteryShop",    "GuildShop",
                                          "GuildInstance", "CompeteShop",    "SlotShop",
                                          "BossShop",      "WeekendPVPShop", "ExpeditionShop"};
  const auto read = [](std::set<int32_t>& ids, XmlElement::Children rows) {
    refill(ids, rows, "v");
    ids.erase(ids.begin(), ids.lower_bound(1));
  };
  const XmlFile file(path);
  for (int i = 0; i < kShops; ++i) {
    const XmlElement shop = file.child(kNames[i]);
    read(shops_[i].cards, shop.children("c"));
    read(shops_[i].pills, shop.children("e"));
  }
  return true;
}

}  // namespace kelvara
