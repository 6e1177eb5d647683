#include "ui/widgets/TutorialComicLayer.h"

#include "ui/kit/SoundManager.h"
#include "ui/scene/UICommon.h"

namespace kelvara {

namespace {

constexpr Rect kZones[] = {
    {0, 300, 640, 200}, {60, 186, 530, 100}, {530, 80, 100, 100}, {0, 80, 300, 100}};

constexpr Element caption(const char* key, float size, Point place) {
  return text(key, size, place).colour({224, 208, 82}).shadow(kShadow, 0);
}
constexpr auto kCaptions = table(caption("BATTLE_INTRO_FIGHT_AREA", 38, {320, 400}),
                                 caption("BATTLE_INTRO_PREPARE_AREA", 38, {320, 236}),
                                 caption("BATTLE_INTRO_DIE_AREA", 30, {580, 130}).fit({84, 0}),
                                 caption("BATTLE_INTRO_HP_AREA", 30, {150, 130}),
                                 caption("BATTLE_INTRO_CLICK", 34, {320, 650}));

}  // namespace

void TutorialComicLayer::endAnimation() {
  UICommon::enterLayer(LayerId::TutorialComic, LayerId::Main);
}

void TutorialComicLayer::onExit() {
  SoundManager::instance().playBGM("sound/Music.mp3");
  ScreenLayer::onExit();
}

bool TutorialBattleFieldIntro::init() {
  for (const Rect& zone : kZones) {
    auto* frame = NineSlice::create("UI/Common/img_border.png", {0, 0, 106, 106}, {10, 10, 10, 10});
    frame->setAnchorPoint(0, 0);
    frame->setPosition(zone.x, zone.y);
    frame->setPreferredSize(zone.width, zone.height);
    addChild(frame);
  }
  Elements().build(this, kCaptions);
  return true;
}

}  // namespace kelvara
