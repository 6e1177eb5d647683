#include "net/messages/GuildMessages.h"

#include "net/ReplyReaders.h"

namespace kelvara {

ReplyReader findGuildReader(int32_t typeId) { return findReaderAmong(GuildMessages{}, typeId); }

}  // namespace kelvara
