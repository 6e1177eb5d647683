#pragma once

#include "ui/widgets/CardSpriteMini.h"

namespace kelvara {

/// A player's head in a row, by its lower left corner. It takes no touches.
inline Node* portrait(int32_t cardId) {
  CardSpriteMini* head = CardSpriteMini::create(cardId, CardSpriteMini::PlainBorder);
  head->setAnchorPoint(0, 0);
  head->setEnabled(false);
  return head;
}

}  // namespace kelvara
