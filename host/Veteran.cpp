#include "host/Veteran.h"

#include "app/AppUtils.h"
#include "base/Lookup.h"
#include "config/RewardManager.h"
#include "net/ClientManager.h"
#include "server/Decks.h"
#include "server/Guilds.h"

namespace kelvara {

namespace {

/// The server's veteran only has a beginner's deck. The second deck is for the boss that doesn't
/// admit cards of Oakenmar.
void arm(Role& role) {
  constexpr int64_t kHeroes[] = {108, 110, 112, 120, 122, 124, 134, 136};  // uids
  constexpr int32_t kOakenmar = 2;
  constexpr int32_t kAllStars = 5, kEvolvesForRunes = 6;
  Deck& deck = role.decks.decks[0] = {.strategy = role.strategies.begin()->first};
  Deck& withoutOakenmar = role.decks.decks[1] = deck;
  for (auto& [uid, card] : role.cards) {
    if (!contains(kHeroes, uid)) continue;
    card.evolve = kEvolvesForRunes;
    card.makeInfo(card.id, card.getMaxLevel(), kAllStars);
    addIfAllowed(role, deck, uid);
    if (card.getCountry() != kOakenmar) addIfAllowed(role, withoutOakenmar, uid);
  }
  role.decks.defensiveDeck = deck;
}

}  // namespace

void adoptVeteran(GameWorld& world) {
  ClientManager& client = ClientManager::instance();
  if (!client.init()) return;
  const std::string name = world.base().account, password = AppUtils::getUUID();
  StoredAccount* veteran = world.book.find(&StoredAccount::name, name);
  const Account* known = findBy(client.accounts, &Account::name, name);
  if (veteran && known && !known->password.empty()) return;
  if (!veteran) {
    arm(world.role());
    joinGuild(world, Guild::Chairman);
    veteran = &enrolPlayer(world);
  }
  if (!veteran->setCredentials(name, password)) return;
  client.addAccount(name, password);
  // No banners for what was earned long ago.
  const GuildRoll* roll = ownGuild(world);
  RewardManager::instance().getAllUnlockedReward(veteran->role, roll ? roll->guild : Guild(),
                                                 client.announcedRewards);
  client.saveUserConfig();
}

}  // namespace kelvara
