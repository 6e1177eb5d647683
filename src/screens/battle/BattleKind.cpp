#include "screens/battle/BattleKind.h"

#include <array>

#include "base/Lookup.h"
#include "config/ExpeditionManager.h"
#include "net/ErrorKeys.h"
#include "screens/EventHub.h"
#include "screens/Openers.h"
#include "ui/kit/ReturnLayer.h"
#include "ui/scene/UICommon.h"

namespace kelvara {

namespace {

using Info = ClientInfoManager;
using Notice = Refusals::Notice;
using Words = const BattleWords&;
using enum BattleKind::Trait;

// --- Refusals of a start

constexpr int32_t kFatalCodes[] = {"E_ERROR"_code, "E_NEED_RELOGIN"_code, "E_UNLOGIN"_code,
                                   "E_UPDATE_DECK_COST_ERROR"_code, "E_OPS_ID_ERROR"_code};

constexpr Notice kWrongLevel{"E_LEVEL_ERROR"_code}, kNotOpened{"E_NOT_OPENED"_code},
    kRankingClosed{"E_DAILY_RANK_CLOSE"_code}, kNoPp{"E_NOT_ENOUGH_PP"_code},
    kOpponentGone{"E_DAILY_RANK_PLAYERERROR"_code};

constexpr Notice kCampaignStartNotices[] = {kWrongLevel, kNotOpened};
constexpr Notice kWeekendStartNotices[] = {kWrongLevel};
constexpr Notice kArenaStartNotices[] = {kNoPp, kRankingClosed, kOpponentGone};
constexpr Notice kBossStartNotices[] = {kNoPp};

constexpr const char* kEndError = "BattleEndError";
constexpr Refusals kPlainStart{.staying = kFatalCodes};
constexpr Refusals kBossStart{.notices = kBossStartNotices, .logLine = kEndError};

// --- Refusals of an end

constexpr Notice kInvalid{"E_BATTLE_VALID_FAIL"_code},
    kWrongResult{"E_BATTLE_RESULT_VALID_FAIL"_code}, kEventClosed{"E_EVENT_CLOSE"_code},
    kWrongOpponent{"E_PVPEVENT_PLAYERERROR"_code},
    kArenaClosed{kRankingClosed.code, kEventClosed.code}, kTooLong{"E_BATTLE_TIME_TOO_LONG"_code};

constexpr Notice kPlainEndNotices[] = {kInvalid, kWrongResult, kEventClosed};
constexpr Notice kCampaignEndNotices[] = {kInvalid, kWrongResult};
constexpr Notice kEventEndNotices[] = {kInvalid, kWrongResult, kEventClosed, kWrongOpponent,
                                       kTooLong};
constexpr Notice kArenaEndNotices[] = {kInvalid, kWrongResult, kArenaClosed, kTooLong};
constexpr Notice kInstanceEndNotices[] = {kEventClosed, kTooLong};

constexpr Refusals kPlainEnd{.notices = kPlainEndNotices, .logLine = kEndError};
constexpr Refusals kEventEnd{.notices = kEventEndNotices, .logLine = kEndError};

// --- Ways back

template <int layer>
Destination to(Info&) {
  return {layer};
}

template <int page>
Destination toEventPage(Info&) {
  openers::setEventPage(page);
  return {LayerId::WorkdayEvent};
}

/// The hub is still on the page from which the battle began.
Destination toDailyEvent(Info&) {
  if (auto* hub = UICommon::getLayer<ReturnLayer>(LayerId::WorkdayEvent))
    hub->showReturnButton(true);
  return {LayerId::WorkdayEvent};
}

void markArenaStale(Info& info) { info.role.dailyRanks[info.battle.competeType].clear(); }

// --- The kinds

constexpr BattleKind kStory{
    .traits = GivesUp,
    .start = [](Words w) -> StartRequest {
      return MessageBattleStart{w.deck, w.levelId, w.difficulty};
    },
    .startRefusals = kPlainStart,
    .end = [](Words w) -> EndRequest { return MessageBattleEnd{w.deck, w.levelId, w.difficulty}; },
    .endRefusals = kPlainEnd,
    .wayBack =
        [](Info& info) {
          return Destination{info.isTutorialFinished() ? LayerId::StoryMap : LayerId::Main};
        },
};

constexpr BattleKind campaign(Destination (*wayBack)(Info&)) {
  return {
      .traits = CampaignRewards,
      .start = [](Words w) -> StartRequest { return MessageCampaignStart{w.deck, w.campaignId}; },
      .startRefusals = {.notices = kCampaignStartNotices},
      .end = [](Words w) -> EndRequest {
        return MessageCampaignEnd{w.deck, w.campaignId, w.campaignToken};
      },
      .endRefusals = {.notices = kCampaignEndNotices, .logLine = kEndError},
      .wayBack = wayBack,
  };
}

constexpr BattleKind kWeekend{
    .background = 2,
    .start = [](Words w) -> StartRequest { return MessagePVPStart{w.opponent}; },
    .startRefusals = {.notices = kWeekendStartNotices},
    .end = [](Words w) -> EndRequest { return MessagePVPEnd{w.opponent}; },
    .endRefusals = kEventEnd,
    .wayBack = toEventPage<HubPage::Weekend>,
};

constexpr BattleKind kArena{
    .background = 2,
    .traits = Automatic | StepsUnseen,
    .start = [](Words w) -> StartRequest { return MessageCompeteStart{w.competeType, w.opponent}; },
    .startRefusals = {.notices = kArenaStartNotices, .logLine = kEndError},
    .end = [](Words w) -> EndRequest { return MessageCompeteEnd{w.competeType, w.opponent}; },
    .endRefusals = {.notices = kArenaEndNotices, .logLine = kEndError},
    .markStale = markArenaStale,
    .wayBack =
        [](Info& info) {
          markArenaStale(info);
          return Destination{LayerId::Compete};
        },
};

constexpr BattleKind kTower{
    .background = 3,
    .traits = GivesUp,
    .start = [](Words) -> StartRequest { return MessageTowerStart{}; },
    .startRefusals = kPlainStart,
    .end = [](Words w) -> EndRequest { return MessageTowerEnd{w.deck, w.towerFloor}; },
    .endRefusals = kPlainEnd,
    .wayBack = to<LayerId::Tower>,
};

template <bool test>
constexpr BattleKind kBoss{
    .background = 4,
    .traits = NeutralEnding | StepsUnseen,
    .start = [](Words) -> StartRequest { return MessageBossStart{test}; },
    .startRefusals = kBossStart,
    .end = [](Words) -> EndRequest { return MessageBossEnd{test}; },
    .endRefusals = kEventEnd,
    .wayBack = toEventPage<HubPage::DailyBoss>,
};

template <bool test>
constexpr BattleKind kGuildBoss{
    .background = 8,
    .traits = NeutralEnding | StepsUnseen,
    .start = [](Words w) -> StartRequest { return MessageGuildBossStart{w.guildBossId, test}; },
    .startRefusals = kBossStart,
    .end = [](Words w) -> EndRequest { return MessageGuildBossEnd{w.guildBossId, test}; },
    .endRefusals = kEventEnd,
    .wayBack = toEventPage<HubPage::GuildBoss>,
};

constexpr BattleKind kGuildInstance{
    .background = 5,
    .traits = NeutralEnding | StepsUnseen,
    .start = [](Words w) -> StartRequest {
      return MessageGuildInstanceStart{.progress = w.guildInstanceProgress,
                                       .stage = w.guildInstanceLevel};
    },
    .startRefusals = kBossStart,
    .end = [](Words w) -> EndRequest {
      return MessageGuildInstanceEnd{w.guildInstanceProgress, w.guildInstanceLevel};
    },
    .endRefusals = {.notices = kInstanceEndNotices,
                    .logLine = kEndError,
                    .layer = LayerId::GuildInstanceDetail},
    .wayBack = to<LayerId::GuildInstanceDetail>,
};

constexpr BattleKind kExpedition{
    .background = 6,
    .start = [](Words w) -> StartRequest {
      return MessageExpeditionStart{w.expeditionField, w.expeditionLevel};
    },
    .startRefusals = kPlainStart,
    .end = [](Words w) -> EndRequest {
      return MessageExpeditionEnd{w.expeditionField, w.expeditionLevel};
    },
    .endRefusals = kPlainEnd,
    .wayBack = to<LayerId::ExpeditionScene>,
};

constexpr BattleKind kVipStage{
    .background = 7,
    .start = [](Words w) -> StartRequest { return MessageVipLevelStart{.stage = w.vipStageId}; },
    .startRefusals = kPlainStart,
    .end = [](Words w) -> EndRequest { return MessageVipLevelEnd{w.vipStageId}; },
    .endRefusals = kPlainEnd,
    .wayBack =
        [](Info& info) {
          return Destination{LayerId::VipLevelDetail, int64_t{info.battle.vipStageId}};
        },
};

constexpr BattleKind kSmash{
    .background = 9,
    .start = [](Words) -> StartRequest { return MessageSmashStart{}; },
    .startRefusals = kPlainStart,
    .end = [](Words w) -> EndRequest { return MessageSmashEnd{w.deck, w.smashLevelId}; },
    .endRefusals = kPlainEnd,
    .wayBack = to<LayerId::Smash>,
};

constexpr BattleKind kEntireCompete{
    .background = 2,
    .start = [](Words w) -> StartRequest { return MessageEntireCompeteStart{w.opponent}; },
    .startRefusals = kPlainStart,
    .end = [](Words w) -> EndRequest { return MessageEntireCompeteEnd{w.opponent}; },
    .endRefusals = kPlainEnd,
    .wayBack = to<LayerId::EntireCompete>,
};

constexpr BattleKind kRog{
    .background = 10,
    .start = [](Words) -> StartRequest { return MessageRogStart{}; },
    .startRefusals = kPlainStart,
    .end = [](Words w) -> EndRequest { return MessageRogEnd{.level = w.rogLevel}; },
    .endRefusals = {.notices = kPlainEndNotices, .logLine = "RogEndError"},
    .wayBack = to<LayerId::Rog>,
};

/// All kinds of battle, in the order of `BattleType`.
constexpr std::array kKinds = {kStory,
                               campaign(to<LayerId::Campaign>),
                               campaign(toDailyEvent),
                               kWeekend,
                               kArena,
                               kTower,
                               kBoss<false>,
                               kBoss<true>,
                               kGuildBoss<false>,
                               kGuildBoss<true>,
                               kGuildInstance,
                               kExpedition,
                               kVipStage,
                               kSmash,
                               kEntireCompete,
                               kRog};
static_assert(kKinds.size() == BattleType::Rog + 1);

}  // namespace

const BattleKind& battleKind(int32_t type) {
  static constexpr BattleKind kUnknown;
  const BattleKind* kind = findAt(kKinds, type);
  return kind ? *kind : kUnknown;
}

BattleWords battleWords(const ClientInfoManager& info) {
  const int32_t field =
      ExpeditionManager::instance().getLevelBattleFieldId(info.battle.expeditionLevel);
  return {info.battle, static_cast<int16_t>(info.role.decks.current), static_cast<int16_t>(field),
          info.role.base.towerFloor + 1, info.guildInstance.value2};
}

}  // namespace kelvara
