#pragma once

#include <cstdint>
#include <string>

#include "base/Json.h"
#include "model/Card.h"

namespace kelvara {

/// One strategy card that the player owns.
struct Strategy {
  int64_t uid = 0;
  int32_t id = 0;  // of its configuration
  int32_t level = 0, exp = 0;
  int16_t locked = 0;

  static bool json(auto& self, auto& io) {
    return io("uid", self.uid, "id", self.id, "level", self.level, "exp", self.exp, "locked",
              self.locked);
  }
  bool operator==(const Strategy&) const = default;
};

using StrategyPiece = Counted<struct StrategyPieceKind>;  // by strategy configuration
using CardEvolvePill = Counted<struct CardEvolvePillKind>;
using FestivalMoney = Counted<struct FestivalMoneyKind>;
using InscriptionInfo = Counted<struct InscriptionInfoKind>;  // `id` is also that of its skill
using RuneInfo = Counted<struct RuneInfoKind>;                // `id` is also that of its skill
using SkinInfo = Counted<struct SkinInfoKind>;

/// The whole guild's progress on one level of the guild instance.
struct GIProcess {
  int32_t serverWord1 = 0;
  int32_t hp = 0;  // what the level's boss has left
  int32_t serverWord2 = 0;

  bool operator==(const GIProcess&) const = default;
};

/// What one guild member did on a level of the guild instance.
struct MLProcess {
  int32_t levelId = 0;
  int32_t chancesUsed = 0;
  int32_t damage = 0;
  int32_t serverWord1 = 0;

  bool operator==(const MLProcess&) const = default;
};

/// A purchase that the server has confirmed and credited.
struct PurchaseRecord {
  int32_t money = 0, extraMoney = 0;  // rubies
  std::string orderId;
  std::string productId;

  bool operator==(const PurchaseRecord&) const = default;
};

}  // namespace kelvara
