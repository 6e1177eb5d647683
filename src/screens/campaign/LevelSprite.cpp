#include "screens/campaign/LevelSprite.h"

#include "ui/kit/Furniture.h"
#include "ui/kit/Texts.h"

namespace kelvara {

namespace {

enum Id { Ground, Name, Icon, HP, Fight, Chances, Lock, LockText };

constexpr auto kStage =
    table(picture("UI/Strategy/img_bingfaBak.png", {0, 0}).id(Ground).anchor({0, 0}),
          text(Name, 24, {160, 113.5f}).anchor(kLeft).fit({430, 0}), picture(Icon, {85, 75}),
          text(HP, 20, {160, 45}).anchor({0, 1}),
          button(Fight, "FIGHT", {515, 68})
              .look("UI/Common/btn_h58XS.png", "UI/Common/btn_h58XSG.png")
              .size({133, 58})
              .inList(),
          richText(Chances, 20, {160, 55}, {300, 30.85f}).anchor({0, 0.5f}).centred(),
          group(Lock, {}).hidden().holding(picture(kLockBarFile, {10, -10}),
                                           text(LockText, 24, {10, -10}).shadow(kBlack)));

}  // namespace

bool LevelSprite::init(int32_t levelId, const std::string& name, const std::string& picture) {
  levelId_ = levelId;
  elements_.build(this, kStage);
  const Size size = elements_[Ground]->contentSize();
  setContentSize(size);
  setAnchorPoint(0.5f, 0.5f);
  elements_[Lock]->setPosition(size.width / 2, size.height / 2);
  elements_.setText(Name, name);
  elements_.setPicture(Icon, picture);
  elements_.onClick(Fight, [this] {
    if (onFight_) onFight_(levelId_);
  });
  return true;
}

void LevelSprite::setEnable(bool enabled, const std::string& lockText) {
  elements_.setVisible(Fight, enabled);
  elements_.setVisible(Lock, !enabled);
  elements_.setText(LockText, lockText);
}

void LevelSprite::setHp(int32_t current, int32_t maximum) {
  elements_.setText(HP, fmt::format("HP: {} / {}", current, maximum));
}

void LevelSprite::setChance(int32_t count) {
  elements_.setText(Chances, strf("E_GUILD_INSTANCE_ALREADY_CHANCE", count));
}

void LevelSprite::setLeftChance(int32_t left, int32_t total) {
  elements_.setText(Chances, strf("E_VIPLEVEL_LEFT_CHANCE", left, total));
}

}  // namespace kelvara
