#pragma once

#include <memory>
#include <vector>

#include "battle/BattleLogic.h"
#include "ui/kit/ScreenLayer.h"

namespace kelvara {

class CardSprite;

/// For developers: a board on which a button plays the effect that "config/EffectTest.xml" names.
/// The file is read with every press.
class EffectTestLayer : public ScreenLayer {
 public:
  bool init();
  void onEnter() override;
  void onExit() override;

  static void playSwingEffect(const std::vector<CardSprite*>& cards);

 private:
  std::vector<CardSprite*> layOut(const BattlePlayer& side, float y);
  void loadId();
  void play();
  void afflict(int32_t type);

  int32_t effectId_ = 0;
  GameEventManager unheard_;
  std::unique_ptr<BattleLogic> battle_;  // never runs: it owns what the cards show
  std::vector<CardSprite*> upperCards_, lowerCards_;
};

}  // namespace kelvara
