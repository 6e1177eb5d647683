#include "net/messages/MainMessages.h"

#include "net/ReplyReaders.h"

namespace kelvara {

ReplyReader findMainReader(int32_t typeId) { return findReaderAmong(MainMessages{}, typeId); }

}  // namespace kelvara
