#include "screens/cards/DropLayer.h"

#include "config/LevelInfoManager.h"
#include "config/ShopLookupInfo.h"
#include "model/Player.h"
#include "screens/EventHub.h"
#include "screens/Openers.h"
#include "ui/kit/Texts.h"
#include "ui/scene/UICommon.h"

namespace kelvara {

namespace {

enum Id { Panel, Rows, Place, Goto };

constexpr int kBand = touch::kDetail - 2;  // above the card's detail and its list

constexpr auto kPopup = panel("UI/Common/img_cmnBgM.png", kCentre)
                            .id(Panel)
                            .holding(list(Rows, {5, 16}, {500, 300}, {{500, 55}}).noBounce());
constexpr Element kTitles[] = {title("tlt_solFrm", {255, 355}),
                               title("tlt_evolvedrop", {255, 355})};  // by kind

constexpr auto kRow = table(picture("UI/CardMenu/img_txtBg279x45.png", {20, 0}).anchor({0, 0}),
                            text(Place, 24, {40, 7}).anchor({0, 0}).fit({255, 34}),
                            button(Goto, "", {378, 20})
                                .textSize(22)
                                .look("UI/Common/btn_h41L.png", "UI/Common/btn_h41LG.png")
                                .inList());

void goToDraws() { UICommon::enterAnew(LayerId::BuyCard); }

template <int32_t kind>
void goToShop() {
  client().shop.shopKind = kind;
  UICommon::enterAnew(LayerId::ShopCommon);
}

template <int page>
void goToEvent() {
  openers::setEventPage(page);
  UICommon::enterAnew(LayerId::WorkdayEvent);
}

void goToGuild() {
  if (UICommon::checkInGuild()) UICommon::enterAnew(LayerId::Guild);
}

void goToGuildShop() {
  if (UICommon::checkInGuild()) goToShop<ShopKind::Guild>();
}

struct Shop {
  bool (ShopLookupInfo::*sells)(int32_t id, int32_t kind) const;
  const char* nameKey;
  void (*go)();
  const char* buttonKey = "GOTO_GET_CARD";
  std::string (*name)(std::string_view key) = TextStrings::getString;
};

// clang-format off
constexpr Shop kShops[] = {
    {&ShopLookupInfo::isInCardShop,       "FROM_CARD_SHOP",       goToDraws, "GOTO_CARD_SHOP"},
    {&ShopLookupInfo::isInMesteryShop,    "FROM_MESTERY_SHOP",    goToShop<ShopKind::Mystery>, "GOTO_MESTERY_SHOP"},
    {&ShopLookupInfo::isInGuildShop,      "tlt_guildStr",         goToGuildShop, "GOTO_GET_CARD", TextStrings::getTitle},
    {&ShopLookupInfo::isInGiuldInstance,  "FROM_GUILD_INSTANCE",  goToGuild},
    {&ShopLookupInfo::isInCompeteShop,    "FROM_COMPETE_SHOP",    goToShop<ShopKind::Arena>},
    {&ShopLookupInfo::isInSlotShop,       "FROM_SLOT_SHOP",       goToEvent<HubPage::SlotShop>},
    {&ShopLookupInfo::isInBossShop,       "FROM_BOSS_SHOP",       goToEvent<HubPage::DailyBoss>},
    {&ShopLookupInfo::isInWeekendPVPShop, "FROM_WEEKENDPVP_SHOP", goToEvent<HubPage::Weekend>},
    {&ShopLookupInfo::isInExpeditionShop, "FROM_EXPEDITION_SHOP", goToEvent<HubPage::Expedition>},
};
// clang-format on

struct Source {
  std::string name;
  Colour colour;
  const char* buttonKey;
  std::function<void()> go;  // empty for a level that is still locked
};

std::vector<Source> sourcesOf(int kind, int32_t id) {
  std::vector<Source> sources;
  for (const Shop& shop : kShops)
    if ((ShopLookupInfo::instance().*shop.sells)(id, kind))
      sources.push_back({shop.name(shop.nameKey), kYellow, shop.buttonKey, shop.go});

  const LevelInfoManager& story = LevelInfoManager::instance();
  const LevelDropInfo* drops = kind == DropLayer::OfCard ? story.getDropInfo(id) : nullptr;
  if (!drops) return sources;
  for (const int32_t levelId : drops->levels) {
    const LevelInfo* level = story.getLevelInfo(levelId);
    if (!level) continue;
    const std::string name =
        str("BATTLE_FIELD_NUM", story.getLevelBattleFieldId(levelId) + 1) + ' ' + level->name;
    if (client().checkLevelEnable(levelId))
      sources.push_back(
          {name, kWhite, "GOTO_LEVEL", [levelId] { openers::showStoryLevel(levelId); }});
    else
      sources.push_back({name, kWhite, "CANNOT_GOTO_LEVEL", nullptr});
  }
  return sources;
}

}  // namespace

bool DropLayer::init(int kind, int32_t id) {
  kind_ = kind;
  id_ = id;
  return ModalLayer::init(kPopup, kBand);
}

void DropLayer::onEnter() {
  ModalLayer::onEnter();
  if (kind_ != OfCard && kind_ != OfEvolvePill) return;
  elements_.build(elements_[Panel], kTitles[kind_]);
  elements_.fill(Rows, sourcesOf(kind_, id_), kRow, [this](Elements& row, const Source& source) {
    row.setText(Place, source.name);
    row.setColour(Place, source.colour);
    row.setText(Goto, str(source.buttonKey));
    row.setEnabled(Goto, gotoEnabled_ && source.go);
    if (source.go) row.onClick(Goto, source.go);
  });
}

void DropLayer::onMask() { onClose_ ? onClose_() : removeFromParent(); }

}  // namespace kelvara
