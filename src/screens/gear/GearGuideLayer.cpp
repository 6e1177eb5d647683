#include "screens/gear/GearGuideLayer.h"

#include "config/Tables.h"
#include "screens/gear/GearDetailLayer.h"

namespace kelvara {

namespace {

constexpr int32_t kAll = 0, kFirstRuneOffer = 2'000'000;

constexpr Filters::Choice kInscriptionRarities[] = {
    {"SORT_WORD_ALL", kAll},       {"SORT_WORD_INSCRIPTION1", 1}, {"SORT_WORD_INSCRIPTION2", 2},
    {"SORT_WORD_INSCRIPTION3", 3}, {"SORT_WORD_INSCRIPTION4", 4}, {"SORT_WORD_INSCRIPTION5", 5},
    {"SORT_WORD_INSCRIPTION6", 6}, {"SORT_WORD_INSCRIPTION7", 7}, {"SORT_WORD_INSCRIPTION8", 8}};

constexpr Filters::Choice kRuneRarities[] = {{"SORT_WORD_ALL", kAll},
                                             {"SORT_WORD_RUNE1", 1},
                                             {"SORT_WORD_RUNE2", 2},
                                             {"SORT_WORD_RUNE3", 3}};

template <const GearRules& rules, auto getGuideList>
std::vector<int32_t> listed(int32_t filter) {
  std::vector<int32_t> ids;
  (tables().*getGuideList)(ids);
  return rules.filtered(std::move(ids), filter, kAll);
}

constexpr CatalogueKind kInscriptionGuide{
    .layerId = LayerId::InscriptionGuide,
    .filters = {.choices = kInscriptionRarities},
    .ids = listed<kInscriptionRules, &ConfigManager::getInscriptionGuideList>,
    .icon = [](int32_t id) -> GuideIcon* {
      return InscriptionGuideIcon::create(id, CatalogueKind::kBand);
    },
    .detail = [](int32_t id) -> DetailPopup* { return InscriptionDetailLayer::create(id); }};

constexpr CatalogueKind kRuneGuide{
    .layerId = LayerId::RuneGuide,
    .filters = {.choices = kRuneRarities},
    .ids = listed<kRuneRules, &ConfigManager::getRuneGuideList>,
    .icon =
        [](int32_t id) {
          return GuideIcon::create(RuneSprite::create(id, 1, ItemSprite::Foot),
                                   kFirstRuneOffer + id, CatalogueKind::kBand);
        },
    .detail = [](int32_t id) -> DetailPopup* { return RuneDetailLayer::create(id); }};

}  // namespace

InscriptionGuideLayer::InscriptionGuideLayer() : CatalogueLayer(kInscriptionGuide) {}
RuneGuideLayer::RuneGuideLayer() : CatalogueLayer(kRuneGuide) {}

}  // namespace kelvara
