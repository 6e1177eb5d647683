#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>

#include "base/Fields.h"
#include "base/Log.h"
#include "net/messages/AccountMessages.h"
#include "server/Accounts.h"

namespace kelvara {

/// All that the server remembers: one real player at a time, among made-up others. Its rules are
/// the tables of the process, which it loads if nobody has.
class GameWorld {
 public:
  GameWorld();

  MessageReturnLogin player;     // as the next login brings it
  Role newcomer;                 // what a player begins with
  std::optional<DateTime> time;  // the server's; that of the device's clock until it is set

  int32_t version = 43'000'000;
  std::map<std::string, std::string> patches;  // files by path
  bool asksForRealName = false;                // of the accounts that have not passed the check
  bool givesAway = false;                      // an order counts as paid from the start
  AccountBook book;

  Role& role() { return player.role; }
  RoleBase& base() { return player.role.base; }
  DateTime now() const;

  /// What one subject remembers beside the player's `Role`: a record with `fields`, by which it is
  /// stored, and a `kName`. One that has a `void start(GameWorld&)` is filled by it on first use,
  /// and one that has a `void renew(GameWorld&)` follows the tables by it when it is read back.
  template <class State>
  State& state();
  StoredStates saveStates() const;
  void loadStates(StoredStates stored);

 private:
  struct OpenState {
    std::shared_ptr<void> record;
    void (*write)(const void* record, SocketPackage& package);
  };
  std::map<std::string, OpenState> open_;
  StoredStates stored_;
};

template <class State>
State& GameWorld::state() {
  OpenState& open = open_[State::kName];
  if (open.record) return *static_cast<State*>(open.record.get());
  const auto state = std::make_shared<State>();
  open = {state, [](const void* record, SocketPackage& package) {
            create(*static_cast<const State*>(record), package);
          }};
  if (const auto bytes = stored_.find(State::kName); bytes != stored_.end()) {
    auto package = SocketPackageIn::ofFile({bytes->second.begin(), bytes->second.end()});
    if (parse(*state, package) && package.left() == 0) {
      if constexpr (requires { state->renew(*this); }) state->renew(*this);
      return *state;
    }
    log("What the server has kept of \"{}\" can't be read, and begins anew", State::kName);
    *state = {};
  }
  if constexpr (requires { state->start(*this); }) state->start(*this);
  return *state;
}

}  // namespace kelvara
