#include "screens/gear/GearDetailLayer.h"

#include "config/Tables.h"
#include "ui/kit/Furniture.h"
#include "ui/kit/Texts.h"

namespace kelvara {

namespace {

enum Id { Panel = DetailResult::Lock + 1, Icon, Name, Description };

constexpr auto kDetail = table(
    picture(kMaskFile, kCentre),
    panel("UI/Common/img_cmnBgM.png", kCentre)
        .id(Panel)
        .holding(
            frame(kBoxFile, {255, 235}, {130, 160}).holding(group(Icon, {65, 95})),
            frame(kBoxFile, {255, 100}, {460, 90})
                .holding(group(Name, {65, 75}), richText(Description, 20, {125, 10}, {330, 65})),
            title("tlt_dtl", {255, 355})));

constexpr Element kCloseTip = picture("UI/Common/img_clsTip.png", {255, 35});

constexpr Element answerButton(int result, const char* key, float x) {
  return button(result, key, {x, -50}).textSize(28).size({156, 58});
}
constexpr auto kAnswers = table(answerButton(DetailResult::Select, "CONFIRM", 150),
                                answerButton(DetailResult::Close, "CANCEL", 360));

std::string descriptionOf(const GearKind& kind, int32_t id) {
  if (id == kRandomGear) return str(kind.randomDescriptionKey);
  const SkillConfig* skill = tables().getSkillConfig(id);
  return skill ? skill->description : "";
}

}  // namespace

bool GearDetailLayer::init(const GearKind& kind, int32_t id, Form form) {
  elements_.build(this, kDetail);
  elements_.put(Icon, kind.icon(id, 1, ItemSprite::Plate));
  elements_.put(Name, gearNamePlate(kind, id, {0.5f, 1}));
  elements_.setText(Description, descriptionOf(kind, id));

  if (form == Plain) {
    elements_.build(elements_[Panel], kCloseTip);
    elements_.onTouchDown(Panel, [this] { report(DetailResult::Close); });
  } else {
    elements_.build(elements_[Panel], kAnswers);
    for (const int result : {DetailResult::Select, DetailResult::Close}) reportClicks(result);
  }
  return true;
}

}  // namespace kelvara
