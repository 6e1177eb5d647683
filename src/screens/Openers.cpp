#include "screens/Openers.h"

#include "app/UIDeleteAccount.h"
#include "model/Player.h"
#include "screens/campaign/SceneLayer.h"
#include "screens/campaign/WorkdayEventLayer.h"
#include "screens/cards/CardDetailLayer.h"
#include "screens/cards/CardGuidePopupLayer.h"
#include "screens/cards/DropLayer.h"
#include "screens/cards/SkinDetailLayer.h"
#include "screens/cards/StrategyDetailLayer.h"
#include "screens/deck/LineupLayer.h"
#include "screens/gear/GearDetailLayer.h"
#include "screens/main/RenamePopup.h"
#include "screens/main/UIUser.h"
#include "screens/rewards/GiftCodeLayer.h"
#include "screens/rewards/LoginRewardLayer.h"
#include "ui/scene/UICommon.h"

namespace kelvara::openers {

Node* cardDetail(const Card& card, bool gotoEnabled) {
  CardDetailLayer* detail = kelvara::cardDetail(card);
  detail->setDropGotoEnable(gotoEnabled);
  return detail;
}

Node* strategyDetail(const Strategy& strategy) { return make<StrategyDetailLayer>(strategy); }

Node* inscriptionDetail(int32_t id) { return InscriptionDetailLayer::create(id); }

Node* runeDetail(int32_t id) { return RuneDetailLayer::create(id); }

Node* skinDetail(int32_t id) { return kelvara::skinDetail(id); }

Node* cardCatalogue(std::function<void(int)> picked) {
  return CardGuidePopupLayer::create(std::move(picked));
}

Node* dropSources(int kind, int32_t id, bool gotoEnabled) {
  DropLayer* popup = DropLayer::create(kind, id);
  popup->setGotoEnable(gotoEnabled);
  return popup;
}

Node* lineup(const BattlePlayerInfo& player, bool gotoEnabled) {
  LineupLayer* popup = make<LineupLayer>(player);
  popup->setDropGotoEnable(gotoEnabled);
  popup->setOnCloseCallback([popup] { popup->removeFromParent(); });
  return popup;
}

Node* playerPanel() { return make<UIUser>(); }

Node* guildRename(std::function<void(const std::string&)> renamed) {
  return make<UIGuildRename>(std::move(renamed));
}

Node* loginCalendar(std::function<void()> closed) {
  auto* calendar = make<LoginRewardLayer>();
  calendar->setOnRemoveCallback(std::move(closed));
  return calendar->updateReward() ? calendar : nullptr;
}

Node* giftCode() { return make<GiftCodeLayer>(); }

Node* deleteAccount() { return make<UIDeleteAccount>(); }

void setEventPage(int page) {
  if (auto* hub = UICommon::getLayer<WorkdayEventLayer>(LayerId::WorkdayEvent)) hub->setPage(page);
}

void showStoryLevel(int32_t levelId) {
  StoryMapState& story = client().story;
  story.gotoLevel = levelId;
  story.needGoto = true;
  auto* map = UICommon::getLayer<SceneLayer>(LayerId::StoryMap);
  if (map && map->isOnStage())
    map->checkNeedGoto();
  else
    UICommon::enterLayer(LayerId::None, LayerId::StoryMap);
}

}  // namespace kelvara::openers
