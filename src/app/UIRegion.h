#pragma once

#include "ui/kit/ModalLayer.h"

namespace kelvara {

/// Offers the regions. The game starts over in another one.
class UIRegion : public ModalLayer {
 public:
  static UIRegion* create() { return make<UIRegion>(); }
  bool init();

 private:
  void onSetRegion(int32_t region);
};

}  // namespace kelvara
