#pragma once

#include "ui/kit/ModalLayer.h"

namespace kelvara {

/// The popup in which a code is traded for its gift. It stays open for the next one.
class GiftCodeLayer : public ModalLayer {
 public:
  bool init();

 private:
  void onClickConfirm();
};

}  // namespace kelvara
