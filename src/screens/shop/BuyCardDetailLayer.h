#pragma once

#include <vector>

#include "model/GeneralRewardsReturn.h"
#include "ui/kit/ReturnLayer.h"

namespace kelvara {

class Armature;
struct MessageReturnBuyCard;
struct MessageReturnEndFirstTutorial;

/// Makes the draw that was chosen in `BuyCardLayer`, on every entry and again on request. The cards
/// are revealed one by one, a rare one after an intro, and then shown together.
class BuyCardDetailLayer : public ReturnLayer {
 public:
  BuyCardDetailLayer() : ReturnLayer(LayerId::BuyCardDetail, LayerId::BuyCard) {}
  bool init() override;
  void onEnter() override;
  void onExit() override;
  bool prepareToLeave(const ScreenRow& next) override;
  int endOfDetour(int) const override { return backId(); }

 private:
  void buyCard();
  void onContinue();
  void onWebBuyCard(const MessageReturnBuyCard& reply);
  void onWebEndToturial(const MessageReturnEndFirstTutorial& reply);

  // The steps of the animation, in order.
  void startAnimation(std::vector<Card> cards, GeneralRewardsReturn extras);
  void nextCardAnimation();
  void playIntro();
  void startSceneAnimation();
  void showSummary();
  void endAnimation();
  void showExtras();

  void showButtons(bool shown);
  void onCardClicked(const Card& card);

  std::vector<Card> cards_;
  GeneralRewardsReturn extras_;      // what else the draw gave, to be shown at the end
  int index_ = -1;                   // of the card that is being revealed
  Elements curtain_{touch::kPopup};  // while cards are revealed
  Armature* intro_ = nullptr;        // on the curtain
  PopupSlot<Node> summary_, detail_;
};

}  // namespace kelvara
