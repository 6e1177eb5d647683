#include "config/RandomName.h"
#include "config/Tables.h"
#include "engine/EditBox.h"
#include "model/Energy.h"
#include "net/messages/MainMessages.h"
#include "screens/main/SuggestLayer.h"
#include "screens/main/UIUser.h"
#include "server/Rivals.h"
#include "tests/game/ReadyForBattle.h"
#include "tests/screens/battle/Battles.h"
#include "ui/kit/GameSpeed.h"
#include "ui/scene/StartBattle.h"
#include "ui/widgets/CardSpriteMini.h"

namespace kelvara {
namespace {

void openMenu(Game& game, int32_t loginType, bool restricted) {
  game.client->setLoginType(loginType);
  game.player->login.restrictedMode = restricted;
  game.open(LayerId::Config);
  game.tap(str("BACK"));
  game.stage.run(1.2f);
}

void fillIn(Game& game, const std::string& text) {
  EditBox* box = game.all<EditBox>().at(0);
  box->setText("");
  game.tap(box);
  game.stage.type(text + "\n");
  game.tap(str("CONFIRM"));
}

TEST(Menu, OffersWhatTheEditionHas) {
  Game game(Stage::With);
  const std::pair<int32_t, const char*> kOwnEntries[] = {
      {0, "MENU_DELETEACCOUNT"}, {6, "MENU_PRIVATE_POLICY"}, {22, "MENU_SUGGESTION"}};
  for (const auto& [channel, own] : kOwnEntries) {
    openMenu(game, channel, true);
    for (const auto& [other, key] : kOwnEntries) EXPECT_EQ(game.shows(str(key)), other == channel);
    EXPECT_FALSE(game.shows(str("MENU_HELP")));
  }
  openMenu(game, 22, false);
  EXPECT_EQ(game.stage.find(str("MENU_WIKI"))->parent()->position(), (Point{210, 210}));
  game.photograph("menu");

  game.tap(str("MENU_SUGGESTION"));
  game.photograph("suggestion");
  fillIn(game, "");
  EXPECT_EQ(game.all<SuggestLayer>().size(), 1u);
  fillIn(game, " ");
  EXPECT_TRUE(game.all<SuggestLayer>().empty());
  game.tap(str("MENU_SWITCHACCOUNT"));
  EXPECT_EQ(game.restarts, 1);
}

/// The switch beside a text.
Control& switchOf(Game& game, const char* key) {
  const Point place = game.stage.find(str(key))->position() + Point{100, 0};
  const auto controls = game.all<Control>();
  return **std::ranges::find(controls, place, &Node::position);
}

TEST(SettingsScreen, SwitchesSurviveARestart) {
  Game game(Stage::With);
  const std::string file = game.files.path("settings.json");
  {
    const Installed<Settings> kept(file);
    game.open(LayerId::Config);
    for (const char* key : {"SETTING_MUSIC_LABEL", "SETTING_SOUND_LABEL", "SETTING_AUTO_LABEL",
                            "SETTING_ANIM_LABEL", "SETTING_SPEED_LABEL"}) {
      const bool before = switchOf(game, key).isSelected();
      game.tap(&switchOf(game, key));
      EXPECT_NE(switchOf(game, key).isSelected(), before) << key;
    }
    EXPECT_EQ(game.stage.director().timeScale(), 1.5f);
    game.photograph("settings");
  }
  const Settings stored(file);
  EXPECT_TRUE(stored.get(stored::kAutoBattle) && stored.get(stored::kSkipAnimations));
  EXPECT_EQ(stored.get(stored::kGameSpeed), 150);
  const Installed<ClientManager> restarted;
  ClientManager::instance().init();
  EXPECT_FALSE(ClientManager::instance().getMusic() || ClientManager::instance().getSound());
}

TEST(SettingsScreen, NoStoredSpeedFreezesTheGame) {
  Game game;
  Settings::instance().set(stored::kGameSpeed, 0);
  GameSpeed::apply();
  EXPECT_EQ(game.stage.director().timeScale(), 1);
}

TEST(SettingsScreen, HidingTheVipLevelWaitsForTheServerAndALanguageForTheBox) {
  Game game(Stage::With);
  game.open(LayerId::Config);
  Control& hide = switchOf(game, "SETTING_HIDE_VIP");
  game.http->setHeld(true);
  game.tap(&hide);
  EXPECT_FALSE(hide.isSelected());
  game.http->setHeld(false);
  game.settle();
  EXPECT_TRUE(hide.isSelected());
  EXPECT_EQ(game.serverRole().base.hideVip, 1);

  game.tap(str("CHANGE_LAN"));
  game.photograph("language");
  game.tap(str("TCN"));
  EXPECT_EQ(game.client->language(), 0);
  game.dismiss(str("CHANGE_LAN_SUCCESS"));
  EXPECT_EQ(Settings::instance().get(stored::kLanguage), 1);
  EXPECT_EQ(game.restarts, 1);
}

TEST(SettingsScreen, ReplaysTheLastBattleOnceThereWasOne) {
  Game game;
  game.open(LayerId::Config);
  game.tap(str("OPEN_LAST_REPLAY"));
  EXPECT_EQ(game.layer(), LayerId::Config);

  readyForBattle(game, BattleType::Story);
  startBattle(BattleType::Story);
  finishBattle(game);
  game.open(LayerId::Config);
  game.tap(str("OPEN_LAST_REPLAY"));
  EXPECT_EQ(game.layer(), LayerId::Battle);
  EXPECT_EQ(game.sent<ErrorLogRequest>().at(0).playerName, "Rowan");
  finishBattle(game);
  EXPECT_EQ(game.layer(), LayerId::Main);
}

void openPlayerPanel(Game& game) {
  game.open(LayerId::Menu);
  game.tap(62, 900);
}

TEST(PlayerPanel, CountsToFullEnergiesAndChangesTheHead) {
  Game game(Stage::With);
  game.arrange([](GameWorld& world) {
    RoleBase& base = world.base();
    base.ap = static_cast<int16_t>(Energy::ap(base).cap - 10);
    base.apTime = world.now().addSeconds(-100);
    base.pp = 99;
  });
  openPlayerPanel(game);
  EXPECT_TRUE(game.shows("00:48:20"));
  EXPECT_TRUE(game.shows("00:00:00"));
  game.photograph("player");

  game.tap(str("CHANGE_HEAD"));
  game.tap(game.all<CardSpriteMini>().at(2));
  EXPECT_NE(game.serverRole().base.headIcon, 1);
  EXPECT_EQ(game.all<CardSpriteMini>().at(0)->card().id, game.serverRole().base.headIcon);
  game.tap(str("COMMON_CLOSE"));
  EXPECT_TRUE(game.all<UIUser>().empty());
}

TEST(PlayerPanel, DoesNotOpenBelowTheNextScreen) {
  Game game;
  game.open(LayerId::Compete);
  game.stage.tap(str("BACK"));
  game.stage.run(0.05f);
  game.tap(62, 900);
  ASSERT_EQ(game.layer(), LayerId::Conquest);
  game.tap(str("BACK"));
  EXPECT_EQ(game.layer(), LayerId::Main);
}

TEST(PlayerPanel, NoRandomNameBelongsToARival) {
  Game game;
  std::set<std::string> taken;
  for (int32_t place = 1; place <= kRivals; ++place) taken.insert(nameOfRival(place));
  RandomName names;
  names.load();
  for (int i = 0; i < 3000; ++i) EXPECT_FALSE(taken.contains(names.getRandomName()));
}

TEST(PlayerPanel, ANewNameIsCheckedThenPaid) {
  Game game(Stage::With);
  const int32_t price = common().PlayerRenameMoney;
  game.arrange([&](GameWorld& world) { world.base().money = price; });
  openPlayerPanel(game);
  game.tap(str("RENAME"));
  game.tap(str("RANDOM"));
  game.photograph("rename");
  for (const auto& [name, error] :
       {std::pair("gamemaster ", "E_NAME_HAVE_BLANK"), std::pair("gamemaster", "E_NAME_BLOCKED"),
        std::pair("é", "E_NAME_TOOSHORT"), std::pair("Ninelives", "E_NAME_TOOLONG")}) {
    fillIn(game, name);
    game.dismiss(str(error));
  }
  fillIn(game, nameOfRival(kRivals));
  game.confirm(strf("E_MONEY_RENAME", price));
  game.dismiss(str("E_PLAYER_NAME_EXIST"));
  fillIn(game, "Éléonore");
  game.confirm(strf("E_MONEY_RENAME", price));
  EXPECT_TRUE(game.stage.find("Éléonore", game.all<UIUser>().at(0)));
  EXPECT_FALSE(game.shows("Rowan")) << "the top frame shows the new name too";
  EXPECT_EQ(game.role().base.money, 0);

  game.tap(str("RENAME"));
  fillIn(game, "Al");
  game.confirm(str("E_NOT_ENOUGH_MONEY"));
  EXPECT_EQ(game.sent<MessagePlayerRename>().size(), 2u);
  ASSERT_EQ(game.layer(), LayerId::Pay);
  game.tap(str("BACK"));
  EXPECT_EQ(game.layer(), LayerId::Menu);
  EXPECT_TRUE(game.all<UIUser>().empty());
}

}  // namespace
}  // namespace kelvara
