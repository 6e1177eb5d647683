#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <httplib.h>

#include "engine/CurlHttp.h"
#include "engine/Stage.h"

namespace kelvara {
namespace {

using testing::UnorderedElementsAre;

class CurlHttpTest : public testing::Test {
 protected:
  CurlHttpTest() {
    server.set_keep_alive_max_count(1);  // or it would wait for more requests when it is stopped
    server.Post("/echo", [](const httplib::Request& request, httplib::Response& response) {
      response.set_content(request.body + "/" + request.get_header_value("X-Key"), "text/plain");
    });
    server.Get("/wait", [this](const httplib::Request& request, httplib::Response& response) {
      // Answers only once the other request is there as well.
      ++waiting;
      for (int i = 0; i < 5000 && waiting < 2; ++i)
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
      response.status = waiting < 2 ? 500 : 200;
      response.set_content(std::to_string(request.remote_port) + " ", "text/plain");
    });
    server.Get("/endless", [](const httplib::Request&, httplib::Response& response) {
      const auto provide = [](size_t, size_t, httplib::DataSink& sink) {
        return sink.write("x", 1);
      };
      response.set_content_provider(size_t{3} << 30, "text/plain", provide);
    });
    server.Get("/slow", [](const httplib::Request&, httplib::Response& response) {
      const auto provide = [](size_t, size_t, httplib::DataSink& sink) {
        std::this_thread::sleep_for(std::chrono::milliseconds(1200));
        return sink.write("x", 1);
      };
      response.set_content_provider(4, "text/plain", provide);
    });
    server.Post("/unless", [](const httplib::Request& request, httplib::Response&) {
      // Keeps silent for a while on the connections whose ports the body names.
      if (request.body.find(std::to_string(request.remote_port)) != std::string::npos)
        std::this_thread::sleep_for(std::chrono::seconds(3));
    });
    port = server.bind_to_any_port("127.0.0.1");
    thread = std::thread([this] { server.listen_after_bind(); });
    // A server that isn't running yet can't be stopped.
    while (!server.is_running()) std::this_thread::yield();
  }
  ~CurlHttpTest() override {
    server.stop();
    thread.join();
  }
  std::string url(std::string_view path) {
    return "http://127.0.0.1:" + std::to_string(port) + std::string(path);
  }
  Http::Done keep() {
    return [this](const HttpResponse& response) {
      EXPECT_EQ(std::this_thread::get_id(), mainThread);
      responses.push_back(response);
    };
  }
  bool wait(size_t count) {
    return stage.runUntil([&] { return responses.size() >= count; });
  }

