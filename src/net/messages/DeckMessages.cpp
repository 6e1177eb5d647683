#include "net/messages/DeckMessages.h"

#include "net/ReplyReaders.h"

namespace kelvara {

ReplyReader findDeckReader(int32_t typeId) { return findReaderAmong(DeckMessages{}, typeId); }

}  // namespace kelvara
