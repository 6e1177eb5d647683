#pragma once

#include <functional>

#include "config/ExpeditionManager.h"
#include "model/Role.h"
#include "ui/kit/ScreenLayer.h"

namespace kelvara {

class ExpeditionDeckNode;

/// A level of the expedition and the deck that is to fight it. It stays hidden above the map until
/// a level is chosen, and saves a changed deck before the battle begins or the player leaves.
class ExpeditionSceneDetailLayer : public ScreenLayer {
 public:
  bool init();
  bool prepareToLeave(const ScreenRow& next) override;
  bool onTouchBegan(const Touch&) override { return isVisible(); }

  /// `level` is kept by address: it must be a row of the table, from the battlefield of the map.
  void showWithLevelInfo(const ExpeditionLevelInfo& level);

 private:
  void showLevel();
  void refresh();

  void onReturn();
  void onFight();
  void onBtnRecover();
  void onConfirmRecover();
  void onLoadDeck();
  /// Runs `then` at once if the deck is unchanged, else once the server has accepted it.
  void afterSaving(std::function<void()> then);

  Deck& storedDeck() const;

  const ExpeditionLevelInfo* level_ = nullptr;
  ExpeditionDeckNode* deck_ = nullptr;  // a descendant
  Elements levelElements_;
  PopupSlot<Node> popup_;
};

}  // namespace kelvara
