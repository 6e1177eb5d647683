#include <zlib.h>

#include "base/Encoding.h"
#include "bench/Ratio.h"
#include "net/messages/AccountMessages.h"

// Encoding a login reply as text and decoding it again, against zlib alone on the same bytes. The
// aim is at most 1.3 times as long.

namespace kelvara {
namespace {

MessageReturnLogin login() {
  MessageReturnLogin reply;
  uint32_t noise = 1;
  const auto random = [&](uint32_t limit) {
    noise = noise * 1664525 + 1013904223;
    return static_cast<int32_t>((noise >> 8) % limit);
  };
  for (int64_t i = 1; i <= 500; ++i) {
    const int64_t uid = i << 20 | random(1 << 20);
    Card& card = reply.role.cards[uid];
    card.uid = uid;
    card.id = 1 + random(400);
    card.attack = static_cast<float>(random(3000));
    card.hp = static_cast<float>(random(5000));
    card.level = 1 + random(60);
    card.exp = random(100'000);
    card.stars = random(6);
    card.inscription = random(4) == 0 ? random(300) : 0;
    reply.role.guideCards.insert(card.id);
  }
  return reply;
}

void LoginReply(benchmark::State& state) {
  const MessageReturnLogin reply = login();
  const auto wholeWay = [&] { return parseResult(base64_encode(replyPackage(reply))); };
  if (!wholeWay()) return state.SkipWithError("the reply can't be read");

  SocketPackage package;
  create(NestedReply<MessageReturnLogin>{.message = reply}, package);
  const auto* bytes = reinterpret_cast<const Bytef*>(package.bytes().data());
  std::vector<Bytef> packed(compressBound(package.length())), back(package.length());
  compare(state, wholeWay, [&] {
    uLongf packedSize = packed.size(), size = back.size();
    compress(packed.data(), &packedSize, bytes, package.length());
    uncompress(back.data(), &size, packed.data(), packedSize);
  });
}
BENCHMARK(LoginReply);

}  // namespace
}  // namespace kelvara

BENCHMARK_MAIN();
