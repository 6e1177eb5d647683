#pragma once

#include "net/Message.h"

namespace kelvara {

/// Reads the reply that follows a type id. Nothing when the package is too short for it.
using ReplyReader = std::optional<Response> (*)(SocketPackageIn& package);

/// Null when the client knows no reply with this type id.
ReplyReader findReplyReader(int32_t typeId);

}  // namespace kelvara
