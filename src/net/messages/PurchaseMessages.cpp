#include "net/messages/PurchaseMessages.h"

#include "net/ReplyReaders.h"

namespace kelvara {

ReplyReader findPurchaseReader(int32_t typeId) {
  return findReaderAmong(PurchaseMessages{}, typeId);
}

}  // namespace kelvara
