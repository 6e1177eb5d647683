#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "net/ClientManager.h"

// The JSON that the client exchanges with the agent and account servers. Members are written in
// alphabetical order.

namespace kelvara {

/// One file of a patch.
struct FileInfo {
  std::string path;  // relative to the folder of the game's data
  std::string md5;
  uint32_t size = 0;
  static bool json(auto& self, auto& io) {
    return io("md5", self.md5, "path", self.path, "size", self.size);
  }
  bool operator==(const FileInfo&) const = default;
};

/// The states of an open `Server`. Any other state means that it is closed.
struct ServerState {
  enum : int32_t { Normal, Busy, Recommended = 3 };
};

struct UpdateFileList {
  static constexpr const char* path = "/api/agent/PatchUpdate";
  int32_t version = 0;  // as in `ClientManager::getLocalVersion`
  std::string updateUrl;
  std::vector<FileInfo> files;
  std::vector<Server> servers;
  static bool json(auto& self, auto& io) {
    return io("files", self.files, "servers", self.servers, "updateUrl", self.updateUrl, "version",
              self.version);
  }
};

struct RealNameQuery {
  static constexpr const char* path = "/Authentication/Query";
  static constexpr const char* needed = "2";
};

struct RealNameCheck {
  static constexpr const char* path = "/Authentication/Check";
  static constexpr const char* passed = "success";
  int32_t accountId = 0;
  std::string idNumber, name;
  static bool json(auto& self, auto& io) {
    return io("AccountId", self.accountId, "IdNum", self.idNumber, "Name", self.name);
  }
};

struct DeleteAccountRequest {
  static constexpr const char* path = "/account/DeleteAccount";
  static constexpr const char* deleted = "S";
  int32_t id = 0;
  std::string name, password;
  static bool json(auto& self, auto& io) {
    return io("id", self.id, "name", self.name, "password", self.password);
  }
};

struct CreateOrderRequest {
  static constexpr const char* path = "/api/Order/CreateOrder";
  int32_t accountId = 0, platformId = 0;
  std::string productId;
  int32_t roleId = 0, serverId = 0;
  static bool json(auto& self, auto& io) {
    return io("accountId", self.accountId, "platformId", self.platformId, "productId",
              self.productId, "roleId", self.roleId, "serverId", self.serverId);
  }
};

struct CreateOrderResponse {
  int32_t code = 0;  // 0: created
  std::string msg, orderId, productId;
  static bool json(auto& self, auto& io) {
    return io("code", self.code, "msg", self.msg, "orderId", self.orderId, "productId",
              self.productId);
  }
};

/// A receipt of `LoginType::International`.
struct VerifyOrderRequest {
  static constexpr const char* path = "/api/Verify/GoogleVerify";
  std::string orderId;
  std::string payload;  // the ids of role, server and account
  std::string productId, purchaseToken;
  static bool json(auto& self, auto& io) {
    return io("orderId", self.orderId, "payload", self.payload, "productId", self.productId,
              "purchaseToken", self.purchaseToken);
  }
};

/// A receipt of `LoginType::OrderAndReceipt`.
struct VerifyTokenRequest {
  static constexpr const char* path = "/api/huawei/VerifyToken";
  std::string productId, purchaseToken;
  static bool json(auto& self, auto& io) {
    return io("productId", self.productId, "purchaseToken", self.purchaseToken);
  }
};

struct VerifyResponse {
  int32_t errCode = 0;  // 0: valid
  std::string token;    // to be consumed
  static bool json(auto& self, auto& io) {
    return io("errCode", self.errCode, "token", self.token);
  }
};

}  // namespace kelvara
