#include "config/SpecialEventRewardConfig.h"

#include "base/Lookup.h"
#include "config/XmlTable.h"

namespace kelvara {

void SpecialEventRewardConfig::load(std::string_view path) {
  refill(rewards_, XmlFile(path).children("SpecialRewardInfos"), "id", keepFirst,
         [](std::vector<EventRewardInfo>& list, const XmlElement& event) {
           for (const XmlElement& row : event.children("RewardInfo")) {
             EventRewardInfo& reward = list.emplace_back();
             reward.load(row);
             reward.type = event.number("type");
           }
         });
}

bool SpecialEventRewardConfig::getRewardInfos(int32_t id,
                                              std::vector<EventRewardInfo>& rewards) const {
  return copyTo(rewards, findIn(rewards_, id));
}

}  // namespace kelvara
