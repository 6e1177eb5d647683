#include <gtest/gtest.h>

#include "ScriptedHttp.h"
#include "base/Clock.h"
#include "net/WebClient.h"
#include "net/messages/All.h"

namespace kelvara {
namespace {

struct RecordingScene : WebScene {
  int waits = 0;  // indicators shown now
  std::vector<int32_t> errors;
  int handled = 0, restarts = 0;
  std::function<void(bool)> retry;

  void startWebRequire(int32_t) override { ++waits; }
  void endWebRequire(int32_t, const std::function<void()>& then) override {
    --waits;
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
  EXPECT_FALSE(send()) << "the first is still on its way";
  EXPECT_EQ(http->waiting.size(), 1u);
  EXPECT_EQ(http->header(), (RequestHeader{342, 1, 0, 0, 43'000'000, 0}));
  EXPECT_EQ(scene->waits, 1);

  http->reply(MessageReturnBuyBag{});
  EXPECT_EQ(replies, std::vector<int32_t>{343});
  EXPECT_EQ(scene->waits, 0);
  EXPECT_EQ(scene->handled, 1);

  EXPECT_TRUE(send());
  EXPECT_EQ(http->header().serial, 2);
}

TEST_F(WebClientTest, ShowsTheErrorThatNobodyHandles) {
  send();
  http->reply(MessageReturn{}, 12);
  EXPECT_EQ(scene->errors, std::vector<int32_t>{12});
  EXPECT_EQ(scene->handled, 0);
}

TEST_F(WebClientTest, SendsTheSameBytesAgainWhenNoReplyCame) {
  const std::string broken[] = {"", "no Base64!", base64_encode("too short"),
                                base64_encode("MARKER\4\0\0\0\xCD\0\0\0rest")};
  for (const std::string& body : broken) {
    client = {};
    replies.clear();
    send();
    const std::string first = http->waiting.front().request.body;
    http->answer(200, body);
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

TEST_F(WebClientTest, RefusesAStaleRequestOnceAfterANewDay) {
  const auto nextDay = [&] {
    clock->now += 86'400;
    client.setCameBack();
  };
  nextDay();
  EXPECT_TRUE(send()) << "nothing was sent before: nothing can be stale";
  http->reply(MessageReturnBuyBag{});

  nextDay();
  EXPECT_TRUE(send());
  EXPECT_TRUE(http->waiting.empty());
  EXPECT_EQ(scene->errors, std::vector<int32_t>{87});
  EXPECT_TRUE(send());
  EXPECT_EQ(http->waiting.size(), 1u);
  http->reply(MessageReturnBuyBag{});

  nextDay();
  client.send(MessageLogin{}, {});
  EXPECT_EQ(http->waiting.size(), 1u) << "a login is never stale";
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
}

TEST_F(WebClientTest, KeepsBackgroundAndPlainRequestsApart) {
  send();
  std::vector<int32_t> results;
  const auto note = [&](const Response& reply) {
    results.push_back(reply.result);
    return ReplyState::Handled;
  };
  EXPECT_TRUE(client.sendBackGround(MessageBuyBag{}, note));
  EXPECT_FALSE(client.sendBackGround(MessageBuyBag{}, note));
  std::vector<std::string> bodies;
  client.post("http://agent", "{}", [&](const std::string& body) { bodies.push_back(body); });
  std::swap(http->waiting[0], http->waiting[2]);

  http->answer(404, "ignored");
  EXPECT_EQ(bodies, std::vector<std::string>{""});
  EXPECT_TRUE(client.isBusy()) << "a plain answer ends no exchange with the game server";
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
      got.push_back(std::string(name) + file.key + file.data.value_or("-"));
    };
  };
  client.downloadFile("a", "http://files/a", note("first "));
  client.downloadFile("a", "http://files/a", note("second "));
  client.downloadFile("b", "http://files/b", note("third "));
  http->answer(200, "1");
  http->answer(200, "2");
  http->answer(404, "3");
  EXPECT_EQ(got, (std::vector<std::string>{"first a1", "third b-"}));
}

}  // namespace
}  // namespace kelvara
