#include "net/messages/MailMessages.h"

#include "net/ReplyReaders.h"

namespace kelvara {

ReplyReader findMailReader(int32_t typeId) { return findReaderAmong(MailMessages{}, typeId); }

}  // namespace kelvara
