#include <gtest/gtest.h>

#include "ScriptedHttp.h"
#include "base/Clock.h"
#include "base/Notifications.h"
#include "model/ClientInfoManager.h"
#include "net/ClientManager.h"
#include "net/WebClient.h"
#include "net/messages/All.h"
#include "tests/base/LogLines.h"

namespace kelvara {
namespace {

struct RecordingScene : WebScene {
  std::vector<int32_t> waits;  // the type ids whose waiting indicators are shown now
  std::vector<int32_t> errors;
  int handled = 0, restarts = 0;
  std::function<void(bool)> retry;

  void startWebRequire(int32_t typeId) override { waits.push_back(typeId); }
  void endWebRequire(int32_t typeId, const std::function<void()>& then) override {
    EXPECT_EQ(std::erase(waits, typeId), 1u);
    then();
  }
  void askRetry(const std::function<void(bool)>& answer) override { retry = answer; }
  void defaultProcessMessage(const Response& reply) override { errors.push_back(reply.result); }
  void replyHandled() override { ++handled; }
  void reStart() override { ++restarts; }
};

struct WebClientTest : testing::Test {
  Installed<Clock, SteppedClock> clock{1'700'000'000};
  Installed<ServerClock> serverClock;
  Installed<Http, ScriptedHttp> http;
  Installed<WebScene, RecordingScene> scene;
  WebClient client;
  std::vector<int32_t> replies;

  bool send() {
    return client.send(MessageBuyBag{}, [this](const Response& reply) {
      replies.push_back(reply.typeId);
      return reply.result == 0 ? ReplyState::Handled : ReplyState::Refused;
    });
  }
};

TEST_F(WebClientTest, CarriesOneRequestAtATime) {
  EXPECT_TRUE(send());
  EXPECT_FALSE(send()) << "the first request is still pending";
  EXPECT_EQ(http->waiting.size(), 1u);
  EXPECT_EQ(scene->waits, std::vector<int32_t>{342});

  http->reply(MessageReturnBuyBag{});
  EXPECT_EQ(replies, std::vector<int32_t>{343});
  EXPECT_TRUE(scene->waits.empty());
  EXPECT_EQ(scene->handled, 1);

  EXPECT_TRUE(send());
  EXPECT_EQ(http->header().serial, 2);
}

TEST_F(WebClientTest, NamesThePlayerInEveryRequest) {
  Installed<ClientInfoManager> player;
  player->role.base.playerId = 1001;
  player->login.loginValue = 7;
  Installed<ClientManager> settings;
  settings->storedVersion = 42'010'017;
  settings->server = {.id = 3, .url = "http://game"};
  Installed<Notifications> notifications;
  int polls = 0;
  notifications->listen(this, "ResetNotice", [&](const auto&) { ++polls; });

  send();
  EXPECT_EQ(http->header(), (RequestHeader{342, 1, 1001, 7, 43'000'017, 3}));
  EXPECT_EQ(http->waiting.front().request.url, "http://game/Game/GameEntry");
  EXPECT_EQ(http->waiting.front().request.method, HttpRequest::Method::Post);
  client.sendBackGround(MessageBuyBag{}, {});
  EXPECT_EQ(polls, 1) << "background requests don't allow another poll for notices";
}

TEST_F(WebClientTest, LetsTheHandlerOfALoginSendRequestNumberOne) {
  client.send(MessageLogin{}, [&](const Response&) {
    client.resetSerial();
    EXPECT_TRUE(send());
    return ReplyState::Handled;
  });
  http->reply(MessageReturnLogin{});
  EXPECT_EQ(http->header().serial, 1);
  http->reply(MessageReturnBuyBag{});
  EXPECT_EQ(replies, std::vector<int32_t>{343});
}

TEST_F(WebClientTest, SendsNothingThatTheFormatCannotCarry) {
  EXPECT_FALSE(client.send(MessagePlayerRename{std::string(65'536, 'x')}, {}));
  EXPECT_TRUE(http->waiting.empty());
  EXPECT_TRUE(send());
  EXPECT_EQ(http->header().serial, 1);
}

TEST_F(WebClientTest, ShowsTheErrorThatNobodyHandles) {
  send();
  http->reply(MessageReturn{}, 12);
  client.send(MessageBuyBag{}, {});
  http->reply(MessageReturn{}, 13);
  EXPECT_EQ(scene->errors, (std::vector<int32_t>{12, 13}));
  EXPECT_EQ(scene->handled, 0);
}

TEST_F(WebClientTest, SendsTheSameBytesAgainWhenNoReplyCame) {
  const std::pair<int, std::string> failures[] = {
      {0, ""},
      {200, ""},
      {200, "no Base64!"},
      {200, base64_encode(replyPackage(MessageReturn{}, 6))},
      {500, base64_encode(replyPackage(MessageReturnBuyBag{}))},
  };
  for (const auto& [status, body] : failures) {
    replies.clear();
    send();
    const std::string first = http->waiting.front().request.body;
    http->answer(status, body);
    ASSERT_TRUE(scene->retry) << body;
    EXPECT_TRUE(replies.empty());
    std::exchange(scene->retry, nullptr)(true);
    ASSERT_EQ(http->waiting.size(), 1u);
    EXPECT_EQ(http->waiting.front().request.body, first);
    http->reply(MessageReturnBuyBag{});
    EXPECT_EQ(replies, std::vector<int32_t>{343});
  }
  send();
  http->answer(500, "");
  scene->retry(false);
  EXPECT_EQ(scene->restarts, 1);
}

TEST_F(WebClientTest, SendsTheLostRequestAgainAndNotALaterOne) {
  send();
  const std::string lost = http->waiting.front().request.body;
  http->answer(500, "");
  client.send(MessageRecoverAP{}, [](const Response&) { return ReplyState::Handled; });
  http->reply(MessageReturnRecoverAP{});
  scene->retry(true);
  EXPECT_EQ(http->waiting.front().request.body, lost);
  http->reply(MessageReturnBuyBag{});
  EXPECT_EQ(replies, std::vector<int32_t>{343});
}

TEST_F(WebClientTest, RefusesAStaleRequestOnceAfterANewDay) {
  const auto nextDay = [&] {
    clock->now += 86'400;
    client.setCameBack();
  };
  nextDay();
  EXPECT_TRUE(send()) << "nothing was sent before, so nothing can be stale";
  http->reply(MessageReturnBuyBag{});

  client.setCameBack();
  send();
  ASSERT_EQ(http->waiting.size(), 1u)
      << "a player who comes back on the same day has nothing stale";
  http->reply(MessageReturnBuyBag{});
  clock->now += 86'400;
  send();
  ASSERT_EQ(http->waiting.size(), 1u) << "a player who plays through midnight has never been away";
  http->reply(MessageReturnBuyBag{});

  nextDay();
  const auto sendAll = [&](const auto&... requests) {
    const auto sendOne = [&]<class Request>(const Request& request) {
      client.send(request, [](const Response&) { return ReplyState::Handled; });
      ASSERT_EQ(http->waiting.size(), 1u)
          << "even on a new day this request must be sent: " << Request::typeId;
      http->reply(typename Request::Reply{});
    };
    (sendOne(requests), ...);
  };
  sendAll(MessageBattleEnd{}, MessageUpdatePlayerDeck{}, MessageUpdatePlayerDefDeck{},
          MessageUpdateEntireCompeteDeck{}, MessageUpdateExpeditionDeck{}, MessageRogUpdateDeck{},
          CheckPurchaseRequest{}, EditorPurchaseRequest{});
  EXPECT_TRUE(send());
  EXPECT_TRUE(http->waiting.empty());
  EXPECT_EQ(scene->errors, std::vector<int32_t>{87});
  EXPECT_TRUE(send());
  EXPECT_EQ(http->waiting.size(), 1u);
  http->reply(MessageReturnBuyBag{});

  nextDay();
  client.send(MessageLogin{}, [&](const Response&) {
    nextDay();  // by the server's clock
    client.resetSerial();
    return ReplyState::Handled;
  });
  ASSERT_EQ(http->waiting.size(), 1u) << "a login is never stale";
  http->reply(MessageReturnLogin{});
  send();
  EXPECT_EQ(http->waiting.size(), 1u) << "requests after a new login aren't stale";
}

TEST_F(WebClientTest, ForgetsWhatIsOnItsWayWhenTheGameRestarts) {
  const auto receiver = std::make_shared<int>();
  client.send(MessageBuyBag{}, [receiver](const Response&) { return ReplyState::Handled; });
  client.get("http://agent", [&](const std::string&) { replies.push_back(0); });
  client.reset();
  EXPECT_EQ(receiver.use_count(), 1);
  EXPECT_FALSE(client.isBusy());
  http->reply(MessageReturnBuyBag{});
  http->answer(200, "{}");
  EXPECT_TRUE(replies.empty());
  EXPECT_EQ(scene->handled, 0);

  scene->waits.clear();  // they went with the old scene
  send();
  http->answer(500, "");
  client.reset();
  scene->retry(true);
  EXPECT_TRUE(http->waiting.empty()) << "the retry belongs to the game before the restart";
}

TEST_F(WebClientTest, KeepsBackgroundAndPlainRequestsApart) {
  Installed<Log, LogLines> log;
  send();
  std::vector<int32_t> results;
  const auto note = [&](const Response& reply) { results.push_back(reply.result); };
  EXPECT_TRUE(client.sendBackGround(MessageBuyBag{}, note));
  EXPECT_FALSE(client.sendBackGround(MessageBuyBag{}, note));
  std::vector<std::string> bodies;
  client.post("http://agent/orders?by=wren", "{}",
              [&](const std::string& body) { bodies.push_back(body); });
  std::swap(http->waiting[0], http->waiting[2]);
  EXPECT_EQ(http->waiting[0].request.headers,
            std::vector<std::string>{"Content-Type: application/json; charset=utf-8"});

  http->answer(404, "ignored");
  EXPECT_EQ(bodies, std::vector<std::string>{""});
  EXPECT_EQ(log->lines.back(), "address: http://agent/orders");
  EXPECT_TRUE(client.isBusy())
      << "a plain answer doesn't end the pending request to the game server";
  EXPECT_EQ(http->header().serial, 0);
  http->answer(500, "");
  EXPECT_EQ(results, std::vector<int32_t>{6});
  EXPECT_FALSE(scene->retry);
  http->reply(MessageReturnBuyBag{});
  EXPECT_EQ(replies, std::vector<int32_t>{343});
}

TEST_F(WebClientTest, DownloadsEachFileOnce) {
  std::vector<std::string> got;
  const auto note = [&](const char* name) {
    return [&got, name](const WebClient::FileRequestInfo& file) {
      got.push_back(name + file.key + std::string(file.data.value_or("-")));
    };
  };
  client.downloadFile("a", "http://files/a", note("first "));
  EXPECT_TRUE(http->waiting.front().request.isDownload);
  client.downloadFile("a", "http://files/a", note("second "));
  client.downloadFile("b", "http://files/b", note("third "));
  http->answer(200, "1");
  http->answer(200, "2");
  http->answer(404, "3");
  EXPECT_EQ(got, (std::vector<std::string>{"first a1", "third b-"}));

  client.downloadFile("c", "http://files/c", [&](const WebClient::FileRequestInfo&) {
    client.downloadFile("c", "http://files/c", note("again "));
  });
  http->answer(404, "");
  http->answer(200, "4");
  EXPECT_EQ(got.back(), "again c4");
}

}  // namespace
}  // namespace kelvara
