#include "net/messages/CardMessages.h"

#include "net/ReplyReaders.h"

namespace kelvara {

ReplyReader findCardReader(int32_t typeId) { return findReaderAmong(CardMessages{}, typeId); }

}  // namespace kelvara
