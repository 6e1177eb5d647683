#pragma once

#include "ui/kit/ReturnLayer.h"
#include "ui/kit/ShieldedLayer.h"

namespace kelvara {

class DeckEditor;

/// The deck editor as a screen. It keeps its edits while the player is in a picker, and saves them
/// when the player goes to another part of the game.
class EditPlayerDeckLayer : public ReturnLayer {
 public:
  EditPlayerDeckLayer() : ReturnLayer(LayerId::EditPlayerDeck, LayerId::Main, "tlt_deck") {}
  bool init() override;
  bool prepareToLeave(const ScreenRow& next) override;

 private:
  /// True when there is nothing to save and the screen may change at once.
  bool sendMessageAndEnterLayer(int to);
  void returnToEmptyDeck();

  DeckEditor* editor_ = nullptr;  // a child
};

/// The same editor above the screen from which a fight starts. It removes itself.
class EditPlayerDeckNewLayer : public ShieldedLayer {
 public:
  EditPlayerDeckNewLayer() : ShieldedLayer(touch::kDeck) {}
  bool init();
  bool prepareToLeave(const ScreenRow& next) override;

 private:
  void onReturn();

  DeckEditor* editor_ = nullptr;  // a child
};

/// Opens that popup on the button's own parent. The screen that uses the button sets its look.
class DeckEditorButton : public GameButton {
 public:
  static DeckEditorButton* create() { return make<DeckEditorButton>(); }
  bool init();

  void showEditDeckLayer();
};

}  // namespace kelvara
