#include "model/ShopRecords.h"

#include <algorithm>
#include <iterator>

namespace kelvara {

bool ShopDiscount::loadConfig(const XmlElement& element) {
  static constexpr std::string_view kCurrencies[] = {"gold", "money", "ticket", "festivalmoney0"};
  const auto currency = std::ranges::find(kCurrencies, element.text("type"));
  if (currency == std::end(kCurrencies)) return false;
  type = static_cast<int32_t>(currency - kCurrencies);
  discount = element.number("discount");
  const std::string from = element.text("starttime"), to = element.text("endtime");
  if (from.empty() || to.empty()) return false;
  startTime.setTime_Str(from);
  endTime.setTime_Str(to);
  return true;
}

bool SlotShopInfo::loadConfig(const XmlElement& element) {
  if (!element) return false;
  *this = {};
  element("maxmoneycount", maxmoneycount, "slotbasecost", slotbasecost, "slotcost", slotcost,
          "refreshcost", refreshcost, "starttime", starttime, "endtime", endtime);
  return true;
}

bool ExchangeShopInfo::loadConfig(const XmlElement& element) {
  if (!element) return false;
  *this = {};
  element("refreshcost", refreshcost, "starttime", starttime, "endtime", endtime);
  return true;
}

}  // namespace kelvara
