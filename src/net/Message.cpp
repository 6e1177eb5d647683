#include "net/Message.h"

#include <stdexcept>

#include "base/Encoding.h"
#include "base/Log.h"
#include "net/ReplyReaders.h"

namespace kelvara {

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
  const ReplyReader read = findReplyReader(id);
  if (!read) {
    log("protocolCode {} error", id);
    return {};
  }
  auto response = read(package);
  if (!response) {
    log("reading the reply failed {} bytes before its end", package.left());
    log("protocolCode {} parse error", id);
  }
  return response;
}

}  // namespace kelvara
