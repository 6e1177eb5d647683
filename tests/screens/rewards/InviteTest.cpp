#include "base/Host.h"
#include "model/InviteRules.h"
#include "net/messages/InviteMessages.h"
#include "screens/rewards/InvitePages.h"
#include "server/Rivals.h"
#include "tests/game/Rewards.h"
#include "ui/scene/UICommon.h"

namespace kelvara {
namespace {

struct Clipboard : Host {
  std::string text;
  void copyTextToClipboard(std::string_view copied) override { text = copied; }
};

TEST(Invite, Codes) {
  const std::pair<int32_t, const char*> cases[] = {{1, "BAAAAAB"},
                                                   {33, "BAAAABA"},
                                                   {0, "AAAAAAA"},
                                                   {-5, "AAAAAAA"},
                                                   {1'291'467'968, "4999999"},
                                                   {1'291'467'969, "BBAAAAAA"},
                                                   {2'147'483'647, "5BX536XB"}};
  for (const auto& [id, code] : cases) EXPECT_EQ(InviteKey::getInviteKeyFromRoleId(id), code);
}

TEST(Invite, ALevelOffersItsRewardsOneAfterTheOther) {
  Game game(Stage::With);
  const int32_t gold = game.role().base.gold;
  game.open(LayerId::Invite);
  game.photograph("invite-levels");
  for (const char* progress : {"6/1", "6/3", "6/5"}) {
    game.tapInRow(progress, str("REWARD_RECEIVE"));
    skipRewards(game);
  }
  EXPECT_FALSE(game.shows("Friends who came"));
  EXPECT_EQ(game.role().base.gold, gold + 9000);
  EXPECT_EQ(game.role().invite, game.serverRole().invite);

  game.stage.drag({300, 200}, {300, 700});
  EXPECT_TRUE(game.shows("0/1"));
  EXPECT_EQ(game.sprites("UI/BonusMenu/tag_ing.png").size(), 1u);
  game.tap(str("BACK"));
  EXPECT_EQ(game.layer(), LayerId::Menu);
}

TEST(Invite, AFriendsCodeIsEnteredOnceAndBringsItsGift) {
  Game game(Stage::With);
  Installed<Host, Clipboard> clipboard;
  game.open(LayerId::Invite);
  game.tap(str("TLT_INVITE_KEY"));
  game.tap(str("COPY_INVITE_KEY"));
  EXPECT_EQ(clipboard->text, "JAAAA7M");

  const auto enter = [&](const std::string& keys, const char* answer) {
    game.tap(200, 265);
    game.stage.type(keys + "\n");
    game.tap(str("CONFIRM"));
    game.dismiss(str(answer));
  };
  enter("", "INVITE_KEY_INPUT_ERROR_TIP");
  enter("x", "E_INVITE_KEY_ERROR");
  game.photograph("invite-code");
  enter("\b" + InviteKey::getInviteKeyFromRoleId(rival(7).playerId),
        "INVITE_KEY_INPUT_SUCCESS_TIP");
  EXPECT_TRUE(game.shows(str("INVITE_KEY_ALREADY_INPUT_TIP")));
  EXPECT_FALSE(game.shows(str("CONFIRM")));

  game.open(LayerId::Reward);
  game.stage.drag({300, 160}, {300, 740});
  game.stage.run(1);
  game.tapInRow("Enter a friend's code", str("REWARD_RECEIVE"));
  skipRewards(game);
  EXPECT_FALSE(game.shows("Enter a friend's code"));
}

TEST(Invite, TheBonusIsATenthAndTheLinkIsCopied) {
  EXPECT_EQ(inviteBonusLeft({.paid = 995, .bonusTaken = 90}), 9);
  EXPECT_EQ(inviteBonusLeft({.paid = 995, .bonusTaken = 99}), 0);

  Game game(Stage::With);
  Installed<Host, Clipboard> clipboard;
  game.open(LayerId::Invite);
  const int32_t money = game.role().base.money, bonus = game.role().invite.paid / 10;
  Node* screen = UICommon::getLayer(LayerId::Invite);
  game.all<InviteLevelLayer>().at(0)->setVisible(false);
  PopupSlot<InviteBonusLayer> page;
  page.open(screen, make<InviteBonusLayer>())->layout();
  game.photograph("invite-bonus");
  game.tap(str("INVITE_RECEIVE"));
  skipRewards(game);
  game.tap(str("INVITE_RECEIVE"));
  EXPECT_EQ(game.sent<MessageReceiveInviteBonus>().size(), 1u);
  EXPECT_EQ(game.role().base.money, money + bonus);
  EXPECT_EQ(game.serverRole().base.money, money + bonus);

  page.close();
  screen->addChild(make<InviteQuickMarkLayer>());
  game.tap(str("COPY_DOWNLOAD_URL"));
  game.photograph("invite-link");
  EXPECT_EQ(clipboard->text, str("URL"));
}

}  // namespace
}  // namespace kelvara
