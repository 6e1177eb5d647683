#pragma once

#include "screens/cards/CardSelectLayer.h"

namespace kelvara {

/// The bag of cards. Here the player locks cards, opens their growth screens, and buys more room.
class CardViewLayer : public CardSelectLayer {
 public:
  CardViewLayer() : CardSelectLayer(kBagShell, kCardKind.as(LayerId::CardView, "tlt_crd")) {}
  bool init() override;
  void onEnter() override;
  void onExit() override;

 private:
  void fillBag(CardSelectInfo& bag) override;
  DetailPopup* createDetail(int64_t id, bool toConfirm) override;
  void onClicked(int64_t id) override;
  void onDetailCallBack(int64_t id, int result) override;

  void toggleLock(int64_t uid);
  void onWebLockCard(const Card& card);

  void updateBagTip();
  void onBtnBuyBag();
  void onBuyBagConfirm();
  void onWebBuyBag(const RoleBase& base);
};

}  // namespace kelvara
