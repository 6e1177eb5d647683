#include "screens/battle/BattleRequests.h"

#include <set>
#include <type_traits>
#include <utility>

#include "base/Log.h"
#include "base/Lookup.h"
#include "model/Player.h"
#include "net/ErrorKeys.h"
#include "net/WebClient.h"
#include "ui/kit/Texts.h"
#include "ui/scene/NotificationManager.h"
#include "ui/scene/Overlays.h"
#include "ui/scene/UICommon.h"

namespace kelvara {

namespace {

using Info = ClientInfoManager;

/// Opens the screen that follows a refusal. After a second one in the same tutorial lesson, this is
/// the story map: the main screen would lead into the same battle once more.
void leave(int layer) {
  const bool mayGo = client().isTutorialFinished() || Overlays::beginsLessonAnew();
  UICommon::enterLayer(LayerId::Battle, mayGo ? layer : LayerId::StoryMap);
}

ReplyState refuse(const BattleKind& kind, const Refusals& refusals, int32_t code) {
  if (const auto* notice = findBy(refusals.notices, &Refusals::Notice::code, code)) {
    if (code == "E_BATTLE_RESULT_VALID_FAIL"_code) UICommon::sendErrorLog();
    UICommon::tell(str(kErrorKeys[notice->toldAs]), nullptr, [&kind] {
      kind.markStale(client());
      leave(LayerId::Main);
    });
    return ReplyState::Handled;
  }
  if (contains(refusals.staying, code)) return ReplyState::Refused;
  if (refusals.logLine) log("{}", refusals.logLine);
  leave(refusals.layer);
  return ReplyState::Refused;
}

template <class Request, class Accept>
bool ask(const Request& request, const BattleKind& kind, const Refusals& refusals, Accept accept) {
  return WebClient::instance().send(request, [&kind, &refusals, accept](const Response& response) {
    if (response.result != 0) return refuse(kind, refusals, response.result);
    const auto* reply = response.as<typename Request::Reply>();
    if (reply) accept(*reply);
    return reply ? ReplyState::Handled : ReplyState::Missing;
  });
}

// --- What a start has cost

template <class Reply>
void pay(RoleBase& base, const Reply& reply) {
  if constexpr (requires { reply.ap; }) {
    base.ap = reply.ap;
    base.apTime = reply.apTime;
  }
  if constexpr (requires { reply.base; }) base = reply.base;
  NotificationManager::notifyApFull(base.ap);
}

/// An expedition battle updates the player's record only at its end.
void pay(RoleBase&, const MessageReturnExpeditionStart&) {}

// --- What the reply to an end brings besides rewards

void store(Info& info, const MessageReturnBattleEnd& reply) {
  std::set<int32_t> fieldsBefore, campaignsBefore, fields, campaigns;
  info.getEnabledBattleField(fieldsBefore);
  info.getEnabledCampaign(campaignsBefore);
  info.role.levelProgress[reply.progress.id] = reply.progress;
  info.getEnabledBattleField(fields);
  info.getEnabledCampaign(campaigns);
  Overlays::checkNewBattleField(fieldsBefore, fields);
  Overlays::checkNewCampaign(campaignsBefore, campaigns);
}
void store(Info& info, const MessageReturnCampaignEnd& reply) {
  info.role.dailyEventProgress[reply.progress.id] = reply.progress;
}
void store(Info& info, const MessageReturnPVPEnd& reply) { info.role.pvpEvent = reply.info; }
void store(Info& info, const MessageReturnCompeteEnd& reply) {
  info.role.setCompeteInfo(reply.type, reply.info);
}
void store(Info&, const MessageReturnTowerEnd&) {}
void store(Info& info, const MessageReturnBossEnd& reply) { info.role.bossEvent = reply.info; }
void store(Info& info, const MessageReturnGuildBossEnd& reply) {
  info.role.guildBossEvent = reply.info;
}
void store(Info& info, const MessageReturnGuildInstanceEnd& reply) {
  info.guildInstance = reply.info;
  info.display.guildInstanceResult = reply.damage;
}
void store(Info& info, const MessageReturnExpeditionEnd& reply) {
  info.role.expedition = reply.info;
}
void store(Info& info, const MessageReturnVipLevelEnd& reply) {
  info.role.vipLevelProgress = reply.progress;
}
void store(Info& info, const MessageReturnSmashEnd& reply) { info.role.smash = reply.info; }
void store(Info& info, const MessageReturnEntireCompeteEnd& reply) {
  info.role.entireCompete = reply.info;
}
void store(Info& info, const MessageReturnRogEnd& reply) { info.role.rog = reply.info; }

template <class Reply>
SettledBattle settle(const Reply& reply, bool won) {
  Info& info = client();
  SettledBattle settled{info.role, reply.rewards};
  info.updateReward(reply.base, reply.rewards);
  NotificationManager::notifyApFull(info.role.base.ap);
  // The reply to a lost campaign battle contains progress too, which must be ignored.
  if (won || !std::is_same_v<Reply, MessageReturnCampaignEnd>) store(info, reply);
  return settled;
}

}  // namespace

bool sendBattleStart(const BattleWords& words, std::function<void(const StartedBattle&)> then) {
  const int32_t type = words.battleType;
  const BattleKind& kind = battleKind(type);
  const auto sendStart = [&](const auto& request) {
    return ask(request, kind, kind.startRefusals, [request, type, then](const auto& reply) {
      Info& info = client();
      pay(info.role.base, reply);
      StartedBattle started{planBattle(request, reply, info.role)};
      if constexpr (requires { reply.token; }) started.campaignToken = reply.token;
      started.plan.battleType = type;
      info.replays.replay = started.plan;
      then(started);
    });
  };
  return kind.start && std::visit(sendStart, kind.start(words));
}

bool sendBattleEnd(const BattleWords& words, const BattleOutcome& outcome,
                   std::function<void(SettledBattle)> then) {
  const BattleKind& kind = battleKind(words.battleType);
  const auto sendEnd = [&](auto request) {
    request.outcome = outcome;
    return ask(
        request, kind, kind.endRefusals,
        [won = isWon(outcome.result), then](const auto& reply) { then(settle(reply, won)); });
  };
  return kind.end && std::visit(sendEnd, kind.end(words));
}

}  // namespace kelvara
