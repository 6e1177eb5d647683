#pragma once

#include <cstdint>

namespace kelvara {

/// The distribution channels that have rules of their own; app/AccessPlatform.cpp lists all but
/// `OwnStore`, which no host can name.
struct LoginType {
  enum : int32_t {
    Own = 0,  // the game's own accounts
    Uc = 2,
    Xiaomi = 6,
    Oppo = 20,
    Vivo = 22,
    OrderAndReceipt = 24,  // sells by orders, and confirms them with receipts
    SocialSite = 62,       // has its own prices, and new versions on the game's social page
    LastDomestic = 999,
    OwnStore = 10001,       // the game's own accounts, in a store's edition
    International = 10002,  // the game's own accounts; the store sells and gives receipts
  };
};

}  // namespace kelvara
