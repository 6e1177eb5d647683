#pragma once

#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "base/Service.h"

namespace kelvara {

/// Named notifications, which `post` delivers at once to everyone who listens. Listeners may be
/// added and removed meanwhile.
class Notifications : public Service<Notifications> {
 public:
  /// Posted when the game comes back to the foreground.
  static constexpr char kCameBack[] = "CameBack";

  using Details = std::map<std::string, std::string>;
  using Listener = std::function<void(const Details&)>;

  /// `owner` is never dereferenced: it only tells `forget` whose listeners to remove.
  void listen(const void* owner, std::string_view name, Listener listener);
  void forget(const void* owner, std::string_view name);
  void forget(const void* owner);
  void post(std::string_view name, const Details& details = {});

 private:
  struct Entry {
    const void* owner;
    std::string name;
    Listener listener;
  };
  std::vector<Entry> entries_;
  int posting_ = 0;
};

}  // namespace kelvara
