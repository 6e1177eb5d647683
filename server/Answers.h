#pragma once

#include <initializer_list>
#include <string>

#include "base/SocketPackage.h"
#include "net/Message.h"
#include "server/GameWorld.h"
#include "server/Ledger.h"

// The answers of the local server. An answer is a function that fills the reply, or refuses. The
// list at the end of its file registers it:
//
//   void changeHeadIcon(GameWorld& world, const MessageChangeHeadIcon& request,
//                       MessageReturnChangeHeadIcon& reply) {
//     if (!world.role().guideCards.contains(request.icon)) refuse("E_CHANGE_HEAD_ICON_ERROR"_code);
//     world.base().headIcon = request.icon;
//     reply.base = world.base();
//   }
//   const Answers kAnswers{answer<changeHeadIcon>};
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
            if constexpr (sizeof...(Reply) == 0) {
              return function(world, request);
            } else {
              typename Request::Reply reply;
              function(world, request, reply);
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
