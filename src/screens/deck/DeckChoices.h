#pragma once

#include <functional>
#include <string>
#include <vector>

#include "ui/kit/ModalLayer.h"

namespace kelvara {

/// A popup that tells its opener which of its buttons was tapped, or `kDismissed` for a tap beside
/// it. The opener removes it.
class DeckChoiceLayer : public ModalLayer {
 public:
  static constexpr int kDismissed = -1;
  void setCallback(std::function<void(int)> callback) { callback_ = std::move(callback); }

 protected:
  void onSelect(int index);
  void onMask() override { onSelect(kDismissed); }

 private:
  std::function<void(int)> callback_;
};

/// Lists all decks that the player may use, the empty ones too.
class SelectDeckDlgLayer : public DeckChoiceLayer {
 public:
  bool init();
};
/// Opens that list on a screen. `use` is called with the index of the chosen deck, if it has cards.
void chooseDeck(Node* screen, PopupSlot<Node>& popup, std::function<void(int)> use);

/// Offers the turns from which a strategy may be used.
class SetAILayer : public DeckChoiceLayer {
 public:
  bool init();

  /// Items fill rows of two from the top.
  void addItem(const std::string& text, bool highlighted);

 private:
  int itemCount_ = 0;
};

/// Asks for a deck's new name and removes itself. The callback is never called with an empty name.
class DeckRenameLayer : public ModalLayer {
 public:
  bool init();

  void setInputDeckName(const std::string& name, int index);
  void setCallback(std::function<void(std::string)> callback) { callback_ = std::move(callback); }

 private:
  void onClickRename();

  std::function<void(std::string)> callback_;
};

}  // namespace kelvara
