#include "config/Tables.h"
#include "net/messages/CardMessages.h"
#include "screens/EventHub.h"
#include "screens/Openers.h"
#include "screens/campaign/WorkdayTableView.h"
#include "screens/cards/DropLayer.h"
#include "tests/game/Rewards.h"
#include "tests/screens/cards/Collection.h"
#include "ui/widgets/DetailPopup.h"

namespace kelvara {
namespace {

int goBack(Game& game) {
  game.tap(str("BACK"));
  return game.layer();
}

TEST(WaysBack, AnOpenersEndsWhenThePlayerSetsOutAnew) {
  Game game;
  game.open(LayerId::Compete);
  game.tap(str("DAILY_SHOP"));
  EXPECT_EQ(goBack(game), LayerId::Compete);
  game.tap(TextStrings::getTitle("tlt_shouye"));
  game.open(LayerId::ShopCommon);
  EXPECT_EQ(goBack(game), LayerId::Main);
}

TEST(WaysBack, ARechargeLeadsBackToWhereThePlayerWas) {
  const auto recharge = [](Game& game) {
    game.tap(600, 925);
    ASSERT_EQ(game.layer(), LayerId::Pay);
  };
  Game game;
  game.open(LayerId::Mail);
  game.tap(str("MAIL_BTN"));
  const std::vector<std::string> mail = game.texts();
  recharge(game);
  game.tap(str("VIP_BTN"));
  EXPECT_EQ(goBack(game), LayerId::Pay);
  EXPECT_EQ(goBack(game), LayerId::MailDetail);
  EXPECT_EQ(game.texts(), mail);

  game.open(LayerId::CardCompose);
  game.tap(str("SELECT_MOTHERCARD"));
  recharge(game);
  EXPECT_EQ(goBack(game), LayerId::CardCompose) << "BACK skips the picker, which has lost its task";

  game.open(LayerId::BuyCard);
  game.tapInRow("Great muster", str("BUY"));
  game.tap(str("SKIP_ANIM"));
  ASSERT_TRUE(game.runUntil([&] { return game.shows(str("CONTINUE_BUY")); }));
  game.settle();
  skipRewards(game);
  recharge(game);
  EXPECT_EQ(goBack(game), LayerId::BuyCard);
  EXPECT_THAT(game.sent<MessageBuyCard>(), testing::SizeIs(1)) << "BACK doesn't draw another card";
}

/// Three taps in all combinations and at several speeds, while or after the recharge screen opens.
TEST(WaysBack, HasteTurnsNobodyRoundInTheRecharges) {
  Game game;
  const auto tap = [&](int button) {
    if (button == 0) game.stage.tap(600, 925);  // the rubies
    if (button == 1) game.stage.tap(64, 50);    // home
    if (button > 1) game.stage.tap(str(button == 2 ? "BACK" : "VIP_BTN"));
  };
  for (const auto& [first, next] : {std::pair(0.05f, 0.05f), {1.0f, 0.05f}, {1.0f, 0.3f}}) {
    for (int order = 0; order < 4 * 4 * 4; ++order) {
      game.open(LayerId::Menu);
      tap(0);
      game.stage.run(first);
      for (const int button : {order / 16, order / 4 % 4, order % 4}) {
        tap(button);
        game.stage.run(next);
      }
      game.settle();
      for (int steps = 0; steps < 2; ++steps)
        if (game.layer() == LayerId::Pay || game.layer() == LayerId::VipInfo) goBack(game);
      EXPECT_THAT(game.layer(), testing::AnyOf(LayerId::Menu, LayerId::Main)) << order;
    }
  }
}

/// Opens a card's list of sources above the screen, as the card's detail does, and goes to the
/// source `row`. The card is the first that has this source.
void visitSource(Game& game, const char* row) {
  const auto& kinds = tables().all().cards;
  for (const CardConfig& kind : kinds) {
    Node* sources = openers::dropSources(DropLayer::OfCard, kind.id, true);
    game.scene().getLayer(game.layer())->addChild(sources, DetailPopup::kZ);
    if (game.shows(str(row))) return game.tapInRow(str(row), str("GOTO_GET_CARD"));
    sources->removeFromParent();
  }
  ADD_FAILURE() << "no card has the source " << row;
}

TEST(WaysTo, TheScreenBelowIsEnteredAnew) {
  Game game;
  game.openPage(HubPage::Expedition);
  visitSource(game, "FROM_SLOT_SHOP");
  EXPECT_EQ(game.all<WorkdayTableView>().at(0)->getSelectPage(), HubPage::SlotShop);
  EXPECT_TRUE(game.shows(str("EVENT_SLOT_MONEY")));
  EXPECT_THAT(game.all<DropLayer>(), testing::IsEmpty());

  game.player->shop.shopKind = ShopKind::Mystery;
  game.open(LayerId::ShopCommon);
  visitSource(game, "FROM_COMPETE_SHOP");
  EXPECT_EQ(game.layer(), LayerId::ShopCommon);
  EXPECT_TRUE(game.shows(TextStrings::getTitle("tlt_pvpStr")));
  EXPECT_THAT(game.all<DropLayer>(), testing::IsEmpty());
}

}  // namespace
}  // namespace kelvara
