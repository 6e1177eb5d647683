#pragma once

#include <array>

#include "model/GrowthRules.h"
#include "screens/cards/GrowthScreen.h"

namespace kelvara {

struct MessageReturnCardGrowup;

/// Feeds up to nine cards to the mother, who gains their experience.
class CardGrowupLayer : public GrowthScreen {
 public:
  CardGrowupLayer();
  bool init() override;
  void onEnter() override;
  void onExit() override;

 private:
  void show(const Card* mother) override;
  void offerMaterials(const Card* mother);
  void showMaterials();
  void updateMotherExp(const Card* mother);
  void setLevelAttackHP(const Card& mother);
  void onMotherRemoved() override { materials_->selected.clear(); }

  void onSelectSonCard();
  void onSonCardClicked(const Card& card);
  void onOnekeySelect();

  // The player first confirms the use of rare materials, then of those with extra stars.
  void grow() override;
  void askAboutStars();
  void sendGrowup();
  void onWebGrowup(const MessageReturnCardGrowup& reply);

  // The steps of the success animation.
  void flyMaterialsIn(const Card& before);
  void swellMother(const Card& before);
  void updateExpAnimation(const Card& before);

  std::vector<Card> materials() const;

  std::shared_ptr<CardSelectInfo> materials_;
  std::array<PopupSlot<CardSprite>, kMaterialSlots> materialIcons_;
  bool toPicker_ = false;  // the one way out on which the materials stay picked
};

}  // namespace kelvara
