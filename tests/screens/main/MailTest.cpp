#include "net/messages/MailMessages.h"
#include "tests/game/Game.h"
#include "tests/game/Rewards.h"

namespace kelvara {
namespace {

/// Ten letters, of which the even ones bring 100 gold.
void fillMailbox(GameWorld& world) {
  world.role().mails.clear();
  for (int id = 1; id <= 10; ++id) {
    Mail mail{.title = "Letter " + std::to_string(id),
              .text = "The ford is safe again.",
              .id = id,
              .state = Mail::kUnread,
              .time = world.now()};
    if (id % 2 == 0) mail.attachment.pushGold(100);
    if (id == 3) mail.title += ": the wardens of the northern road thank you for your help";
    world.role().mails.push_back(mail);
  }
}

float offset(Game& game) { return game.all<CellList>().back()->contentOffset().y; }

/// Goes back to the main screen, reads the mail button's badge there, and returns to the list.
std::string badge(Game& game) {
  game.open(LayerId::Main);
  game.stage.run(1);
  Node* button = game.stage.find(TextStrings::getTitle("tlt_mail"))->parent();
  std::string count;
  for (Node* dot : game.sprites("UI/MainMenu/NotificationBak.png"))
    if (dot->parent() == button) count = dot->children().at(0)->text();
  game.open(LayerId::Mail);
  return count;
}

TEST(Mail, IsReadReceivedAndDeleted) {
  Game game(Stage::With);
  game.arrange(fillMailbox);
  const int32_t gold = game.role().base.gold;
  game.open(LayerId::Mail);
  game.photograph("mail-list");
  EXPECT_EQ(offset(game), -842);
  EXPECT_EQ(badge(game), "N");

  game.stage.drag({200, 250}, {200, 670});
  EXPECT_FALSE(game.shows("Letter 1"));
  const float dragged = offset(game);
  game.tapInRow("Letter 6", str("MAIL_BTN"));
  EXPECT_EQ(game.role().calcMailUnreadCount(), 9);
  EXPECT_TRUE(game.shows("X 100"));
  game.photograph("mail-detail");

  game.tap(str("MAIL_RECEIVE"));
  EXPECT_EQ(game.role().base.gold, gold + 100);
  EXPECT_TRUE(game.shows(str("GET_GOLD", 100)));
  skipRewards(game);
  EXPECT_EQ(game.role().mails, game.serverRole().mails);
  game.tap(str("MAIL_DELETE"));
  EXPECT_EQ(game.layer(), LayerId::Mail);
  EXPECT_FALSE(game.shows("Letter 6"));
  EXPECT_EQ(offset(game), dragged) << "the list stays where it was";
  EXPECT_EQ(game.role().mails, game.serverRole().mails);
  EXPECT_EQ(badge(game), "9");
  EXPECT_EQ(game.sent<MessageGetMail>().size(), 1u);

  game.tap(str("MAIL_RECEIVE_ALL"));
  game.confirm(str("MAIL_RECEIVE_ALL_CONFIRM"));
  EXPECT_EQ(game.role().base.gold, gold + 500);
  EXPECT_TRUE(game.role() == game.serverRole());
  skipRewards(game);
  EXPECT_EQ(offset(game), dragged);
  game.tap(str("MAIL_RECEIVE_ALL"));
  game.confirm(str("MAIL_RECEIVE_ALL_CONFIRM"));
  EXPECT_FALSE(showsRewards(game)) << "nothing is left to receive";
  EXPECT_EQ(badge(game), "5");

  game.open(LayerId::Main);
  game.stage.run(1);
  game.tap(TextStrings::getTitle("tlt_mail"));
  EXPECT_EQ(game.sent<MessageGetMail>().size(), 2u)
      << "the main screen's button fetches the mails again";
  EXPECT_TRUE(game.shows("Letter 1"));
}

TEST(Mail, ALateDeletionDoesNotCallThePlayerBack) {
  Game game;
  game.arrange(fillMailbox);
  game.open(LayerId::Mail);
  game.tapInRow("Letter 1", str("MAIL_BTN"));
  game.http->setHeld(true);
  game.tap(str("MAIL_DELETE"));
  UICommon::enterLayer(LayerId::None, LayerId::Menu);
  game.stage.run(1);
  game.http->setHeld(false);
  game.settle();
  EXPECT_EQ(game.role().mails.size(), 9u);
  EXPECT_EQ(game.layer(), LayerId::Menu);
}

TEST(Mail, ADeletionWhileTheMailSlidesInLeadsBackToTheList) {
  Game game;
  game.arrange([](GameWorld& world) {
    fillMailbox(world);
    world.role().mails.resize(1);
  });
  game.open(LayerId::Mail);
  game.tap(str("MAIL_BTN"));  // once read, a mail opens without a request
  game.tap(str("BACK"));
  game.stage.tap(str("MAIL_BTN"));
  ASSERT_TRUE(game.runUntil([&] { return game.layer() == LayerId::MailDetail; }));
  game.tap(str("MAIL_DELETE"));
  EXPECT_EQ(game.layer(), LayerId::Mail);
}

TEST(Mail, ARefusalChangesNothing) {
  Game game;
  game.arrange(fillMailbox);
  game.open(LayerId::Mail);
  game.tapInRow("Letter 1", str("MAIL_BTN"));
  game.server.refuseNext("E_MAIL_NOT_FOUND"_code);
  game.tap(str("MAIL_DELETE"));
  game.dismiss(str("E_MAIL_NOT_FOUND"));
  EXPECT_EQ(game.layer(), LayerId::MailDetail);
  EXPECT_EQ(game.role().mails.size(), 10u);
}

}  // namespace
}  // namespace kelvara
