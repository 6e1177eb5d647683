#include "screens/battle/CardBattleLayer.h"

#include "screens/battle/BattleShow.h"
#include "ui/kit/SoundManager.h"

namespace kelvara {

void CardBattleLayer::onEnter() {
  ScreenLayer::onEnter();
  SoundManager::instance().playBGM("sound/Battle.mp3");
  show_.open(this, make<BattleShow>());
}

void CardBattleLayer::onExit() {
  show_.close();
  SoundManager::instance().playBGM("sound/Music.mp3");
  ScreenLayer::onExit();
}

}  // namespace kelvara
