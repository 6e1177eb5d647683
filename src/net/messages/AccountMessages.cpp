#include "net/messages/AccountMessages.h"

#include "net/ReplyReaders.h"

namespace kelvara {

ReplyReader findAccountReader(int32_t typeId) {
  if (typeId == CreateRobotResponse::typeId) return nullptr;  // the client never asks for it
  return findReaderAmong(AccountMessages{}, typeId);
}

}  // namespace kelvara
