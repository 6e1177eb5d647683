#include "screens/battle/BattleEnding.h"

#include <utility>

#include "config/Lookup.h"
#include "engine/Skeleton.h"
#include "ui/kit/SoundManager.h"
#include "ui/scene/UICommon.h"
#include "ui/widgets/SceneNodes.h"

namespace kelvara {

namespace {

struct EndEffect {
  const char *sound, *armature, *animation;  // the armature's folder has its name
};

constexpr EndEffect kNeutral{"sound/BattleEnd.mp3", "btlEnd", "btlEnd"};
constexpr EndEffect kVictory{"sound/BattleWin.mp3", "btlVct", "btnVct"};  // so the file spells it
constexpr EndEffect kDefeat{"sound/BattleFailed.mp3", "btlDft", "btlDft"};

constexpr Point kUpperFell{320, 910}, kLowerFell{320, 120}, kTimeOver{320, 515};

/// By `ReplayOrigin`; all others lead to the main screen.
constexpr std::array kReplayLists = {LayerId::StoryMap, LayerId::CompeteReplay,
                                     LayerId::EntireCompeteReplay, LayerId::Replay};

constexpr int32_t kAfterBattleDialogue = 10005;

template <class Text>
Node* notice(Point place, std::function<void()> then) {
  Node* scene = readScene("ccbPic/ccbi/eft_btlFalCdt.ccbi", {{"txt_btlFalCdt", loader<Text>()}},
                          std::move(then));
  scene->setPosition(place);
  return scene;
}

void leaveFor(int layer, const ScreenParam& param = {}) {
  UICommon::enterLayer(LayerId::Battle, layer, param);
}

void enterMain() { leaveFor(LayerId::Main); }

}  // namespace

Node* createEndNotice(const BattleLogic& battle, std::function<void()> then) {
  if (battle.isPlayerDied())
    return notice<SceneBattleFailPlayerDied>(battle.isPlayerDownWin() ? kUpperFell : kLowerFell,
                                             std::move(then));
  // One that the engine has not ended has used up its steps.
  if (battle.isTimeOver() || !battle.isBattleEnd())
    return notice<SceneBattleFailTimeOver>(kTimeOver, std::move(then));
  return nullptr;
}

Node* createEndEffect(const BattleKind& kind, bool won) {
  const EndEffect& effect = kind.has(BattleKind::NeutralEnding) ? kNeutral
                            : won                               ? kVictory
                                                                : kDefeat;
  SoundManager::instance().playSE(effect.sound);
  const std::string folder = std::string("Effect/dragon/") + effect.armature;
  auto* figure =
      Armature::create(folder + "/skeleton.xml", folder + "/texture.xml", effect.armature);
  figure->setPosition(kCentre);
  figure->play(effect.animation);
  return figure;
}

RewardOccasion rewardOccasion(const BattleKind& kind, BattleOutcome::Result result) {
  using enum RewardOccasion;
  if (kind.has(BattleKind::CampaignRewards))
    return result == BattleOutcome::Won ? CampaignWon : CampaignLost;
  if (result == BattleOutcome::WonWithFailedCondition) return BattleWonUnpassed;
  return result == BattleOutcome::Won ? BattleWon : BattleLost;
}

void returnFromBattle(int32_t type) {
  ClientInfoManager& info = ClientInfoManager::instance();
  const BattleKind& kind = battleKind(type);
  const bool hasDialogue = std::exchange(info.battle.afterBattleDialogue, false);
  if (!UICommon::checkBagHasRoom()) {
    if (type == BattleType::Weekend) kind.markStale(info);
    enterMain();
  } else if (hasDialogue) {
    if (!Overlays::showDialog(kAfterBattleDialogue, nullptr, enterMain)) enterMain();
  } else if (kind.wayBack) {
    const auto [layer, param] = kind.wayBack(info);
    leaveFor(layer, param);
  }
}

void returnFromReplay() {
  ClientInfoManager& info = ClientInfoManager::instance();
  const int32_t mode = std::exchange(info.replays.replayMode, ReplayMode::Live);
  if (mode == ReplayMode::Live) return;
  if (mode == ReplayMode::FirstBattle) {
    info.battle.speedSetting = 1;
    return enterMain();
  }
  if (info.replays.replayOrigin == ReplayOrigin::StoryMap) {
    info.story.needGoto = true;
    info.story.gotoLevel = info.battle.levelId;
  }
  leaveFor(valueOr(findAt(kReplayLists, info.replays.replayOrigin), LayerId::Main));
}

}  // namespace kelvara
