#pragma once

#include <functional>

#include "screens/deck/SingleDeckLayer.h"

namespace kelvara {

class DeckTabs;

/// The decks of a rog run. The deck saved last is the current one, which fights. So BACK saves the
/// deck that is shown, unless it is empty, was refused, or is the current one and unchanged.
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

/// Opens the decks above `host`. `closed` runs after BACK has closed them.
void openRogDecks(Node* host, PopupSlot<Node>& slot, std::function<void()> closed = [] {});

}  // namespace kelvara
