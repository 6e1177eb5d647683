#include "ui/scene/SpeechBox.h"

#include "engine/Action.h"
#include "engine/Skeleton.h"
#include "ui/kit/SoundManager.h"
#include "ui/widgets/EffectSprites.h"

namespace kelvara {

namespace {

constexpr Element kLine = text("", 24, {}).centred().colour(kBrown).shadow(kShadow, 0).z(2);

struct Side {
  Point frame, line;
  const char* animation;
};
constexpr Side kLeftSide{{320, 480}, {450, 295}, "dlgBtm"},
    kRightSide{{320, 0}, {190, 295}, "dlgTop"};

}  // namespace

bool SpeechBox::init(float lineWidth, float drop) {
  drop_ = drop;
  elements_.build(this, picture("UI/Common/img_dlgBg.png", {})
                            .id(Ground)
                            .holding(group(Speaker, {}), kLine.wrap({lineWidth, 210}).id(Line)));
  frame_ = createArmature("dialog", "dlg");
  elements_[Ground]->addChild(frame_, 1);
  return true;
}

void SpeechBox::say(std::string_view line, std::string_view dubbing, bool speakerIsLeft) {
  const Side& side = speakerIsLeft ? kLeftSide : kRightSide;
  elements_.get<Sprite>(Ground)->setFlipX(!speakerIsLeft);
  frame_->setPosition(side.frame - Point{0, drop_});
  frame_->play(side.animation);
  elements_.setText(Line, line);
  elements_[Line]->setPosition(side.line - Point{0, drop_});
  fadeInLate(elements_[Line]);
  SoundManager::instance().playDUB(dubbing);
  elements_.put(Speaker, nullptr);
}

void SpeechBox::fadeInLate(Node* text) {
  text->stopAllActions();
  text->setOpacity(0);
  text->runAction(Sequence::create(Delay::create(0.9f), FadeIn::create(0.2f)));
}

}  // namespace kelvara
