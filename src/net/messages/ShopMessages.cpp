#include "net/messages/ShopMessages.h"

#include "net/ReplyReaders.h"

namespace kelvara {

ReplyReader findShopReader(int32_t typeId) {
  if (typeId == MessageReturnGetShopList::typeId) return nullptr;  // the client never asks for it
  return findReaderAmong(ShopMessages{}, typeId);
}

}  // namespace kelvara
