#pragma once

#include "ui/kit/ModalLayer.h"

namespace kelvara {

/// Takes a suggestion from the player. It is sent nowhere: the text is lost when the popup closes.
class SuggestLayer : public ModalLayer {
 public:
  bool init();
};

}  // namespace kelvara
