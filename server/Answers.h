#pragma once

#include <map>
#include <optional>
#include <span>
#include <string>

#include "base/SocketPackage.h"
#include "net/Message.h"
#include "net/messages/AccountMessages.h"

// What the game server of the tests answers. An answer is a function that fills the reply and
// returns its result code; it stands in the table at the end of its file:
//
//   int32_t hideVip(GameWorld& world, const MessagePlayerHideVip& request,
//                   MessageReturnPlayerHideVip& reply) {
//     reply.hideVip = world.base().hideVip = request.hideVip;
//     return 0;
//   }
//   constexpr AnswerRow kAnswers[] = {answer<hideVip>};

namespace kelvara {

/// The result codes by which this server refuses.
namespace refused {
constexpr int32_t kNotLoggedIn = 5, kNoAccount = 9, kPlayerExists = 17, kNameTaken = 18,
                  kWrongDeck = 42, kTooCostly = 43, kNotEnoughMoney = 49, kNotEnoughVip = 50,
                  kNotEnoughGold = 74, kCantRecover = 81, kBagIsLargest = 94, kNoSuchIcon = 95,
                  kNoApPills = 182, kNoPpPills = 183;
}  // namespace refused

/// All that the server remembers. There is one player: whoever logs in is that one.
struct GameWorld {
  GameWorld();

  MessageReturnLogin player;  // as the next login brings it
  Role newcomer;              // what a player begins with
  int32_t chatMark = 0;
  std::optional<DateTime> time;  // the server's; that of this machine until it is set

  int32_t version = 43'000'000;
  std::map<std::string, std::string> patches;  // files by path
  bool asksForRealName = false;

  RoleBase& base() { return player.role.base; }
  DateTime now() const;
};

/// What comes in place of a reply when the request is refused.
inline std::string refusal(int32_t result) { return replyPackage(MessageReturn{}, result); }

struct AnswerRow {
  int32_t typeId;
  /// Reads what follows the header. Returns the reply package, or nothing when the request is cut
  /// short.
  std::string (*run)(GameWorld& world, SocketPackageIn& request);
};

template <auto function, class Request>
constexpr AnswerRow answerRow(int32_t (*)(GameWorld&, const Request&, typename Request::Reply&)) {
  return {Request::typeId, [](GameWorld& world, SocketPackageIn& package) {
            Request request;
            if (FieldReader read(package); !read(request)) return std::string();
            typename Request::Reply reply;
            const int32_t result = function(world, request, reply);
            return result == 0 ? replyPackage(reply) : refusal(result);
          }};
}
template <auto function>
constexpr AnswerRow answer = answerRow<function>(function);

std::span<const AnswerRow> accountAnswers();
std::span<const AnswerRow> deckAnswers();
std::span<const AnswerRow> mainAnswers();

}  // namespace kelvara
