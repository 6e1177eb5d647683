#include <filesystem>

#include "config/BossConfig.h"
#include "host/Veteran.h"
#include "model/GearRules.h"
#include "tests/app/Launch.h"
#include "tests/game/Directly.h"

namespace kelvara {
namespace {

TEST(Veteran, ComesBackWhenTheDeviceHasForgottenThem) {
  Launch game;
  game.server.with(adoptVeteran);
  game.server.with([](GameWorld& world) { world.base().gold = 77, parkPlayer(world); });
  std::filesystem::remove(game.files.path("written/User.Config"));
  *game.client = {};
  game.server.with(adoptVeteran);
  game.startToLogin();
  game.tapEnter();
  EXPECT_EQ(game.layer(), LayerId::Main);
  EXPECT_EQ(game.role().base.gold, 77);
  EXPECT_EQ(game.server.with([](GameWorld& world) { return world.book.accounts.size(); }), 1u);
}

TEST(Veteran, HasCardsForTheirRunes) {
  Launch game;
  game.server.with(adoptVeteran);
  const Role role = game.serverRole();
  for (const int64_t uid : role.decks.decks[0].cards)
    for (const auto& [id, rune] : role.runes)
      EXPECT_TRUE(takesRune(role.getCard(uid), *kRuneRules.find(id))) << uid << ", " << id;
}

TEST(Veteran, HasADeckForEveryBoss) {
  Launch game;
  game.server.with(adoptVeteran);
  const Role role = game.serverRole();
  BossShowInfo boss;
  for (int32_t id = 1; BossShowInfoManager::instance().getBossShowInfo(id, boss); ++id)
    EXPECT_TRUE(std::ranges::any_of(role.decks.decks, [&](const Deck& deck) {
      std::vector<Card> cards;
      for (const int64_t uid : deck.cards) cards.push_back(role.getCard(uid));
      return BossShowInfoManager::checkDeck(cards, boss);
    })) << boss.name;
}

// Ten fights are allowed, and then the boss should be down.
TEST(Veteran, TakesATenthOfTheGuildBossInAFight) {
  constexpr int32_t kHush = 4, kWednesday = 2;
  Launch game;
  game.server.with(adoptVeteran);
  game.setTime(kWednesday, 19);
  const MessageGuildBossStart request{kHush};
  const auto start = askDirectly(game.server, request).second;
  const BattleOutcome outcome = playOut(planBattle(request, start, game.serverRole()));
  const auto end = askDirectly(game.server, MessageGuildBossEnd{kHush, false, outcome}).second;
  const float taken = 1 - static_cast<float>(end.info.boss.hp) / end.info.boss.maxHp;
  EXPECT_NEAR(taken, 0.1f, 0.05f);
}

}  // namespace
}  // namespace kelvara
