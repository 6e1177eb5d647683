#pragma once

#include <vector>

#include "screens/cards/GrowthScreen.h"
#include "screens/gear/GearKind.h"

namespace kelvara {

/// What differs between blessing and enchanting, beside the request.
struct GearPolicy {
  const GearKind& gear;
  int layerId;
  const char* titleKey;
  const char *selectKey, *growKey, *rulesKey;  // of the buttons
  const char* helpName;
  bool buttonsZoom;
};

/// Puts one inscription or rune, the son, on the mother, and shows her cost and gear before and
/// after. The son stays picked between visits, until it clashes with a new mother.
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
  /// The click on `Grow`, with a card and a son that the player and the tables have.
  virtual void putOn(const Card& card, const Gear& son) = 0;
  /// Runs after the success animation, or in its place.
  virtual void onSucceeded();

  /// The reply has used up a son. Only a random one stays picked, while there are more.
  void onSonUsed(int32_t id);
  /// Takes over what became of a card. The next `refresh` tells of the decks that it has left, or
  /// the exit if that comes first.
  void store(const Card& card, const std::vector<int32_t>& leftDecks);
  /// Plays the success animation. `buttons` are disabled meanwhile, with those that all screens
  /// have.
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
  bool overCostPending_ = false;  // the card is too dear for decks, and the player not told yet
};

}  // namespace kelvara
