#include "net/messages/ReplayMessages.h"

#include "net/ReplyReaders.h"

namespace kelvara {

ReplyReader findReplayReader(int32_t typeId) { return findReaderAmong(ReplayMessages{}, typeId); }

}  // namespace kelvara
