#pragma once

#include "screens/deck/SingleDeckLayer.h"

namespace kelvara {

/// Edits the deck that defends the player in the arena.
class DefensiveDeckLayer : public SingleDeckLayer {
 public:
  bool init();
  void onEnter() override;

  /// The kind of arena, whose rule the deck must keep. To be set before the popup is added.
  void setCompeteType(int32_t type) { competeType_ = type; }

 private:
  void onSave() override;

  int32_t competeType_ = 0;
};

/// The key of the text that says why an arena doesn't admit the cards, or null.
const char* whyNoCompeteDeck(const std::vector<Card>& cards, int32_t competeType);

}  // namespace kelvara
