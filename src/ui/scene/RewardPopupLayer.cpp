#include "ui/scene/RewardPopupLayer.h"

#include <optional>
#include <string>

#include "base/StringEx.h"
#include "config/LevelInfoManager.h"
#include "config/RewardManager.h"
#include "engine/Sprite.h"
#include "model/Player.h"
#include "ui/kit/Elements.h"
#include "ui/kit/Texts.h"
#include "ui/widgets/SceneNodes.h"

namespace kelvara {

namespace {

/// What a banner announces; nothing when the tables don't know it.
using Body = std::optional<std::string>;

Body rewardBody(int32_t key) {
  RewardInfo info;
  RewardManager::instance().getRewardInfo(role(), key >> 16, key & 0xFFFF, info);
  // The condition may end with a space, since lists append the progress to it.
  return StringEx::trim(info.require) + str("RAWARD_POPUP_WORD");
}

Body battleFieldBody(int32_t id) {
  const BattleFieldInfo* field = LevelInfoManager::instance().getBattleFieldInfo(id);
  return field ? Body(str("NEW_BATTLE_UNLOCK", field->name)) : std::nullopt;
}

Body campaignBody(int32_t id) {
  const CampaignInfo* campaign = LevelInfoManager::instance().getCampaignInfo(id);
  if (!campaign) return {};
  return str("NEW_CAMPAIGN_UNLOCK", StringEx::replace_all(campaign->name, "\\n", " "));
}

Body deckSlotBody(int32_t) { return str("NEW_DECK_UNLOCK"); }

struct Wording {
  const char* title;
  Body (*body)(int32_t id);
  const char* tip;
};
/// What the banners say, by type.
constexpr Wording kWordings[] = {
    {"tlt_wndAwd", rewardBody, "RAWARD_POPUP_TIP"},
    {"tlt_wndLck", battleFieldBody, "NEW_BATTLE_TIP"},
    {"tlt_wndLck", campaignBody, "NEW_CAMPAIGN_TIP"},
    {"tlt_wndLck", deckSlotBody, "NEW_DECK_TIP"},
};

enum Id { Message };
constexpr Element heading(const char* key) { return title(key, {214, 154}); }
constexpr auto message(const char* tip) {
  return table(richText(Message, 24, {30, 60}, {380, 60}).centred(),
               text(tip, 20, {214, 45}).fit({400, 0}).colour({51, 1, 1}).shadow(kShadow, 0));
}

/// The texts on a banner.
struct SceneRewardPopupPad : Sprite {
  using Sprite::init;
  bool init(SPopupType entry) {
    const Wording& wording = kWordings[entry.type];
    setCascadeOpacity(true);
    Elements elements;
    elements.build(this, heading(wording.title));
    const Body body = wording.body(entry.id);
    if (!body) return true;
    elements.build(this, message(wording.tip));
    elements.setText(Message, *body);
    elements[Message]->setCascadeOpacity(true);
    return true;
  }
};

}  // namespace

void RewardPopupLayer::showReward(const std::vector<SPopupType>& entries) {
  const bool idle = queue_.empty();
  queue_.insert(queue_.end(), entries.begin(), entries.end());
  if (idle) startAnimation();
}

void RewardPopupLayer::startAnimation() {
  if (queue_.empty()) return removeFromParent();
  addChild(readScene("ccbPic/ccbi/eft_wndFlsIn.ccbi",
                     {{"wnd_awd", loader<SceneRewardPopupPad>(queue_.front())}},
                     [this] { endAnimation(); }));
}

void RewardPopupLayer::endAnimation() {
  removeAllChildren();
  queue_.pop_front();
  startAnimation();
}

}  // namespace kelvara
