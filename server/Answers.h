#pragma once

#include <initializer_list>
#include <string>

#include "base/SocketPackage.h"
#include "net/Message.h"
#include "server/GameWorld.h"
#include "server/Ledger.h"

// The answers of the local server. An answer is a function that carries out a request and fills the
// reply, or refuses. The list at the end of its file registers it:
//
//   void lockCard(GameWorld& world, const MessageCardLock& request, MessageReturnCardLock& reply) {
//     Card& card = ownedCard(world, request.card);
//     card.locked = request.locked != 0;
//     reply.card = card;
//   }
//   const Answers kAnswers{answer<lockCard>};
//
// The player's record in a reply, `base`, is filled in afterwards. An answer that has nothing else
// to fill takes no reply.
//
// An answer that needs a result code with a body, or has a choice of reply classes, makes the
// package itself:
//
//   std::string spin(GameWorld& world, const MessageSpin& request) {
//     return replyPackage(MessageReturnSpin{...}, "E_SLOT_BUY_CONFIRM"_code);
//   }

namespace kelvara {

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
            if constexpr (!std::is_void_v<Result>) {
              return function(world, request);
            } else {
              typename Request::Reply reply;
              function(world, request, static_cast<Reply&>(reply)...);
              if constexpr (requires { reply.base; }) reply.base = world.base();
              return replyPackage(reply);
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
