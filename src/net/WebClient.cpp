#include "net/WebClient.h"

#include "base/Encoding.h"
#include "base/Log.h"
#include "base/Notifications.h"
#include "model/ClientInfoManager.h"
#include "net/ClientManager.h"

namespace kelvara {

namespace {

// Result codes that the client makes itself.
constexpr int32_t kNoReply = 6, kNewDay = 87;

/// The body of an answer that came whole, otherwise nothing.
std::optional<std::string> processResponse(const HttpResponse& response) {
  if (!response.tag.empty()) log("{} completed", response.tag);
  log("response code: {}", response.code);
  if (response.succeeded && response.code == 200) return response.body;
  log("response failed");
  log("error buffer: {}", response.error);
  return {};
}

/// The reply in an answer, or the bare reply that says that there is none.
Response replyIn(const HttpResponse& response) {
  const auto body = processResponse(response);
  const auto reply = body ? parseResult(*body) : std::nullopt;
  return reply ? *reply : Response(kNoReply);
}

}  // namespace

RequestHeader WebClient::header(int32_t serial) const {
  const ClientInfoManager& info = ClientInfoManager::instance();
  const ClientManager& client = ClientManager::instance();
  return {.serial = serial,
          .playerId = info.role.base.playerId,
          .loginValue = info.login.loginValue,
          .clientVersion = client.getLocalVersion(),
          .serverId = client.server.id};
}

bool WebClient::isStale(int32_t typeId) {
  if (!std::exchange(cameBack_, false) || lastSend_.year == 0 || typeId < 11 ||
      DateTime::isSameDay(lastSend_, DateTime::now()))
    return false;
  WebScene::instance().defaultProcessMessage(Response(kNewDay));
  return true;
}

void WebClient::post(Slot& slot, SocketPackage& package, Handler handler) {
  slot.busy = true;
  slot.package = package.bytes();
  slot.handler = std::move(handler);
}

void WebClient::postPackage(const Slot& slot, void (WebClient::*completed)(const HttpResponse&)) {
  HttpRequest request{.method = HttpRequest::Method::Post,
                      .url = ClientManager::instance().getURL(),
                      .body = base64_encode(slot.package),
                      .tag = "GameEntry"};
  Http::instance().send(std::move(request), guarded([this, completed](const HttpResponse& answer) {
                          (this->*completed)(answer);
                        }));
}

void WebClient::sendForeground(int32_t typeId, SocketPackage& package, Handler handler) {
  ++serial_;
  lastSend_ = DateTime::now();
  post(foreground_, package, std::move(handler));
  foreground_.waitsFor = typeId;
  WebScene::instance().startWebRequire(typeId);
  postPackage(foreground_, &WebClient::onGameResponse);
  Notifications::instance().post("ResetNotice");
}

void WebClient::onGameResponse(const HttpResponse& response) {
  const int generation = generation_;
  WebScene::instance().endWebRequire(foreground_.waitsFor,
                                     [this, generation, reply = replyIn(response)] {
                                       if (generation == generation_) endExchange(reply);
                                     });
}

void WebClient::endExchange(const Response& reply) {
  foreground_.busy = false;
  ReplyState state = ReplyState::Missing;
  if (reply.result != kNoReply) {
    // Let go before it runs: the handler may send the next request, and it keeps a screen alive.
    Handler handler = std::exchange(foreground_.handler, nullptr);
    if (!handler) log("protocolCode {} callback is null", reply.typeId);
    state = handler ? handler(reply) : ReplyState::Refused;
    if (state == ReplyState::Missing) foreground_.handler = std::move(handler);
  }
  WebScene& scene = WebScene::instance();
  if (state == ReplyState::Handled) return scene.replyHandled();
  if (state == ReplyState::Refused) return scene.defaultProcessMessage(reply);
  scene.askRetry([this, generation = generation_](bool again) {
    if (generation == generation_) onResend(again);
  });
}

void WebClient::onResend(bool again) {
  if (!again) return WebScene::instance().reStart();
  if (foreground_.busy || foreground_.package.empty()) return;
  foreground_.busy = true;
  foreground_.waitsFor = 0;  // the plain indicator, also for a login
  WebScene::instance().startWebRequire(0);
  postPackage(foreground_, &WebClient::onGameResponse);
}

void WebClient::sendBackground(SocketPackage& package, Handler handler) {
  post(background_, package, std::move(handler));
  postPackage(background_, &WebClient::onGameBGResponse);
}

void WebClient::onGameBGResponse(const HttpResponse& response) {
  const Response reply = replyIn(response);
  background_.busy = false;
  if (const Handler handler = std::exchange(background_.handler, nullptr))
    handler(reply);
  else
    log("protocolCode {} callback is null", reply.typeId);
}

void WebClient::get(const std::string& url, std::vector<std::string> headers, Answer answer) {
  request({.url = url, .headers = std::move(headers)}, std::move(answer));
}

void WebClient::post(const std::string& url, const std::string& json, Answer answer) {
  request({.method = HttpRequest::Method::Post,
           .url = url,
           .body = json,
           .headers = {"Content-Type: application/json; charset=utf-8"}},
          std::move(answer));
}

void WebClient::request(HttpRequest request, Answer answer) {
  WebScene::instance().startWebRequire(0);
  Http::instance().send(std::move(request),
                        guarded([answer = std::move(answer)](const HttpResponse& response) {
                          // This ends the waiting for this request alone, not a game exchange.
                          WebScene::instance().endWebRequire(0, [] {});
                          const auto body = processResponse(response);
                          if (answer) answer(body.value_or(""));
                        }));
}

bool WebClient::downloadFile(const std::string& key, const std::string& url,
                             Downloaded downloaded) {
  downloads_.emplace(key, std::move(downloaded));
  Http::instance().send({.url = url, .tag = key},
                        guarded([this, key](const HttpResponse& response) {
                          const FileRequestInfo file{key, processResponse(response)};
                          const auto waiting = downloads_.extract(key);
                          if (waiting && waiting.mapped()) waiting.mapped()(file);
                        }));
  return true;
}

void WebClient::reset() {
  ++generation_;
  foreground_ = {};
  background_ = {};
  downloads_.clear();
}

Http::Done WebClient::guarded(Http::Done done) {
  return [this, generation = generation_, done = std::move(done)](const HttpResponse& response) {
    if (generation == generation_) done(response);
  };
}

}  // namespace kelvara
