#pragma once

#include "net/Message.h"

// Readers are slow to compile, so each file of messages has its own in the .cpp beside it.

namespace kelvara {

/// Reads the reply that follows a type id. Nothing when the package is too short for it.
using ReplyReader = std::optional<Response> (*)(SocketPackageIn& package);

/// Null when the client knows no reply with this type id.
ReplyReader findReplyReader(int32_t typeId);

// Each of these looks in one file of messages.
ReplyReader findAccountReader(int32_t typeId);
ReplyReader findArenaReader(int32_t typeId);
ReplyReader findBattleReader(int32_t typeId);
ReplyReader findBlessReader(int32_t typeId);
ReplyReader findBossReader(int32_t typeId);
ReplyReader findCampaignReader(int32_t typeId);
ReplyReader findCardReader(int32_t typeId);
ReplyReader findDeckReader(int32_t typeId);
ReplyReader findGuildReader(int32_t typeId);
ReplyReader findInviteReader(int32_t typeId);
ReplyReader findMailReader(int32_t typeId);
ReplyReader findMainReader(int32_t typeId);
ReplyReader findPurchaseReader(int32_t typeId);
ReplyReader findReplayReader(int32_t typeId);
ReplyReader findRewardReader(int32_t typeId);
ReplyReader findShopReader(int32_t typeId);
ReplyReader findSmashRogReader(int32_t typeId);
ReplyReader findTowerReader(int32_t typeId);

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

}  // namespace kelvara
