#include "screens/cards/BagLayer.h"

#include <optional>

#include "config/ItemDesc.h"
#include "config/Tables.h"
#include "model/Player.h"
#include "net/messages/AccountMessages.h"
#include "ui/kit/Send.h"
#include "ui/kit/Texts.h"
#include "ui/scene/NotificationManager.h"
#include "ui/scene/UICommon.h"
#include "ui/widgets/AdjustPopupLayer.h"
#include "ui/widgets/ItemDetailLayer.h"
#include "ui/widgets/ItemSprite.h"

namespace kelvara {

namespace {

enum Id { Rows, Icon, Name, Description, Count, Use };
enum Pill { ForAP, ForPP };

constexpr Element kList = list(Rows, {15, 140}, {605, 600}, {{605, 150}}).noBounce();
constexpr auto kRow =
    picture("UI/BonusMenu/img_awdIcnBak.png", {})
        .anchor({0, 0})
        .holding(picture(Icon, {80, 70}), text(Name, 24, {160, 110.5f}).anchor(kLeft).fit({275, 0}),
                 richText(Description, 20, {155, 80}, {270, 0})
                     .fit({0, 45})
                     .align(AlignX::Left, AlignY::Centre),
                 text(Count, 24, {440, 110.5f}).anchor(kLeft).fit({150, 0}).colour(kGold),
                 button(Use, "ITEM_USE", {520, 50})
                     .textSize(28)
                     .look("UI/Common/btn_h58XS.png")
                     .inList());

struct Item {
  std::string name, description, picture;
  int32_t count;
  std::optional<Pill> pill = {};  // only for items that can be used
};

std::vector<Item> itemsOf(const Role& role) {
  const ItemDesc& about = ItemDesc::instance();
  const RoleBase& base = role.base;
  std::vector<Item> items = {
      {str("TILIWAN"), about.tiliwanDesc, "UI/Icon/icn_tiliwan.png", base.apPill, ForAP},
      {str("JINGLIWAN"), about.jingliwanDesc, "UI/Icon/icn_jingliwan.png", base.ppPill, ForPP},
      {str("CRYSTAL"), about.crystalDesc, "UI/Icon/icn_crystal.png", base.crystal},
  };
  for (int32_t id = 1; id <= common().MaxEvolveTimes; ++id)
    items.push_back({EvolvePillSprite::nameOf(id), evolvePillDescription(id),
                     EvolvePillSprite::pictureOf(id), countOf(role.evolvePills, id)});
  for (const auto& [id, money] : role.festivalMoney)
    items.push_back({FestivalMoneySprite::nameOf(id), festivalMoneyDescription(id),
                     FestivalMoneySprite::pictureOf(id), money.count});
  return items;
}

}  // namespace

bool BagLayer::init() {
  elements_.build(this, kList);
  return true;
}

void BagLayer::onEnter() {
  ReturnLayer::onEnter();
  updateItems(CellList::ToTop);
  elements_.list(Rows)->slideIn();
}

void BagLayer::onExit() {
  quantity_.close();
  elements_.list(Rows)->clear();
  ReturnLayer::onExit();
}

void BagLayer::updateItems(CellList::Place place) {
  const auto show = [this](Elements& row, const Item& item) {
    row.setPicture(Icon, item.picture);
    row.setText(Name, item.name);
    row.setText(Description, item.description);
    row.setText(Count, str("COMMON_COUNT2", item.count));
    row.setVisible(Use, item.pill.has_value());
    if (item.pill) row.onClick(Use, [this, &item] { onBtnUse(*item.pill, item.count); });
  };
  elements_.fill(Rows, itemsOf(role()), kRow, show, place);
}

template <class Message>
void BagLayer::use(int32_t count) {
  send(Message{.pills = count}, this, [this](auto& reply) {
    player() = reply.base;
    NotificationManager::notifyApFull(player().ap);
    if (isOnStage()) updateItems(CellList::Keep);
  });
}

void BagLayer::onBtnUse(int pill, int32_t held) {
  if (held < 1) return UICommon::tell(str("ITEM_LIMIT"));
  if (quantity_.get()) return;
  auto* popup = AdjustPopupLayer::create(AdjustPopupLayer::Use, pill, held);
  popup->setOnCancelCallback([this] { quantity_.close(); });
  popup->setOnBuyCallback([this](int chosen, int count) {
    quantity_.close();
    if (chosen == ForAP)
      use<MessageRecoverAPByItem>(count);
    else
      use<MessageRecoverPPByItem>(count);
  });
  quantity_.open(this, popup, 1);
  popup->showTips(str("ITEM_TIPS"));
}

}  // namespace kelvara
