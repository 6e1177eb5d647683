#include "net/Message.h"

#include <array>
#include <exception>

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

constexpr size_t kTypeIds = 2000;

template <class Reply>
constexpr void enter(std::array<Read, kTypeIds>& readers) {
  if constexpr (!requires { Reply::isDispatched; }) readers[Reply::typeId] = readReply<Reply>;
}

/// The reader of every reply, at the place of its type id.
template <class... Requests>
constexpr std::array<Read, kTypeIds> readersOf(Types<Requests...>) {
  std::array<Read, kTypeIds> readers{};
  enter<MessageReturn>(readers);
  (enter<typename Requests::Reply>(readers), ...);
  return readers;
}

constexpr auto kReaders = readersOf(AllMessages{});

}  // namespace

std::optional<Response> parseResult(std::string_view body) {
  if (body.empty()) return {};
  std::string bytes;
  try {
    bytes = base64_decode(std::string(body));
  } catch (const std::exception&) {
    log("the answer is no Base64 text");
    return {};
  }
  SocketPackageIn package(bytes);
  const uint32_t id = package.typeId();
  if (id >= kTypeIds || !kReaders[id]) {
    log("protocolCode {} error", id);
    return {};
  }
  auto response = kReaders[id](package);
  if (!response) log("protocolCode {} parse error", id);
  return response;
}

}  // namespace kelvara