  httplib::Server server;
  std::atomic<int> waiting = 0;
  int port = 0;
  std::thread thread;
  const std::thread::id mainThread = std::this_thread::get_id();
  Stage stage;
  std::vector<HttpResponse> responses;
  CurlHttp http{[this](std::function<void()> work) { stage.director().post(std::move(work)); }};
};

TEST_F(CurlHttpTest, SendsAndBringsTheAnswerToTheMainThread) {
  const std::string body("a\0b", 3);
  http.send({HttpRequest::Method::Post, url("/echo"), body, {"X-Key: 7"}, "tag"}, keep());
  ASSERT_TRUE(wait(1));
  EXPECT_TRUE(responses[0].succeeded);
  EXPECT_EQ(responses[0].code, 200);
  EXPECT_EQ(responses[0].body, body + "/7");
  EXPECT_EQ(responses[0].tag, "tag");
}

TEST_F(CurlHttpTest, CarriesSeveralAtOnce) {
  http.send({.url = url("/wait"), .tag = "a"}, keep());
  http.send({.url = url("/wait"), .tag = "b"}, keep());
  ASSERT_TRUE(wait(2));
  EXPECT_TRUE(responses[0].succeeded && responses[1].succeeded);
}

TEST_F(CurlHttpTest, TellsAFailureFromAnAnswer) {
  http.send({.url = url("/nothing"), .tag = "404"}, keep());
  http.send({.url = "http://127.0.0.1:1/", .tag = "refused"}, keep());
  http.send({.url = "file:///etc/hostname", .tag = "no web address"}, keep());
  http.send({.url = url("/endless"), .tag = "too long"}, keep());
  ASSERT_TRUE(wait(4));
  std::vector<std::string> answers;
  for (const HttpResponse& each : responses) {
    EXPECT_FALSE(each.succeeded);
    EXPECT_EQ(each.error.empty(), each.code == 404);
    answers.push_back(each.tag + " " + std::to_string(each.code));
  }
  EXPECT_THAT(answers,
              UnorderedElementsAre("404 404", "refused 0", "no web address 0", "too long 0"));
}

TEST_F(CurlHttpTest, WaitsForAFileAsLongAsMoreOfItComes) {
  CurlHttp impatient([this](std::function<void()> work) { stage.director().post(std::move(work)); },
                     {}, 3);
  impatient.send({.url = url("/slow"), .tag = "slow file", .isDownload = true}, keep());
  impatient.send({.url = url("/slow"), .tag = "slow answer"}, keep());
  impatient.send({.url = url("/wait"), .tag = "silent file", .isDownload = true}, keep());
  ASSERT_TRUE(wait(3));
  for (const HttpResponse& each : responses)
    EXPECT_EQ(each.body, each.tag == "slow file" ? "xxxx" : "") << each.tag;
  EXPECT_LT(waiting.exchange(2), 2) << "the server was still silent";
}

TEST_F(CurlHttpTest, LosesOneRequestAtMostWhenAllConnectionsHaveDiedInSilence) {
  server.set_keep_alive_max_count(9);
  CurlHttp impatient([this](std::function<void()> work) { stage.director().post(std::move(work)); },
                     {}, 2);
  impatient.send({.url = url("/wait")}, keep());
  impatient.send({.url = url("/wait")}, keep());
  ASSERT_TRUE(wait(2));
  const std::string dead = responses[0].body + responses[1].body;
  for (const size_t count : {3, 4}) {
    impatient.send({HttpRequest::Method::Post, url("/unless"), dead}, keep());
    ASSERT_TRUE(wait(count));
  }
  EXPECT_FALSE(responses[2].succeeded) << "the first request reuses a dead connection";
  EXPECT_TRUE(responses[3].succeeded) << responses[3].error;
}

TEST_F(CurlHttpTest, TrustsTheCertificatesThatAreHandedToIt) {
  CurlHttp careful([this](std::function<void()> work) { stage.director().post(std::move(work)); },
                   PROJECT_DIR "/nowhere.pem");
  careful.send({.url = "https" + url("/echo").substr(4)}, keep());
  ASSERT_TRUE(wait(1));
  EXPECT_THAT(responses[0].error, testing::HasSubstr("cert"))
      << "the file of certificates doesn't exist";
}

TEST_F(CurlHttpTest, AsksAProxyOnlyForOtherMachines) {
  setenv("http_proxy", "http://127.0.0.1:1", 1);
  http.send({.url = url("/echo"), .tag = "local"}, keep());
  http.send({.url = "http://127.0.0.1.example.org/", .tag = "other"}, keep());
  EXPECT_TRUE(wait(2));
  unsetenv("http_proxy");
  for (const HttpResponse& each : responses)
    EXPECT_EQ(each.error.find("connect to 127.0.0.1") != std::string::npos, each.tag == "other")
        << each.error;
}

TEST_F(CurlHttpTest, EndsWithRequestsUnderWay) {
  {
    CurlHttp shortLived([](std::function<void()>) { ADD_FAILURE(); });
    const std::shared_ptr<void> held(this, [this](void*) {
      EXPECT_EQ(std::this_thread::get_id(), mainThread)
          << "destroying the callback may destroy a screen";
    });
    shortLived.send({.url = url("/wait")}, [held](const HttpResponse&) { ADD_FAILURE(); });
    while (waiting == 0) std::this_thread::yield();
  }
  waiting = 2;
  stage.run(0.1f);
}

}  // namespace
}  // namespace kelvara
