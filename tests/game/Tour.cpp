#include "tests/game/Tour.h"

#include <fmt/format.h>

#include <typeinfo>

#include "screens/Openers.h"
#include "screens/campaign/WorkdayEventLayer.h"
#include "screens/gear/GearKind.h"
#include "screens/guild/GuildWithoutLayer.h"
#include "server/Guilds.h"
#include "server/Replays.h"
#include "server/Rivals.h"
#include "tests/game/ReadyForBattle.h"

namespace kelvara {

namespace {

constexpr float kBannerStays = 6;  // seconds; the guild's gift is announced

/// A picker's task: to choose from everything that the player owns.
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
      return pickFrom(role.inscriptions, CardSelectInfo::PickOne,
                      kInscriptions.picker.filters.all());
    case LayerId::SellInscriptionSelect:
      return pickFrom(role.inscriptions, CardSelectInfo::PickMaterials,
                      kInscriptions.picker.filters.all());
    case LayerId::RuneSelect:
      return pickFrom(role.runes, CardSelectInfo::PickOne, kRunes.picker.filters.all());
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

/// Puts a few battles into each list of replays.
void rememberBattles(GameWorld& world) {
  for (const int32_t place : {52, 31, 17}) {
    const BattlePlayerInfo other = rival(place);
    const BattleReplay replay{.playerInfoDown = other, .time = world.now().addHours(-place)};
    keepReplay(world, 1, kTowerReplays, replay);
    const auto record = [&](auto battle) {
      battle.name = other.name;
      battle.icon = other.icon;
      battle.level = other.level;
      battle.result = place % 2;
      battle.time = replay.time;
      keepReplay(world, battle);
    };
    record(BattleCompeteReplay{});
    record(BattleEntireCompeteReplay{.attackerServerId = other.serverId,
                                     .defenderPoints = 200 - place});
  }
}

void count(Node* node, Census& census) {
  ++census[typeid(*node).name()];
  for (Node* child : node->children()) count(child, census);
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
  game.arrange(rememberBattles);
  game.open(LayerId::Main);
  game.stage.run(kBannerStays);
}

void headFor(Game& game, const Stop& stop) {
  ClientInfoManager& client = *game.player;
  client.setCurrentBattleType(battleTypeOf(stop.layer));
  client.battle.levelId = client.replays.replayLevelId = 1;
  client.battle.difficulty = 0;
  client.shop.shopKind = ShopKind::Mystery;
  client.shop.buyingItem = client.shop.shopItems.at(1);  // the first is the tutorial's, sold once
  client.enemyLineup = rival(1);
  if (stop.layer == LayerId::GuildWithout)
    UICommon::getLayer<GuildWithoutLayer>(stop.layer)
        ->setGuildList(game.server.with(guildList).guilds, {});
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

Census censusOfScreen(Game& game) {
  Census census;
  count(game.scene().getLayer(game.layer()), census);
  return census;
}

}  // namespace kelvara
