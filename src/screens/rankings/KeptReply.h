#pragma once

#include <cstdint>

namespace kelvara {

/// A reply that is kept, so that it can be shown again for a while without another request.
template <class Reply>
class KeptReply {
 public:
  /// True when the last request is at least `keptSeconds` old; the caller then sends a new one. Its
  /// time is noted at once, so a request that fails isn't repeated any sooner.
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
