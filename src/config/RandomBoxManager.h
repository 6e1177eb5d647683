#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

#include "base/Service.h"
#include "base/Xml.h"
#include "model/GeneralRewards.h"

namespace kelvara {

/// A box that holds one of several rewards.
struct RandomBox {
  struct SRandomBox {
    GeneralRewards rewards;  // at least one; only the first counts
    int32_t rate = 0;        // its weight among the others

    void read(const XmlElement& row);
    static bool fields(auto& self, auto& io) {
      return io(self.rewards, self.rate) && !self.rewards.items.empty();
    }
    bool operator==(const SRandomBox&) const = default;
  };
  int32_t type = 0;
  std::vector<SRandomBox> entries;

  /// Takes out the cards, inscriptions and runes of that list, which may be null.
  void removeExcepts(const GeneralRewards* excepts);
  /// Adds the chance of each entry in per cent.
  void calcRate(std::vector<float>& rates) const;
  /// Draws; false when there is nothing to draw.
  bool getReward(GeneralRewardInfo& reward) const;

  void read(const XmlElement& row);
  bool operator==(const RandomBox&) const = default;
};

/// All random boxes. Several may share a type: opening it then gives a reward from each of them.
class RandomBoxManager : public Service<RandomBoxManager> {
 public:
  void load(std::string_view path);

  /// What a box may hold, with the chance of each reward in per cent added to `rates`.
  GeneralRewards getRandomBoxContent(int32_t type, std::vector<float>& rates,
                                     const GeneralRewards* excepts = nullptr) const;
  /// What opening `count` boxes gives.
  GeneralRewards getRandomBoxResult(int32_t type, int32_t count,
                                    const GeneralRewards* excepts = nullptr) const;

  bool operator==(const RandomBoxManager&) const = default;

 private:
  std::vector<RandomBox> boxesOf(int32_t type, const GeneralRewards* excepts) const;

  std::vector<RandomBox> boxes_;
};

}  // namespace kelvara
