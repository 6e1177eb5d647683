#include "net/ReplyReaders.h"

#include "net/messages/All.h"

// The readers of all replies have this file to themselves, since they are slow to compile.

namespace kelvara {

namespace {

template <class Message>
std::optional<Response> readReply(SocketPackageIn& package) {
  ReplyHeader header;
  Message message;
  if (!FieldReader(package)(header.reserved, header.result, message)) return {};
  Response response(std::move(message), header.result);
  response.reserved = header.reserved;
  return response;
}

/// Looks among the replies to these requests.
template <class... Requests>
ReplyReader findReaderAmong(Types<Requests...>, int32_t typeId) {
  static constexpr std::pair<int32_t, ReplyReader> kReaders[] = {
      {Requests::Reply::typeId, readReply<typename Requests::Reply>}...};
  for (const auto& [id, reader] : kReaders)
    if (id == typeId) return reader;
  return nullptr;
}

}  // namespace

ReplyReader findReplyReader(int32_t typeId) {
  if (typeId == MessageReturn::typeId) return readReply<MessageReturn>;
  // The client never requests these two.
  if (typeId == CreateRobotResponse::typeId || typeId == MessageReturnGetShopList::typeId)
    return nullptr;
  return findReaderAmong(AllMessages{}, typeId);
}

}  // namespace kelvara
