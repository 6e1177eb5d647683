#include "screens/campaign/SceneDetailPopupLayer.h"

#include "config/CommonConfig.h"
#include "model/Player.h"
#include "model/RoleChanges.h"
#include "model/StoryRules.h"
#include "net/ErrorKeys.h"
#include "net/messages/CampaignMessages.h"
#include "screens/campaign/LevelPanel.h"
#include "screens/campaign/ReplayLayer.h"
#include "screens/campaign/StoryRequests.h"
#include "screens/deck/EditPlayerDeckLayer.h"
#include "ui/kit/Furniture.h"
#include "ui/kit/Send.h"
#include "ui/kit/Texts.h"
#include "ui/scene/Overlays.h"
#include "ui/scene/RefuseForToday.h"
#include "ui/scene/StartBattle.h"
#include "ui/scene/UICommon.h"
#include "ui/widgets/EffectSprites.h"
#include "ui/widgets/RewardIcon.h"

namespace kelvara {

namespace {

enum Id { Back, Replay, Name, Chances, Cost, Rewards, Difficulties, Explore, OnlyOnce };
enum ButtonId { Exp, Gold, Condition, Lock, Glow };

constexpr auto figure(Id id, const char* ground, Point place, float room) {
  return text(id, 24, place)
      .anchor({0, 0})
      .fit({room, 0})
      .holding(picture(ground, {-10, -3}).anchor({0, 0}).z(-1));
}

constexpr auto kPopup =
    table(picture(kMaskFile, kCentre),
          kLevelPanel.holding(
              levelFrames(Back), cornerButton(Replay, "REPLAY").at({618, 725}),
              text(Name, 45, {320, 727}).fit({270, 0}).shadow(kShadow, 2),
              figure(Chances, "UI/Common/img_txtBg279x35.png", {72, 645}, 260),
              figure(Cost, "UI/Common/img_txtBg210x35.png", {375, 645}, 190),
              frame(kBoxFile, {80, 550}, {500, 140})
                  .anchor({0, 0.5f})
                  .holding(picture("UI/Scene/img_msnLst.png", {0, 60}), group(Rewards, {40, 72})),
              group(Difficulties, {320, 410}),
              button(Explore, "", {460, 57})
                  .look("UI/Scene/btn_msnDfy.png")
                  .textSize(28)
                  .spends()
                  .hidden(),
              richText("SCENE_ONLY_ONCE", 28, {340, 150}, {500, 200})
                  .id(OnlyOnce)
                  .anchor({0.5f, 0.5f})
                  .hidden()));
constexpr Point kDeckPlace{180, 152}, kLoneDeckPlace{320, 152};
constexpr float kDifficultyStep = 120, kDeckTitleDrop = 5, kLockedTextSize = 24;
constexpr int kReplaysZ = 100;

constexpr auto kDifficulty = table(
    text(Exp, 24, {160, 77.5f}).anchor(kLeft).fit({103, 0}),
    text(Gold, 24, {300, 77.5f}).anchor(kLeft).fit({99, 0}),
    text(Condition, 20, {120, 32}).anchor(kLeft).fit({275, 40}),
    picture("UI/Scene/tag_msnLck.png", {400, 30}).id(Lock).anchor({0, 0}), group(Glow, {430, 12}));
constexpr int kGlowFrames = 16;
constexpr float kGlowDelay = 0.04f;

}  // namespace

bool SceneDifficultyButton::init(int index, const LevelInfo& level, int cleared) {
  const LevelDifficulty* difficulty = findAt(level.difficulties, index);
  if (!difficulty) return false;
  backgrounds(this, fmt::format("UI/Scene/img_msnDfyBg{}.png", pictureOfDifficulty(index)));
  setTouchPriority(touch::kStage);
  setSpends(true);
  setEnabled(index <= cleared);

  Elements parts;
  parts.build(this, kDifficulty);
  parts.setText(Exp, winnings(level, *difficulty, RewardType::Exp));
  parts.setText(Gold, winnings(level, *difficulty, RewardType::Gold));
  parts.setText(Condition, difficulty->special.getConditionDescription());
  parts.setVisible(Lock, !isEnabled());
  if (isEnabled()) {
    const bool isNext = index == cleared;
    Sprite* glow = createAnimationEffectByPlist("eft_btnFt", isNext ? kGlowFrames : 1, kGlowDelay,
                                                isNext, false);
    glow->setAnchorPoint(0, 0);
    parts.put(Glow, glow);
  }
  return true;
}

bool SceneDetailPopupLayer::init(const LevelInfo& level) {
  level_ = &level;
  refresh();
  return true;
}

void SceneDetailPopupLayer::refresh() {
  elements_.clear();
  deckButton_.close();
  elements_.build(this, kPopup);
  elements_.onClick(Back, [this] { removeFromParent(); });
  elements_.onClick(Replay, [this] {
    client().setCurrentBattleType(BattleType::Story);
    addChild(make<SceneReplayLayer>(*level_), kReplaysZ);
  });
  elements_.setText(Name, level_->name);
  elements_.setText(Cost, str("SCENE_AP", exploreOf(*level_).ap));
  showRewards();

  const bool once = isPlayedOnce(*level_);
  elements_.setVisible(Chances, !once);
  elements_.setText(Chances, str("SCENE_CHANCE", chancesLeft(role(), *level_), level_->chance));
  if (once && starsOf(role(), level_->id) > 0) return;
  showDifficulties();
  elements_.setVisible(OnlyOnce, once);
  if (!once) showExplore();
  showDeckButton();
}

void SceneDetailPopupLayer::showRewards() {
  const GeneralRewards rewards = isPlayedOnce(*level_)
                                     ? valueOr(findAt(level_->difficulties, 0)).reward
                                     : exploreOf(*level_).reward;
  addLevelRewards(elements_[Rewards], itemsOf(rewards),
                  {.popupParent = this, .touchPriority = elements_.band()});
}

void SceneDetailPopupLayer::showDifficulties() {
  for (int i = 0; i < std::ssize(level_->difficulties); ++i) {
    auto* button = SceneDifficultyButton::create(i, *level_, starsOf(role(), level_->id));
    button->setPositionY(-kDifficultyStep * static_cast<float>(i));
    button->onClick([this, i] { onFight(i); });
    elements_[Difficulties]->addChild(button);
  }
}

void SceneDetailPopupLayer::showExplore() {
  elements_.setVisible(Explore, true);
  elements_.onClick(Explore, [this] { onExplore(); });
  if (!isExploreOpen(player())) {
    elements_.button(Explore)->getTitleLabel()->setFontSize(kLockedTextSize);
    return elements_.setText(Explore, str("EXPLORE_LOCKED"));
  }
  // In every frame, so that a tap does what is shown: the energy grows back, and can be bought.
  schedule(&SceneDetailPopupLayer::updateExplore);
  updateExplore(0);
}

void SceneDetailPopupLayer::updateExplore(float) {
  const bool isUsedUp = exploreStep(role(), *level_) == ExploreStep::Reset;
  elements_.setText(Explore, isUsedUp ? str("RESET_CHANCE")
                                      : str("EXPLORE_TIMES", exploreCount(role(), *level_)));
}

void SceneDetailPopupLayer::showDeckButton() {
  DeckEditorButton* button = DeckEditorButton::create();
  backgrounds(button, "UI/Scene/btn_mdyDeck.png");
  button->setTouchPriority(elements_.band());
  const Size size = button->contentSize();
  Elements().build(
      button, kelvara::text("MODIFY_DECK", 28, {size.width / 2, size.height / 2 - kDeckTitleDrop})
                  .fit(roomOn(size)));
  button->setPosition(isPlayedOnce(*level_) ? kLoneDeckPlace : kDeckPlace);
  deckButton_.open(this, button);
}

void SceneDetailPopupLayer::onFight(int index) {
  if (!UICommon::checkAP(level_->difficulties[index].ap)) return;
  if (!isPlayedOnce(*level_) && chancesLeft(role(), *level_) < 1)
    return refuseForToday(str("SCENE_CHANCE_NOT_ENOUGH"), [this] { renew(); });
  client().battle.levelId = level_->id;
  client().battle.difficulty = index;
  startBattle(BattleType::Story);
  if (!client().isTutorialFinished()) Overlays::onNextStepTutorial();
}

void SceneDetailPopupLayer::onExplore() {
  switch (exploreStep(role(), *level_)) {
    case ExploreStep::NotCleared:
      return UICommon::tell(str("EXPLORE_NOT_CLEAR"));
    case ExploreStep::Locked:
      return UICommon::tell(
          strf("EXPLORE_NOT_UNLOCK", CommonConfig::kExploreLevel, CommonConfig::kExploreVip));
    case ExploreStep::Reset:
      return offerReset();
    case ExploreStep::NoAP:
      return UICommon::showMessageError("E_NOT_ENOUGH_AP"_code);
    case ExploreStep::Go:
      return explore(this, level_->id, exploreCount(role(), *level_), [this] { refresh(); });
  }
}

void SceneDetailPopupLayer::offerReset() {
  const int32_t left = resetsLeft(role(), level_->id, DateTime::now());
  if (left < 1) return refuseForToday(str("RESET_PROCESS_MESSAGEBOX_FULL"), [this] { renew(); });
  UICommon::ask(strf("RESET_PROCESS_MESSAGEBOX", CommonConfig::kSceneResetMoney, left), this,
                [this] { reset(); });
}

void SceneDetailPopupLayer::reset() {
  send(MessageLevelProcessReset{level_->id}, this,
       onCode("E_SCENE_NONEED_RESET"_code, [this] { renew(); }).thenError(), [this](auto& reply) {
         player() = reply.base;
         putRecord(role().levelProgress, reply.progress);
         refresh();
       });
}

void SceneDetailPopupLayer::renew() {
  updateProcess(this, [this] { refresh(); });
}

}  // namespace kelvara
