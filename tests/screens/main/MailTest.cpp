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
    world.role().mails.push_back(mail);
  }
}

TEST(Mail, IsReadReceivedAndDeleted) {
  Game game(Stage::With);
  game.arrange(fillMailbox);
  const int32_t gold = game.role().base.gold;
  game.open(LayerId::Mail);
  game.photograph("mail-list");

  game.stage.drag({200, 250}, {200, 670});
  EXPECT_FALSE(game.shows("Letter 1"));
  game.tapInRow("Letter 6", str("MAIL_BTN"));
  EXPECT_EQ(game.role().calcMailUnreadCount(), 9);
  EXPECT_TRUE(game.shows("X 100"));
  game.photograph("mail-detail");

  game.tap(str("MAIL_RECEIVE"));
  EXPECT_EQ(game.role().base.gold, gold + 100);
  EXPECT_TRUE(game.shows(str("GET_GOLD", 100)));
  skipRewards(game);
  game.tap(str("MAIL_DELETE"));
  EXPECT_EQ(game.layer(), LayerId::Mail);
  EXPECT_FALSE(game.shows("Letter 6"));
  EXPECT_TRUE(game.shows("Letter 7")) << "the list stays where it was";
  EXPECT_EQ(game.sent<MessageGetMail>().size(), 1u);

  game.tap(str("MAIL_RECEIVE_ALL"));
  game.confirm(str("MAIL_RECEIVE_ALL_CONFIRM"));
  EXPECT_EQ(game.role().base.gold, gold + 500);
  EXPECT_TRUE(game.role() == game.serverRole());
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
