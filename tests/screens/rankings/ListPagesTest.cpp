#include "app/UpdateManager.h"
#include "base/Json.h"
#include "net/messages/ArenaMessages.h"
#include "net/messages/BossMessages.h"
#include "net/messages/ReplayMessages.h"
#include "net/messages/SmashRogMessages.h"
#include "net/messages/TowerMessages.h"
#include "screens/EventHub.h"
#include "server/Rivals.h"
#include "tests/game/WithReply.h"

namespace kelvara {
namespace {

constexpr int32_t kOwnPoints = 424'242;

std::string nameOf(int place) { return rival(place).name; }

template <class Record>
void addPlayer(std::vector<Record>& records, int place) {
  Record& record = records.emplace_back();
  if constexpr (requires { record.player; }) {
    record.player = rival(place);
  } else {
    record.name = nameOf(place);
    record.icon = rival(place).icon;
  }
}

/// The reply of any list. Where ranks or stars come in a separate list, it is too short on purpose.
template <class Reply>
Reply replyOf(int rows, int32_t ownRank) {
  Reply reply;
  for (int place = 1; place <= rows; ++place) {
    if constexpr (requires { reply.rows; }) addPlayer(reply.rows, place);
    if constexpr (requires { reply.replays; }) addPlayer(reply.replays, place);
    if constexpr (requires { reply.players; }) addPlayer(reply.players, place);
    if constexpr (requires { reply.top10; }) addPlayer(reply.top10, place);
  }
  if constexpr (requires { reply.around; }) reply.around = reply.top10, reply.aroundRanks = {30};
  if constexpr (requires { reply.stars; }) reply.stars = {7};
  if constexpr (requires { reply.rank; }) reply.rank = ownRank, reply.points = kOwnPoints;
  return reply;
}

template <class Request>
void answering(Game& game, int rows, int32_t ownRank, const std::function<void()>& action) {
  withReply(game, replyOf<typename Request::Reply>(rows, ownRank), action);
}

struct ListPage {
  const char* name;
  void (*answering)(Game&, int rows, int32_t ownRank, const std::function<void()>&);
  int layer = LayerId::WorkdayEvent;
  HubScreen screen = {};         // in the hub
  const char* tabKey = nullptr;  // of the button that leads from the first tab to it
  bool ownRow = false;
  const char* emptyKey = nullptr;  // of the notice about an empty list
};

// clang-format off
constexpr ListPage kPages[] = {
    {"Arena",        answering<MessageCompeteTop10>, LayerId::CompeteTop10},
    {"AcrossServers", answering<MessageEntireCompeteRank>, LayerId::EntireCompeteRank},
    {"Global",       answering<MessageGlobalRank>, LayerId::Global},
    {"Smash",        answering<MessageSmashRank>, LayerId::SmashRank},
    {"Rog",          answering<MessageRogRank>, LayerId::RogRank},
    {.name = "AroundMe", .answering = answering<MessageCompeteTop10>,
     .layer = LayerId::CompeteTop10, .tabKey = "DAILY_SELFTOP10_RANK"},
    {.name = "ArenaRecords", .answering = answering<MessageGetCompeteReplay>,
     .layer = LayerId::CompeteReplay, .emptyKey = "DAILY_REPLAY_NONE"},
    {.name = "RecordsAcrossServers", .answering = answering<MessageGetEntireCompeteReplay>,
     .layer = LayerId::EntireCompeteReplay, .emptyKey = "ENTIRE_COMPETE_REPLAY_NONE"},
    {.name = "Weekend", .answering = answering<MessagePVPTop10>,
     .screen = HubScreen::WeekendTop10},
    {.name = "LastWeekend", .answering = answering<MessagePVPLastTop10>,
     .screen = HubScreen::WeekendLastTop10, .ownRow = true, .emptyKey = "NOT_FIND_LAST_PVP_TOP10"},
    {.name = "BossWeek", .answering = answering<MessageBossWeekTop10>,
     .screen = HubScreen::DailyBossTop10},
    {.name = "Boss", .answering = answering<MessageBossTop10>,
     .screen = HubScreen::DailyBossTop10, .tabKey = "BOSS_CURRENT_RNK"},
    {.name = "LastBossWeek", .answering = answering<MessageBossLastWeekTop10>,
     .screen = HubScreen::DailyBossLastTop10, .ownRow = true},
    {.name = "LastBoss", .answering = answering<MessageBossLastTop10>,
     .screen = HubScreen::DailyBossLastTop10, .tabKey = "BOSS_CURRENT_RNK", .ownRow = true},
    {.name = "GuildBoss", .answering = answering<MessageGuildBossTop10>,
     .screen = HubScreen::GuildBossTop10},
    {.name = "LastGuildBoss", .answering = answering<MessageGuildBossLastTop10>,
     .screen = HubScreen::GuildBossLastTop10, .ownRow = true},
    {.name = "Expedition", .answering = answering<MessageExpeditionTop10>,
     .screen = HubScreen::ExpeditionTop10},
    {.name = "LastExpedition", .answering = answering<MessageExpeditionLastTop10>,
     .screen = HubScreen::ExpeditionLastTop10},
};
// clang-format on

void open(Game& game, const ListPage& page, int rows, int32_t ownRank) {
  const bool inHub = page.layer == LayerId::WorkdayEvent;
  const auto answered = [&](const auto& action) { page.answering(game, rows, ownRank, action); };
  const auto enter = [&] {
    inHub ? EventHub::open(page.screen) : game.open(page.layer);
    game.settle();
  };
  game.open(LayerId::Conquest);
  game.player->arena.competePage = 0;
  game.player->arena.scrollToTop = true;
  if (inHub) game.open(LayerId::WorkdayEvent);
  // The tabs in the hub have a request each; the arena's pages share one.
  inHub&& page.tabKey ? enter() : answered(enter);
  if (page.tabKey) answered([&] { game.tap(str(page.tabKey)); });
}

class EveryListPage : public testing::TestWithParam<ListPage> {};

TEST_P(EveryListPage, HasARowForEachPlayerAndSomeForAPlayerBelowTheTenth) {
  const struct {
    int rows, ownRank;
    float height, heightWithOwnRow;
  } cases[] = {{0, 57, 550, 550},    {3, 0, 550, 550},  {5, 0, 695, 695},
               {10, 10, 1390, 1390}, {4, 11, 556, 695}, {10, 57, 1390, 1529}};
  const ListPage& page = GetParam();
  Game game;
  for (const auto& each : cases) {
    SCOPED_TRACE(fmt::format("{} rows, own rank {}", each.rows, each.ownRank));
    open(game, page, each.rows, each.ownRank);
    if (each.rows == 0 && page.emptyKey) game.dismiss(str(page.emptyKey));

    const auto showsPart = [&](const std::string& part) {
      return testing::Value(game.texts(), testing::Contains(testing::HasSubstr(part)));
    };
    const bool ownRow = page.ownRow && each.heightWithOwnRow > each.height;
    const float height = ownRow ? each.heightWithOwnRow : each.height;
    CellList* list = game.all<CellList>().at(0);
    EXPECT_EQ(list->count(), each.rows + ownRow);
    EXPECT_EQ(list->contentSize().height, height);
    EXPECT_EQ(list->contentOffset().y, 550 - height);
    EXPECT_EQ(showsPart(nameOf(1)), each.rows > 0);

    list->setContentOffset({0, 0});
    EXPECT_TRUE(each.rows == 0 || showsPart(nameOf(each.rows)));
    EXPECT_EQ(showsPart(std::to_string(kOwnPoints)), ownRow);
    if (!ownRow) continue;
    for (const std::string& text : {game.role().base.name, std::to_string(each.ownRank)})
      EXPECT_TRUE(game.stage.find(text, list->cell(each.rows))) << text;
  }
}

INSTANTIATE_TEST_SUITE_P(, EveryListPage, testing::ValuesIn(kPages),
                         [](const auto& page) { return page.param.name; });

TEST(ListPages, NameTheServersThatTheAgentListed) {
  Game game;
  Installed<UpdateManager> agent;
  ASSERT_TRUE(agent->loadServer(createToJson(
      UpdateFileList{1, "", {}, {{2, ServerState::Recommended, "Summit", "", "summit"}}})));
  auto reply = replyOf<MessageReturnGlobalRank>(2, 0);
  reply.rows[0].serverId = 2;
  reply.rows[1].serverId = 3;
  reply.rows[1].name = "银色月光下的骑士";
  withReply(game, reply, [&] { game.open(LayerId::Global); });
  EXPECT_TRUE(game.shows("2-Summit"));
  const Node* server = game.stage.find(str("SERVER_NAME_UNKOWN"));
  ASSERT_TRUE(server);
  const Rect name = game.stage.find(reply.rows[1].name)->worldBox();
  EXPECT_LE(name.x + name.width, server->worldBox().x);
}

TEST(ListPages, PrintPointsBeyond32BitsInFull) {
  constexpr int64_t kMany = 5'000'000'000;
  Game game;
  auto smash = replyOf<MessageReturnSmashRank>(1, 0);
  smash.rows[0].points = kMany;
  withReply(game, smash, [&] { game.open(LayerId::SmashRank); });
  EXPECT_TRUE(game.shows(str("SMASH_PROGRESS") + "5000000000"));

  auto boss = replyOf<MessageReturnBossLastTop10>(1, 57);
  boss.points = kMany;
  game.open(LayerId::WorkdayEvent);
  EventHub::open(HubScreen::DailyBossLastTop10);
  game.settle();
  withReply(game, boss, [&] { game.tap(str("BOSS_CURRENT_RNK")); });
  EXPECT_TRUE(game.shows(str("BOSS_ALL_PTS", kMany)));
}

}  // namespace
}  // namespace kelvara
