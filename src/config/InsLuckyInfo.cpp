#include "config/InsLuckyInfo.h"

#include "config/Weighted.h"
#include "config/XmlTable.h"

namespace kelvara {

void InsLuckyInfo::Load(std::string_view path) {
  const XmlFile file(path);
  const XmlElement lucky = file.child("LuckyValue");
  luckyValue_ = lucky.number("value");
  refill(weights_, lucky.children("Ins"), "value", keepFirst,
         [](int32_t& weight, const XmlElement& row) { row("pr", weight); });
  refill(inscriptions_, file.child("InsList").children("Ins"), "id");
}

int32_t InsLuckyInfo::getRandomLucky() const {
  const auto lucky = pickWeighted(weights_, [](const auto& entry) { return entry.second; });
  return lucky == weights_.end() ? 0 : lucky->first;
}

std::vector<int32_t> InsLuckyInfo::getRandomLucky(int32_t n) const {
  std::vector<int32_t> values;
  for (; n > 0; --n) values.push_back(getRandomLucky());
  return values;
}

}  // namespace kelvara
