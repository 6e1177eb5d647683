#pragma once

#include <functional>
#include <map>
#include <span>
#include <vector>

#include "battle/BattleLogic.h"
#include "ui/kit/Elements.h"

namespace kelvara {

class CardSprite;

/// The slots and tombs of both sides, and for each card a widget that moves with it. The upper side
/// is the opponent's.
class BattleBoard {
 public:
  using CardTapped = std::function<void(const BattleCard&)>;

  static Point getHandPosition(bool upper, int slot);
  static Point getFieldPosition(bool upper, int slot);
  static Point getTombPosition(bool upper);
  static bool comparePosition(Point a, Point b);

  /// Builds into `root`. Without `tapped`, taps on cards are ignored.
  BattleBoard(Node& root, CardTapped tapped);

  /// The frames of the field slots slide in.
  void startCardBgEffect();
  /// Makes hidden widgets for all cards that the sides have brought.
  void initCards(const BattleLogic& battle);
  void conjureCard(std::span<BattleCard* const> cards);
  /// Updates the numbers of all cards without animation.
  void updateCardValues();

  /// Sends every card of the hands and the fields to its slot.
  void updatePosition(const BattleLogic& battle);
  /// Sends one card to where the engine has put it, after the effects that are playing.
  void cardMove(const BattleCard* card);
  void updateTombCrossSprite(const BattleLogic& battle);
  /// Turns the hourglass on each card in the side's hand.
  void startSandClockEffect(const BattlePlayer& side);

  /// Null for a card without a widget.
  CardSprite* findCardSprite(const BattleCard* card) const;
  /// One entry for each card that is not null; the entry is null for a card without a widget.
  std::vector<CardSprite*> findCardSprites(std::span<BattleCard* const> cards) const;

 private:
  CardSprite* initCard(BattleCard* card);
  void updateHand(const BattlePlayer& side);
  void updateField(const BattlePlayer& side);
  void updateCardZOrder(const BattleCard& card, CardSprite& widget);

  Node& root_;
  CardTapped tapped_;
  Elements elements_;
  std::map<const BattleCard*, CardSprite*> cardSprites_;  // children of the root
};

}  // namespace kelvara
