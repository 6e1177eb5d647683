#include <gtest/gtest.h>
#include <zlib.h>

#include <algorithm>

#include "base/Encoding.h"
#include "base/Log.h"
#include "net/messages/All.h"
#include "tests/net/MessageKinds.h"

namespace kelvara {
namespace {

/// A reply with these bytes for its fields, as the body of an answer.
std::string replyBody(const ReplyHeader& header, const std::string& fields) {
  SocketPackage package;
  create(header, package);
  package.write(fields.data(), fields.size());
  EXPECT_TRUE(package.readyToSend("ANYONE")) << "the client ignores the marker of a reply";
  return base64_encode(package.bytes());
}

constexpr bool areUnique(auto ids) {
  std::ranges::sort(ids);
  return std::ranges::adjacent_find(ids) == ids.end();
}

template <class... Requests>
constexpr bool areSound(Types<Requests...>) {
  return areUnique(std::array{Requests::typeId...}) &&
         areUnique(std::array{MessageReturn::typeId, Requests::Reply::typeId...}) &&
         ((Requests::Reply::typeId == Requests::typeId + 1) && ...) &&
         ((Requests::typeId % 2 == 0 || Requests::typeId == MessageGiftCode::typeId) && ...);
}
static_assert(areSound(AllMessages{}),
              "a request's id must be even and unique, and its reply's the next one");

TEST_P(EveryMessage, TravelsWholeAndFailsCleanlyWhenCut) {
  std::vector<MessageKind> kinds = GetParam().requests;
  std::ranges::copy(GetParam().replies, std::back_inserter(kinds));
  for (const MessageKind& kind : kinds) {
    SCOPED_TRACE(kind.typeId);
    const std::string bytes = kind.filled();
    SocketPackageIn package(bytes, true);
    EXPECT_EQ(kind.read(package), bytes);
    EXPECT_EQ(package.left(), 0u);

    for (size_t length = 0; length < bytes.size(); ++length) {
      SocketPackageIn cut(std::string_view(bytes).substr(0, length), true);
      ASSERT_FALSE(kind.read(cut)) << length;
    }
  }
}

TEST_P(EveryMessage, IsFoundByItsTypeIdAsAReply) {
  for (const MessageKind& kind : GetParam().replies) {
    SCOPED_TRACE(kind.typeId);
    const ReplyHeader header{kind.typeId, 4, 184};
    const std::string fields = kind.filled();
    const std::optional<Response> response = parseResult(replyBody(header, fields));
    ASSERT_EQ(response.has_value(), kind.typeId != 9 && kind.typeId != 205);
    if (!response) continue;
    EXPECT_EQ(static_cast<ReplyHeader>(*response), header);
    EXPECT_EQ(kind.takeFrom(*response), fields) << "a reply's fields are read whatever its result";
    EXPECT_FALSE(response->as<MessageReturn>());
  }
}

TEST(Messages, AnUnreadableAnswerIsNoReply) {
  struct LastLine : Log {
    std::string text;
    void write(std::string_view line) override { text = line; }
  };
  Installed<Log, LastLine> logged;
  const std::pair<std::string, const char*> cases[] = {
      {"", ""},
      {"no Base64!", "the answer is no Base64 text"},
      {base64_encode("too short"), "protocolCode 0 error"},
      {replyBody({2}, ""), "protocolCode 2 error"},
      {replyBody({2000}, ""), "protocolCode 2000 error"},
      {replyBody({-1}, ""), "protocolCode -1 error"},
      {replyBody({3, 0, 12}, ""), "protocolCode 3 parse error"},
  };
  for (const auto& [body, line] : cases) {
    EXPECT_FALSE(parseResult(body)) << line;
    EXPECT_EQ(logged->text, line);
  }
}

TEST(Messages, ANewClaimNamesNoReward) {
  EXPECT_EQ(toHex(written(MessageReceiveReward{})), "FFFFFFFFFFFFFFFF");
}

TEST(Messages, CarryTheHeaderInFront) {
  const RequestHeader header{
      .serial = 1, .playerId = 1, .loginValue = 7, .clientVersion = 43'000'000, .serverId = 1};
  const std::string packed = createPackage(header, MessageMainLayerRequest{}).substr(kPackageHead);
  std::string body(100, '\0');
  uLongf length = body.size();
  ASSERT_EQ(uncompress(reinterpret_cast<Bytef*>(body.data()), &length,
                       reinterpret_cast<const Bytef*>(packed.data()), packed.size()),
            Z_OK);
  EXPECT_EQ(toHex(body.substr(0, length)),
            "780000000100000001000000"
            "07000000C020900201000000");
}

}  // namespace
}  // namespace kelvara
