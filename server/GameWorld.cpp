#include "server/GameWorld.h"

#include <algorithm>

#include "base/Clock.h"
#include "config/LevelInfoManager.h"
#include "config/Tables.h"
#include "model/ClientInfoManager.h"
#include "model/RoleChanges.h"
#include "server/Decks.h"
#include "server/EventCatalogue.h"
#include "server/ShopCatalogue.h"

namespace kelvara {

namespace {

/// Adds an unread mail, with gold when that is not 0.
void post(Role& role, std::string title, std::string text, int32_t gold = 0) {
  Mail mail{.title = std::move(title),
            .text = std::move(text),
            .id = std::ssize(role.mails) + 1,
            .state = Mail::kUnread,
            .time = role.base.createTime};
  if (gold != 0) mail.attachment.pushGold(gold);
  role.mails.push_back(std::move(mail));
}

/// A player with the first `cards` cards that are cheap enough to share a deck. Above level 1,
/// every second card is grown.
Role makePlayer(int32_t level, int32_t cards) {
  Role role;
  RoleBase& base = role.base;
  const RoleExpConfig& grants = *tables().getRoleExp(level);
  base.playerId = 1001;
  base.account = "traveller";
  base.name = "Rowan";
  base.level = level;
  base.hp = std::max(grants.hp, 800);
  base.deckCost = grants.cost;
  base.deckSlots = std::max(tables().getRoleExp(level - 1)->slot, 4);
  base.ap = 60;
  base.pp = 6;

  Deck& deck = role.decks.decks[0];
  for (const CardConfig& kind : tables().all().cards) {
    const auto number = static_cast<int32_t>(role.cards.size()) + 1;
    if (number > cards) break;
    if (kind.type != CardConfig::Normal || kind.cost > base.deckCost / 2) continue;
    const bool isGrown = number % 2 == 0 && level > 1;
    Card card = makeCard(kind.id, isGrown ? 20 : 1, isGrown ? 3 : 1);
    card.uid = 100 + number;
    addCard(role, card);
    if (deck.cards.size() < 4) addIfAllowed(role, deck, card.uid);
  }
  if (!role.cards.empty()) base.headIcon = role.cards.begin()->second.id;
  role.decks.defensiveDeck = deck;
  role.base.createTime = role.base.apTime = role.base.ppTime =
      DateTime(Clock::instance().seconds());
  post(role, "Welcome to Kelvara", "The road is long. Take this with you.", 2000);
  post(role, "A word of advice", "Come back every day: there is always a gift waiting.");
  return role;
}

/// Marks every level of the story as won on its first difficulty, except those of the last chapter.
void clearStory(Role& role) {
  const LevelInfoManager& story = LevelInfoManager::instance();
  for (const auto& [id, chapter] : story.battleFields()) {
    if (id == story.battleFields().rbegin()->first) break;
    for (const int32_t level : chapter.levels)
      putRecord(
          role.levelProgress,
          {.id = level, .cleared = {1, 0, 0}, .chancesLeft = story.getLevelInfo(level)->chance});
  }
}

/// A player to whom everything is open, with enough of everything to use each screen.
Role makeVeteran() {
  Role role = makePlayer(65, 36);
  clearStory(role);
  RoleBase& base = role.base;
  base.vipLevel = 3;
  base.gold = 5'000'000;
  base.money = 10'000;
  base.honor = base.token = base.crystal = 5000;
  base.tiger = base.jade = base.dragon = 500;
  base.apPill = base.ppPill = 10;
  base.tutorialProgress = ClientInfoManager::kLastTutorialStep;
  base.firstBattle = 1;
  post(role, "Your rank in the arena", "The judges have counted. This is your share.", 50'000);
  role.mails.back().attachment.pushMoney(100);
  role.mails.back().attachment.pushHonor(200);
  for (int32_t id = 1; id <= 6; ++id)
    role.strategies[200 + id] = {.uid = 200 + id, .id = id, .level = id};
  for (const int32_t id : {401, 591, 2521, 2501, 402, 592}) addItem(role.inscriptions, {id, 3});
  addItem(role.inscriptions, {0, 25});  // random ones
  for (const int32_t id : {5001, 5002, 5003}) addItem(role.runes, {id, 1});
  for (int32_t id = 1; id <= 7; ++id) addItem(role.evolvePills, {id, 20});
  for (int32_t id = 0; id < 3; ++id) addItem(role.festivalMoney, {id, 100});
  return role;
}

}  // namespace

GameWorld::GameWorld() {
  if (tables().all().cards.empty()) ConfigManager::instance().loadConfig("");
  player.accountId = 1;
  player.role = makeVeteran();
  newcomer = makePlayer(1, 6);
  openShops(*this);
  player.settings.activities = eventCatalogue().activities;
}

DateTime GameWorld::now() const { return time.value_or(DateTime(Clock::instance().seconds())); }

StoredStates GameWorld::saveStates() const {
  StoredStates all = stored_;
  for (const auto& [name, state] : open_) {
    SocketPackage package;
    state.write(state.record.get(), package);
    all[name].assign(package.bytes().begin(), package.bytes().end());
  }
  return all;
}

void GameWorld::loadStates(StoredStates stored) {
  open_.clear();
  stored_ = std::move(stored);
}

}  // namespace kelvara
