#include "screens/cards/StrategyDetailLayer.h"

#include "config/Tables.h"
#include "ui/kit/Furniture.h"
#include "ui/scene/Overlays.h"
#include "ui/widgets/StrategySprite.h"

namespace kelvara {

namespace {

enum Id { Panel = DetailResult::Lock + 1, Icon, Name, Description };

constexpr int kBand = touch::kTutorial - 1;

constexpr auto kDetail = table(
    picture(kMaskFile, kCentre),
    panel("UI/Common/img_cmnBgM.png", kCentre)
        .id(Panel)
        .holding(frame(kBoxFile, {255, 235}, {180, 160})
                     .holding(picture("UI/Common/img_sttTltFg.png", {90, 25}),
                              group(Icon, {90, 95}), text(Name, 24, {90, 25}).fit({150, 0})),
                 frame(kBoxFile, {255, 100}, {460, 90})
                     .holding(richText(Description, 20, {20, 15}, {400, 60})),
                 title("tlt_dtl", {255, 355}), picture("UI/Common/img_clsTip.png", {255, 35})));

constexpr Element kIntoDeck =
    button(DetailResult::IntoDeck, "", {320, 51}).look("UI/CardDetail/zhuangshang1.png");

}  // namespace

StrategyDetailLayer::StrategyDetailLayer() : DetailPopup(kBand) {}

bool StrategyDetailLayer::init(const Strategy& strategy, Callback callback) {
  setCallback(std::move(callback));
  elements_.build(this, kDetail);
  elements_.onTouchDown(Panel, [this] { report(DetailResult::Close); });
  elements_.put(Icon, StrategySprite::create(strategy, StrategySprite::Icon));

  if (const StrategyConfig* config = tables().getStrategyConfig(strategy.id)) {
    elements_.setText(Name, config->name);
    elements_.setText(Description, tables().getStrategyDescription(*config, strategy.level));
  }
  return true;
}

bool StrategyDetailDeckSelectLayer::init(const Strategy& strategy, Callback callback) {
  if (!StrategyDetailLayer::init(strategy, std::move(callback))) return false;
  elements_.build(elements_[Panel], kIntoDeck);
  GameButton* button = elements_.button(DetailResult::IntoDeck);
  button->setBackground(NineSlice::create("UI/CardDetail/zhuangshang2.png"), Control::Highlighted);
  reportClicks(DetailResult::IntoDeck);
  Overlays::addTutorialListener(button);
  return true;
}

}  // namespace kelvara
