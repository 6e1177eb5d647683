#pragma once

#include <functional>

#include "screens/deck/SingleDeckLayer.h"

namespace kelvara {

class DeckTabs;

/// The decks of a rog run. The deck saved last is the one that fights, so BACK saves the deck shown
/// if that is another one. On the current deck BACK drops the edits.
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
