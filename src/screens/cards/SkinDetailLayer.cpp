#include "screens/cards/SkinDetailLayer.h"

#include "config/Tables.h"
#include "screens/cards/SkillList.h"
#include "ui/kit/Furniture.h"
#include "ui/kit/SkeletonAnimation.h"
#include "ui/kit/Texts.h"
#include "ui/scene/UICommon.h"

namespace kelvara {

namespace {

enum Id { Return = DetailResult::Close, Effect, Extra, Art, Still, Effects, Attack, Hp, Skills };

constexpr int kBand = touch::kDetail - 5;  // before the choice of skins and its list

constexpr Element bottomButton(Id id, const char* key, float x) {
  return button(id, key, {x, 50}).textSize(28);
}

constexpr auto kSkinDetail =
    table(panel("UI/Card/img_crdBg2_4.png", kCentre)
              .holding(group(Art, {320, 160}).scale(1.5f), picture(Still, kCentre).scale(1.5f),
                       frame("UI/Common/img_cntBg9.png", {320, 250}, {640, 320})
                           .id(Effects)
                           .hidden()
                           .holding(richText(Attack, 26, {90, 290}, {300, 28}).anchor({0, 1}),
                                    richText(Hp, 26, {300, 290}, {300, 28}).anchor({0, 1}),
                                    frame(kBoxFile, {320, 140}, {580, 230})
                                        .holding(skillList(Skills, {15, 10}, 215).noBounce()))),
          bottomButton(Effect, "SKIN_EFFECT", 200), bottomButton(Return, "COMMON_RETURN", 440));

constexpr Element kExtra = bottomButton(Extra, "", 320).look("UI/Common/btn_h58S_yellow.png");
constexpr float kBesideExtra = 170;

}  // namespace

SkinDetailLayer::SkinDetailLayer() : DetailPopup(kBand) {}

bool SkinDetailLayer::init(int32_t skin, Callback callback) {
  skin_ = skin;
  setCallback(std::move(callback));
  elements_.build(this, kSkinDetail);
  elements_.onClick(Effect, [this] { onBtnEffect(); });
  reportClicks(DetailResult::Close);
  if (skin == 0) return true;
  Skeleton* figure =
      SkeletonAnimation::createSkin(std::to_string(skin), SkeletonAnimation::kCardScale);
  if (figure) figure->setAnimation(0, "animation", true);
  elements_.put(Art, figure);
  if (!figure) elements_.setPicture(Still, fmt::format("card/skin/Standard/{}.png", skin));
  return true;
}

void SkinDetailLayer::addButton(const char* key, std::function<void()> clicked) {
  elements_.build(this, kExtra);
  elements_.setText(Extra, str(key));
  elements_.onClick(Extra, std::move(clicked));
  elements_[Effect]->setPositionX(kCentre.x - kBesideExtra);
  elements_[Return]->setPositionX(kCentre.x + kBesideExtra);
}

void SkinDetailLayer::onBtnEffect() {
  const SkinConfig* config = tables().getSkinConfig(skin_);
  if (!config) return;
  elements_.setVisible(Effects, !elements_[Effects]->isVisible());
  elements_.setText(Attack, strf("SKIN_ATK", config->attack));
  elements_.setText(Hp, strf("SKIN_HP", config->hp));
  showSkills(*elements_.list(Skills), config->skills);
}

bool SkinChangeDetailLayer::init(int32_t skin, Callback callback) {
  if (!SkinDetailLayer::init(skin, std::move(callback))) return false;
  addButton("CARD_CHANGE", [this] { report(DetailResult::Change); });
  return true;
}

bool SkinRemoveDetailLayer::init(int32_t skin, Callback callback) {
  if (!SkinDetailLayer::init(skin, std::move(callback))) return false;
  addButton("CARD_REMOVE", [this, skin] {
    const SkinConfig* config = tables().getSkinConfig(skin);
    if (!config) return;
    const int32_t cost = common().getRemoveCardSkinCost(config->rarity);
    UICommon::ask(strf("SKIN_REMOVE_CONFIRM", cost), this,
                  [this] { report(DetailResult::Remove); });
  });
  return true;
}

}  // namespace kelvara
