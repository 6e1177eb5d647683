#include "net/messages/InviteMessages.h"

#include "net/ReplyReaders.h"

namespace kelvara {

ReplyReader findInviteReader(int32_t typeId) { return findReaderAmong(InviteMessages{}, typeId); }

}  // namespace kelvara
