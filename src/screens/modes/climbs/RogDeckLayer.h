#pragma once

#include <functional>

#include "screens/deck/SingleDeckLayer.h"

namespace kelvara {

class DeckTabs;

/// The decks of a rog run. The one that was saved last is the one that fights, so BACK on another
/// tab saves that; on the current one it drops the edits.
class RogDeckLayer : public SingleDeckLayer {
 public:
  bool init();

 private:
  void showTab(int index);
  void onSave() override;
  void onReturn() override;
  void save(std::function<void()> then);

  DeckTabs* tabs_ = nullptr;  // on the root
  int chosenDeck_ = 0;
};

/// Opens the decks above `host`, until BACK; then `closed` runs.
void openRogDecks(Node* host, PopupSlot<Node>& slot, std::function<void()> closed = [] {});

}  // namespace kelvara
