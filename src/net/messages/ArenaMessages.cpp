#include "net/messages/ArenaMessages.h"

#include "net/ReplyReaders.h"

namespace kelvara {

ReplyReader findArenaReader(int32_t typeId) { return findReaderAmong(ArenaMessages{}, typeId); }

}  // namespace kelvara
