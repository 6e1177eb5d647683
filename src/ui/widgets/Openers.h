#pragma once

#include <cstdint>

namespace kelvara {

class Node;
struct Card;
struct Strategy;

/// Popups that widgets open, though their classes belong to the screens. See screens/Openers.h for
/// the rest.
namespace openers {

// New popups, for the caller to add or to put in a `PopupSlot<Node>`. Each removes itself when the
// player closes it.

Node* cardDetail(const Card& card, bool gotoEnabled = true);
Node* strategyDetail(const Strategy& strategy);
Node* inscriptionDetail(int32_t id);
Node* runeDetail(int32_t id);
Node* skinDetail(int32_t id);

}  // namespace openers
}  // namespace kelvara
