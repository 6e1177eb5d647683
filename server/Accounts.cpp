#include "server/Accounts.h"

#include <sodium.h>

#include "base/Encoding.h"
#include "server/Arenas.h"
#include "server/Blessings.h"
#include "server/Ledger.h"
#include "server/answers/RewardAnswers.h"
#include "server/answers/StoryAnswers.h"

namespace kelvara {

namespace {

const bool kHasSodium = sodium_init() >= 0;

/// The tables may have changed since the last login. Wounds stay.
void updateCards(Role& role) {
  for (auto& [uid, card] : role.cards) card.updateInfo();
  for (Card& lent : role.rog.cards) lent.updateInfo();
  for (Card& wounded : role.expedition.woundedCards) {
    const float hpLeft = wounded.hp;
    wounded.updateInfo();
    wounded.hp = std::min(wounded.hp, hpLeft);
  }
}

}  // namespace

bool StoredAccount::setCredentials(const std::string& newName, const std::string& password) {
  char hash[crypto_pwhash_STRBYTES];
  const bool isHashed = kHasSodium && crypto_pwhash_str(hash, password.data(), password.size(),
                                                        crypto_pwhash_OPSLIMIT_INTERACTIVE,
                                                        crypto_pwhash_MEMLIMIT_INTERACTIVE) == 0;
  if (!isHashed) return false;
  name = newName;
  passwordHash = hash;
  owner.clear();
  return true;
}

bool StoredAccount::hasPassword(const std::string& password) const {
  return crypto_pwhash_str_verify(passwordHash.c_str(), password.data(), password.size()) == 0;
}

std::string ownerKey(const std::string& uid, int32_t channel) {
  const std::string text = std::to_string(channel) + ":" + uid;
  unsigned char hash[crypto_generichash_BYTES];
  crypto_generichash(hash, sizeof hash, reinterpret_cast<const unsigned char*>(text.data()),
                     text.size(), nullptr, 0);
  return base64_encode(hash, sizeof hash);
}

StoredAccount& enrolPlayer(GameWorld& world) {
  StoredAccount& account = world.book.add();
  world.player.accountId = account.id;
  parkPlayer(world);
  return account;
}

void parkPlayer(GameWorld& world) {
  StoredAccount* account = world.book.find(&StoredAccount::id, world.player.accountId);
  if (!account) return;
  account->role = world.role();
  account->states = world.saveStates();
}

void switchTo(GameWorld& world, const StoredAccount& account) {
  if (account.id != world.player.accountId) {
    parkPlayer(world);
    world.loadStates(account.states);
    world.player.accountId = account.id;
    world.role() = account.role;
  }
  updateCards(world.role());
  if (!account.name.empty()) world.base().account = account.name;
  if (world.base().playerId > 0) {
    regenerate(world);
    renewBlessings(world);
    renewChances(world);
    renewWeekend(world);
    countLogin(world);
  }
  endLogins(world);
  world.player.serverTime = world.now();
}

void endLogins(GameWorld& world) {
  world.player.loginValue = static_cast<int32_t>(randombytes_random());
}

bool needsRealName(GameWorld& world, int32_t accountId) {
  const StoredAccount* account = world.book.find(&StoredAccount::id, accountId);
  return world.asksForRealName && !(account && account->hasRealName);
}

}  // namespace kelvara
