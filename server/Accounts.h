#pragma once

#include <map>
#include <string>
#include <vector>

#include "base/Lookup.h"
#include "model/Role.h"

namespace kelvara {

class GameWorld;

/// The records of `GameWorld::state`, by name, in stored form. They can be too long for a string,
/// whose stored length has 16 bits.
using StoredStates = std::map<std::string, std::vector<char>>;

/// An account, and its player as of the last save or change of player.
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
};

/// All accounts; the part of the world that outlives a run.
struct AccountBook {
  int32_t lastId = 1;  // 1 is the player with whom a world begins
  std::vector<StoredAccount> accounts;

  StoredAccount& add() { return accounts.emplace_back(StoredAccount{.id = ++lastId}); }
  /// Null when there is none.
  template <class T>
  StoredAccount* find(T StoredAccount::* field, const T& value) {
    return findBy(accounts, field, value);
  }
};

/// A hash that is stored instead of the id of a guest or of a channel's user, since that id is as
/// good as a password.
std::string ownerKey(const std::string& uid, int32_t channel = 0);

/// Gives the current player an account, so that they can log in again.
StoredAccount& enrolPlayer(GameWorld& world);
/// Writes the current player into their account, if they have one.
void parkPlayer(GameWorld& world);
/// Logs an account in: its player becomes the current one, and earlier logins end.
void switchTo(GameWorld& world, const StoredAccount& account);
/// Ends all logins with a new login value, which no one can guess from an earlier one.
void endLogins(GameWorld& world);
bool needsRealName(GameWorld& world, int32_t accountId);

}  // namespace kelvara
