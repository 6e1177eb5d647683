#pragma once

#include <vector>

#include "net/messages/DeckMessages.h"
#include "screens/deck/DeckDraft.h"

namespace kelvara {

/// The working copy of the player's forty decks. One of them is always the viewed one and one the
/// current one, with which the player fights.
class PlayerDecks {
 public:
  /// What has to happen before an editor may be left.
  enum class Leaving {
    Free,        // nothing has changed
    Save,        // the viewed deck is the current one
    AskAndSave,  // whether the viewed deck is to become the current one
    Refused,     // the current deck is empty, or the viewed one while there are changes
  };

  explicit PlayerDecks(const Role& role);
  PlayerDecks(const PlayerDecks&) = delete;
  PlayerDecks& operator=(const PlayerDecks&) = delete;

  /// Starts again from the player's stored decks and views the current one.
  void getDeckInfo();
  /// A deck that the player may not use is not viewed.
  void view(int index);
  void useViewed() { current_ = viewed_; }
  /// Fills the viewed deck, which keeps its name, from another of the stored decks.
  void loadDeck(int index);

  MessageUpdatePlayerDeck request() const;
  bool checkNeedUpdate() const;
  Leaving leaving() const;
  /// False if the player has no card for the empty deck: that must not keep them in the editor.
  bool isCurrentEmpty() const {
    return decks_[current_].isEmpty() && decks_[current_].canBeFilled();
  }
  bool canUseViewed() const { return viewed_ != current_ && decks_[viewed_].showsCard(); }

  DeckDraft& viewed() { return decks_[viewed_]; }
  const std::string& nameOf(int index) const { return decks_.at(index).name(); }
  int viewedIndex() const { return viewed_; }
  int currentIndex() const { return current_; }

 private:
  bool isUsable(int64_t index) const { return index >= 0 && index < role_.base.deckCount(); }

  const Role& role_;
  DeckSource source_;
  std::vector<DeckDraft> decks_;
  int viewed_ = 0, current_ = 0;
};

/// Updates the player's decks from those of a request that the server has accepted. Their
/// `extraWord`s and the defensive deck stay.
void setDeckInfo(DeckInfo& stored, const DeckInfo& saved);

/// What the first locked tab offers.
struct ExtraDeckOffer {
  enum Kind { Closed, NeedsVip, ForSale };
  Kind kind = Closed;
  int32_t figure = 0;  // the VIP level needed, or the price in rubies

  bool operator==(const ExtraDeckOffer&) const = default;
};

/// With `closesAboveTopVip` a deck for a VIP level that nobody can reach is not offered at all.
ExtraDeckOffer extraDeckOffer(const RoleBase& player, bool closesAboveTopVip);

}  // namespace kelvara
