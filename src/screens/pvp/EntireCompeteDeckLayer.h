#pragma once

#include "screens/deck/DeckTabs.h"
#include "screens/deck/SingleDeckLayer.h"

namespace kelvara {

/// Edits the player's defensive decks in the cross-server arena, one at a time. Switching to
/// another deck drops unsaved changes.
class EntireCompeteDeckLayer : public SingleDeckLayer {
 public:
  bool init();
  void onEnter() override;

  /// The mode whose rule the decks must follow. To be set before the popup is added.
  void setCompeteType(int32_t type) { competeType_ = type; }

 private:
  enum OwnId { Rule = kFirstOwnId, Slots };

  void showSlot(int slot);
  void showTabs();
  void onSave() override;

  int32_t competeType_ = 0;
  int slot_ = 0;
  DeckTabs* tabs_ = nullptr;  // on the root
};

}  // namespace kelvara
