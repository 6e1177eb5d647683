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

/// Everything that the server remembers: one real player at a time, among made-up others. Its rules
/// are the tables of the process, which it loads if nobody has.
class GameWorld {
 public:
  GameWorld();

  MessageReturnLogin player;     // as the next login returns it
  Role newcomer;                 // what a player begins with
  std::optional<DateTime> time;  // a fixed server time; without it, the device's

  int32_t version = 43'000'000;
  std::map<std::string, std::string> patches;  // files by path
  bool asksForRealName = false;                // from accounts that have not passed the check
  bool givesAway = false;                      // every order is paid for at once
  AccountBook book;

  Role& role() { return player.role; }
  RoleBase& base() { return player.role.base; }
  DateTime now() const;

  /// What one subject remembers besides the player's `Role`: a record with a `kName`, under which
  /// it is stored. Its `void start(GameWorld&)`, if any, fills it on first use; its
  /// `void renew(GameWorld&)`, if any, brings it in line with the tables when it is read back. Its
  /// members are stored in the order of their declaration, so don't reorder them.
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
    log("The server's saved data for \"{}\" can't be read, so it is reset", State::kName);
    *state = {};
  }
  if constexpr (requires { state->start(*this); }) state->start(*this);
  return *state;
}

}  // namespace kelvara
