#include "app/Purchasing.h"
#include "base/Notifications.h"
#include "host/DesktopHost.h"
#include "net/messages/MailMessages.h"
#include "tests/app/Launch.h"
#include "tests/net/ScriptedHttp.h"

namespace kelvara {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

const Product& product(const char* id) { return *ProductManager::instance().getProduct(id); }

TEST(Purchasing, AnOrderIsPaidOnTheDesktopAndCredited) {
  Launch game;
  Installed<Host, DesktopHost> desktop(game.files.path("key"));
  const int32_t before = game.role().base.money;
  EXPECT_EQ(Purchasing::getLocalizedPrice(product("ruby60")), str("NUM_RMB", 6));
  for (const int32_t extra : {300, 30}) {  // the first one brings more
    Purchasing::purchase(product("ruby300"));
    game.dismiss(strf("CHECK_MONEY_SUCCESS", 300, extra));
  }
  EXPECT_EQ(game.role().base.money, before + 930);
  EXPECT_EQ(game.role().getPayCount("ruby300"), 2);

  game.server.with([](GameWorld& world) { world.givesAway = true; });
  Installed<Host> withoutAStore;
  Purchasing::purchase(product("ruby300"));
  game.settle();
  Purchasing::checkPurchase();
  game.dismiss(strf("CHECK_MONEY_SUCCESS", 300, 30));

  Purchasing::checkPurchase();
  game.settle();
  EXPECT_THAT(game.all<UIMessage>(), IsEmpty()) << "a purchase is announced only once";
}

TEST(Purchasing, APlayerWhoCannotOrderIsTold) {
  Launch game;
  game.open(LayerId::Pay);
  Installed<Http, ScriptedHttp> agent;
  for (const auto& [code, reply] :
       {std::pair(200, R"({"code":1,"msg":"","orderId":"","productId":""})"), {500, ""}}) {
    game.tapInRow(str("NUM_RMB", 30), str("PAY"));
    agent->answer(code, reply);
    game.dismiss(str("E_ORDER_ERROR"));
  }
  EXPECT_THAT(game.host->calls, IsEmpty());
}

TEST(Purchasing, ACheckWaitsForTheRequestThatIsUnderWay) {
  Launch game;
  Installed<Host, DesktopHost> desktop(game.files.path("key"));
  game.http->setHeld(true);
  Purchasing::purchase(product("ruby60"));
  game.web->send(MessageGetMail{}, [](const Response&) { return ReplyState::Handled; });
  game.http->setHeld(false);
  game.dismiss(strf("CHECK_MONEY_SUCCESS", 60, 60));
}

TEST(Purchasing, ACheckOvertakesNoRequestThatIsSentAgain) {
  Launch game;
  const Installed<Host, DesktopHost> desktop(game.files.path("key"));
  game.open(LayerId::Menu);
  game.server.failNext(GameServer::Fault::Dropped);
  game.stage.drag({269, 865}, {269, 400});  // more energy
  game.stage.run(1);
  game.tap(str("CONFIRM"));
  Purchasing::purchase(product("ruby60"));
  game.stage.run(2);
  game.confirm(str("WEB_RETRY"));
  game.dismiss(strf("CHECK_MONEY_SUCCESS", 60, 60));
  EXPECT_EQ(game.role().base, game.serverRole().base);
}

TEST(Purchasing, AReceiptIsVerifiedConsumedAndCreditedOnce) {
  Launch game;
  nativeSetLoginType("google");
  const int32_t before = game.role().base.money;
  Purchasing::retrieveProducts();
  EXPECT_THAT(game.host->take().at(0),
              testing::StartsWith(R"(retrieveProducts [{"id":1,"productId":"ruby60"},{"id":2,)"));
  EXPECT_EQ(Purchasing::getLocalizedPrice(product("ruby60")), "€0.99");
  EXPECT_EQ(Purchasing::getLocalizedPrice(product("ruby300")), str("NUM_RMB", 30));

  Purchasing::purchase(product("ruby60"));
  nativeVerifyPurchase("ruby60", "A", "token-a");
  nativeVerifyPurchase("ruby60", "A", "token-a");
  nativeVerifyPurchase("forged", "B", "token-b");
  Notifications::instance().post(
      "VerifyPurchase", {{"productId", "ruby300"}, {"transactionId", "C"}, {"result", "token-c"}});
  game.dismiss(str("ORDER_VERIFY_FAIL"));  // the forged one
  game.dismiss(strf("CHECK_MONEY_SUCCESS", 360, 360));
  EXPECT_EQ(game.role().base.money, before + 720);
  EXPECT_THAT(
      game.host->calls,
      ElementsAre("purchaseProduct ruby60", "consumeOwnedPurchase token-a",
                  "consumeOwnedPurchase token-a", "consumeOwnedPurchase token-c", "pay A ruby60 6",
                  "logPurchase ruby60 6", "pay C ruby300 30", "logPurchase ruby300 30"));
}

TEST(Purchasing, APaymentThatComesBeforeThePlayerWaitsForThem) {
  Launch game;
  nativeSetLoginType("huawei");
  game.start();
  for (const int screen : {LayerId::Update, LayerId::Login}) {
    if (screen == LayerId::Login) game.closeNews();
    ASSERT_EQ(game.layer(), screen);
    game.host->take();
    nativeVerifyPurchase("ruby60", "", "token");
    nativeCheckPurchase();
    game.settle();
    EXPECT_THAT(game.all<UIMessage>(), IsEmpty());
    EXPECT_THAT(game.host->calls, IsEmpty()) << "the receipt is not consumed";
  }
}

TEST(Purchasing, OnlyChannelsWithAStoreVerifyReceipts) {
  Launch game;
  nativeVerifyPurchase("monthcard", "", "token");
  game.dismiss(str("ORDER_VERIFY_FAIL"));
  nativeSetLoginType("huawei");
  nativeVerifyPurchase("monthcard", "", "token");
  game.dismiss(strf("CHECK_MONEY_SUCCESS", 300, 0));
  EXPECT_TRUE(DateTime::isSameDay(game.role().base.monthCardEnd, DateTime::now().addDays(30)));
  EXPECT_THAT(game.host->calls,
              ElementsAre("consumeOwnedPurchase token", testing::StartsWith("pay ")));
}

TEST(Purchasing, AReceiptWithoutAVerdictIsNotConsumed) {
  Launch game;
  nativeSetLoginType("google");
  Installed<Http, ScriptedHttp> agent;
  for (const auto& [code, reply] : {std::pair(500, ""), {200, "<html>token</html>"}}) {
    nativeVerifyPurchase("ruby60", "A", "token-a");
    agent->answer(code, reply);
    game.dismiss(str("ORDER_VERIFY_FAIL"));
  }
  EXPECT_THAT(game.host->calls, IsEmpty());
}

}  // namespace
}  // namespace kelvara
