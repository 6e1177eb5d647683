#include "screens/campaign/DifficultyLayer.h"

#include "model/Player.h"
#include "model/StoryRules.h"
#include "screens/campaign/ReplayLayer.h"
#include "screens/campaign/StoryRequests.h"
#include "ui/kit/Furniture.h"
#include "ui/scene/Overlays.h"
#include "ui/scene/StartBattle.h"
#include "ui/scene/UICommon.h"
#include "ui/widgets/RewardIcon.h"

namespace kelvara {

namespace {

enum Id { Name, Fight, Explore, Replay, FirstHeader };
enum PanelId { Panel, Cost, Condition, GoldIcon, Gold, ExpIcon, Exp, Items, NoItems };

constexpr Point kActionPlace{320, 219};
constexpr auto kScreen =
    table(picture("UI/Common/xiantiao.png", {320, 793}).z(-1),
          text(Name, 48, {320, 793}).fit(kTitleRoom).shadow({20, 20, 20}),
          button(Fight, "", kActionPlace)
              .still()
              .spends()
              .hidden()
              .look("UI/LevelMenu/FightBtn1.png", "UI/LevelMenu/FightBtn3.png"),
          button(Explore, "", kActionPlace)
              .still()
              .spends()
              .hidden()
              .look("UI/LevelMenu/ExploreBtn1.png", "UI/LevelMenu/ExploreBtn3.png"),
          button(Replay, "", {585, 768})
              .still()
              .look("UI/LevelMenu/btn_dat1.png", "UI/LevelMenu/btn_dat3.png"));
constexpr std::pair<Id, const char*> kPressed[] = {{Fight, "UI/LevelMenu/FightBtn2.png"},
                                                   {Explore, "UI/LevelMenu/ExploreBtn2.png"},
                                                   {Replay, "UI/LevelMenu/btn_dat2.png"}};

constexpr int kHeaders = 3, kAllClosed = kHeaders;
constexpr Element kHeader = button({}, "", {17, 665}).anchor({0, 0}).size({606, 66}).still();
constexpr float kHeaderStep = 72, kPanelRoom = 260;
constexpr Point kPanelPlace{26, 407};  // below the first header

constexpr Element word(const char* key, Point place) {
  return text(key, 22, place).anchor({0, 0}).colour({39, 36, 35}).shadow({}, 0);
}
constexpr Element amount(PanelId id, Point place) {
  return word("", place).id(id).textSize(24).anchor({1, 0}).colour({104, 20, 20});
}
constexpr Element remark(const char* key, Point place) {
  return word(key, place).textSize(24).anchor({0.5f, 0.5f});
}

constexpr auto kPanel =
    picture("UI/LevelMenu/xialaliebiaokuang.png", kPanelPlace)
        .id(Panel)
        .anchor({0, 0})
        .z(-1)
        .holding(word("LEVEL_AP_COST", {240, 235}).fit({58, 0}),
                 picture("UI/MainMenu/xiezi.png", {298, 234}).anchor({0, 0}).scale(0.4f),
                 word("", {350, 235}).id(Cost), word("LEVEL_CONDITION_WORD", {27, 196}),
                 word("", {136, 209}).id(Condition).anchor(kLeft).fit({440, 0}).colour({80, 46, 7}),
                 picture("UI/Icon/icn_goldS.png", {59, 94}).id(GoldIcon).hidden(),
                 amount(Gold, {220, 84}),
                 picture("UI/MainMenu/EXP.png", {57, 133}).id(ExpIcon).anchor({0, 0}).hidden(),
                 amount(Exp, {220, 147.5f}).anchor({1, 0.5f}).fit({100, 0}), group(Items, {0, 148}),
                 group(NoItems, {})
                     .holding(remark("LEVEL_NO_REWARD1", {441, 121}),
                              remark("LEVEL_NO_REWARD2", {441, 92})));
/// The x of the items: of a single one, and of two.
constexpr float kItemPlaces[2][2] = {{392}, {327, 463}};

// How far the parts slide while screens change; the higher a header, the later it leaves.
constexpr float kActionWay = 384, kHeaderWay = 837, kHeaderLead = 120;

}  // namespace

void DifficultyLayer::onEnter() {
  ReturnLayer::onEnter();
  panel_.clear();
  elements_.clear();
  elements_.build(this, kScreen);
  for (const auto& [id, file] : kPressed)
    elements_.button(id)->setBackground(NineSlice::create(file), Control::Highlighted);
  elements_.onClick(Fight, [this] { onClickBattle(); });
  Overlays::addTutorialListener(elements_.button(Fight));
  elements_.onClick(Explore, [this] { onClickExplore(); });
  elements_.onClick(Replay, [] {
    UICommon::enterLayer(LayerId::Difficulty, LayerId::Replay, ReplayLayer::kNewList);
  });
  level_ = LevelInfoManager::instance().getLevelInfo(client().battle.levelId);
  if (level_) enterLevelDifficulty();
}

void DifficultyLayer::enterLevelDifficulty() {
  elements_.setText(Name, level_->name);
  for (int i = 0; i < kHeaders && i < std::ssize(level_->difficulties); ++i) {
    elements_.build(this, kHeader.id(FirstHeader + i));
    elements_.setText(FirstHeader + i, level_->difficulties[i].desc);
    elements_.onClick(FirstHeader + i, [this, i] { showReward(i == open_ ? kAllClosed : i); });
  }
  const int stars = starsOf(role(), level_->id);
  if (stars == 0) Overlays::showDialog(level_->id);
  elements_.setVisible(stars == kAllClosed ? Explore : Fight, true);
  showReward(stars);
}

void DifficultyLayer::showReward(int index) {
  open_ = index;
  for (int i = 0; elements_.has(FirstHeader + i); ++i)
    elements_[FirstHeader + i]->setPositionY(kHeader.properties.place.y -
                                             kHeaderStep * static_cast<float>(i) -
                                             (i > index ? kPanelRoom : 0));
  panel_.clear();
  if (!elements_.has(FirstHeader + index)) return;
  panel_.build(this, kPanel);
  panel_[Panel]->setPositionY(kPanelPlace.y - kHeaderStep * static_cast<float>(index));
  showDetails(level_->difficulties[index]);
}

void DifficultyLayer::showDetails(const LevelDifficulty& difficulty) {
  panel_.setText(Cost, difficulty.ap);
  panel_.setText(Condition, difficulty.special.getConditionDescription());
  const GeneralRewards& rewards =
      difficulty.firstReward.items.empty() ? difficulty.reward : difficulty.firstReward;
  const auto showAmount = [&](int32_t type, PanelId icon, PanelId number) {
    const GeneralRewardInfo* item = findBy(rewards.items, &GeneralRewardInfo::type, type);
    panel_.setVisible(icon, item != nullptr);
    if (item) panel_.setText(number, item->value);
  };
  showAmount(RewardType::Gold, GoldIcon, Gold);
  showAmount(RewardType::Exp, ExpIcon, Exp);

  const std::vector<GeneralRewardInfo> items = itemsOf(rewards);
  const size_t count = std::min(items.size(), std::size(kItemPlaces));
  panel_.setVisible(NoItems, count == 0);
  for (size_t k = 0; k < count; ++k) {
    Node* icon = RewardIcon::create(
        items[k], {.popupParent = this, .touchPriority = 0, .textColour = kBrown});
    icon->setPositionX(kItemPlaces[count - 1][k]);
    panel_[Items]->addChild(icon);
  }
}

void DifficultyLayer::setAnimatePosition(float t) {
  ReturnLayer::setAnimatePosition(t);
  if (!elements_.has(Fight)) return;
  for (const Id id : {Fight, Explore}) elements_[id]->setPositionX(kActionPlace.x + kActionWay * t);
  const auto wayOf = [t](int i) {
    return std::max(0.0f, kHeaderWay * t - kHeaderLead * static_cast<float>(kHeaders - 1 - i));
  };
  for (int i = 0; elements_.has(FirstHeader + i); ++i)
    elements_[FirstHeader + i]->setPositionX(kHeader.properties.place.x + wayOf(i));
  if (panel_.has(Panel)) panel_[Panel]->setPositionX(kPanelPlace.x + wayOf(open_));
}

void DifficultyLayer::onClickBattle() {
  if (!panel_.has(Panel) || !UICommon::checkAP(level_->difficulties[open_].ap)) return;
  client().battle.difficulty = open_;
  startBattle(client().battle.battleType);
}

void DifficultyLayer::onClickExplore() {
  if (UICommon::checkAP(exploreOf(*level_).ap)) explore(this, level_->id, 0);
}

}  // namespace kelvara
