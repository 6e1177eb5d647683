#pragma once

#include <functional>
#include <optional>

#include "screens/deck/DeckView.h"
#include "screens/deck/PlayerDecks.h"

namespace kelvara {

class DeckTabs;

/// The editor of the player's forty decks: the viewed one under a strip of tabs. A screen and a
/// popup put their frames around it.
class DeckEditor : public DeckView {
 public:
  /// What differs between the screen and the popup.
  struct Form {
    Style style;
    float separator, costBottom, useButton;  // heights
    bool isScreen;                           // its pickers are screens too
  };

  DeckEditor();
  bool init(const Form& form);
  void onEnter() override;

  /// Also tells the player when the current deck is empty.
  bool checkCurrentDeckEmpty() const;
  using Answered = std::function<void(bool saved)>;
  /// True when the editor may be left at once. Otherwise it tells the player why not, or saves the
  /// decks. If the server refuses them, the stored ones are shown again.
  bool leave(Answered answered);
  /// False when `leave` has nothing left to do, because the decks are stored or being saved.
  bool isEditing() const { return edits_ == Open || edits_ == Asking; }
  /// The next entry starts from the player's stored decks.
  void dropEdits() { edits_ = Stored; }
  /// Undoes `dropEdits`, also when `leave` has called it.
  void keepEdits() { edits_ = Open; }

 private:
  DeckDraft& edited() override { return decks_.viewed(); }
  void openCardPicker(const Task& task) override;
  void openStrategyPicker(const Task& task) override;
  void prepareDetail(CardDetailDeckLayer& detail) override;
  void onRefreshed() override;
  void onDetailClosed() override { refreshUI(); }

  void showTabs();
  void onBtnDeckIndex(int index);
  void renameDeck();
  void buyExtraDeck();
  void tellOfLackingMoney();
  void onBtnSetCurrent();
  void onLoadDeck();
  void sendUpdateDeckMessage(const Answered& answered);

  PlayerDecks decks_;
  enum {
    Stored,  // the next entry starts from the player's decks
    Open,    // leaving is still to be checked
    Asking,  // the player is asked about them
    Saving,  // they are being sent to the server
  } edits_ = Stored;
  std::optional<DeckInfo> refused_;  // the stored decks, as shown after a refusal
  bool isScreen_ = false;
  Elements elements_;
  DeckTabs* tabs_ = nullptr;  // in the content
};

}  // namespace kelvara
