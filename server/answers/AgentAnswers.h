#pragma once

#include <optional>
#include <span>
#include <string>

namespace kelvara {

class GameWorld;

/// What a channel tells the agent server when it has taken the money for an order. The local server
/// believes anybody.
struct PaidOrder {
  static constexpr const char* path = "/api/Order/Paid";
  std::string orderId;
  static bool json(auto& self, auto& io) { return io("orderId", self.orderId); }
};

/// One address of the agent or account server that JSON is posted to.
struct AgentRoute {
  const char* path;
  /// Returns nothing if the body isn't a valid request.
  std::optional<std::string> (*run)(GameWorld& world, const std::string& body);
};
std::span<const AgentRoute> agentRoutes();

}  // namespace kelvara
