#include "ui/scene/RewardMessageNodes.h"

#include <algorithm>
#include <limits>
#include <utility>

#include "base/Random.h"
#include "config/SpecialLevelShow.h"
#include "config/Tables.h"
#include "model/ModeInfo.h"
#include "ui/kit/CLabelNumber.h"
#include "ui/kit/Furniture.h"
#include "ui/kit/Texts.h"
#include "ui/kit/VerticalNameLabel.h"
#include "ui/scene/Overlays.h"
#include "ui/scene/RewardItems.h"
#include "ui/scene/UICommon.h"
#include "ui/widgets/RewardIcon.h"

namespace kelvara {

namespace {

enum Id {
  Icon,
  Line,
  Exp,
  Gold,
  Note,
  MarkedNote,
  Condition,
  Goto,
  MyPoints,
  EnemyPoints,
  GainedCaption,
  TotalCaption,
  Before,
  After
};

constexpr float kArrival = 0.35f;  // seconds from the start of the slide to the effects

// --- What several panels share

constexpr auto kLargePanel = picture("UI/Common/img_cmnBg.png", {}).holding(sideFrames(719));
constexpr Element kMediumPanel = picture("UI/Common/img_cmnBgM.png", {});
constexpr Element kVictory = picture("UI/BattleMenu/txt_vct.png", {0, 165});
constexpr Element kDefeat = picture("UI/BattleMenu/txt_dft.png", {0, 325});
constexpr Element kExpIcon = picture("UI/Icon/icn_expS.png", {});
constexpr Element kGoldIcon = picture("UI/Icon/icn_goldS.png", {});
constexpr Element kNoteGround = picture("UI/BonusMenu/img_cdtBg.png", {});

constexpr Element heading(const char* key, float scale, float y) {
  return title(key, {0, y}).font("fonts/font3.fnt").scale(scale);
}

// --- One thing

constexpr auto singleItem(Point line) {
  return table(picture("UI/Common/img_cmnBgXS.png", {}), group(Icon, {-200, 50}),
               richText(Line, 30, line, {300, 80}));
}
constexpr auto kItem = singleItem({-60, -50}), kGoldItem = singleItem({-80, -60});
constexpr Point kGoldItemBadge{150, 0};

// --- The result of a battle; that of a defeat lies higher

constexpr Point kDefeatRise{0, 160};
constexpr Point kExpBadge{150, 40}, kGoldBadge{150, -5}, kStamp{170, -75};

constexpr auto result(Point at) {
  const Element amount = text("", 30, {}).anchor({1, 0.5f}).fit({130, 0});
  return group(at).holding(text("BATTLE_RESULT", 30, {0, 80}), kExpIcon.at({-60, 40}),
                           amount.at({90, 40}).id(Exp), kGoldIcon.at({-60, -5}),
                           amount.at({90, -5}).id(Gold));
}
// A condition keeps clear of its stamp.
constexpr auto kWon = table(
    kMediumPanel, kVictory, result({}),
    kNoteGround.at({0, -80}).holding(text(Note, 20, {201, 26}).wrap({402, 52}).centred(),
                                     richText(MarkedNote, 20, {12, 0}, {378, 52}).centred(),
                                     text(Condition, 24, {201, 26}).fit({250, 52}).centred()));
constexpr auto kLost = table(kLargePanel, kDefeat, result(kDefeatRise));
constexpr auto kMatchLost = table(kLargePanel, kDefeat, text("PVP_COMBO_CLEAR", 30, {0, 190}));

constexpr Size kAdviceBox{450, 26};
constexpr auto kAdvice = kNoteGround.at({0, 80}).holding(
    richText(Note, 26, {201 - kAdviceBox.width / 2, 26 - kAdviceBox.height / 2}, kAdviceBox)
        .align(AlignX::Centre));

struct GotoButton {
  const char* title;
  Point place;
  int layer;
};
constexpr GotoButton kGotoButtons[] = {{"tlt_rstDft1", {-130, -20}, LayerId::CardView},
                                       {"tlt_rstDft2", {130, -20}, LayerId::StrategyView},
                                       {"tlt_rstDft3", {-130, -170}, LayerId::EditPlayerDeck},
                                       {"tlt_rstDft4", {130, -170}, LayerId::BuyCard}};

// --- Lists

constexpr auto band(const char* key, float y) {
  return table(picture("UI/ActivityMenu/img_titleBg419X46.png", {0, y}),
               title(key, {0, y + 5}).scale(0.7f));
}
constexpr auto amounts(const Element& firstIcon) {
  return table(firstIcon.at({-200, 195}), text(Exp, 30, {-120, 195}).fit({130, 0}),
               kGoldIcon.at({60, 195}), text(Gold, 30, {140, 195}).fit({130, 0}));
}
constexpr auto kList =
    table(kLargePanel, heading("tlt_end", 1.2f, 325), band("tlt_rewardExtra", 145));
constexpr auto kExpHead = table(band("tlt_rewardBase", 235), amounts(kExpIcon));
constexpr auto kDamageHead =
    table(band("tlt_rltInfo", 235), amounts(picture("UI/Icon/icn_damage.png", {})));
constexpr auto kPointsHead = table(band("tlt_rltInfo", 235), text(MyPoints, 24, {-130, 195}),
                                   text(EnemyPoints, 24, {130, 195}));
constexpr auto kPlainList = table(kLargePanel, heading("tlt_rst", 1.4f, 325));

constexpr int kColumns = 5, kMostIcons = 20;
constexpr float kListLeft = -280, kListTop = 120, kPlainListTop = 230;
constexpr Size kIconStep{115, 120};

// --- Points

constexpr Rect kPointsWindow{-243, -122, 486, 261};
constexpr Point kGainedNumber{120, -25}, kTotalNumber{120, -75}, kPointsBadge{170, -25};
constexpr Point kStreakEffect{-570, -865}, kRewardEffect{-230, -150};
constexpr int kEffectZ = 50;

constexpr auto captions(const Element& look) {
  return table(look.with(&ElementProperties::key, "GET_PTS").at({-140, -30}).id(GainedCaption),
               look.with(&ElementProperties::key, "ALL_PTS").at({-140, -80}).id(TotalCaption));
}
constexpr Element kCaption = text("", 30, {}).fit({200, 0}).hidden();
constexpr auto matchPoints(const Element& result) {
  return table(kMediumPanel, result, captions(kCaption.colour({51, 1, 1}).shadow(kShadow, 0).z(1)));
}
constexpr auto kMatchWon = matchPoints(kVictory);
constexpr auto kMatchLostWithPoints = matchPoints(kDefeat.at(kVictory.properties.place));
constexpr auto kBossFought =
    table(kMediumPanel, heading("tlt_end", 1.2f, 165), captions(kCaption.z(1)));
constexpr Element kBossFight = richText(Line, 40, {-105, 30}, {400, 50});

// --- A new level

constexpr auto kLevelUp = table(kLargePanel, heading("tlt_shengji", 1.5f, 300),
                                picture("UI/BattleMenu/img_lvUpGrl.png", {-120, -20}));
constexpr auto risingRow(const char* key, float y) {
  return table(picture("UI/Common/img_txtBg279x35.png", {100, y}),
               picture("UI/Enhance/img_arrow03.png", {120, y}), text(key, 24, {0, y}).fit({64, 0}),
               text(Before, 24, {60, y}).fit({72, 0}),
               text(After, 24, {180, y}).fit({94, 0}).colour(kGreen));
}

Node* iconOf(const GeneralRewardInfo& item, bool withText) {
  return RewardIcon::create(item, {.showText = withText});
}

/// Points beyond the range of `int` are shown at once, without a roll.
void showPoints(CLabelNumber* label, int64_t points, bool immediate) {
  if (points <= std::numeric_limits<int>::max())
    label->setNumber(static_cast<int>(std::max<int64_t>(points, 0)), immediate, false);
  else
    label->setText(std::to_string(points));
}

void addEffect(Node* parent, SceneFile* effect, Point place) {
  effect->setPosition(place);
  parent->addChild(effect, kEffectZ);
}

float validRatio(float ratio) { return ratio > 0 ? ratio : 1; }

}  // namespace

void RewardMessageNode::startMoveIn() {
  scheduleOnce("arrive", [this](float) { endMoveIn(); }, kArrival);
}

void RewardMessageNode::endMoveIn() {
  skippable_ = badges_.empty();
  if (skippable_) return;
  addBadge(this, badges_.front(), [this] { endMoveIn(); });
  badges_.erase(badges_.begin());
}

void RewardMessageNode::addBadge(Node* parent, const Badge& badge, std::function<void()> ended) {
  addEffect(parent,
            readScene("ccbPic/ccbi/eft_stp.ccbi", {{"tag_stp", badge.content}}, std::move(ended)),
            badge.place);
}

void RewardMessageNode::queueBadges(float expRatio, Point expPlace, float goldRatio,
                                    Point goldPlace) {
  if (expRatio > 1) badges_.push_back({loader<ScenePVPExpParam>(expRatio), expPlace});
  if (goldRatio > 1) badges_.push_back({loader<ScenePVPGoldParam>(goldRatio), goldPlace});
}

void RewardMessageNode::showAmounts(int32_t exp, int32_t gold) {
  elements_.setText(Exp, exp);
  elements_.setText(Gold, gold);
}

void RewardMessageNode::initGotoButtons() {
  elements_.build(this, kAdvice);
  elements_.setText(Note, str(util::random_int(0, 1) == 0 ? "TIP_FLD" : "TIP_FLD2"));
  for (const GotoButton& row : kGotoButtons) {
    elements_.build(this, button(Goto, "", row.place).look("UI/BattleMenu/img_rstDft.png"));
    elements_.onClick(Goto, [&row] {
      UICommon::enterLayer(LayerId::Battle, row.layer);
      Overlays::closeRewardMessage();
    });
    auto* name = VerticalNameLabel::create(VerticalNameLabel::Block,
                                           TextStrings::getTitle(row.title), "fonts/font1.fnt");
    const auto [width, height] = elements_[Goto]->contentSize();
    name->setPosition(width / (name->isWord() ? 2 : 4), height / 2);
    elements_[Goto]->addChild(name);
  }
}

bool RewardMessageItemNode::init(const GeneralRewardInfo& item) {
  elements_.build(this, kItem);
  const std::string name = item.getRewardName();
  elements_.put(Icon, iconOf(item, name.empty()));  // strategies are named only by their icons
  elements_.setText(Line, str("GET_REWARD", name));
  return true;
}

bool RewardMessageGoldNode::init(int32_t gold, float ratio) {
  GeneralRewards items;
  items.pushGold(gold);
  elements_.build(this, kGoldItem);
  elements_.put(Icon, iconOf(items.getReward(0), false));
  elements_.setText(Line, str("GET_GOLD", gold));
  queueBadges(1, {}, ratio, kGoldItemBadge);
  return true;
}

bool RewardMessageExpGoldNode::init(const GeneralRewardsReturn& rewards, bool won,
                                    const std::string& condition, bool held, bool inBattle) {
  if (won) {
    elements_.build(this, kWon);
    const std::string tip = str("GAME_TIPS") + tables().getTip();
    if (!condition.empty())
      elements_.setText(Condition, condition);
    else  // only a plain text centres each of its lines
      elements_.setText(tip.find("{qx") == tip.npos ? Note : MarkedNote, tip);
  } else {
    elements_.build(this, kLost);
    initGotoButtons();
  }
  showAmounts(rewards.exp, rewards.gold);

  const Point rise = won || !inBattle ? Point{} : kDefeatRise;
  queueBadges(rewards.expRatio, kExpBadge + rise, rewards.goldRatio, kGoldBadge + rise);
  if (inBattle && !condition.empty())
    badges_.push_back(
        {held ? loader<SceneBattlePassed>() : loader<SceneBattleUnpass>(), kStamp + rise});
  return true;
}

// --- Lists

bool RewardMessageItemListNode::init(const GeneralRewardsReturn& rewards) {
  initList(kExpHead, rewards);
  showAmounts(rewards.exp, rewards.gold);
  return true;
}

void RewardMessageItemListNode::initList(std::span<const Element> head,
                                         const GeneralRewardsReturn& rewards) {
  elements_.build(this, kList);
  elements_.build(this, head);
  initItems(listedItems(rewards), kListTop);
  queueBadges(rewards.expRatio, {-20, 195}, rewards.goldRatio, {250, 195});
}

void RewardMessageItemListNode::initItems(const GeneralRewards& items, float top) {
  for (int n = 0; n < std::min(items.rewardCount(), kMostIcons); ++n) {
    const auto column = static_cast<float>(n % kColumns), row = static_cast<float>(n / kColumns);
    const Point place{kListLeft + column * kIconStep.width, top - row * kIconStep.height};
    elements_.build(this, group(Icon, place));
    elements_.put(Icon, iconOf(items.getReward(n), true));
  }
}

void RewardMessageItemListNode::endMoveIn() {
  for (const Badge& badge : badges_) addBadge(this, badge);
}

bool RewardMessageItemListNodeWithoutExp::init(const GeneralRewardsReturn& rewards) {
  elements_.build(this, kPlainList);
  initItems(listedItemsWithGold(rewards), kPlainListTop);
  queueBadges(rewards.expRatio, {150, 180}, rewards.goldRatio, {150, 135});
  return true;
}

bool RewardMessageGuildInstanceNode::init(const GeneralRewardsReturn& rewards, int32_t damage) {
  initList(kDamageHead, rewards);
  showAmounts(damage, rewards.gold);
  return true;
}

bool RewardMessageEntireCompeteNode::init(const GeneralRewardsReturn& rewards,
                                          const EntireCompeteInfo& standing) {
  initList(kPointsHead, rewards);
  elements_.setText(MyPoints,
                    str("ENTIRE_COMPETE_MY_POINTS", standing.points, standing.pointsGained));
  elements_.setText(EnemyPoints, str("ENTIRE_COMPETE_ENEMY_POINTS", standing.enemyPoints,
                                     standing.enemyPointsGained));
  return true;
}

// --- Points

void RewardMessagePointsNode::initPoints(std::span<const Element> look, const Points& points) {
  points_ = points;
  elements_.build(this, look);
  ScrollView* window = ScrollView::create({kPointsWindow.width, kPointsWindow.height});
  window->setPosition(kPointsWindow.x, kPointsWindow.y);
  window->setTouchEnabled(false);
  addChild(window);
  content_ = Node::create();
  content_->setPosition(-kPointsWindow.x, -kPointsWindow.y);
  window->addChild(content_);

  const auto addNumber = [this](int64_t value, Point place) {
    CLabelNumber* number = CLabelNumber::create("fonts/number.fnt");
    showPoints(number, value, true);
    number->setScale(0.7f);
    number->setRoom(224);  // up to the caption
    number->setPosition(place);
    number->setVisible(false);
    addChild(number);
    return number;
  };
  gained_ = addNumber(points.gained, kGainedNumber);
  total_ = addNumber(points.before, kTotalNumber);
}

void RewardMessagePointsNode::endMoveIn() { scheduleOnce(&RewardMessagePointsNode::showPts, 1); }

void RewardMessagePointsNode::showPts(float) {
  elements_.setVisible(GainedCaption, true);
  gained_->setVisible(true);
  scheduleOnce(&RewardMessagePointsNode::showAllPts, 0.5f);
}

void RewardMessagePointsNode::showAllPts(float) {
  elements_.setVisible(TotalCaption, true);
  total_->setVisible(true);
  addBadge(content_, {loader<ScenePVPPtsParam>(points_.ratio), kPointsBadge},
           [this] { scheduleOnce("changePts", [this](float) { changePts(); }, 1); });
}

void RewardMessagePointsNode::changePts() {
  showPoints(total_, points_.after, false);
  scheduleOnce("changePtsFinish", [this](float) { skippable_ = true; }, 1);
}

bool RewardMessagePVPNode::init(int32_t before, int32_t after, int32_t gained, float ratio,
                                int32_t winStreak, bool won) {
  initPoints(won ? kMatchWon : kMatchLostWithPoints, {gained, before, after, validRatio(ratio)});
  winStreak_ = winStreak;
  const PVPConfig* match = SpecialLevelShow::instance().getPVPConfig();
  reachedReward_ = match && std::ranges::any_of(match->reward.points, [&](const PtsReward& reward) {
                     return reward.pts > before && reward.pts <= after;
                   });
  return true;
}

void RewardMessagePVPNode::endMoveIn() {
  addEffect(content_,
            readScene("ccbPic/ccbi/eft_cob.ccbi",
                      {{"combo_window", loader<SceneEffect>()},
                       {"combo_number", loader<SceneComboNumber>(winStreak_)}}),
            kStreakEffect);
  RewardMessagePointsNode::endMoveIn();
}

void RewardMessagePVPNode::changePts() {
  RewardMessagePointsNode::changePts();
  if (reachedReward_) addEffect(content_, readScene("ccbPic/ccbi/eft_cobSuc.ccbi"), kRewardEffect);
}

bool RewardMessagePVPFailNode::init() {
  elements_.build(this, kMatchLost);
  initGotoButtons();
  return true;
}

bool RewardMessageBossNode::init(int64_t before, int64_t gained, int32_t count, float ratio,
                                 bool test) {
  ratio = validRatio(ratio);
  // The 0.01 makes up for a multiplier that is slightly too large as a float.
  const double plain = std::clamp(static_cast<double>(gained) / ratio + 0.01, -1e18, 1e18);
  const int64_t from = test ? 0 : before;
  initPoints(kBossFought, {static_cast<int64_t>(plain), from, from + gained, ratio});
  fight_ = str(test ? "BOSS_FIGHT_TEST" : "BOSS_FIGHT_COUNT", count);
  skippable_ = false;
  return true;
}

void RewardMessageBossNode::endMoveIn() {
  elements_.build(content_, kBossFight);
  elements_.setText(Line, fight_);
  RewardMessagePointsNode::endMoveIn();
}

bool RewardMessageLevelupNode::init(const RoleBase& before, const RoleBase& after) {
  elements_.build(this, kLevelUp);
  const auto addRow = [this](const char* key, float y, int32_t from, int32_t to) {
    elements_.build(this, risingRow(key, y));
    elements_.setText(Before, from);
    elements_.setText(After, to);
  };
  addRow("LEVEL_UP", 180, before.level, after.level);
  addRow("COST_UP", 118, before.deckCost, after.deckCost);
  addRow("HP_UP", 56, before.hp, after.hp);
  addRow("AP_UP", -6, before.ap, after.ap);
  skippable_ = false;
  return true;
}

}  // namespace kelvara
