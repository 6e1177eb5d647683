#include "ui/widgets/ItemDetailLayer.h"

#include "base/Lookup.h"
#include "config/ItemDesc.h"
#include "ui/kit/Furniture.h"
#include "ui/widgets/ItemSprite.h"

namespace kelvara {

namespace {

enum Id { Panel, Icon, Name, Description };

constexpr auto kDetail = table(
    picture(kMaskFile, kCentre),
    panel("UI/Common/img_cmnBgM.png", kCentre)
        .id(Panel)
        .holding(frame(kBoxFile, {255, 235}, {130, 160})
                     .holding(group(Icon, {65, 95}), text(Name, 24, {65, 25}).fit({120, 40})),
                 frame(kBoxFile, {255, 100}, {460, 90})
                     .holding(richText(Description, 20, {20, 15}, {440, 60}).fit({0, 66})),
                 title("tlt_dtl", {255, 355}), picture("UI/Common/img_clsTip.png", {255, 35})));

}  // namespace

std::string evolvePillDescription(int32_t id) {
  return valueOr(findAt(ItemDesc::instance().evolvePillDesc, int64_t{id} - 1));
}

std::string festivalMoneyDescription(int32_t id) {
  return valueOr(findAt(ItemDesc::instance().festivalMoneyDesc, id));
}

bool ItemDetailBase::init() {
  elements_.build(this, kDetail);
  elements_.onTouchDown(Panel, [this] { report(DetailResult::Close); });
  return true;
}

void ItemDetailBase::onEnter() {
  DetailPopup::onEnter();
  const Content content = contentOf(item_);
  elements_.put(Icon, content.icon);
  elements_.setText(Name, content.name);
  elements_.setText(Description, content.description);
}

ItemDetailBase::Content ItemDetailLayer::contentOf(int32_t kind) const {
  CommonSprite* icon = CommonSprite::create(kind);
  icon->showName(false);
  const ItemDesc& texts = ItemDesc::instance();
  const std::string description = kind == CommonSprite::Ginseng     ? texts.tiliwanDesc
                                  : kind == CommonSprite::Ganoderma ? texts.jingliwanDesc
                                  : kind == CommonSprite::Crystal   ? texts.crystalDesc
                                                                    : "";
  return {.icon = icon, .description = description, .name = icon->name()};
}

ItemDetailBase::Content FestivalMoneyDetailLayer::contentOf(int32_t id) const {
  return {.icon = FestivalMoneySprite::create(id, 1, ItemSprite::Plate),
          .description = festivalMoneyDescription(id)};
}

ItemDetailBase::Content EvolvePillDetailLayer::contentOf(int32_t id) const {
  return {.icon = EvolvePillSprite::create(id, 1, ItemSprite::Plate),
          .description = evolvePillDescription(id)};
}

}  // namespace kelvara
