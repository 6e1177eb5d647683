#include "net/WebClient.h"

#include <utility>

#include "base/Clock.h"
#include "base/Encoding.h"
#include "base/Log.h"
#include "base/Notifications.h"
#include "model/ClientInfoManager.h"
#include "net/ClientManager.h"
#include "net/messages/MainMessages.h"

namespace kelvara {

namespace {

// Result codes that the client makes itself.
constexpr int32_t kNoReply = "E_TIME_OUT"_code, kNewDay = "E_AFK"_code;
// Chooses the usual indicator. Only a login has another one, and only on its first try.
constexpr int32_t kPlainWait = 0;

/// The body of a successful response, otherwise nothing.
std::optional<std::string_view> processResponse(const HttpResponse& response) {
  if (!response.tag.empty()) log("{} completed", response.tag);
  log("response code: {}", response.code);
  if (response.succeeded && response.code == 200) return response.body;
  log("response failed");
  log("error buffer: {}", response.error);
  return {};
}

/// The reply in a response, or a bare one with `kNoReply`.
Response replyIn(const HttpResponse& response) {
  const auto body = processResponse(response);
  return (body ? parseResult(*body) : std::nullopt).value_or(Response(kNoReply));
}

}  // namespace

template <class Callback>
auto WebClient::guarded(Callback callback) {
  return [this, generation = generation_, callback = std::move(callback)](const auto&... values) {
    if (generation == generation_) callback(values...);
  };
}

RequestHeader WebClient::header(int32_t serial) const {
  const ClientInfoManager& info = ClientInfoManager::instance();
  const ClientManager& client = ClientManager::instance();
  return {.serial = serial,
          .playerId = info.role.base.playerId,
          .loginValue = info.login.loginValue,
          .clientVersion = client.getLocalVersion(),
          .serverId = client.server.id};
}

std::string WebClient::marker() { return ClientManager::instance().getPackageMarker(); }

bool WebClient::refuseAsStale(int32_t typeId) {
  const bool hasMoved = loginDay_.year != 0 && DateTime(loginSeconds_) != loginDay_;
  const auto isOver = [hasMoved, now = DateTime::now()](const DateTime& day) {
    return day.year != 0 && (hasMoved || !DateTime::isSameDay(day, now));
  };
  const bool hasSlept = std::exchange(cameBack_, false) && isOver(lastSend_);
  // A player who never leaves the game is told of the new day on the main screen, perhaps some
  // requests later.
  const bool isHomeAgain = typeId == MessageMainLayerRequest::typeId && isOver(loginDay_);
  if (typeId < kFirstInGame || !(hasSlept || isHomeAgain)) return false;
  WebScene::instance().defaultProcessMessage(Response(kNewDay));
  return true;
}

void WebClient::resetSerial() {
  serial_ = 0;
  loginSeconds_ = ServerClock::instance().seconds();
  lastSend_ = loginDay_ = DateTime(loginSeconds_);  // replaces the device's time, maybe far off
}

bool WebClient::sendForeground(int32_t typeId, bool outlivesDay, Exchange exchange) {
  if (exchange.package.empty()) return false;
  ++serial_;
  // One that outlives its day must not hide the new day from the next request.
  if (!outlivesDay) lastSend_ = DateTime::now();
  startExchange(typeId, std::move(exchange));
  Notifications::instance().post("ResetNotice");
  return true;
}

void WebClient::startExchange(int32_t waitKind, Exchange exchange) {
  foreground_ = std::move(exchange);
  WebScene::instance().startWebRequire(waitKind);
  sendPackage(foreground_->package, [this, waitKind](const Response& reply) {
    WebScene::instance().endWebRequire(waitKind, guarded([this, reply] { endExchange(reply); }));
  });
}

void WebClient::endExchange(const Response& reply) {
  // Taken out before the handler runs: the handler may send the next request, and must not keep its
  // screen alive afterwards.
  Exchange sent = *std::exchange(foreground_, std::nullopt);
  ReplyState state = ReplyState::Missing;
  if (reply.result != kNoReply) {
    if (!sent.handler) log("protocolCode {} callback is null", reply.typeId);
    state = sent.handler ? sent.handler(reply) : ReplyState::Refused;
    if (state == ReplyState::Missing)
      log("protocolCode {} doesn't answer this request", reply.typeId);
  }
  WebScene& scene = WebScene::instance();
  if (state == ReplyState::Handled) return scene.replyHandled();
  if (state == ReplyState::Refused) return scene.defaultProcessMessage(reply);
  askRetry(std::move(sent));
}

/// The question keeps its own request, since others may come and go before the player answers. If
/// one is pending at that moment, the player is asked again.
void WebClient::askRetry(Exchange lost) {
  ++retryQuestions_;
  WebScene::instance().askRetry(guarded([this, lost = std::move(lost)](bool again) {
    --retryQuestions_;
    if (!again) return WebScene::instance().reStart();
    foreground_ ? askRetry(lost) : startExchange(kPlainWait, lost);
  }));
}

bool WebClient::sendInBackground(const std::string& package, Listener listener) {
  if (package.empty()) return false;
  background_ = std::move(listener);
  sendPackage(package, [this](const Response& reply) {
    if (const Listener waiting = *std::exchange(background_, std::nullopt))
      waiting(reply);
    else
      log("protocolCode {} callback is null", reply.typeId);
  });
  return true;
}

void WebClient::sendPackage(const std::string& package, Listener arrived) {
  Http::instance().send({.method = HttpRequest::Method::Post,
                         .url = ClientManager::instance().getURL(),
                         .body = base64_encode(package),
                         .tag = "GameEntry"},
                        guarded([arrived = std::move(arrived)](const HttpResponse& response) {
                          arrived(replyIn(response));
                        }));
}

void WebClient::get(const std::string& url, std::vector<std::string> headers, Answer answer) {
  sendPlain({.url = url, .headers = std::move(headers)}, std::move(answer));
}

void WebClient::post(const std::string& url, const std::string& json, Answer answer) {
  sendPlain({.method = HttpRequest::Method::Post,
             .url = url,
             .body = json,
             .headers = {"Content-Type: application/json; charset=utf-8"}},
            std::move(answer));
}

void WebClient::sendPlain(HttpRequest request, Answer answer) {
  WebScene::instance().startWebRequire(kPlainWait);
  std::string address = request.url.substr(0, request.url.find('?'));  // the rest is private
  Http::instance().send(std::move(request),
                        guarded([address = std::move(address),
                                 answer = std::move(answer)](const HttpResponse& response) {
                          // This ends the waiting for this request alone, not a game exchange.
                          WebScene::instance().endWebRequire(kPlainWait, [] {});
                          const auto body = processResponse(response);
                          if (!body) log("address: {}", address);
                          if (answer) answer(std::string(body.value_or("")));
                        }));
}

bool WebClient::downloadFile(const std::string& key, const std::string& url,
                             Downloaded downloaded) {
  downloads_.emplace(key, std::move(downloaded));
  Http::instance().send({.url = url, .tag = key, .isDownload = true},
                        guarded([this, key](const HttpResponse& response) {
                          const FileRequestInfo file{key, processResponse(response)};
                          // Taken out first: the callback may request the same file again.
                          const auto waiting = downloads_.extract(key);
                          if (waiting && waiting.mapped()) waiting.mapped()(file);
                        }));
  return true;
}

void WebClient::reset() {
  ++generation_;
  foreground_.reset();
  background_.reset();
  retryQuestions_ = 0;
  downloads_.clear();
}

}  // namespace kelvara
