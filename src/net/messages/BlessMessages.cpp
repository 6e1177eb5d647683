#include "net/messages/BlessMessages.h"

#include "net/ReplyReaders.h"

namespace kelvara {

ReplyReader findBlessReader(int32_t typeId) { return findReaderAmong(BlessMessages{}, typeId); }

}  // namespace kelvara
