#include "screens/battle/BattleEnding.h"

#include <utility>

#include "base/Lookup.h"
#include "engine/Skeleton.h"
#include "model/Player.h"
#include "ui/kit/SoundManager.h"
#include "ui/scene/UICommon.h"
#include "ui/widgets/EffectSprites.h"
#include "ui/widgets/SceneNodes.h"

namespace kelvara {

namespace {

struct EndEffect {
  const char *sound, *armature, *animation;  // the armature's folder has its name
};

constexpr EndEffect kNeutral{"sound/BattleEnd.mp3", "btlEnd", "btlEnd"};
constexpr EndEffect kVictory{"sound/BattleWin.mp3", "btlVct", "btnVct"};  // as the file spells it
constexpr EndEffect kDefeat{"sound/BattleFailed.mp3", "btlDft", "btlDft"};

constexpr Point kUpperFell{320, 910}, kLowerFell{320, 120}, kTimeOver{320, 515};

/// The screens to which replays return, by `ReplayOrigin`.
constexpr std::array kReplayOrigins = {LayerId::StoryMap, LayerId::CompeteReplay,
                                       LayerId::EntireCompeteReplay, LayerId::Replay,
                                       LayerId::Main};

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
  // The last round can still bring a victory. A battle that the engine has not ended has reached
  // the limit of steps.
  if (!battle.isPlayerDownWin() && (battle.isTimeOver() || !battle.isBattleEnd()))
    return notice<SceneBattleFailTimeOver>(kTimeOver, std::move(then));
  return nullptr;
}

Node* createEndEffect(const BattleKind& kind, bool won) {
  const EndEffect& effect = kind.has(BattleKind::NeutralEnding) ? kNeutral
                            : won                               ? kVictory
                                                                : kDefeat;
  SoundManager::instance().playSE(effect.sound);
  auto* figure = createArmature(effect.armature, effect.armature);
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
  const BattleKind& kind = battleKind(type);
  const bool hasDialogue = std::exchange(client().battle.afterBattleDialogue, false);
  if (!UICommon::checkBagHasRoom()) {
    enterMain();
  } else if (hasDialogue) {
    if (!Overlays::showDialog(kAfterBattleDialogue, nullptr, enterMain)) enterMain();
  } else if (kind.wayBack) {
    const auto [layer, param] = kind.wayBack(client());
    leaveFor(layer, param);
  }
}

void returnFromReplay() {
  const int32_t mode = std::exchange(client().replays.replayMode, ReplayMode::Live);
  if (mode == ReplayMode::Live) return;
  if (mode == ReplayMode::FirstBattle) {
    client().battle.speedSetting = 1;
    return enterMain();
  }
  if (client().replays.replayOrigin == ReplayOrigin::StoryMap) {
    client().story.needGoto = true;
    client().story.gotoLevel = client().battle.levelId;
  }
  leaveFor(valueOr(findAt(kReplayOrigins, client().replays.replayOrigin), LayerId::Main));
}

}  // namespace kelvara
