#include "screens/rewards/LoginRewardLayer.h"

#include "config/RewardManager.h"
#include "config/Tables.h"
#include "model/Player.h"
#include "ui/kit/Texts.h"
#include "ui/widgets/IconParts.h"
#include "ui/widgets/ItemSprite.h"
#include "ui/widgets/RewardIcon.h"

namespace kelvara {

namespace {

enum Id { Days, Confirm, Logins, Month, Icon, Count, Name, Check, Done, Double, Vip };

constexpr int kBand = -500;
constexpr auto kPopup =
    picture("UI/Common/img_cmnBg.png", kCentre)
        .holding(
            sideFrames(719), frame(kBoxFile, {320, 323.5f}, {590, 500}),
            list(Days, {0, 91}, {640, 469}, {.cell = {114.5f, 145}, .columns = 5}).touch(kBand - 2),
            button(Confirm, "CONFIRM", {320, 68.5f})
                .textSize(28)
                .size({156, 58})
                .anchor({0.5f, 1})
                .touch(kBand - 1),
            richText(Logins, 24, {208, 600}, {640, 36}).anchor({0, 1}),
            title(Month, {}).font("fonts/font3.fnt"));

constexpr Point inTile(float x, float y) { return {105 * x, 135.5f * y}; }
constexpr auto kTile = group({39, 10}).holding(
    picture(kNamePlateFile, {}).anchor({0, 0}), group(Icon, {2, 133}),
    text(Count, 20, inTile(0.9f, 0.35f)).anchor({1, 0.5f}).fit({84, 0}),
    text(Name, 20, inTile(0.5f, 0.13f)).align(AlignX::Centre).fit(kPlateRoom),
    picture("UI/Common/gou.png", {52, 83})
        .id(Check)
        .holding(text("GOU", 20, {}).id(Done).colour(kBlack).shadow({}, 0).rotation(-15)),
    picture("UI/Card/double.png", inTile(0.5f, 0.61f))
        .id(Double)
        .holding(text(Vip, 22, {}).colour({248, 216, 16})));

/// `x` and `y` are fractions of the parent's width and height.
void placeInParent(Node* node, float x, float y) {
  const Size size = node->parent()->contentSize();
  node->setPosition(size.width * x, size.height * y);
}

struct Caption {
  std::string name;
  std::optional<int32_t> count = {};
};

Caption thing(const auto* config, int32_t count = 1) {
  return {config ? config->name : "", count > 1 ? std::optional(count) : std::nullopt};
}

Caption captionOf(const GeneralRewardInfo& item) {
  switch (item.type) {
    case RewardType::Gold:
      return {str("REWARD_GOLD"), item.value};
    case RewardType::Money:
      return {str("REWARD_MONEY"), item.value};
    case RewardType::Ginseng:
    case RewardType::AP:
      return {str("REWARD_TILIWAN"), item.value};
    case RewardType::Ganoderma:
      return {str("REWARD_JINGLIWAN"), item.value};
    case RewardType::Honor:
      return {str("REWARD_HONOR"), item.value};
    case RewardType::Contribute:
      return {str("REWARD_CONTRIBUTE"), item.value};
    case RewardType::Card:
      return thing(tables().getCardConfig(item.card.id), item.value);
    case RewardType::Strategy:
      return thing(tables().getStrategyConfig(item.strategy.id), item.value);
    case RewardType::StrategyPiece:
      return thing(tables().getStrategyConfig(item.strategyPiece.id), item.strategyPiece.count);
    case RewardType::CardInstance:
      return thing(tables().getCardConfig(item.cardInstance.id));
    case RewardType::StrategyInstance:
      return thing(tables().getStrategyConfig(item.strategyInstance.id));
    case RewardType::Inscription:
      return thing(tables().getInscriptionConfig(item.inscription.id), item.inscription.value);
    case RewardType::CardPiece:
      return thing(tables().getCardConfig(item.cardPiece.id), item.cardPiece.value);
    case RewardType::CardEvolvePill:
      return {str("REWARD_PILL", item.cardEvolve.type), item.cardEvolve.value};
    case RewardType::FestivalMoney:
      return {FestivalMoneySprite::nameOf(item.festivalMoney.id), item.festivalMoney.value};
    default:
      return {item.getRewardName()};  // includes the amount
  }
}

void showTile(Elements& tile, const RewardInfo& day, Node* owner) {
  const GeneralRewardInfo& item = day.getRewards().front();
  tile.put(Icon, RewardIcon::create(
                     item, {.popupParent = owner, .touchPriority = kBand - 1, .showText = false}));
  const Caption caption = captionOf(item);
  if (caption.count) tile.setText(Count, fmt::format("x{}", *caption.count));
  tile.setText(Name, caption.name);

  tile.setVisible(Check, day.achieved);
  placeInParent(tile[Done], 0.48f, 0.5f);
  tile.setVisible(Double, day.vip != 0);
  tile.setText(Vip, str("VIP_DOUBLE", day.vip));
  placeInParent(tile[Vip], 0.5f, 0.85f);
}

}  // namespace

bool LoginRewardLayer::init() {
  ModalLayer::init(kPopup, kBand);
  elements_.onClick(Confirm, [this] {
    if (onRemove_) onRemove_();
    removeFromParent();
  });
  placeInParent(elements_[Month], 0.5f, 0.93f);
  return true;
}

void LoginRewardLayer::onEnter() {
  ModalLayer::onEnter();
  updateReward();
}

bool LoginRewardLayer::updateReward() {
  elements_.setText(Logins, strf("LOGIN_COUNT", player().loginDays));
  const Reward* rule = RewardManager::instance().getRewardById(RewardId::Calendar);
  if (!rule) return false;

  std::vector<RewardInfo> days;
  for (RewardInfo day; rule->getRewardInfo(role(), std::ssize(days), day); days.push_back(day))
    day.achieved = rule->isClaimed(role(), day.index);
  elements_.fill(Days, std::move(days), kTile,
                 [this](Elements& tile, const RewardInfo& day) { showTile(tile, day, this); });
  elements_.setText(Month,
                    TextStrings::getTitle(fmt::format("tlt_{}", DateTime::now().month).c_str()) +
                        TextStrings::getTitle("tlt_dlyAwd"));
  return true;
}

}  // namespace kelvara
