#include "screens/battle/BattleShow.h"

#include <utility>

#include "base/Settings.h"
#include "engine/Action.h"
#include "engine/Skeleton.h"
#include "model/Player.h"
#include "net/WebClient.h"
#include "screens/Openers.h"
#include "screens/battle/BattleEnding.h"
#include "screens/battle/BattleEvents.h"
#include "screens/battle/effects/GameEffectManager.h"
#include "ui/kit/Furniture.h"
#include "ui/kit/SoundManager.h"
#include "ui/kit/Texts.h"
#include "ui/scene/UICommon.h"
#include "ui/widgets/EffectSprites.h"

namespace kelvara {

namespace {

enum Id { Background, Field, AboveEffects };

constexpr int kEffectZ = 50, kPopupZ = 100;
constexpr auto kGround = table(picture(Background, kCentre).z(-3), group(Field, {}).z(-2));
constexpr Element kAboveEffects = group(AboveEffects, {}).z(kEffectZ);
constexpr Element kRewardShade = picture(kMaskFile, kCentre).z(kPopupZ);

// In seconds, whatever the speed of the battle.
constexpr float kVersusTime = 2, kStartDelay = 0.5f, kEndEffectTime = 2.3f, kEndEffectStays = 0.3f;

constexpr int32_t kFirstBattleSpeed = 2;
/// How the tutorial numbers the moments of a battle: 100 * turn + phase, or this + an event type.
constexpr int32_t kTutorialEvents = 10000;

/// Keeps all touches from the cards and the controls.
struct CardBattleLayerTouchMask : Layer {
  CardBattleLayerTouchMask() {
    setTouchPriority(-10);
    setTouchEnabled(true);
  }
  bool onTouchBegan(const Touch&) override { return true; }
};

/// Apart from a very short pause, only their effects slow these phases down.
bool isPacedByEffects(int32_t phase) {
  return phase == BattleLogic::Strategy || phase == BattleLogic::CardBattle;
}

float delayAfter(int32_t phase) {
  if (isPacedByEffects(phase)) return 0.05f;
  return paced(0.25f) + (phase == BattleLogic::Draw ? 0.25f : 0);
}

Card cardAsItStands(const BattleCard& card) {
  Card record = makeCard(card.id, card.level, card.stars, card.inscription, card.rune, card.skin);
  record.exp = card.exp;
  record.evolve = card.evolve;
  record.attack = static_cast<float>(card.getAttack());
  record.hp = static_cast<float>(card.getHP());
  return record;
}

}  // namespace

template <class Run>
auto BattleShow::whileShown(Run run) {
  return [self = RetainRef(this), run](auto&&... arguments) {
    if (self->isOnStage()) run(std::forward<decltype(arguments)>(arguments)...);
  };
}

bool BattleShow::init() {
  replayMode_ = client().replays.replayMode;
  words_ = battleWords(client());
  if (!isLive()) words_.battleType = client().replays.replay.battleType;
  kind_ = &battleKind(words_.battleType);
  inTutorial_ = !client().isTutorialFinished();
  automatic_ = Settings::instance().get(stored::kAutoBattle);
  holds_.set(Start);

  elements_.build(this, kGround);
  elements_.setPicture(Background, fmt::format("UI/BackGround/battle{:02}.jpg", kind_->background));
  Node& field = *elements_[Field];
  controls_.emplace(
      *this, field,
      BattleControls::Handlers{
          .onBtnSkip = [this] { onBtnSkip(); },
          .onBtnAuto = [this] { onBtnAuto(); },
          .onBtnStrategy = [this](bool cast) { localPlayer().strategyEnabled = cast; }});
  controls_->setSkipButton(isCanGiveup() && !inTutorial_, !inTutorial_);
  BattleBoard::CardTapped tapped = [this](const BattleCard& card) { onCardClicked(card); };
  board_.emplace(*this, replayMode_ == ReplayMode::FirstBattle ? nullptr : tapped);
  lower_.emplace(*this, field, false);
  upper_.emplace(*this, field, true);
  elements_.build(this, kAboveEffects);
  return true;
}

void BattleShow::onEnter() {
  Layer::onEnter();
  GameEffectManager::instance().setAboveEffectNode(elements_[AboveEffects]);
  GameEventManager::instance().setListener(
      [this](const GameEvent& event) { onGameEventMsg(event); });
  battleStart();
}

void BattleShow::onExit() {
  GameEventManager::instance().setListener({});
  GameEffectManager::instance().setAboveEffectNode(nullptr);
  GameEffectManager::instance().clear();
  Layer::onExit();
}

// --- The beginning

void BattleShow::battleStart() {
  if (!isLive()) return battleReplayStart();
  const auto started = whileShown([this](const StartedBattle& battle) {
    words_.campaignToken = battle.campaignToken;
    begin(battle.plan, kind_->has(BattleKind::StepsUnseen));
    // Only after `begin`, so that the engine keeps the player's own setting.
    if (kind_->has(BattleKind::Automatic)) automatic_ = true;
  });
  if (!sendBattleStart(words_, started)) UICommon::enterLayer(LayerId::Battle, LayerId::Main);
}

void BattleShow::battleReplayStart() {
  if (replayMode_ == ReplayMode::FirstBattle) client().battle.speedSetting = kFirstBattleSpeed;
  begin(client().replays.replay, true);
}

void BattleShow::begin(const BattleReplay& plan, bool stepsUnseen) {
  engine_ = std::make_unique<BattleLogic>();
  startEngine(*engine_, plan);
  if (stepsUnseen) processStartExtraCard();
  board_->initCards(*engine_);
  setPlayers(plan);
  if (!stepsUnseen) processStartExtraCard();

  holds_.set(Dialogue);
  const auto afterDialogue = whileShown([this] {
    holds_.reset(Dialogue);
    playBattleStartEffect();
  });
  const int32_t dialogue = plan.specialInfo.dialogId;
  if (dialogue < 1 || !Overlays::showDialog(dialogue, this, afterDialogue)) afterDialogue();
}

/// The cards that are on the field from the start use their skills before the first turn.
void BattleShow::processStartExtraCard() {
  board_->updateCardValues();
  for (; !engine_->isExtraCardStarted() && steps_ < kMostBattleSteps; ++steps_) engine_->execTurn();
  board_->updateCardValues();
}

void BattleShow::setPlayers(const BattleReplay& inputs) {
  PlayerBar::StrategyTapped tapped;
  if (replayMode_ != ReplayMode::FirstBattle)
    tapped = [this](const Strategy& strategy) { onStrategyClicked(strategy); };
  lower_->setPlayer(inputs.playerInfoDown, localPlayer(), tapped);
  upper_->setPlayer(inputs.playerInfoUp, *engine_->getPlayerUp(), tapped);

  // A player who is asked before each cast need not wait for the strategy's start turn.
  const bool isWatched = !isLive() && replayMode_ != ReplayMode::FirstBattle;
  if (inputs.playerInfoDown.strategy.id > 0)
    localPlayer().strategyWaitStartRound = automatic_ || isWatched;
  else
    automatic_ = true;
}

void BattleShow::playBattleStartEffect() {
  elements_[Background]->runAction(
      Sequence::create(ScaleTo::create(1.5f, 1.05f), ScaleTo::create(0.2f, 1.3f)));
  startVsEffect();
  startDelay_ = kStartDelay;
  SoundManager::instance().playSE("sound/BattleBegin.mp3");
  blockTouches();
}

void BattleShow::startVsEffect() {
  auto* versus = createArmature("battle_op", "btlOp");
  versus->setPosition(kCentre);
  versus->setScale(2);
  versus->play("btlOp");
  addChild(versus, kPopupZ);
  versus->runAction(Sequence::create(Delay::create(kVersusTime), Call::create([this, versus] {
                                       versus->removeFromParent();
                                       endVsEffect();
                                     })));
}

void BattleShow::endVsEffect() {
  if (inTutorial_) Overlays::loadTutorialBattle();
  schedule(inTutorial_ ? &BattleShow::execTutorial : &BattleShow::exec);
  lower_->slideIn();
  upper_->slideIn();
  board_->startCardBgEffect();
}

void BattleShow::execStartEndEffect(float dt) {
  startDelay_ -= dt;
  if (startDelay_ > 0) return;
  holds_.reset(Start);
  touchMask_.close();
  controls_->showRound();
  if (replayMode_ != ReplayMode::FirstBattle) controls_->showButtons(automatic_ || !isLive());
}

void BattleShow::blockTouches() {
  if (!touchMask_.get()) touchMask_.open(this, make<CardBattleLayerTouchMask>());
}

// --- The pace

void BattleShow::execTutorial(float dt) {
  if (holds_[Tutorial]) return;
  holdForTutorial(engine_->getCurrentTurn() * 100 + engine_->getCurrentPhase());
  exec(dt);
}

void BattleShow::holdForTutorial(int32_t moment) {
  if (!Overlays::checkTutorialBattleEvent(moment)) return;
  if (!Overlays::isTutorialShown()) return;  // an event without steps is over already
  holds_.set(Tutorial);
  Overlays::setTutorialLayerCallback(this, [this] { holds_.reset(Tutorial); });
}

void BattleShow::exec(float dt) {
  if (ended_) return;
  if (holds_[Start]) return execStartEndEffect(dt);
  holds_[Detail] = detail_.get() != nullptr;  // it closes itself
  // The tutorial's hold takes effect in the next frame, in `execTutorial`.
  if (std::bitset(holds_).reset(Tutorial).any() || controls_->isAsking()) return;

  GameEffectManager& effects = GameEffectManager::instance();
  if (effects.isWaiting()) return effects.exec(dt);
  stepDelay_ -= dt;
  if (stepDelay_ > 0) return;
  if (engine_->isBattleEnd() || steps_ >= kMostBattleSteps) return battleEnd();
  step();
}

void BattleShow::step() {
  ++steps_;
  engine_->execTurn();
  updatePlayerStates();

  const int32_t phase = engine_->getCurrentPhase();
  stepDelay_ = delayAfter(phase);
  if (isPacedByEffects(phase)) return;
  if (phase == BattleLogic::Draw) {
    board_->startSandClockEffect(*engine_->getPlayerCurrent());
  } else {
    board_->updatePosition(*engine_);
    board_->updateTombCrossSprite(*engine_);
  }
  const bool mayCast =
      engine_->getNextPhase() == BattleLogic::Strategy && engine_->isTurnOfPlayerDown();
  if (mayCast && isLive() && !automatic_) controls_->showStrategyDialog();
}

void BattleShow::updatePlayerStates() {
  lower_->updateHP();
  upper_->updateHP();
  controls_->setRound((engine_->getCurrentTurn() + 1) / 2);
}

void BattleShow::onGameEventMsg(const GameEvent& event) {
  if (inTutorial_) holdForTutorial(kTutorialEvents + event.type);
  if (!skipping_) playEvent(event, *engine_, *board_, *lower_, *upper_);
}

// --- The player's part

void BattleShow::onBtnAuto() {
  automatic_ = true;
  localPlayer().strategyEnabled = localPlayer().strategyWaitStartRound = true;
}

void BattleShow::onBtnSkip() {
  if (!isLive()) return battleReplayEnd(0);
  if (!ended_) isCanGiveup() ? battleGiveup() : battleSkip();
}

void BattleShow::onCardClicked(const BattleCard& card) {
  detail_.open(this, openers::cardDetail(cardAsItStands(card), false), kPopupZ);
}

void BattleShow::onStrategyClicked(const Strategy& strategy) {
  detail_.open(this, openers::strategyDetail(strategy), kPopupZ);
}

// --- The end

void BattleShow::battleEnd() {
  ended_ = true;
  if (!ending_.open(this, createEndNotice(*engine_, [this] { battleEndFinish(); }), kEffectZ))
    battleEndFinish();
}

void BattleShow::battleEndFinish() {
  ending_.close();
  if (!isLive()) return playBattleEndEffect(engine_->isPlayerDownWin());
  markNeverCast(localPlayer().strategyUseTurns);
  report(resultOf(*engine_));
  storeReplay();
}

void BattleShow::battleSkip() {
  skipping_ = ended_ = true;
  localPlayer().strategyEnabled = true;
  runToEnd(*engine_, steps_);
  report(resultOf(*engine_));
  storeReplay();
}

void BattleShow::battleGiveup() {
  if (holds_[GiveUp]) return;
  holds_.set(GiveUp);
  UICommon::showMessage(
      MessageType::ConfirmCancel, str("E_BATTLE_GIVE_UP_CONFIRM"), this,
      whileShown([this](MessageReturnType answer) { battleGiveupConfirm(answer); }));
}

void BattleShow::battleGiveupConfirm(MessageReturnType answer) {
  holds_.reset(GiveUp);
  if (answer != MessageReturnType::Confirm) return;
  skipping_ = ended_ = true;
  report(BattleOutcome::GivenUp);
}

void BattleShow::report(BattleOutcome::Result result) {
  outcome_ = {result, engine_->getCardBattleRandInfo(), localPlayer().strategyUseTurns};
  sendReport(0);
}

void BattleShow::sendReport(float) {
  if (WebClient::instance().isBusy()) return scheduleOnce(&BattleShow::sendReport, 0);
  sendBattleEnd(words_, outcome_, whileShown([this](SettledBattle settled) {
                  settled_ = std::move(settled);
                  playBattleEndEffect(isWon(outcome_.result));
                }));
}

void BattleShow::storeReplay() {
  BattleReplay& replay = client().replays.replay;
  replay.setListTurnOfStrategyUsed(outcome_.strategyTurns);
  markNeverCast(replay.turnsOfStrategy);
  BattleReplayManager::instance().saveReplayClient(replay);
}

void BattleShow::playBattleEndEffect(bool won) {
  detail_.close();  // the rewards would cover it
  ending_.open(this, createEndEffect(*kind_, won), kEffectZ);
  scheduleOnce(isLive() ? &BattleShow::startRewardMessage : &BattleShow::battleReplayEnd,
               kEndEffectTime);
  blockTouches();
}

void BattleShow::startRewardMessage(float) {
  unscheduleAll();
  scheduleOnce("hideEndEffect", [this](float) { ending_.close(); }, kEndEffectStays);
  if (!kind_->has(BattleKind::CampaignRewards))
    client().display.rewardText = engine_->getCardBattleSpecialInfo().getConditionDescription();
  elements_.build(this, kRewardShade);
  const auto goBack = [type = words_.battleType] { returnFromBattle(type); };
  if (!Overlays::showRewardMessage(settled_.before, role(), settled_.rewards,
                                   rewardOccasion(*kind_, outcome_.result), nullptr, goBack))
    goBack();
}

void BattleShow::battleReplayEnd(float) {
  ended_ = true;
  ending_.close();
  returnFromReplay();
}

}  // namespace kelvara
