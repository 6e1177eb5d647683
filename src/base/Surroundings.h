#pragma once

#include <cstdint>

#include "base/Service.h"

namespace kelvara {

/// What tables and player state need to know of the client's settings, which lie in a layer above.
class Surroundings : public Service<Surroundings> {
 public:
  virtual ~Surroundings() = default;
  /// 0 is the language of the data files. Others use the translated texts, 1 also a second font.
  virtual int32_t language() const { return 0; }
  /// The distribution channel that the host reported; 0 for the game's own accounts.
  virtual int32_t loginType() const { return 0; }
  virtual int32_t lastBattleType() const { return 0; }
  virtual void setLastBattleType(int32_t /*type*/) {}
};

}  // namespace kelvara
