#include "net/messages/CampaignMessages.h"

#include "net/ReplyReaders.h"

namespace kelvara {

ReplyReader findCampaignReader(int32_t typeId) {
  return findReaderAmong(CampaignMessages{}, typeId);
}

}  // namespace kelvara
