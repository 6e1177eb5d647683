#include "net/messages/TowerMessages.h"

#include "net/ReplyReaders.h"

namespace kelvara {

ReplyReader findTowerReader(int32_t typeId) { return findReaderAmong(TowerMessages{}, typeId); }

}  // namespace kelvara
