#pragma once

#include "ui/kit/ModalLayer.h"

namespace kelvara {

/// The choice between the two languages. Texts are loaded at the start, so the game starts again.
class UILanguage : public ModalLayer {
 public:
  bool init();

 private:
  void onSetLanguage(int32_t language);
};

}  // namespace kelvara
