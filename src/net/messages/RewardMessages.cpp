#include "net/messages/RewardMessages.h"

#include "net/ReplyReaders.h"

namespace kelvara {

ReplyReader findRewardReader(int32_t typeId) { return findReaderAmong(RewardMessages{}, typeId); }

}  // namespace kelvara
