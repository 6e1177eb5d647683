#include "config/Tables.h"
#include "net/messages/MailMessages.h"
#include "screens/main/MainBGLayer.h"
#include "screens/main/NoticeQueue.h"
#include "server/Gossip.h"
#include "tests/game/Game.h"
#include "ui/widgets/CardSprite.h"

namespace kelvara {
namespace {

constexpr int32_t kCardDrawn = 2, kRank = 8;

Notice notice(int32_t kind, int16_t minute) {
  return {.kind = kind, .number = minute, .name = "Tam", .time = {2023, 11, 1, 10, minute, 0}};
}

/// The minutes of the notices that are shown after one reply, in the order shown.
std::vector<int> shownOf(const std::vector<Notice>& reply) {
  NoticeQueue queue;
  queue.load();
  for (const Notice& each : reply) queue.add(each);
  for (const Notice& each : reply) EXPECT_FALSE(queue.add(each)) << "the next reply repeats it";
  std::vector<int> minutes;
  for (queue.nextNotice(); queue.pending(); queue.nextNotice())
    minutes.push_back(queue.pending()->number);
  return minutes;
}

TEST(NoticeQueue, UrgentNoticesGoFirstAndNoneComesTwice) {
  using testing::ElementsAre;
  const Installed<Settings> settings;
  EXPECT_THAT(shownOf({notice(kRank, 2), notice(kRank, 1), notice(kCardDrawn, 2)}), ElementsAre(2));
  EXPECT_THAT(shownOf({}), ElementsAre());
  EXPECT_EQ(Settings::instance().get(stored::kTipTime), "2023-11-01 10:02:00");
  EXPECT_THAT(shownOf({notice(kRank, 2), notice(kRank, 3), notice(NoticeKind::Alert, 4),
                       notice(NoticeKind::Announcement, 5), notice(kRank, 6)}),
              ElementsAre(5, 4, 3, 6));
}

TEST(NoticeQueue, LinesAndTheirLinks) {
  Game game;
  Notice rank = notice(kRank, 3);
  rank.name = "{qx link='1'}Tam";
  EXPECT_THAT(noticeLine(rank).value(), testing::Not(testing::HasSubstr("{qx")));
  EXPECT_EQ(noticeLine({.kind = NoticeKind::Announcement, .text2 = "Gates\r\nclose <soon>"}),
            "{qx color='255051000'}Gates close ‹soon>{/qx}");
  EXPECT_EQ(
      noticeLine({.kind = NoticeKind::Alert, .text2 = "At {qx size='30'}ten{/qx} they close"}),
      "{qx color='255051000'}At {/qx}{qx size='30'}ten{/qx}"
      "{qx color='255051000'} they close{/qx}");
  for (const int32_t kind : {0, kCardDrawn, 5, 11, 13, 16})
    EXPECT_FALSE(noticeLine({.kind = kind, .inscription = -1, .rune = -1, .skin = -1}))
        << "a notice of an unknown kind or prize isn't shown; its kind is " << kind;

  const Card card = linkedCard("6040450020").value();
  EXPECT_EQ(std::tuple(card.id, card.level, card.stars), std::tuple(604, 45, 2));
  constexpr const char* kBeyond32Bits = "42949673260450020";  // cut to 32 bits, its id would be 30
  for (const char* link : {"", "0", "-300450020", "card", "2150010010", kBeyond32Bits})
    EXPECT_FALSE(linkedCard(link)) << link;
}

TEST(BottomFrame, TheTickerRunsItsNoticesAndOpensTheirCards) {
  Game game(Stage::With);
  std::vector notices{notice(kCardDrawn, 1), notice(kRank, 2), notice(NoticeKind::Alert, 3)};
  notices[0].card = {.id = 30, .level = 12, .stars = 2};
  notices[2].text2 = "The gates close at ten.";
  game.arrange([&](GameWorld& world) { world.state<Gossip>().notices = notices; });
  game.open(LayerId::Menu);
  game.stage.run(5);
  game.dismiss(notices[2].text2);
  const auto storedTime = [] { return Settings::instance().get(stored::kTipTime); };
  EXPECT_EQ(storedTime(), notices[2].time.toString()) << "or its box would come after a restart";

  const auto runs = [&](const Notice& next) {
    const std::string line = noticeLine(next).value();
    return game.runUntil([&] { return game.shows(line); });
  };
  ASSERT_TRUE(runs(notices[2]));
  ASSERT_TRUE(runs(notices[0]));
  game.stage.run(8);
  game.photograph("ticker");
  game.tap(tables().getCardConfig(30)->name);
  const Card opened = game.all<CardSprite>().back()->card();
  EXPECT_EQ(std::tuple(opened.id, opened.level, opened.stars), std::tuple(30, 12, 2));
  ASSERT_TRUE(runs(notices[1]));

  game.tap(str("CARD_PIECE_DROP_PLACE"));
  game.tap(str("GOTO_CARD_SHOP"));
  EXPECT_EQ(game.layer(), LayerId::BuyCard);
  EXPECT_FALSE(game.shows(str("CARD_CLOSE"))) << "the card closes, or it would cover the shop";
  EXPECT_EQ(storedTime(), notices[2].time.toString()) << "or the urgent one would come again";
}

TEST(BottomFrame, ALongAnnouncementStaysInOneLine) {
  Game game;
  Notice news = notice(NoticeKind::Announcement, 1);
  for (int i = 0; i < 50; ++i) news.text2 += "WARNING\n";
  game.arrange([&](GameWorld& world) { world.state<Gossip>().notices = {news}; });
  game.open(LayerId::Menu);
  const std::string line = noticeLine(news).value();
  ASSERT_TRUE(game.runUntil([&] { return game.shows(line); }));
  EXPECT_EQ(game.stage.find(line)->contentSize().height, 24);
}

TEST(BottomFrame, TheTickerWaitsWhileTheEventHubHidesIt) {
  Game game;
  const Notice news = notice(kRank, 1);
  game.arrange([&](GameWorld& world) { world.state<Gossip>().notices = {news}; });
  game.open(LayerId::WorkdayEvent);
  game.stage.run(90);
  game.open(LayerId::Menu);
  EXPECT_TRUE(game.runUntil([&] { return game.shows(noticeLine(news).value()); }));
}

TEST(BottomFrame, AsksForNoticesOnlyWhileThePlayerIsBusy) {
  Game game;
  game.open(LayerId::Menu);
  game.stage.run(140);
  EXPECT_EQ(game.sent<MessageGetNotice>().size(), 1u);
  game.open(LayerId::Mail);
  game.stage.run(5);
  EXPECT_EQ(game.sent<MessageGetNotice>().size(), 2u);
}

TEST(BottomFrame, MarksNewSlotsAndKeepsAFullBagFromBattle) {
  Game game;
  game.player->notices.deckSlotsSeen -= 2;
  game.role().base.extraCardBag = -1000;
  game.open(LayerId::Menu);
  EXPECT_TRUE(game.stage.find("2", game.all<MainBGLayer>().at(0)));
  game.tap(TextStrings::getTitle("tlt_zhengzhan"));
  game.dismiss(str("E_CARD_BAG_FULL"));
  EXPECT_EQ(game.layer(), LayerId::Menu);
  game.open(LayerId::EditPlayerDeck);
  EXPECT_FALSE(game.stage.find("2", game.all<MainBGLayer>().at(0))) << "the player sees the slots";
}

TEST(BottomFrame, LightsThePlaceWhereThePlayerIs) {
  Game game;
  const auto lit = [&] {
    std::vector<std::string> titles;
    for (Node* child : game.all<MainBGLayer>().at(0)->children()) {
      const auto* button = dynamic_cast<GameButton*>(child);
      if (button && button->isSelected()) titles.push_back(child->children().back()->text());
    }
    return titles;
  };
  const auto is = [](const char* key) { return testing::ElementsAre(TextStrings::getTitle(key)); };
  game.open(LayerId::Main);
  EXPECT_THAT(lit(), is("tlt_shouye"));
  game.tap(TextStrings::getTitle("tlt_buzhen"));
  EXPECT_THAT(lit(), is("tlt_buzhen"));
  game.tap(str("BACK"));
  EXPECT_THAT(lit(), is("tlt_shouye"));
  game.open(LayerId::Mail);
  game.role().base.extraCardBag = -1000;
  game.tap(TextStrings::getTitle("tlt_zhengzhan"));
  game.dismiss(str("E_CARD_BAG_FULL"));
  EXPECT_THAT(lit(), is("tlt_shouye"));
}

TEST(BottomFrame, ATapMeansMoreThanTheOneBeforeItAlsoOnASlowLine) {
  Game game;
  const auto tapBoth = [&](const std::string& first, const std::string& second) {
    game.http->setHeld(true);
    game.stage.tap(first);
    game.stage.run(0.05f);
    game.stage.tap(second);
    game.stage.run(1);
    game.http->setHeld(false);
    game.settle();
    return game.layer();
  };
  const std::string guild = TextStrings::getTitle("tlt_juntuan");
  game.open(LayerId::Menu);
  EXPECT_EQ(tapBoth(str("BACK"), guild), LayerId::GuildWithout)
      << "the last tap wins, even if both screens send requests as they enter";
  EXPECT_EQ(tapBoth(guild, TextStrings::getTitle("tlt_buzhen")), LayerId::EditPlayerDeck);
}

TEST(TopFrame, APortraitOfCardZeroOpensThePanelToo) {
  Game game;
  game.arrange([](GameWorld& world) { world.base().headIcon = 0; });
  game.open(LayerId::Menu);
  game.tap(62, 900);
  EXPECT_TRUE(game.shows(str("RENAME")));
}

TEST(TopFrame, ARefillIsOfferedOnTouchAndCountsUp) {
  Game game;
  game.arrange([](GameWorld& world) {
    world.base().ap = 5;
    world.base().pp = 99;
    world.base().apBuyCount = 4;
    world.base().apBuyTime = world.now().addDays(-1);
    world.base().apTime = world.now();
  });
  game.open(LayerId::Menu);
  EXPECT_TRUE(game.shows("05"));
  game.tap(445, 865);
  game.dismiss(str("RECOVER_PP_NO_NEED"));

  game.stage.drag({269, 865}, {269, 400});
  game.confirm(strf("RECOVER_AP_USE_MONEY2", 1, common().getApRecoverCost(0), 100));
  EXPECT_FALSE(game.shows("105"));
  EXPECT_TRUE(game.runUntil([&] { return game.shows("105"); }, 2));
  EXPECT_TRUE(game.shows(std::to_string(game.serverRole().base.money)));
}

}  // namespace
}  // namespace kelvara
