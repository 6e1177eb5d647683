#include "screens/pvp/BattleRecordLayer.h"

#include "config/Tables.h"
#include "model/Player.h"
#include "net/ClientManager.h"
#include "net/messages/ReplayMessages.h"
#include "screens/rankings/PaperPage.h"
#include "ui/kit/Send.h"
#include "ui/kit/Texts.h"
#include "ui/scene/StartBattle.h"
#include "ui/scene/UICommon.h"
#include "ui/widgets/PlayerHead.h"

namespace kelvara {

struct BattleRecordKind {
  int self, back;
  void (*fetch)(Node* page, Elements& elements, const BattleRecordKind& kind);
  std::span<const Element> row;
  const char* noneKey;
  int32_t battleType, origin;
};

namespace {

enum Id { Rows, Won, Lost, Head, Level, Name, Time, Points, Watch };

constexpr Size kNameRoom{190, 0};
constexpr Element line(Id id, float size, float y) {
  return text(id, size, {220, y}).anchor({0, 0.5f});
}

constexpr Element outcome(Id id, const char* key, Colour colour) {
  return title(key, {55, 67}).id(id).fit({180, 0}).scale(0.5f).colour(colour).hidden();
}

template <class... Lines>
constexpr auto recordRow(const Lines&... lines) {
  return kPaperRow.holding(
      outcome(Won, "tlt_win", {29, 178, 29}), outcome(Lost, "tlt_lost", {245, 65, 23}),
      group(Head, {105, 15}), lines...,
      button(Watch, "MAIL_BTN", {505, 67}).look("UI/Scene/btn_msnDfy.png").textSize(28).inList());
}

constexpr auto kArenaRow =
    recordRow(line(Name, 20, 88).font("").fit(kNameRoom), line(Time, 20, 46));
constexpr auto kEntireRow = recordRow(text(Level, 20, {200, 17}).anchor({1, 0}),
                                      line(Name, 20, 100).font("").fit(kNameRoom),
                                      line(Time, 18, 67), line(Points, 20, 34));

void showOutcome(Elements& row, const BattleCompeteReplay& record) {
  row.setVisible(Won, record.result == 0);
  row.setVisible(Lost, record.result == 1);
  row.setText(Name, str("REPLAY_PLAYER_NAME", record.level, record.name));
}

void showOutcome(Elements& row, const BattleEntireCompeteReplay& record) {
  const bool attacked = record.attackerId == player().playerId &&
                        record.attackerServerId == ClientManager::instance().server.id;
  row.setVisible(record.result == (attacked ? 1 : 0) ? Won : Lost, true);
  row.setText(Level, str("PVP_OPPO_LEVEL", record.level));
  row.setText(Name, str("ENTIRE_COMPETE_ATK_NAME", record.attackerServerId, record.name));
  row.setText(Points, str("ENTIRE_COMPETE_MY_POINTS",
                          attacked ? record.attackerPoints : record.defenderPoints,
                          attacked ? record.attackerPoints2 : record.defenderPoints2));
}

template <class Record>
void showRecord(Elements& row, const Record& record, int32_t origin) {
  const DateTime& time = record.time;
  showOutcome(row, record);
  row.put(Head, playerHead(record.icon));
  row.setText(Time, str("REPLAY_TIME", time.year, time.month, time.day, time.hour, time.minute));
  row.setVisible(Watch, DateTime::timeSpan(time, common().ReplayBlockTime) > 0);
  row.onClick(Watch, [&record, origin] { startReplay(record.replay, origin); });
}

template <class Request>
void fetchRecords(Node* page, Elements& elements, const BattleRecordKind& kind) {
  send(Request{}, page, [page, &elements, &kind](auto& reply) {
    if (!page->isOnStage()) return;
    for (auto& record : reply.replays) record.replay.battleType = kind.battleType;
    elements.fill(Rows, reply.replays, kind.row, [&kind](Elements& row, const auto& record) {
      showRecord(row, record, kind.origin);
    });
    if (reply.replays.empty()) UICommon::tell(str(kind.noneKey));
  });
}

constexpr BattleRecordKind kArena{.self = LayerId::CompeteReplay,
                                  .back = LayerId::Compete,
                                  .fetch = fetchRecords<MessageGetCompeteReplay>,
                                  .row = kArenaRow,
                                  .noneKey = "DAILY_REPLAY_NONE",
                                  .battleType = BattleType::Arena,
                                  .origin = ReplayOrigin::Arena};

constexpr BattleRecordKind kEntire{.self = LayerId::EntireCompeteReplay,
                                   .back = LayerId::EntireCompete,
                                   .fetch = fetchRecords<MessageGetEntireCompeteReplay>,
                                   .row = kEntireRow,
                                   .noneKey = "ENTIRE_COMPETE_REPLAY_NONE",
                                   .battleType = BattleType::EntireCompete,
                                   .origin = ReplayOrigin::EntireCompete};

}  // namespace

BattleRecordLayer::BattleRecordLayer(const BattleRecordKind& kind)
    : ReturnLayer(kind.self, kind.back, "tlt_battlelist"), kind_(kind) {}

bool BattleRecordLayer::init() {
  elements_.build(this, paperList(Rows));
  return true;
}

void BattleRecordLayer::onEnter() {
  ReturnLayer::onEnter();
  elements_.list(Rows)->clear();
  kind_.fetch(this, elements_, kind_);
}

CompeteReplayLayer::CompeteReplayLayer() : BattleRecordLayer(kArena) {}
EntireCompeteReplayLayer::EntireCompeteReplayLayer() : BattleRecordLayer(kEntire) {}

}  // namespace kelvara
