#include "config/LevelInfoManager.h"
#include "config/ShopLookupInfo.h"
#include "config/Tables.h"
#include "model/CardRules.h"
#include "model/GrowthRules.h"
#include "net/messages/AccountMessages.h"
#include "screens/Openers.h"
#include "screens/campaign/SceneDetailPopupLayer.h"
#include "screens/cards/CardDetailLayer.h"
#include "screens/cards/DropLayer.h"
#include "server/Guilds.h"
#include "tests/game/Rewards.h"
#include "tests/screens/cards/Collection.h"
#include "ui/widgets/CardSpriteMini.h"

namespace kelvara {
namespace {

using ::testing::Contains;
using ::testing::ElementsAre;
using ::testing::IsEmpty;

TEST(ItemBag, UsesPillsAndShowsWhatIsLeft) {
  Game game(Stage::With);
  game.arrange([](GameWorld& world) {
    world.base().apPill = 7;
    world.base().ppPill = 1;
  });
  game.open(LayerId::Bag);
  game.stage.run(1);
  game.photograph("item-bag");
  EXPECT_EQ(game.all<CellList>().at(0)->count(), 3 + 7 + 3);
  game.stage.drag({535, 640}, {535, 680});
  EXPECT_FALSE(game.shows(str("ITEM_TIPS"))) << "a drag that starts on the button isn't a tap";
  game.stage.run(1);
  for (const char* pill : {"TILIWAN", "JINGLIWAN"}) {
    game.tapInRow(str(pill), str("ITEM_USE"));
    EXPECT_TRUE(game.shows(str("ITEM_TIPS")));
    game.tap(str("CONFIRM"));
  }
  EXPECT_TRUE(game.shows(str("COMMON_COUNT2", 6)));
  EXPECT_EQ(game.sent<MessageRecoverPPByItem>().at(0).pills, 1);
  EXPECT_EQ(game.role(), game.serverRole());
  game.tapInRow(str("JINGLIWAN"), str("ITEM_USE"));
  game.dismiss(str("ITEM_LIMIT"));
}

TEST(ItemBag, TellsWhyAPillIsNotUsed) {
  Game game;
  game.arrange([](GameWorld& world) { world.base().apPill = 700; });
  game.open(LayerId::Bag);
  game.stage.run(1);
  const auto useAll = [&] {
    game.tapInRow(str("TILIWAN"), str("ITEM_USE"));
    game.tap(str("GUILD_CONTRIBUTE_MAXNUMBER"));
    game.tap(str("CONFIRM"));
  };
  useAll();
  game.dismiss(str("E_AP_FULL"));
  EXPECT_EQ(game.serverRole().base.apPill, 700);
  game.server.with([](GameWorld& world) { world.base().apPill = 0; });
  useAll();
  game.dismiss(str("E_TILIWAN_NOT_ENOUGH"));
}

TEST(CardPieces, ThoseThatAreEnoughComeFirst) {
  Game game;
  Role role;
  addItem(role.cardPieces, {8, 20});
  addItem(role.cardPieces, {12, 29});
  std::vector<int32_t> ids;
  for (const CardPiece& piece : listedPieces(role, CardFilter::Country)) ids.push_back(piece.id);
  EXPECT_THAT(ids, ElementsAre(8, 10, 11, 12, 7, 9));
}

TEST(CardPieces, MakeCardsForAsLongAsTheyLast) {
  Game game(Stage::With);
  game.arrange([](GameWorld& world) {
    addItem(world.role().cardPieces, {43, 45});
    addItem(world.role().cardPieces, {10, 12});
  });
  game.open(LayerId::CardPieceView);
  game.photograph("card-pieces");
  EXPECT_THAT(game.sprites(kDotFile), IsEmpty())
      << "the tab's dot shows only while another bag is open";
  for (const int left : {25, 5}) {
    game.tap(str("CARD_PIECE_COMPOSE"));
    skipRewards(game);
    EXPECT_TRUE(game.shows(str("PIECE_AND_NUMBER", left, 20)));
  }
  EXPECT_FALSE(game.shows(str("CARD_PIECE_COMPOSE")));
  EXPECT_TRUE(game.role().guideCards.contains(43));
  EXPECT_EQ(game.role(), game.serverRole());

  chooseFilter(game, "SORT_WORD_S");
  EXPECT_FALSE(game.shows(str("PIECE_AND_NUMBER", 5, 20)));
  game.tap(game.all<CardSpriteMini>().at(0));
  EXPECT_EQ(game.all<CardDetailLayer>().at(0)->card().id, 10);
}

TEST(CardPieces, HaveNamesBesideTheirNumbers) {
  Game game;
  game.arrange([](GameWorld& world) { addItem(world.role().cardPieces, {22, 1234}); });
  game.open(LayerId::CardPieceView);
  const Node* name = game.stage.find(tables().getCardConfig(22)->name);
  ASSERT_TRUE(name);
  const Node* count = game.stage.find(str("PIECE_AND_NUMBER", 1234, 30), name->parent());
  ASSERT_TRUE(count);
  EXPECT_LT(name->worldBox().x + name->worldBox().width, count->worldBox().x);
}

TEST(CardPieces, HaveBarsOfOneLengthWhateverTheirPicture) {
  const std::string bar = "UI/CardMenu/img_crdSolBar.png";
  Game game;
  std::filesystem::create_directories(game.files.path("UI/CardMenu"));
  game.files.write(bar, Files::instance().read(kMaskFile).value());
  game.arrange([](GameWorld& world) { addItem(world.role().cardPieces, {10, 12}); });
  game.open(LayerId::CardPieceView);
  std::vector<Size> sizes;
  for (const Sprite* sprite : game.sprites(bar)) sizes.push_back(sprite->contentSize());
  EXPECT_THAT(sizes, Contains(Size{130 * 0.4f, 16}));
}

TEST(CardPieces, MakeNoCardForABagThatIsFull) {
  Game game;
  game.arrange([](GameWorld& world) {
    addItem(world.role().cardPieces, {43, 20});
    world.base().extraCardBag = -tables().getVipConfig(world.base().vipLevel).bag;
  });
  game.open(LayerId::CardPieceView);
  game.tap(str("CARD_PIECE_COMPOSE"));
  game.dismiss(str("E_CARD_BAG_FULL"));
  EXPECT_EQ(game.serverRole().cardPieces.at(43).count, 20);
}

TEST(CardPieces, AreHiddenFromRestrictedBeginners) {
  for (const int level : {20, 21}) {
    Game game;
    game.player->login.restrictedMode = 1;
    game.role().base.level = level;
    game.open(LayerId::CardPieceView);
    EXPECT_EQ(game.all<CardSpriteMini>().empty(), level == 20);
  }
}

/// The first kind of card that a story level drops.
const LevelDropInfo& firstDrop() {
  int32_t id = 1;
  while (!LevelInfoManager::instance().getDropInfo(id)) ++id;
  return *LevelInfoManager::instance().getDropInfo(id);
}

TEST(DropSources, LeadFromACardToItsLevelOnTheMap) {
  Game game(Stage::With);
  const LevelDropInfo& drop = firstDrop();
  const std::string name = LevelInfoManager::instance().getLevelInfo(*drop.levels.begin())->name;
  ownCards(game, {drop.cardId});
  game.open(LayerId::CardView);
  game.tap(cardIcon(game, 1));
  game.tap(str("CARD_PIECE_DROP_PLACE"));
  game.photograph("drop-sources");
  game.tap(320, 630);
  game.tapInRow(str("BATTLE_FIELD_NUM", 1) + ' ' + name, str("GOTO_LEVEL"));
  EXPECT_EQ(game.layer(), LayerId::StoryMap);
  EXPECT_EQ(game.all<SceneDetailPopupLayer>().size(), 1u);
  EXPECT_TRUE(game.shows(name));
}

TEST(DropSources, MoveTheMapThatIsOpenAlready) {
  Game game;
  const LevelInfo& level = *LevelInfoManager::instance().getLevelInfo(*firstDrop().levels.begin());
  game.open(LayerId::StoryMap);
  EXPECT_THAT(game.all<SceneDetailPopupLayer>(), IsEmpty());
  game.scene().addChild(openers::dropSources(DropLayer::OfCard, firstDrop().cardId, true), 30);
  game.tapInRow(str("BATTLE_FIELD_NUM", 1) + ' ' + level.name, str("GOTO_LEVEL"));
  EXPECT_EQ(game.all<SceneDetailPopupLayer>().size(), 1u);
}

TEST(DropSources, LeadToTheShopsAndEvents) {
  struct Case {
    bool (ShopLookupInfo::*sells)(int32_t id, int32_t kind) const;
    const char *row, *button;
    int layer;
    int32_t shopKind = ShopKind::Guild;  // as before the tap
  };
  using Shops = ShopLookupInfo;
  const Case cases[] = {
      {&Shops::isInCardShop, "FROM_CARD_SHOP", "GOTO_CARD_SHOP", LayerId::BuyCard},
      {&Shops::isInMesteryShop, "FROM_MESTERY_SHOP", "GOTO_MESTERY_SHOP", LayerId::ShopCommon,
       ShopKind::Mystery},
      {&Shops::isInCompeteShop, "FROM_COMPETE_SHOP", "GOTO_GET_CARD", LayerId::ShopCommon,
       ShopKind::Arena},
      {&Shops::isInSlotShop, "FROM_SLOT_SHOP", "GOTO_GET_CARD", LayerId::WorkdayEvent},
      {&Shops::isInExpeditionShop, "FROM_EXPEDITION_SHOP", "GOTO_GET_CARD", LayerId::WorkdayEvent},
  };
  for (const Case& c : cases) {
    SCOPED_TRACE(c.row);
    Game game;
    const auto& kinds = tables().all().cards;
    const auto sold = std::ranges::find_if(kinds, [&c](const CardConfig& kind) {
      return (Shops::instance().*c.sells)(kind.id, DropLayer::OfCard);
    });
    ASSERT_NE(sold, kinds.end());
    ownCards(game, {sold->id});
    game.player->shop.shopKind = ShopKind::Guild;
    game.open(LayerId::CardView);
    game.tap(cardIcon(game, 1));
    game.tap(str("CARD_PIECE_DROP_PLACE"));
    game.tapInRow(str(c.row), str(c.button));
    EXPECT_EQ(game.layer(), c.layer);
    EXPECT_EQ(game.player->shop.shopKind, c.shopKind);
    game.open(LayerId::CardView);
    EXPECT_THAT(game.all<DropLayer>(), IsEmpty());
  }
}

TEST(DropSources, LeadOnlyMembersToTheGuildsStore) {
  Game game;
  const auto visit = [&] {
    game.scene().addChild(openers::dropSources(DropLayer::OfEvolvePill, 4, true), 30);
    game.tapInRow(TextStrings::getTitle("tlt_guildStr"), str("GOTO_GET_CARD"));
  };
  game.open(LayerId::CardView);
  visit();
  game.dismiss(str("E_GUILD_NOT_HAS_GUILD"));

  game.arrange([](GameWorld& world) { joinGuild(world); });
  game.open(LayerId::Main);  // fetches the guild
  visit();
  EXPECT_EQ(game.layer(), LayerId::ShopCommon);
  EXPECT_EQ(game.player->shop.shopKind, ShopKind::Guild);
}

TEST(DropSources, AreATitleOverAnEmptyListWhereThereAreNone) {
  constexpr int32_t kNugget = 411, kNoPill = 99;
  Game game(Stage::With);
  ownCards(game, {kNugget});
  game.open(LayerId::CardView);
  game.tap(cardIcon(game, 1));
  game.tap(str("CARD_PIECE_DROP_PLACE"));
  EXPECT_TRUE(game.shows(TextStrings::getTitle("tlt_solFrm")));
  game.photograph("drop-sources-none");
  game.tap(320, 200);
  EXPECT_THAT(game.all<DropLayer>(), IsEmpty());

  game.scene().addChild(openers::dropSources(DropLayer::OfEvolvePill, kNoPill, true), 30);
  EXPECT_TRUE(game.shows(TextStrings::getTitle("tlt_evolvedrop")));
  game.photograph("drop-pills-none");
}

TEST(DropSources, LeadNowhereWithoutAGuildOrFromABattle) {
  Game game;
  game.open(LayerId::CardView);
  game.scene().addChild(openers::dropSources(DropLayer::OfEvolvePill, 5, true), 30);
  game.tapInRow(str("FROM_GUILD_INSTANCE"), str("GOTO_GET_CARD"));
  game.dismiss(str("E_GUILD_NOT_HAS_GUILD"));
  game.tap(320, 200);
  EXPECT_THAT(game.all<DropLayer>(), IsEmpty());

  game.scene().addChild(openers::dropSources(DropLayer::OfCard, firstDrop().cardId, false), 30);
  EXPECT_FALSE(isEnabled(game, "GOTO_CARD_SHOP"));
  EXPECT_FALSE(isEnabled(game, "GOTO_LEVEL"));
}

}  // namespace
}  // namespace kelvara
