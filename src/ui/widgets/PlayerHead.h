#pragma once

#include <cstdint>

#include "engine/Node.h"

namespace kelvara {

/// A player's portrait by its lower left corner; it takes no touches. The highest VIP levels have a
/// frame and a badge.
Node* playerHead(int32_t cardId, int32_t vipLevel = 0);

}  // namespace kelvara
