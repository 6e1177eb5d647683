#pragma once

#include <cstdint>
#include <map>
#include <set>
#include <string_view>
#include <vector>

#include "base/Lookup.h"
#include "base/Service.h"

namespace kelvara {

/// Cards with special rules, and the pools from which cards are drawn.
class CardPool : public Service<CardPool> {
 public:
  bool Load(std::string_view path);

  /// `getBattleRandomCard` chooses it only from a pool that lists it.
  bool isAbandonCard(int32_t id) const { return abandoned_.contains(id); }
  bool isNotCopyableCard(int32_t id) const { return notCopyable_.contains(id); }
  /// Not used by the game: the server decides which cards it announces to all players.
  bool isBroadcastCard(int32_t id) const { return broadcast_.contains(id); }

  // Empty for an unknown type.
  std::vector<int32_t> getConjureCards(int32_t type) const {
    return valueOr(findIn(conjure_, type));
  }
  std::vector<int32_t> getRogCards(int32_t type) const { return valueOr(findIn(rog_, type)); }
  std::vector<int32_t> getEntireCards(int32_t type) const { return valueOr(findIn(entire_, type)); }
  const std::map<int32_t, std::vector<int32_t>>& rogPools() const { return rog_; }  // by type

  bool operator==(const CardPool&) const = default;

 private:
  std::set<int32_t> abandoned_, notCopyable_, broadcast_;
  std::map<int32_t, std::vector<int32_t>> conjure_, rog_, entire_;  // by type
};

}  // namespace kelvara
