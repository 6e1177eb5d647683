#include "net/messages/BossMessages.h"

#include "net/ReplyReaders.h"

namespace kelvara {

ReplyReader findBossReader(int32_t typeId) { return findReaderAmong(BossMessages{}, typeId); }

}  // namespace kelvara
