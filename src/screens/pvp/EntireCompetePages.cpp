#include "screens/pvp/EntireCompetePages.h"

#include "config/CompeteConfig.h"
#include "model/Player.h"
#include "net/messages/ArenaMessages.h"

namespace kelvara {

namespace {

constexpr RankingKind kRanking{
    .place = {LayerId::EntireCompeteRank, LayerId::EntireCompete},
    .tab = {"tlt_rank", fetchRanking<MessageEntireCompeteRank>},
    .columns = {kServerColumns, [](int64_t n) { return str("ENTIRE_COMPETE_POINTS", n); }},
    .ruleLayer = LayerId::EntireCompeteRankRule};

Rules rules() {
  const auto& event = EntireCompeteManager::instance().config;
  return event ? Rules{event->desc, event->reward} : Rules{};
}

constexpr RuleKind kRules{.place = {LayerId::EntireCompeteRankRule, LayerId::EntireCompeteRank},
                          .tab = {"tlt_rank", rules},
                          .icons = RewardIcons::Three,
                          .box = {.textLeft = 45}};

std::vector<int32_t> admittedCards(int32_t country) {
  const EntireCompeteMode* mode =
      EntireCompeteManager::instance().getEntireCompeteMode(client().battle.entireMode);
  if (!mode) return {};
  return cardsOfCountry(EntireCompeteManager::getEntireCompeteCards(mode->type, mode->cardpool),
                        country);
}

GuideIcon* cardIcon(int32_t id) {
  return UICardGuideIcon::create(id, UICardGuideIcon::OnPlate, false, CatalogueKind::kBand);
}

}  // namespace

EntireCompeteRankLayer::EntireCompeteRankLayer() : RankingLayer(kRanking) {}
EntireCompeteRankRuleLayer::EntireCompeteRankRuleLayer() : RuleLayer(kRules) {}

EntireCompeteCardLayer::EntireCompeteCardLayer()
    : CatalogueLayer({.layerId = LayerId::EntireCompeteCard,
                      .filters = kCardCatalogue.filters,
                      .ids = admittedCards,
                      .icon = cardIcon,
                      .detail = kCardCatalogue.detail,
                      .backId = LayerId::EntireCompete,
                      .titleKey = "tlt_crd"}) {}

}  // namespace kelvara
