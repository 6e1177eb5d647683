#include <algorithm>
#include <chrono>

#include "config/ConfigManager.h"
#include "model/RoleChanges.h"
#include "server/Answers.h"

namespace kelvara {

namespace {

/// A player with the first `cards` cards of the sample data, half of them grown.
Role makePlayer(int32_t level, int32_t cards) {
  Role role;
  RoleBase& base = role.base;
  const RoleExpConfig& grants = *ConfigManager::instance().getRoleExp(level);
  base.playerId = 1001;
  base.account = "traveller";
  base.name = "Rowan";
  base.level = level;
  base.headIcon = 1;
  base.hp = std::max(grants.hp, 800);
  base.deckCost = std::max(grants.cost, 20);
  base.deckSlots = std::max(grants.slot, 4);
  base.ap = 60;
  base.pp = 6;

  Deck& deck = role.decks.decks[0];
  for (int32_t id = 1; id <= cards; ++id) {
    Card card{.uid = 100 + id, .id = id, .attack = 60, .hp = 300, .level = 1, .stars = 1};
    const bool isGrown = id % 2 == 0 && level > 1;
    card.makeInfo(id, isGrown ? 20 : 1, isGrown ? 3 : 1);
    addCard(role, card);
    if (id <= 4) deck.cards.push_back(card.uid);
  }
  role.decks.defensiveDeck = deck;
  return role;
}

/// Enough of everything to use each screen.
Role makeExperienced() {
  Role role = makePlayer(40, 36);
  RoleBase& base = role.base;
  base.vipLevel = 3;
  base.gold = 5'000'000;
  base.money = 10'000;
  base.honor = base.token = base.crystal = 5000;
  base.tiger = base.jade = base.dragon = 500;
  base.apPill = base.ppPill = 10;
  base.tutorialProgress = 7;
  base.firstBattle = 1;
  for (int32_t id = 1; id <= 6; ++id)
    role.strategies[200 + id] = {.uid = 200 + id, .id = id, .level = id};
  for (const int32_t id : {401, 591, 2521, 2501, 402, 592}) addItem(role.inscriptions, {id, 3});
  for (const int32_t id : {5001, 5002, 5003}) addItem(role.runes, {id, 1});
  for (int32_t id = 1; id <= 7; ++id) addItem(role.evolvePills, {id, 20});
  for (int32_t id = 0; id < 3; ++id) addItem(role.festivalMoney, {id, 100});
  return role;
}

}  // namespace

GameWorld::GameWorld() {
  // The client may load its tables later, or never.
  Installed<ConfigManager> tables;
  tables->loadCardConfig("config/CardBaseInfo.xml");
  tables->loadRoleExp("config/ExpConfig.xml");
  player.accountId = 1;
  player.role = makeExperienced();
  newcomer = makePlayer(1, 6);
}

DateTime GameWorld::now() const {
  using std::chrono::system_clock;
  return time.value_or(DateTime(int64_t{system_clock::to_time_t(system_clock::now())}));
}

}  // namespace kelvara
