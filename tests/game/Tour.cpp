#include "tests/game/Tour.h"

#include <fmt/format.h>

#include "screens/campaign/WorkdayEventLayer.h"
#include "tests/game/ReadyForBattle.h"
#include "ui/widgets/Openers.h"

namespace kelvara {

namespace {

constexpr float kBannerStays = 6;  // seconds; the guild's gift is announced
constexpr int32_t kAllGear = 8;    // the filter of inscriptions and runes

/// A picker's task: any of what the player owns.
ScreenParam pickFrom(const auto& owned, CardSelectInfo::Mode mode,
                     int32_t filter = CardSelectInfo::kAllCards) {
  auto task = std::make_shared<CardSelectInfo>();
  task->mode = mode;
  task->filter = filter;
  task->returnLayer = LayerId::Main;
  task->maxCount = mode == CardSelectInfo::PickMaterials ? 6 : 1;
  for (const auto& [id, item] : owned) {
    task->candidates.insert(id);
    task->held[id] = 1;
  }
  return task;
}

ScreenParam parameterOf(int layer, const Role& role) {
  switch (layer) {
    case LayerId::CardSelect:
      return pickFrom(role.cards, CardSelectInfo::PickOne);
    case LayerId::ExpCardSelect:
    case LayerId::SellCardSelect:
      return pickFrom(role.cards, CardSelectInfo::PickMaterials);
    case LayerId::StrategyDeckSelect:
    case LayerId::StrategyDetailDeckSelect:
      return pickFrom(role.strategies, CardSelectInfo::PickForDeck);
    case LayerId::InscriptionSelect:
      return pickFrom(role.inscriptions, CardSelectInfo::PickOne, kAllGear);
    case LayerId::SellInscriptionSelect:
      return pickFrom(role.inscriptions, CardSelectInfo::PickMaterials, kAllGear);
    case LayerId::RuneSelect:
      return pickFrom(role.runes, CardSelectInfo::PickOne, kAllGear);
    case LayerId::MailDetail:
      return role.mails.at(0).id;
    case LayerId::Replay:
    case LayerId::VipLevelDetail:
      return int64_t{1};
    case LayerId::HelpPage:
      return std::string("VipLevel");
    default:
      return {};
  }
}

int32_t battleTypeOf(int layer) {
  switch (layer) {
    case LayerId::TowerBattle:
      return BattleType::Tower;
    case LayerId::SmashBattle:
      return BattleType::Smash;
    case LayerId::RogBattle:
      return BattleType::Rog;
    default:
      return BattleType::Story;
  }
}

}  // namespace

std::vector<Stop> tourStops() {
  std::vector<Stop> stops;
  for (const ScreenRow& row : gameScreens())
    if (!(row.flags & kStartBackground))
      stops.push_back({fmt::format("screen-{:03}", row.id), row.id});
  for (const HubPageRow& row : hubPages())
    stops.push_back({.name = fmt::format("page-{:02}", row.id), .page = row.id});
  for (const HubScreenRow& row : hubScreens())
    stops.push_back({.name = fmt::format("subscreen-{:02}", static_cast<int>(row.id)),
                     .page = row.back == HubPage::None ? HubPage::Silver : row.back,
                     .subscreen = row.id});
  return stops;
}

void readyForTour(Game& game) {
  readyForBattle(game, BattleType::Smash);
  readyForBattle(game, BattleType::Rog);
  readyForBattle(game, BattleType::GuildInstance);
  game.setTime(5, 19);
  game.arrange([](GameWorld&) {});
  game.open(LayerId::Main);
  game.stage.run(kBannerStays);
}

void headFor(Game& game, const Stop& stop) {
  ClientInfoManager& client = *game.player;
  client.setCurrentBattleType(battleTypeOf(stop.layer));
  client.battle.levelId = client.replays.replayLevelId = 1;
  client.battle.difficulty =
      stop.layer == LayerId::GuildInstanceDetail ? client.guildInstance.value2 : 0;
  client.notices.weekendNeedsFetch = true;
  client.shop.shopKind = ShopKind::Mystery;
  client.shop.buyingItem = client.shop.shopItems.at(1);  // the first is the tutorial's, sold once
  if (stop.page != HubPage::None) openers::setEventPage(stop.page);
  UICommon::enterLayer(game.layer(), stop.layer, parameterOf(stop.layer, client.role));
}

void visit(Game& game, const Stop& stop) {
  headFor(game, stop);
  game.settle();
  if (stop.subscreen) {
    EventHub::open(*stop.subscreen);
    game.settle();
  }
  // Some lists say that they are empty.
  if (!game.all<UIMessage>().empty()) game.tap(320, 480);
}

}  // namespace kelvara
