#pragma once

#include "screens/cards/GrowthScreen.h"

namespace kelvara {

struct MessageReturnCardCompose;

/// Gives the mother the stars of another copy of her, the son, who is used up.
class CardComposeLayer : public GrowthScreen {
 public:
  CardComposeLayer();
  bool init() override;
  void onExit() override;

 private:
  void show(const Card* mother) override;
  void showStarsAndSkills(int group, const Card& card, int32_t stars, Colour colour);
  std::set<int64_t> motherCandidates() const override;

  void onSelectSonCard();
  void onSonClicked();

  // Refused if the two clash. Otherwise the player confirms lost stars, then the son's lost levels.
  void grow() override;
  void askAboutLevel();
  void sendCompose();
  void onWebCompose(const MessageReturnCardCompose& reply);
  void playSuccess();

  /// Null unless the pick is another copy of the mother that can be used up.
  const Card* son() const;

  std::shared_ptr<CardSelectInfo> son_;
  PopupSlot<CardSprite> sonIcon_;
};

}  // namespace kelvara
