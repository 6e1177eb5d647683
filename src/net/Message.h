#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "base/Fields.h"
#include "net/ErrorKeys.h"

// A message is a record with a type id of its own; a request also names the reply that answers it:
//
//   struct MessageReturnPlayerRename {
//     static constexpr int32_t typeId = 351;
//     std::string name;
//     int32_t money = 0;
//   };
//   struct MessagePlayerRename {
//     static constexpr int32_t typeId = 350;
//     using Reply = MessageReturnPlayerRename;
//     std::string name;
//   };
//
// Its members are sent in the order of declaration; base/Fields.h says which records need `fields`.

namespace kelvara {

/// The marker of every package, both ways, unless the settings name another. The game's own servers
/// check it.
constexpr std::string_view kPackageMarker = "KELVAR";

/// Requests with a lower type id belong to the login.
constexpr int32_t kFirstInGame = 11;

/// Whether a request is still sent after midnight, since it completes something begun and perhaps
/// paid for. Requests with the outcome of a battle are; others declare an `outlivesDay` member.
template <class Request>
constexpr bool outlivesDay =
    requires(Request request) { request.outcome; } || requires { Request::outlivesDay; };

/// A list of message classes. Each file of messages ends with a list of its requests, and
/// `messages/All.h` joins them.
template <class... Messages>
struct Types {};

template <class... A, class... B>
constexpr Types<A..., B...> operator+(Types<A...>, Types<B...>) {
  return {};
}

/// The bare reply: its header alone, with the type id 1.
struct MessageReturn {
  static constexpr int32_t typeId = 1;
};

/// The fields that every request begins with. The transport fills them in.
struct RequestHeader {
  int32_t typeId = 0;
  int32_t serial = 0;  // sequence number, 0 for a background request
  int32_t playerId = 0, loginValue = 0, clientVersion = 0, serverId = 0;
  bool operator==(const RequestHeader&) const = default;
};

/// The fields that every reply begins with.
struct ReplyHeader {
  int32_t typeId = MessageReturn::typeId;
  int32_t reserved = 0;
  int32_t result = 0;  // 0 success, otherwise the code of an error text
  bool operator==(const ReplyHeader&) const = default;
};

/// A whole reply that travels inside another one, with a header of its own.
template <class Message>
struct NestedReply {
  ReplyHeader header{Message::typeId};
  Message message;
};

/// A reply as it came: the header, and the message of the type that the header names.
class Response : public ReplyHeader {
 public:
  /// A bare reply. The client also makes one itself when none came.
  explicit Response(int32_t result = 0) { this->result = result; }
  template <class Message>
  explicit Response(Message message, int32_t result = 0)
      : message_(std::make_shared<Message>(std::move(message))) {
    typeId = Message::typeId;
    this->result = result;
  }

  /// The message when it is of this class, otherwise null.
  template <class Message>
  Message* as() const {
    return typeId == Message::typeId ? static_cast<Message*>(message_.get()) : nullptr;
  }

 private:
  std::shared_ptr<void> message_;
};

/// A package with the header and fields, compressed. Empty when the format can't carry them.
template <class Header, class Message>
std::string createPackage(Header header, const Message& message,
                          std::string_view marker = kPackageMarker) {
  header.typeId = Message::typeId;
  SocketPackage package;
  create(header, package);
  create(message, package);
  return package.readyToSend(marker) ? std::string(package.bytes()) : "";
}

/// A reply as a server sends it.
template <class Message>
std::string replyPackage(const Message& message, int32_t result = 0) {
  return createPackage(ReplyHeader{.result = result}, message);
}

/// What a server reads first; the fields of the request follow. Nothing when it is too short.
std::optional<RequestHeader> parseRequestHeader(SocketPackageIn& package);

/// Parses the body of the game server's HTTP response. Nothing when the body is empty or not
/// Base64, when its type id is unknown, or when it is too short for that type.
std::optional<Response> parseResult(std::string_view body);

}  // namespace kelvara
