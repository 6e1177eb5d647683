#include "engine/EditBox.h"
#include "net/messages/BattleMessages.h"
#include "net/messages/BlessMessages.h"
#include "net/messages/CardMessages.h"
#include "net/messages/GuildMessages.h"
#include "net/messages/MailMessages.h"
#include "net/messages/ShopMessages.h"
#include "screens/EventHub.h"
#include "screens/cards/GrowthScreen.h"
#include "screens/deck/LineupLayer.h"
#include "server/Guilds.h"
#include "tests/game/ReadyForBattle.h"
#include "tests/game/Rewards.h"
#include "tests/screens/battle/Battles.h"
#include "tests/screens/cards/Collection.h"
#include "ui/scene/StartBattle.h"
#include "ui/widgets/ItemSprite.h"

namespace kelvara {
namespace {

/// The first tap leads to another screen; the second comes before it is there.
struct Haste {
  const char* name;
  void (*prepare)(Game&);
  const char *first, *second;
  bool (*endsWell)(Game&);
};

void joinArena(Game& game) {
  game.open(LayerId::Compete);
  game.tap(str("DAILY_START"));
}
bool fights(Game& game) { return game.layer() == LayerId::Battle; }

/// Goes back to the bless screen with everything chosen, and stops while it is still sliding in.
void returnToBless(Game& game) {
  game.arrange([](GameWorld& world) { world.role().inscriptions = {{0, {0, 2}}}; });
  game.open(LayerId::InscriptionBless);
  game.tap(str("SELECT_MOTHERCARD"));
  game.tap(game.all<CardSprite>().at(0));
  game.tap(str("SELECT_SONCARDINSCRIPTION"));
  game.stage.tap(game.all<ItemSprite>().at(0));
  game.runUntil([&] { return game.layer() == LayerId::InscriptionBless; });
  EXPECT_TRUE(isEnabled(game, "INSCRIPTION_BLESS"));
}
bool blessedNobody(Game& game) { return game.sent<MessageCardBless>().empty(); }

const Haste kHastes[] = {
    {"BackAfterAPaidFight", joinArena, "CHALLENGE", "BACK", fights},
    {"TheFrameAfterAPaidFight", joinArena, "CHALLENGE", "tlt_shouye", fights},
    {"ABlessingAfterTheWayBack",
     [](Game& game) {
       returnToBless(game);
       game.settle();
     },
     "BACK", "INSCRIPTION_BLESS", blessedNobody},
    {"ABlessingOnTheWayInAndOut", returnToBless, "tlt_shouye", "INSCRIPTION_BLESS", blessedNobody},
    {"TheFrameAfterAPaidDraw", [](Game& game) { game.open(LayerId::BuyCard); }, "BUY", "tlt_shouye",
     [](Game& game) { return game.layer() == LayerId::BuyCardDetail; }},
    {"TheFrameAfterACardForADeck",
     [](Game& game) {
       game.arrange([](GameWorld& world) {
         std::erase_if(world.role().cards, [](const auto& owned) { return owned.first > 105; });
         world.role().decks.decks[0].cards = {101};
       });
       game.open(LayerId::EditPlayerDeck);
       game.tap(256, 575);  // the second place
       game.tap(cardIcon(game, 102));
     },
     "INTO_DECK", "tlt_shouye",
     [](Game& game) {
       return game.layer() == LayerId::Main &&
              std::ranges::count(game.serverRole().decks.decks[0].cards, 102) == 1;
     }},
    {"AGuildAfterTheSame",
     [](Game& game) {
       game.open(LayerId::GuildOpen);
       game.tap(str("GUILD_CREATE"));
       game.tap(game.all<EditBox>().at(0));
       game.stage.type("Owls\n");
     },
     "CREATE", "CREATE", [](Game& game) { return game.sent<MessageGuildCreate>().size() == 1; }},
    {"ASpinAfterTheWayIntoTheWheel",
     [](Game& game) {
       game.settings->set(stored::kSkipAnimations, true);
       game.arrange([](GameWorld& world) { world.player.settings.slotShop.maxmoneycount = 20; });
       game.openPage(HubPage::SlotShop);
       game.tap(str("SLOT_GO"));
       skipRewards(game);
     },
     "SLOT_ENTER", "SLOT_GO",
     [](Game& game) { return game.sent<MessageSlotShopBuy>().size() == 1; }},
};

bool tap(Game& game, const std::string& key) {
  return game.stage.tap(key.starts_with("tlt_") ? TextStrings::getTitle(key) : str(key.c_str()));
}

class HastyTaps : public testing::TestWithParam<Haste> {};

TEST_P(HastyTaps, CostNothing) {
  const Haste& haste = GetParam();
  Game game;
  haste.prepare(game);
  ASSERT_TRUE(tap(game, haste.first));
  game.stage.run(0.05f);
  ASSERT_TRUE(tap(game, haste.second));
  game.settle();
  EXPECT_TRUE(haste.endsWell(game)) << game.layer();
}

INSTANTIATE_TEST_SUITE_P(Whole, HastyTaps, testing::ValuesIn(kHastes),
                         [](const auto& info) { return info.param.name; });

// The finger may go down before the draw opens, and come up after it.
TEST(HastyTap, HidesNoPaidDrawInWhateverFrameItComes) {
  Game game;
  game.arrange([](GameWorld& world) { world.role().festivalMoney[0].count = 10'000; });
  for (int frames = 0; frames < 32; ++frames) {
    game.open(LayerId::BuyCard);
    const size_t paid = game.sent<MessageBuyCard>().size();
    game.stage.tap(str("BUY"));
    for (int frame = 0; frame < frames; ++frame) game.stage.frame();
    game.stage.hold({64, 50}, 0.05f);  // home
    game.settle();
    if (game.sent<MessageBuyCard>().size() == paid) continue;
    EXPECT_EQ(game.layer(), LayerId::BuyCardDetail) << frames;
    game.tap(str("SKIP_ANIM"));
    game.runUntil([&] { return game.shows(str("CONTINUE_BUY")); });
    if (showsRewards(game)) skipRewards(game);
  }
  EXPECT_GT(game.sent<MessageBuyCard>().size(), 10u);
}

TEST(HastyTap, HidesNoPaidDrawWhoseReplyWasLost) {
  Game game;
  game.open(LayerId::BuyCard);
  game.server.failNext(GameServer::Fault::Dropped);
  game.stage.tap(str("BUY"));
  game.stage.hold({64, 50}, 0.05f);  // home
  game.confirm(str("WEB_RETRY"));
  EXPECT_EQ(game.layer(), LayerId::BuyCardDetail);
  EXPECT_TRUE(game.shows(str("SKIP_ANIM")));
}

/// The button that draws another card appears where the player taps the new card away.
TEST(HastyTap, DrawsNoOtherCardBeforeTheFirstIsSeen) {
  Game game;
  game.open(LayerId::BuyCard);
  game.tapInRow("Village inn", str("BUY"));
  const auto tapAway = [&] {
    game.stage.tap({320, 178});
    game.stage.run(0.3f);
    return game.shows(str("CONTINUE_BUY"));
  };
  ASSERT_TRUE(game.runUntil(tapAway));
  tapAway();
  EXPECT_EQ(game.sent<MessageBuyCard>().size(), 1u);
  game.tap(str("CONTINUE_BUY"));
  EXPECT_EQ(game.sent<MessageBuyCard>().size(), 2u);
}

/// The second tap comes too late for a double tap, but before anybody has seen the next screen.
struct Impatience {
  const char* name;
  void (*prepare)(Game&);
  Point place;
  size_t (*spent)(Game&);
};

template <class Request>
size_t requests(Game& game) {
  return game.sent<Request>().size();
}

constexpr Point kSell{480, 175};  // SELL, which the picker covers with CONFIRM
void chooseCardsToSell(Game& game) {
  ownCards(game, {1, 1, 1});
  game.open(LayerId::SellCard);
  game.tap(str("SELECT_CARD"));
  game.tap(str("SELECT_ALL"));
}

const Impatience kImpatiences[] = {
    {"TenCardsAfterADefeat",
     [](Game& game) {
       readyForBattle(game, BattleType::Tower);
       game.open(LayerId::TowerBattle);
       game.tap(str("FIGHT"));
       giveUpBattle(game);
       ASSERT_TRUE(
           tapUntil(game, [&] { return game.shows(TextStrings::getTitle("tlt_rstDft4")); }));
       game.settle();
     },
     {480, 300},
     requests<MessageBuyCard>},
    {"AGiftWithTheWayToTheGifts",
     [](Game& game) {
       game.open(LayerId::Activity);
       game.stage.drag({300, 200}, {300, 700});
       game.stage.run(1);
     },
     {520, 445},
     requests<MessageGiftShopBuy>},
    {"ASaleWithThePicks", chooseCardsToSell, kSell, requests<MessageCardSell>},
    {"AnEvolutionWithTheCard",
     [](Game& game) {
       game.open(LayerId::CardEvolve);
       game.tap(str("SELECT_MOTHERCARD"));
     },
     {480, 160},
     requests<MessageCardEvolve>},
    {"ACardOfWhoseStarsOnlyTheNextQuestionTells",
     [](Game& game) {
       ownCards(game, {1, 404});
       changeCard(game, 2, [](Card& card) { card.stars = 2; });
       enterGrowthScreen(LayerId::CardView, LayerId::CardGrowup, game.role().getCard(1));
       game.settle();
       game.tap(555, 505);
       game.tap(cardIcon(game, 2));
       game.tap(str("CONFIRM"));
       game.tap(str("GROWUP"));
     },
     {208, 384},
     requests<MessageCardGrowup>},
    {"GoldWithTheQuestionWhetherToGiveAny",
     [](Game& game) {
       game.arrange([](GameWorld& world) { joinGuild(world).guild.welfare = {2100}; });
       game.open(LayerId::GuildOpen);
       game.tap(str("GUILD_WELFARE"));
       game.stage.run(0.5f);
       game.tapInRow("Hall of Feasts", str("GUILD_CONTRIBUTE"));
     },
     {208, 362},
     requests<MessageGuildContribute>},
    {"AMailWithTheWayToIt",
     [](Game& game) {
       game.arrange(
           [](GameWorld& world) { world.role().mails.assign(4, {.state = Mail::kUnread}); });
       game.open(LayerId::Mail);
     },
     {520, 225},
     requests<MessageDeleteMail>},
};

class ImpatientTap : public testing::TestWithParam<Impatience> {};

TEST_P(ImpatientTap, PaysForNothing) {
  const Impatience& impatience = GetParam();
  for (const auto& [taps, pause] : {std::pair(2, 0.25f), {2, 0.5f}, {3, 0.32f}}) {
    Game game;
    impatience.prepare(game);
    const size_t before = impatience.spent(game);
    for (int tap = 0; tap < taps; ++tap) {
      if (tap > 0) game.stage.run(pause);
      game.stage.tap(impatience.place);
    }
    game.settle();
    EXPECT_EQ(impatience.spent(game), before) << taps << " taps, seconds between them: " << pause;
    game.tap(impatience.place.x, impatience.place.y);
    EXPECT_EQ(impatience.spent(game), before + 1)
        << "once the player has looked, a tap here sends the request";
  }
}

INSTANTIATE_TEST_SUITE_P(Whole, ImpatientTap, testing::ValuesIn(kImpatiences),
                         [](const auto& info) { return info.param.name; });

/// The first tap puts another button in the same place, for which the second isn't meant.
const Impatience kReplacements[] = {
    {"AutoBecomesSkip",
     [](Game& game) {
       game.arrange([](GameWorld& world) { world.role().decks.decks[0].strategy = 201; });
       readyForBattle(game, BattleType::Smash);
       startBattle(BattleType::Smash);
       awaitBattle(game);
     },
     {536, 34},
     requests<MessageSmashEnd>},
    {"JoinBecomesCancel",
     [](Game& game) { game.open(LayerId::GuildOpen); },
     {516, 600},
     requests<MessageGuildCancelApply>},
};

class SecondTap : public testing::TestWithParam<Impatience> {};

TEST_P(SecondTap, CountsOnceThePlayerHasLooked) {
  const auto& [name, prepare, place, spent] = GetParam();
  for (const float pause : {0.05f, 0.35f}) {
    Game game;
    prepare(game);
    game.stage.tap(place);
    game.stage.run(pause);
    game.stage.tap(place);
    game.settle();
    EXPECT_EQ(spent(game), 0u) << pause;
    game.tap(place.x, place.y);
    EXPECT_EQ(spent(game), 1u) << "once the player has looked, a tap here sends the request";
  }
}

INSTANTIATE_TEST_SUITE_P(Whole, SecondTap, testing::ValuesIn(kReplacements),
                         [](const auto& info) { return info.param.name; });

/// The opponents may arrive long after their screen has opened. Elsewhere on an opponent's card, a
/// tap opens the lineup.
TEST(ATapOnAChallenge, FightsOrDoesNothing) {
  for (const auto& [wasThereBefore, lineTakes] : {std::pair(false, 0), {true, 0}, {true, 2}}) {
    Game game;
    joinArena(game);
    const Rect button = game.stage.find(str("CHALLENGE"))->worldBox();
    const Point place{button.x + button.width / 2, button.y + button.height / 2};
    game.open(LayerId::Mail);
    if (wasThereBefore) game.stage.tap(place);
    game.http->setHeld(true);
    UICommon::enterLayer(LayerId::Mail, LayerId::Compete);
    game.stage.run(static_cast<float>(lineTakes));
    game.http->setHeld(false);
    game.stage.run(0.5f);
    game.stage.tap(place);
    game.settle();
    EXPECT_EQ(game.layer(), wasThereBefore ? LayerId::Compete : LayerId::Battle) << lineTakes;
    EXPECT_TRUE(game.all<LineupLayer>().empty());
  }
}

/// Quick taps are ignored only until the player has had time to see what is sold, not until they
/// stop.
TEST(QuickTaps, SellInTheEnd) {
  Game game;
  chooseCardsToSell(game);
  float seconds = 0;
  for (; game.sent<MessageCardSell>().empty() && seconds < 60; seconds += 0.2f) {
    game.stage.tap(kSell);
    game.stage.run(0.15f);
  }
  EXPECT_GT(seconds, 1.5f);
  EXPECT_LT(seconds, 4);
}

TEST(QuickTaps, LeadThroughTheEndOfABattle) {
  Game game;
  joinArena(game);
  game.tap(str("CHALLENGE"));
  skipBattle(game);
  float seconds = 0;
  for (; game.layer() == LayerId::Battle && seconds < 60; seconds += 0.2f) {
    game.stage.tap(320, 8);
    game.stage.run(0.15f);
  }
  EXPECT_LT(seconds, 10);
}

TEST(HeldFinger, OpensNoPanelOverTheNextScreen) {
  Game game;
  game.open(LayerId::Menu);
  game.stage.tap(600, 925);          // the rubies
  game.stage.hold({62, 900}, 0.5f);  // the portrait
  game.settle();
  ASSERT_EQ(game.layer(), LayerId::Pay);
  EXPECT_FALSE(game.shows(str("COMMON_CLOSE")));
  game.tap(str("BACK"));
  EXPECT_EQ(game.layer(), LayerId::Menu);
}

/// The next applicant moves up at once. An officer who taps without haste isn't held up.
TEST(DoubleTap, TakesInOneApplicant) {
  Game game;
  game.arrange([](GameWorld& world) { joinGuild(world, Guild::Chairman).applies.resize(3); });
  game.open(LayerId::GuildOpen);
  game.tap(str("GUILD_APPLY"));
  game.stage.run(1);
  for (const float pause : {0.05f, 0.5f, 0.5f}) {
    game.stage.tap(536, 711);
    game.stage.run(pause);
  }
  EXPECT_EQ(game.guild->applies.size(), 1u);
}

/// The popup's button "Take out" covers one that leads to the shop.
TEST(DoubleTap, IsNotForWhatItHasUncovered) {
  Game game;
  game.open(LayerId::EditPlayerDeck);
  game.tap(128, 575);  // the first card
  const Rect button = game.stage.find(str("CARD_REMOVE"))->worldBox();
  for (int taps = 0; taps < 2; ++taps) {
    game.stage.hold({button.x + button.width / 2, button.y + button.height / 2}, 0.07f);
    game.stage.run(0.1f);
  }
  game.settle();
  EXPECT_FALSE(game.shows(str("CARD_REMOVE")));
  EXPECT_EQ(game.layer(), LayerId::EditPlayerDeck);
}

}  // namespace
}  // namespace kelvara
