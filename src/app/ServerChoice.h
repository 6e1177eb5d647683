#pragma once

#include <functional>

#include "net/ClientManager.h"
#include "ui/kit/ScreenLayer.h"

namespace kelvara {

/// The number and name of the chosen server, with a button to change it.
class ServerLine : public Node {
 public:
  bool init(const Server& server, std::function<void()> select);
};

/// The server that was used last, and below it the list of all servers.
class ServerList : public ScreenLayer {
 public:
  /// It closes itself when one is chosen.
  bool init(std::function<void(const Server&)> chosen);
};

}  // namespace kelvara
