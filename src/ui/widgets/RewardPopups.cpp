#include "ui/widgets/RewardPopups.h"

#include "config/ChestBoxManager.h"
#include "config/Tables.h"
#include "ui/kit/Furniture.h"
#include "ui/kit/Texts.h"
#include "ui/scene/UICommon.h"
#include "ui/widgets/GuideIcon.h"
#include "ui/widgets/IconParts.h"
#include "ui/widgets/RewardIcon.h"

namespace kelvara {

namespace {

enum Id { Panel };

constexpr int kTreasureBand = touch::kDeck + 1;
constexpr int kTreasureIcons = 4;
constexpr auto kTreasure =
    table(picture(kMaskFile, kCentre), panel("UI/Common/img_cmnBgS.png", kCentre)
                                           .id(Panel)
                                           .touch(kTreasureBand)
                                           .holding(title("tlt_treasure", {255, 245})));

std::string question(const char* key, const auto* config) {
  return strf(key, config ? config->name : "");
}

std::string confirmation(const GeneralRewardInfo& reward) {
  switch (reward.type) {
    case RewardType::Card:
      return question("SELECT_REWARD_COMFIRM1", tables().getCardConfig(reward.card.id));
    case RewardType::Inscription:
      return question("SELECT_REWARD_COMFIRM2",
                      tables().getInscriptionConfig(reward.inscription.id));
    case RewardType::CardPiece:
      return question("SELECT_REWARD_COMFIRM3", tables().getCardConfig(reward.cardPiece.id));
    case RewardType::Rune:
      return question("SELECT_REWARD_COMFIRM4", tables().getRuneConfig(reward.rune.id));
    case RewardType::Skin:
      return question("SELECT_REWARD_COMFIRM5", tables().getSkinConfig(reward.skin.id));
    default:
      return "";
  }
}

}  // namespace

Node* RewardIconPopupLayer::makeIcon(int index) {
  const int offer = offers_[index];
  GuideIcon* icon = nullptr;
  if (offer < kFirstInscriptionOffer)
    icon = UICardGuideIcon::create(offer, UICardGuideIcon::PlainName, false, band());
  else
    icon = InscriptionGuideIcon::create(offer - kFirstInscriptionOffer, band());
  icon->setCallback([this](int chosen) {
    if (callback_) callback_(chosen);
    removeFromParent();
  });
  return icon;
}

bool ChestBoxPopupLayer::init(bool selectable) {
  selectable_ = selectable;
  return true;
}

Node* ChestBoxPopupLayer::makeIcon(int index) {
  RewardIcon* icon =
      RewardIcon::create(rewards_.getReward(index), {.popupParent = this, .touchPriority = band()});
  if (selectable_) icon->setCallback([this, index](RewardIcon*) { askFor(index); });
  return icon;
}

void ChestBoxPopupLayer::askFor(int index) {
  UICommon::ask(confirmation(rewards_.getReward(index)), this, [this, index] {
    if (isOnStage()) report(index);
  });
}

void ChestBoxPopupLayer::report(int index) {
  if (callback_) callback_(index);
}

bool chooseFromChest(Node* screen, const GeneralRewards& rewards, std::function<void(int)> chosen) {
  const int32_t chest = rewards.getChestBoxType();
  if (chest < 0) return false;
  ChestBoxPopupLayer* popup = ChestBoxPopupLayer::create(true);
  popup->setRewardInfo(ChestBoxManager::instance().getChestBoxContent(chest));
  popup->setCallback([popup, chosen = std::move(chosen)](int index) {
    popup->removeFromParent();
    if (index >= 0) chosen(index);
  });
  screen->addChild(popup);
  return true;
}

void RandboxPopupLayer::setRewardInfo(GeneralRewards rewards, std::vector<float> chances) {
  rewards_ = std::move(rewards);
  chances_ = std::move(chances);
}

Node* RandboxPopupLayer::makeIcon(int index) {
  RewardIcon* icon =
      RewardIcon::create(rewards_.getReward(index), {.popupParent = this, .touchPriority = band()});
  if (index < std::ssize(chances_))
    addNamePlate(icon, iconLabel(fmt::format("{:.2f}%", chances_[index]), 20));
  return icon;
}

void RandboxPopupLayer::onClickBG() { onClose_ ? onClose_() : removeFromParent(); }

bool TreasureLayer::init(const GeneralRewards& rewards) {
  setTouchPriority(kTreasureBand);
  setTouchEnabled(true);
  elements_.build(this, kTreasure);
  for (int i = 0; i < std::min(rewards.rewardCount(), kTreasureIcons); ++i) {
    RewardIcon* icon = RewardIcon::create(
        rewards.getReward(i), {.popupParent = this, .touchPriority = kTreasureBand - 1});
    attach(elements_[Panel], icon, {40 + 108 * static_cast<float>(i), 160});
  }
  return true;
}

bool TreasureLayer::onTouchBegan(const Touch&) {
  onClose_ ? onClose_() : removeFromParent();
  return true;
}

}  // namespace kelvara
