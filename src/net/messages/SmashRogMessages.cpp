#include "net/messages/SmashRogMessages.h"

#include "net/ReplyReaders.h"

namespace kelvara {

ReplyReader findSmashRogReader(int32_t typeId) {
  return findReaderAmong(SmashRogMessages{}, typeId);
}

}  // namespace kelvara
