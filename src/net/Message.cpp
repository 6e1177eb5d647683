#include "net/Message.h"

#include <array>
#include <stdexcept>

#include "base/Encoding.h"
#include "base/Log.h"
#include "net/messages/All.h"

namespace kelvara {

namespace {

using Read = std::optional<Response> (*)(SocketPackageIn&);

template <class Message>
std::optional<Response> readReply(SocketPackageIn& package) {
  ReplyHeader header;
  Message message;
  if (!FieldReader(package)(header.reserved, header.result, message)) return {};
  Response response(std::move(message), header.result);
  response.reserved = header.reserved;
  return response;
}

constexpr int32_t kTypeIds = 2000;  // all lie below

/// The reader of every reply, at the place of its type id.
template <class... Requests>
constexpr std::array<Read, kTypeIds> readersOf(Types<Requests...>) {
  std::array<Read, kTypeIds> readers{};
  readers[MessageReturn::typeId] = readReply<MessageReturn>;
  ((readers[Requests::Reply::typeId] = readReply<typename Requests::Reply>), ...);
  // The client never asks for these two, and takes them for unknown ones.
  readers[CreateRobotResponse::typeId] = readers[MessageReturnGetShopList::typeId] = nullptr;
  return readers;
}

constexpr auto kReaders = readersOf(AllMessages{});

}  // namespace

std::optional<RequestHeader> parseRequestHeader(SocketPackageIn& package) {
  RequestHeader header{static_cast<int32_t>(package.typeId())};  // read with the package's head
  if (!FieldReader(package)(header.serial, header.playerId, header.loginValue, header.clientVersion,
                            header.serverId))
    return {};
  return header;
}

std::optional<Response> parseResult(std::string_view body) {
  if (body.empty()) return {};
  std::string bytes;
  try {
    bytes = base64_decode(body);
  } catch (const std::invalid_argument&) {
    log("the answer is no Base64 text");
    return {};
  }
  SocketPackageIn package(bytes);
  const auto id = static_cast<int32_t>(package.typeId());
  if (id < 0 || id >= kTypeIds || !kReaders[id]) {
    log("protocolCode {} error", id);
    return {};
  }
  auto response = kReaders[id](package);
  if (!response) log("protocolCode {} parse error", id);
  return response;
}

}  // namespace kelvara
