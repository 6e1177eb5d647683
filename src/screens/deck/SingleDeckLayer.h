#pragma once

#include "screens/deck/DeckNode.h"
#include "ui/kit/PopupLayer.h"

namespace kelvara {

/// A text in the frame above the deck, centred on the height `y`.
constexpr Element deckNote(const char* key, float y, float room) {
  return text(key, 20, {30, y}).anchor(kLeft).wrap({480, room}).align(AlignX::Left, AlignY::Centre);
}

/// The popup around a `DeckNode` in which a mode's own deck is edited and saved. It never removes
/// itself: BACK runs the callback of `setOnReturnCallback`.
class SingleDeckLayer : public PopupLayer {
 public:
  SingleDeckLayer() : PopupLayer(true, kCentre, touch::kDeck) {}

 protected:
  enum Id { Root, Back, Load, Save, Cost, kFirstOwnId };

  /// `own` is what the mode adds to the panel; it is drawn behind the deck.
  bool init(const char* titleKey, DeckNode* node, std::span<const Element> own);
  /// Adds the button that copies one of the player's forty decks.
  void offerLoadDeck();
  void showDeck(const Deck& stored);

  /// Called by the save button, which is enabled while the deck holds a card.
  virtual void onSave() = 0;
  /// Called by BACK. Unless overridden, it drops what was not saved.
  virtual void onReturn() { returnToHost(); }

  Node* getRoot() override { return elements_[Root]; }
  DeckNode& node() const { return *node_; }

 private:
  void onDeckRefresh();
  void loadDeck(int index);

  DeckNode* node_ = nullptr;  // on the root
  PopupSlot<Node> chooser_;
};

}  // namespace kelvara
