#pragma once

#include <initializer_list>
#include <string>

#include "base/SocketPackage.h"
#include "net/Message.h"
#include "server/GameWorld.h"
#include "server/Ledger.h"

// The answers of the local server. An answer is a function that fills the reply and returns its
// result code. The list at the end of its file registers it:
//
//   int32_t hideVip(GameWorld& world, const MessagePlayerHideVip& request,
//                   MessageReturnPlayerHideVip& reply) {
//     reply.hideVip = world.base().hideVip = request.hideVip;
//     return 0;
//   }
//   const Answers kAnswers{answer<hideVip>};
//
// With any code but 0, only a bare refusal is sent. An answer that needs a code with a body, or has
// a choice of reply classes, makes the package itself:
//
//   std::string spin(GameWorld& world, const MessageSpin& request) {
//     return replyPackage(MessageReturnSpin{...}, "E_SLOT_BUY_CONFIRM"_code);
//   }

namespace kelvara {

/// What is sent instead of a reply when the request is refused.
inline std::string refusal(int32_t result) { return replyPackage(MessageReturn{}, result); }

struct AnswerRow {
  int32_t typeId;
  /// Reads what follows the header. Returns the reply package, or nothing when the request is cut
  /// short.
  std::string (*run)(GameWorld& world, SocketPackageIn& request);
};

template <auto function, class Result, class Request, class... Reply>
constexpr AnswerRow answerRow(Result (*)(GameWorld&, const Request&, Reply&...)) {
  return {Request::typeId, [](GameWorld& world, SocketPackageIn& package) {
            Request request;
            if (!parse(request, package)) return std::string();
            if constexpr (sizeof...(Reply) == 0) {
              return function(world, request);
            } else {
              typename Request::Reply reply;
              const int32_t result = function(world, request, reply);
              return result == 0 ? replyPackage(reply) : refusal(result);
            }
          }};
}
template <auto function>
constexpr AnswerRow answer = answerRow<function>(function);

/// The answers of one file.
class Answers {
 public:
  /// A second answer to the same request ends the program before `main`.
  Answers(std::initializer_list<AnswerRow> rows);
  /// Null for a request that no file answers.
  static const AnswerRow* find(int32_t typeId);
};

}  // namespace kelvara
