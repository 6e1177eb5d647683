#pragma once

#include <map>
#include <string>
#include <vector>

#include "base/Lookup.h"
#include "model/Role.h"

namespace kelvara {

class GameWorld;

/// What `GameWorld::state` holds of a player, by name, as stored: these can be longer than a text.
using StoredStates = std::map<std::string, std::vector<char>>;

/// An account, and its player as it was when another one last had the world or the book was saved.
struct StoredAccount {
  int32_t id = 0;
  std::string name, passwordHash;
  std::string owner;  // the `ownerKey` of one without a name
  uint8_t hasRealName = 0;
  Role role;
  StoredStates states;

  /// From now on only this name and password reach the account. False, with nothing changed, when
  /// the password can't be hashed.
  bool setCredentials(const std::string& newName, const std::string& password);
  bool hasPassword(const std::string& password) const;

  static bool fields(auto& self, auto& io) {
    return io(self.id, self.name, self.passwordHash, self.owner, self.hasRealName, self.role,
              self.states);
  }
};

/// All accounts; the part of the world that outlives a run.
struct AccountBook {
  int32_t lastId = 1;  // that of the player with whom a world begins
  std::vector<StoredAccount> accounts;

  StoredAccount& add() { return accounts.emplace_back(StoredAccount{.id = ++lastId}); }
  /// Null when there is none.
  template <class T>
  StoredAccount* find(T StoredAccount::* field, const T& value) {
    return findBy(accounts, field, value);
  }

  static bool fields(auto& self, auto& io) { return io(self.lastId, self.accounts); }
};

/// Stands for the id of a guest, or of the user of a channel, which is as good as a password.
std::string ownerKey(const std::string& uid, int32_t channel = 0);

/// Gives the player who has the world an account, so that a login can reach him.
StoredAccount& enrolPlayer(GameWorld& world);
/// Writes the player who has the world into his account, if he has one.
void parkPlayer(GameWorld& world);
/// A login: the world is that account's from now on, and earlier logins have ended.
void switchTo(GameWorld& world, const StoredAccount& account);
/// Draws a new login value, which no one can guess from an earlier one.
void endLogins(GameWorld& world);
bool needsRealName(GameWorld& world, int32_t accountId);

}  // namespace kelvara
