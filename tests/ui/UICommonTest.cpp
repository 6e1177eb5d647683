#include "base/Settings.h"
#include "config/Tables.h"
#include "tests/game/GameStage.h"
#include "tests/ui/Browser.h"

namespace kelvara {
namespace {

constexpr ScreenRow kScreens[] = {{LayerId::Update, screen<ScreenLayer>, 0},
                                  {LayerId::Pay, screen<ScreenLayer>, 0}};

struct UICommonTest : testing::Test {
  /// What a dialog has led to.
  std::string outcome() {
    if (game.stage.director().hasEnded()) return "end";
    if (game.restarts > 0) return "restart";
    return game.scene().getCurrenLayerID() == LayerId::Pay ? "recharge" : "";
  }
  GameStage game{Stage::Without, kScreens};
};

struct ErrorCase {
  int code;
  const char *key, *button, *outcome;
};

struct ErrorDialogTest : UICommonTest, testing::WithParamInterface<ErrorCase> {};

TEST_P(ErrorDialogTest, LeadsWhereItsCodeSays) {
  UICommon::showMessageError(GetParam().code);
  UICommon::showMessageError(12);  // waits behind it without affecting it
  ASSERT_TRUE(game.answer(str(GetParam().key), GetParam().button));
  EXPECT_EQ(outcome(), GetParam().outcome);
}

constexpr ErrorCase kErrorCases[] = {
    {1, "E_ERROR", nullptr, "end"},
    {3, "E_NEED_RELOGIN", nullptr, "restart"},
    {4, "E_SERVER_DOWN", nullptr, ""},
    {5, "E_UNLOGIN", nullptr, "restart"},
    {42, "E_UPDATE_DECK_ERROR", nullptr, "restart"},
    {43, "E_UPDATE_DECK_COST_ERROR", nullptr, "restart"},
    {49, "E_NOT_ENOUGH_MONEY", "CONFIRM", "recharge"},
    {49, "E_NOT_ENOUGH_MONEY", "CANCEL", ""},
    {50, "E_NOT_ENOUGH_VIP", "CONFIRM", "recharge"},
    {86, "E_OPS_ID_ERROR", nullptr, "restart"},
    {205, "E_SFZ_NAME_NUMBER_AGE18", nullptr, ""},
};
INSTANTIATE_TEST_SUITE_P(Codes, ErrorDialogTest, testing::ValuesIn(kErrorCases));

TEST_F(UICommonTest, CodesWithoutATextShowTheirNumber) {
  const Installed<TextStrings> none;
  const std::pair<int, const char*> cases[] = {
      {12, "Unknown Error 12"}, {206, "Unexpected Error 206"}, {-1, "Unexpected Error -1"}};
  for (const auto& [code, text] : cases) {
    UICommon::showMessageError(code);
    EXPECT_TRUE(game.answer(text)) << text;
  }
  EXPECT_EQ(outcome(), "");
}

TEST_F(UICommonTest, OffersOfEnergyCountTheRefillsOfToday) {
  RoleBase& player = game.player->role.base;
  player.apBuyCount = player.ppBuyCount = 2;
  for (const auto& [days, bought] : {std::pair{0, 2}, std::pair{-1, 0}}) {
    player.apBuyTime = player.ppBuyTime = DateTime::now().addDays(days);
    const int32_t price = common().getApRecoverCost(bought);
    UICommon::showMessageError(68);
    EXPECT_TRUE(game.answer(strf("RECOVER_AP_USE_MONEY", bought + 1, price, 100), "CANCEL"));
    UICommon::showMessageError(88);
    EXPECT_TRUE(game.answer(strf("RECOVER_PP_USE_MONEY", bought + 1, 50, 6), "CANCEL"));
  }
  EXPECT_FALSE(game.web->isBusy());
}

TEST_F(UICommonTest, AnOldVersionLeadsToThePageOfItsChannel) {
  Installed<Host, Browser> browser;
  const Installed<Settings> settings;
  const Installed<Surroundings> surroundings;  // restores the service that `init` replaces
  std::filesystem::create_directory(game.files.path("config"));
  game.files.write("config/ClientConfig.json",
                   R"({"makerPage": "maker ", "socialPage": "social ", "storePage": "store "})");
  game.files.files->setWritablePath(game.files.path(""));
  game.client->init();
  for (const int32_t channel : {0, 62, 10002, 2}) {
    EXPECT_EQ(outcome(), "");
    game.client->setLoginType(channel);
    UICommon::showMessageError(2);
    game.answer(str("E_NEEDUPDATE"));
  }
  EXPECT_EQ(browser->opened, "maker social store ");
  EXPECT_EQ(outcome(), "end");
}

TEST_F(UICommonTest, ABagThatIsJustFullHasRoom) {
  Installed<ConfigManager> config;
  config->loadVipConfig("config/VipReward.xml");
  Role& role = game.player->role;
  role.base.vipLevel = 1;
  role.base.extraCardBag = 5;
  for (int id = 0; id < 70 + 5; ++id) role.cards[id];
  EXPECT_TRUE(UICommon::checkBagHasRoom());
  role.cards[1000];
  EXPECT_FALSE(UICommon::checkBagHasRoom());
  EXPECT_TRUE(game.answer(str("E_CARD_BAG_FULL")));
  EXPECT_FALSE(game.stage.shows(str("E_CARD_BAG_FULL"))) << "the notice is shown only once";
}

}  // namespace
}  // namespace kelvara
