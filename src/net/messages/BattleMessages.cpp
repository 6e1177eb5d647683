#include "net/messages/BattleMessages.h"

#include "net/ReplyReaders.h"

namespace kelvara {

ReplyReader findBattleReader(int32_t typeId) { return findReaderAmong(BattleMessages{}, typeId); }

}  // namespace kelvara
