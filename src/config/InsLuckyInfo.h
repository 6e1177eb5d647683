#pragma once

#include <cstdint>
#include <map>
#include <string_view>
#include <vector>

#include "base/Service.h"

namespace kelvara {

/// Luck in blessing cards with inscriptions.
class InsLuckyInfo : public Service<InsLuckyInfo> {
 public:
  void Load(std::string_view path);

  /// The lucky value at which a card's inscription can be chosen.
  int32_t getLuckyValue() const { return luckyValue_; }
  /// The luck that a bless adds, drawn by the weights of the file; 0 without them.
  int32_t getRandomLucky() const;
  std::vector<int32_t> getRandomLucky(int32_t n) const;
  /// What can be chosen for a lucky card.
  const std::vector<int32_t>& inscriptions() const { return inscriptions_; }

  bool operator==(const InsLuckyInfo&) const = default;

 private:
  int32_t luckyValue_ = 0;
  std::map<int32_t, int32_t> weights_;  // by lucky value
  std::vector<int32_t> inscriptions_;
};

}  // namespace kelvara
