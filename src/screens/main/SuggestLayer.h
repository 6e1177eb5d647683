#pragma once

#include "ui/kit/ModalLayer.h"

namespace kelvara {

/// Takes a suggestion of the player. No server listens: the text goes with the popup.
class SuggestLayer : public ModalLayer {
 public:
  bool init();
};

}  // namespace kelvara
