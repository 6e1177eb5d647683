#include "config/RandomBoxManager.h"

#include <algorithm>

#include "config/Weighted.h"
#include "config/XmlTable.h"

namespace kelvara {

namespace {

bool isExcepted(const GeneralRewardInfo& except, const GeneralRewardInfo& reward) {
  switch (reward.type) {
    case RewardType::Card:
      return (except.type == RewardType::Card || except.type == RewardType::CardInstance) &&
             except.card.id == reward.card.id && except.card.star == reward.card.star;
    case RewardType::Inscription:
      return except.type == reward.type && except.inscription.id == reward.inscription.id;
    case RewardType::Rune:
      return except.type == reward.type && except.rune.id == reward.rune.id;
    default:
      return false;
  }
}

}  // namespace

void RandomBox::SRandomBox::read(const XmlElement& row) {
  rate = row.number("rate");
  rewards.load(row);
}

void RandomBox::read(const XmlElement& row) {
  type = row.number("type");
  fill(entries, row.children("Box"));
  std::erase_if(entries, [](const SRandomBox& entry) { return entry.rewards.items.empty(); });
}

void RandomBox::removeExcepts(const GeneralRewards* excepts) {
  if (!excepts) return;
  std::erase_if(entries, [&](const SRandomBox& entry) {
    return std::ranges::any_of(excepts->items, [&](const GeneralRewardInfo& except) {
      return isExcepted(except, entry.rewards.getReward(0));
    });
  });
}

void RandomBox::calcRate(std::vector<float>& rates) const {
  int64_t sum = 0;
  for (const SRandomBox& entry : entries) sum += entry.rate;
  for (const SRandomBox& entry : entries)
    rates.push_back(sum > 0 ? static_cast<float>(entry.rate) * 100 / static_cast<float>(sum) : 0);
}

bool RandomBox::getReward(GeneralRewardInfo& reward) const {
  const auto drawn = pickWeighted(entries, [](const SRandomBox& entry) { return entry.rate; });
  if (drawn == entries.end()) return false;
  reward = drawn->rewards.getReward(0);
  return true;
}

void RandomBoxManager::load(std::string_view path) {
  refill(boxes_, XmlFile(path).children("RandomBoxs"));
}

std::vector<RandomBox> RandomBoxManager::boxesOf(int32_t type,
                                                 const GeneralRewards* excepts) const {
  std::vector<RandomBox> boxes;
  std::ranges::copy_if(boxes_, std::back_inserter(boxes),
                       [&](const RandomBox& box) { return box.type == type; });
  for (RandomBox& box : boxes) box.removeExcepts(excepts);
  return boxes;
}

GeneralRewards RandomBoxManager::getRandomBoxContent(int32_t type, std::vector<float>& rates,
                                                     const GeneralRewards* excepts) const {
  GeneralRewards content;
  for (const RandomBox& box : boxesOf(type, excepts)) {
    box.calcRate(rates);
    for (const RandomBox::SRandomBox& entry : box.entries)
      content.items.push_back(entry.rewards.getReward(0));
  }
  return content;
}

GeneralRewards RandomBoxManager::getRandomBoxResult(int32_t type, int32_t count,
                                                    const GeneralRewards* excepts) const {
  GeneralRewards result;
  for (const RandomBox& box : boxesOf(type, excepts))
    for (int32_t i = 0; i < count; ++i)
      if (GeneralRewardInfo reward; box.getReward(reward)) result.items.push_back(reward);
  return result;
}

}  // namespace kelvara
