#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "base/DateTime.h"
#include "base/Http.h"
#include "base/Service.h"
#include "net/Message.h"

namespace kelvara {

/// What the transport needs from the game scene. This default shows nothing.
class WebScene : public Service<WebScene> {
 public:
  virtual ~WebScene() = default;
  /// Shows that the player has to wait. `typeId` is that of the request, 0 for a plain one and for
  /// a retry. `endWebRequire` follows with the same id.
  virtual void startWebRequire(int32_t /*typeId*/) {}
  /// Calls `then` once the indicator may disappear, which can take a moment for the login.
  virtual void endWebRequire(int32_t /*typeId*/, const std::function<void()>& then) { then(); }
  /// Tells the player that no reply came. Calls `answer` with whether to repeat the request.
  virtual void askRetry(const std::function<void(bool)>& /*answer*/) {}
  /// Shows the error text of a reply that its sender did not handle.
  virtual void defaultProcessMessage(const Response&) {}
  /// After every handled reply: the player's figures may have changed.
  virtual void replyHandled() {}
  virtual void reStart() {}
};

/// What happened to a reply.
enum class ReplyState {
  Handled,
  Refused,  // its error text is to be shown
  Missing,  // not a reply to this request: treated as if none had come
};

/// The connection to the game server. It handles one request at a time and one more in the
/// background, besides any number of plain HTTP requests.
class WebClient : public Service<WebClient> {
 public:
  using Handler = std::function<ReplyState(const Response&)>;
  using Listener = std::function<void(const Response&)>;

  /// False when nothing was sent, because another request is pending or the format can't carry this
  /// one. Also true when a new day has made the request stale: then the player is told so instead.
  template <class Message>
  bool send(const Message& message, Handler handler);
  /// Sends without indicator, retries or error texts; `listener` is also called when no reply came.
  template <class Message>
  bool sendBackGround(const Message& message, Listener listener);
  /// Also true while the player is asked whether to send a lost request again. Its reply may hold
  /// the player's record from the first attempt, which would overwrite the changes of any request
  /// sent since, so automatic requests have to wait.
  bool isBusy() const { return foreground_ || retryQuestions_ > 0; }

  using Answer = std::function<void(const std::string& body)>;
  /// Plain HTTP requests; the body is empty when they failed.
  void get(const std::string& url, Answer answer) { get(url, {}, std::move(answer)); }
  void get(const std::string& url, std::vector<std::string> headers, Answer answer);
  void post(const std::string& url, const std::string& json, Answer answer);

  /// One downloaded file; without data when the download failed.
  struct FileRequestInfo {
    std::string key;
    std::optional<std::string_view> data;  // valid only during the callback
  };
  using Downloaded = std::function<void(const FileRequestInfo&)>;
  /// While a download is pending, the callback of another one with the same key is dropped.
  bool downloadFile(const std::string& key, const std::string& url, Downloaded downloaded);

  /// The game came back from the background, perhaps on another day.
  void setCameBack() { cameBack_ = true; }
  /// Whether the day of the login is over, and with it the chances that screens still show. Without
  /// a login, the day of the last request is used.
  bool isNewDay() const {
    const DateTime& day = loginDay_.year != 0 ? loginDay_ : lastSend_;
    return day.year != 0 && !DateTime::isSameDay(day, DateTime::now());
  }
  /// After a login: request numbers start again, and `isNewDay` compares with its day.
  void resetSerial();
  /// Forgets everything pending and ignores late responses. For a restart of the game.
  void reset();

 private:
  struct Exchange {
    std::string package;  // kept to be sent again, byte for byte
    Handler handler;
  };

  RequestHeader header(int32_t serial) const;
  static std::string marker();
  /// Tells the player to log in again, and returns true, when they come back to the game, or to the
  /// main screen, on a new day. A change of time zone has the same effect, since the server's time
  /// would be misread.
  bool refuseAsStale(int32_t typeId);
  bool sendForeground(int32_t typeId, bool outlivesDay, Exchange exchange);
  bool sendInBackground(const std::string& package, Listener listener);
  /// `waitKind` chooses the indicator.
  void startExchange(int32_t waitKind, Exchange exchange);
  void endExchange(const Response& reply);
  void askRetry(Exchange lost);
  void sendPackage(const std::string& package, Listener arrived);
  void sendPlain(HttpRequest request, Answer answer);
  /// Wraps a callback so that it does nothing after the next `reset`.
  template <class Callback>
  auto guarded(Callback callback);

  std::optional<Exchange> foreground_;
  std::optional<Listener> background_;
  int retryQuestions_ = 0;  // that have no answer yet
  int32_t serial_ = 0;
  bool cameBack_ = false;
  DateTime lastSend_, loginDay_;
  int64_t loginSeconds_ = 0;  // the moment of `loginDay_`, whatever the time zone
  int generation_ = 0;
  std::map<std::string, Downloaded> downloads_;
};

template <class Message>
bool WebClient::send(const Message& message, Handler handler) {
  if (foreground_) return false;
  if (!outlivesDay<Message> && refuseAsStale(Message::typeId)) return true;
  return sendForeground(
      Message::typeId, outlivesDay<Message>,
      {createPackage(header(serial_ + 1), message, marker()), std::move(handler)});
}

template <class Message>
bool WebClient::sendBackGround(const Message& message, Listener listener) {
  return !background_ &&
         sendInBackground(createPackage(header(0), message, marker()), std::move(listener));
}

}  // namespace kelvara
