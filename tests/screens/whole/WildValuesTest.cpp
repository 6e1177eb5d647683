// Replies that are well formed but hold values that no server should send.

#include <limits>

#include "model/RoleChanges.h"
#include "net/messages/BattleMessages.h"
#include "screens/cards/GrowthScreen.h"
#include "tests/game/ReadyForBattle.h"
#include "tests/game/Rewards.h"
#include "tests/game/WithReply.h"
#include "tests/screens/battle/Battles.h"
#include "ui/scene/StartBattle.h"

namespace kelvara {
namespace {

constexpr int32_t kBillion = 1'000'000'000;
constexpr int64_t kOnlyCard = 101;

/// Changes the player's state as a reply would, without another login.
void receive(Game& game, const std::function<void(GameWorld&)>& change) {
  game.server.with(change);
  game.role() = game.serverRole();
}

Card& onlyCard(GameWorld& world) {
  auto& cards = world.role().cards;
  std::erase_if(cards, [](const auto& held) { return held.first != kOnlyCard; });
  return cards.at(kOnlyCard);
}

void openRun(Game& game, auto Role::* mode, int layer, int32_t floor, int32_t progress) {
  receive(game, [&](GameWorld& world) {
    auto& run = world.role().*mode;
    run.time = world.now();
    run.floor = floor;
    run.progress = progress;
    run.levelId = 1;
  });
  game.open(layer);
}

/// `level` is what the card would reach with all available materials.
void expectGrowth(Game& game, const std::function<void(Card&)>& change, int32_t level) {
  receive(game, [&](GameWorld& world) {
    change(onlyCard(world));
    Card codex = makeCard(404, 110, 1);
    for (codex.uid = 1; codex.uid < 10; ++codex.uid) addCard(world.role(), codex);
  });
  enterGrowthScreen(LayerId::CardView, LayerId::CardGrowup, game.role().getCard(kOnlyCard));
  game.settle();
  game.tap(str("ONEKEY_SELECT"));
  const std::vector<std::string> texts = game.texts();
  const auto after = std::find(std::ranges::find(texts, "LV.") + 1, texts.end(), "LV.");
  ASSERT_LT(after, texts.end() - 1);
  EXPECT_EQ(after[1], std::to_string(level));
}

template <class Reply>
void winRewards(Game& game, BattleType::Code type, const GeneralRewardsReturn& rewards) {
  readyForBattle(game, type);
  startBattle(type);
  awaitBattle(game);
  Reply reply;
  reply.rewards = rewards;
  reply.base = game.role().base;
  withReply(game, reply, [&] { skipBattle(game); });
  ASSERT_TRUE(game.runUntil([&] { return showsRewards(game); }, 5));
  skipRewards(game);
}

void drawFirstCards(Game& game, const std::function<void(std::vector<ShopInfo>&)>& change) {
  game.arrange([&](GameWorld& world) {
    world.role() = world.newcomer;
    world.base().tutorialProgress = 1;
    change(world.player.settings.shop.infos);
  });
  game.passTime(60);
  game.open(LayerId::BuyCard);
  game.tap(str("BUY"));
  game.tap(str("SKIP_ANIM"));
  game.stage.run(3);
  EXPECT_EQ(game.role().base.tutorialProgress, 2);
}

struct WildValue {
  const char* name;
  void (*meet)(Game&);  // ends on a screen with a BACK button
};

const WildValue kWildValues[] = {
    {"DeckSlots",
     [](Game& game) {
       receive(game, [](GameWorld& world) { world.base().deckSlots = kBillion; });
       game.open(LayerId::EditPlayerDeck);
     }},
    {"SmashProgress", [](Game& game) { openRun(game, &Role::smash, LayerId::Smash, 0, kBillion); }},
    {"SmashFloor",
     [](Game& game) { openRun(game, &Role::smash, LayerId::Smash, kBillion, kBillion); }},
    {"RogProgress", [](Game& game) { openRun(game, &Role::rog, LayerId::Rog, 0, kBillion); }},
    {"RogFloor", [](Game& game) { openRun(game, &Role::rog, LayerId::Rog, kBillion, kBillion); }},
    {"CardLevel",
     [](Game& game) {
       expectGrowth(game, [](Card& card) { card.level = -100'000'000; }, -100'000'000);
     }},
    {"CardEvolutions",
     [](Game& game) { expectGrowth(game, [](Card& card) { card.evolve = 10'000'000; }, 90); }},
    {"CardValues",
     [](Game& game) {
       receive(game, [](GameWorld& world) {
         Card& card = onlyCard(world);
         card.attack = std::numeric_limits<float>::quiet_NaN();
         card.hp = 1e30f;
       });
       game.open(LayerId::CardView);
     }},
    {"Pills",
     [](Game& game) {
       const int32_t before = countOf(game.role().evolvePills, 1);
       winRewards<MessageReturnSmashEnd>(
           game, BattleType::Smash, {.cardEvolvePills = std::vector(2000, CardEvolvePill{1, 1})});
       EXPECT_EQ(countOf(game.role().evolvePills, 1), before + 2000)
           << "the player gets every pill, even if fewer are shown";
     }},
    {"BossPoints",
     [](Game& game) {
       winRewards<MessageReturnBossEnd>(game, BattleType::Boss,
                                        {.points = -kBillion, .ptsRatio = 1e-30f});
     }},
    {"NoCards",
     [](Game& game) {
       receive(game, [](GameWorld& world) { world.role().cards.clear(); });
       game.open(LayerId::EditPlayerDeck);
     }},
    {"NoTutorialOffer",
     [](Game& game) { drawFirstCards(game, [](auto& offers) { offers.clear(); }); }},
    {"ExpiredTutorialOffer",
     [](Game& game) { drawFirstCards(game, [](auto& offers) { offers.front().limited = true; }); }},
};

class WildValues : public testing::TestWithParam<WildValue> {};

TEST_P(WildValues, LeaveThePlayerAWayOut) {
  Game game;
  GetParam().meet(game);
  const int layer = game.layer();
  game.tap(str("BACK"));
  EXPECT_NE(game.layer(), layer);
}

INSTANTIATE_TEST_SUITE_P(Replies, WildValues, testing::ValuesIn(kWildValues),
                         [](const auto& info) { return info.param.name; });

}  // namespace
}  // namespace kelvara
