#pragma once

#include <cstdint>

namespace kelvara {

/// What the server has told, to be shown again for a while without asking.
template <class Reply>
class KeptReply {
 public:
  /// True when the last request is that many seconds old; the caller then sends one. Its time is
  /// noted at once, so that one that fails isn't repeated any sooner.
  bool renew(int64_t now, int64_t keptSeconds) {
    if (keptSeconds > 0 && now - askedAt_ < keptSeconds) return false;
    askedAt_ = now;
    return true;
  }

  Reply reply;

 private:
  int64_t askedAt_ = 0;
};

}  // namespace kelvara
