#pragma once

#include "model/Items.h"
#include "net/messages/SharedReplies.h"

// Purchases in the platform's store.

namespace kelvara {

struct EditorPurchaseResponse {
  static constexpr int32_t typeId = 401;
};
struct EditorPurchaseRequest {
  static constexpr int32_t typeId = 400;
  using Reply = EditorPurchaseResponse;
  static constexpr bool outlivesDay = true;
  std::string orderId, productId;
};

/// When `purchases` is empty, the other fields have no meaning.
struct CheckPurchaseResponse {
  static constexpr int32_t typeId = 403;
  RoleBase base;
  std::vector<PurchaseRecord> purchases;  // credited now
  std::map<std::string, int32_t> payCounts;
};
/// Fetches the purchases that the store has confirmed to the server.
struct CheckPurchaseRequest {
  static constexpr int32_t typeId = 402;
  using Reply = CheckPurchaseResponse;
  static constexpr bool outlivesDay = true;
};

using PurchaseMessages = Types<EditorPurchaseRequest, CheckPurchaseRequest>;

}  // namespace kelvara
