#pragma once

#include <vector>

#include "screens/cards/GrowthScreen.h"
#include "screens/gear/GearKind.h"

namespace kelvara {

/// What differs between blessing and enchanting, apart from the request.
struct GearPolicy {
  const GearKind& gear;
  int layerId;
  const char* titleKey;
  const char *selectKey, *growKey, *rulesKey;  // of the buttons
  const char* helpName;
  bool buttonsZoom;
};

/// Puts an inscription or rune, the son, on a card, the mother, and shows the card's cost and gear
/// before and after. The son stays picked between visits, until it clashes with a new mother.
class GearScreen : public GrowthScreen {
 public:
  enum GearId {
    SonSlot = OwnIds,
    SelectSon,
    Rules,
    Before,
    OldCost,
    OldName,
    After,
    NewCost,
    NewName,
    GearIds
  };

  explicit GearScreen(const GearPolicy& policy);
  bool init() override;
  void onExit() override;

 protected:
  void show(const Card* mother) override;
  /// Called for a click on `Grow`, with a card that the player owns and a son from the tables. The
  /// player may have none of that son left: the server checks this.
  virtual void putOn(const Card& card, const Gear& son) = 0;
  /// Runs after the success animation, or at once if that is skipped.
  virtual void onSucceeded();

  /// For a reply that has used up a son. It stays picked only if it is the random inscription or
  /// rune, and the player has more of it.
  void onSonUsed(int32_t id);
  /// Stores the changed card, and takes it out of `leftDecks`. The player is told of that at the
  /// next `refresh`, or on exit if that comes first.
  void store(const Card& card, const std::vector<int32_t>& leftDecks);
  /// Plays the success animation. Meanwhile `buttons` are disabled, along with those that every
  /// growth screen has.
  void celebrate(std::initializer_list<int> buttons = {});
  /// Cuts the success animation short.
  void endCelebration();

 private:
  void grow() override;
  void onMotherRemoved() override { son_->selected.clear(); }
  void onSelectSon();
  void showSon(const Card& mother, int32_t id, int32_t count);
  void showOldValues(const Card& mother);
  void showNewValues(const Card& mother, const Gear& son);
  void startMoveEffect();
  void tellOfLeftDecks();

  std::optional<int32_t> pickedSon() const;
  /// 0 for what the player doesn't hold.
  int32_t heldCount(int32_t id) const;
  const GearRules& rules() const { return policy_.gear.rules; }

  GearPolicy policy_;
  std::shared_ptr<CardSelectInfo> son_;
  PopupSlot<ItemSprite> sonIcon_;
  bool overCostPending_ = false;  // a card has left decks, and the player hasn't been told yet
};

}  // namespace kelvara
