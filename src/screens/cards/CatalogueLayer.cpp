#include "screens/cards/CatalogueLayer.h"

#include "config/Tables.h"
#include "model/Player.h"
#include "screens/cards/CardDetailLayer.h"
#include "screens/cards/SkinDetailLayer.h"
#include "ui/widgets/ItemSprite.h"

namespace kelvara {

namespace {

enum Id { Grid, Icon };

constexpr Element kGrid = list(Grid, {32.5f, 155}, {575, 575}, {{115, 143}, 5})
                              .noBounce()
                              .touch(CatalogueKind::kBand - 1);
constexpr auto kCell = table(group(Icon, {7, 135}));

constexpr int32_t kAllCountries = 4;
constexpr Filters::Choice kCountries[] = {{"SORT_WORD_ALL", kAllCountries},
                                          {"SORT_WORD_WEI", 0},
                                          {"SORT_WORD_SHU", 1},
                                          {"SORT_WORD_WU", 2},
                                          {"SORT_WORD_QUN", 3}};

std::vector<int32_t> cardIds(int32_t country) {
  std::vector<int32_t> ids;
  tables().getCardGuideList(ids);
  return cardsOfCountry(std::move(ids), country);
}

GuideIcon* cardIcon(int32_t id) {
  constexpr Colour kUnknown{128, 128, 128};
  return role().guideCards.contains(id)
             ? UICardGuideIcon::create(id, UICardGuideIcon::OnPlate, false, CatalogueKind::kBand)
             : UICardGuideIcon::createUnknown(id, UICardGuideIcon::OnPlate, false,
                                              CatalogueKind::kBand, kUnknown);
}

std::vector<int32_t> skinIds(int32_t rarity) {
  std::vector<int32_t> ids;
  tables().getSkinGuideList(ids);
  std::erase_if(ids, [rarity](int32_t id) {
    const SkinConfig* config = tables().getSkinConfig(id);
    return !config || (rarity != 0 && config->rarity != rarity);
  });
  return ids;
}

GuideIcon* skinIcon(int32_t id) {
  constexpr int32_t kFirstSkinOffer = 3'000'000;
  return GuideIcon::create(SkinSprite::create(id, 1, ItemSprite::Foot), kFirstSkinOffer + id,
                           CatalogueKind::kBand);
}

constexpr CatalogueKind kSkins{.layerId = LayerId::SkinGuide,
                               .filters = {},
                               .ids = skinIds,
                               .icon = skinIcon,
                               .detail = [](int32_t id) -> DetailPopup* { return skinDetail(id); }};

}  // namespace

constexpr CatalogueKind kCardCatalogue{
    .layerId = LayerId::CardGuide,
    .filters = {.choices = kCountries, .buttons = SelectDlgLayer::Large},
    .ids = cardIds,
    .icon = cardIcon,
    .detail = [](int32_t id) -> DetailPopup* {
      return cardDetail<CardGuideDetailLayer>(makeCard(id, 1, 1));
    }};

std::vector<int32_t> cardsOfCountry(std::vector<int32_t> ids, int32_t country) {
  std::erase_if(ids, [country](int32_t id) {
    const CardConfig* config = tables().getCardConfig(id);
    return !config || (country != kAllCountries && config->country != country);
  });
  return ids;
}

bool CatalogueLayer::init() {
  elements_.build(this, kGrid);
  if (kind_.filters.choices.empty()) return true;
  filterButton_ = FilterButton::create(kind_.filters, touch::kControl,
                                       [this](int32_t filter) { setFilter(filter); });
  addChild(filterButton_);
  return true;
}

void CatalogueLayer::onEnter() {
  ReturnLayer::onEnter();
  updateGuide(kind_.filters.all());
}

void CatalogueLayer::onExit() {
  detail_.close();
  elements_.list(Grid)->clear();
  ReturnLayer::onExit();
}

void CatalogueLayer::setFilter(int32_t filter) {
  if (filter != filter_) updateGuide(filter);
}

void CatalogueLayer::updateGuide(int32_t filter) {
  filter_ = filter;
  if (filterButton_) filterButton_->showFilterWord(filter);
  elements_.fill(Grid, kind_.ids(filter), kCell, [this](Elements& cell, int32_t id) {
    GuideIcon* icon = kind_.icon(id);
    icon->setCallback([this, id](int) { detail_.open(this, kind_.detail(id), DetailPopup::kZ); });
    cell.put(Icon, icon);
  });
}

CardGuideLayer::CardGuideLayer() : CatalogueLayer(kCardCatalogue) {}
SkinGuideLayer::SkinGuideLayer() : CatalogueLayer(kSkins) {}

}  // namespace kelvara
