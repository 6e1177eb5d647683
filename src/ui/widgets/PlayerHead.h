#pragma once

#include <cstdint>
#include <string>

#include "engine/Node.h"

namespace kelvara {

/// A player's portrait, placed by its lower left corner; it takes no touches. From VIP level 16 on
/// it has a frame and a badge.
Node* playerHead(int32_t cardId, int32_t vipLevel = 0);

/// The title of a VIP level, for a painted font.
std::string vipTitleText(int32_t vipLevel);

}  // namespace kelvara
