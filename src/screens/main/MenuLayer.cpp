#include "screens/main/MenuLayer.h"

#include "app/AccessPlatform.h"
#include "app/AppUtils.h"
#include "base/LoginType.h"
#include "config/Tables.h"
#include "engine/Action.h"
#include "model/Player.h"
#include "screens/Openers.h"
#include "screens/main/SuggestLayer.h"
#include "ui/scene/UICommon.h"

namespace kelvara {

namespace {

constexpr int32_t kChannelWithPrivacyPage = LoginType::Xiaomi,
                  kChannelWithFeedback = LoginType::Vivo;

const std::string& wiki() { return common().WikiSite; }

bool always() { return true; }
bool unrestricted() { return !client().login.restrictedMode; }
bool hasWiki() { return !wiki().empty(); }

template <int32_t... types>
bool channelIs() {
  return ((AccessPlatform::loginType() == types) || ...);
}

template <int layer>
void enter(Node&) {
  UICommon::enterLayer(LayerId::Menu, layer);
}

struct Entry {
  const char* key;
  bool (*isOffered)();
  void (*choose)(Node& menu);
};

constexpr Entry kEntries[] = {
    {"MENU_SETTING", always, enter<LayerId::Config>},
    {"MENU_GUIDE1", unrestricted, enter<LayerId::CardGuide>},
    {"MENU_GUIDE2", unrestricted, enter<LayerId::InscriptionGuide>},
    {"MENU_GUIDE3", unrestricted, enter<LayerId::RuneGuide>},
    {"MENU_GUIDE4", unrestricted, enter<LayerId::SkinGuide>},
    {"MENU_INVITE", unrestricted, enter<LayerId::Invite>},
    {"MENU_GIFT_CODE", unrestricted, [](Node& menu) { menu.addChild(openers::giftCode()); }},
    {"MENU_HELP", unrestricted, enter<LayerId::Help>},
    {"MENU_SUGGESTION", channelIs<kChannelWithFeedback>,
     [](Node& menu) { menu.addChild(make<SuggestLayer>()); }},
    {"MENU_SWITCHACCOUNT", always, [](Node&) { UICommon::reStart(); }},
    {"MENU_DELETEACCOUNT",
     channelIs<LoginType::Own, LoginType::OrderAndReceipt, LoginType::OwnStore,
               LoginType::International>,
     [](Node& menu) { menu.addChild(openers::deleteAccount()); }},
    {"MENU_PRIVATE_POLICY", channelIs<kChannelWithPrivacyPage>,
     [](Node&) { AppUtils::openPage("privacyPage"); }},
    {"MENU_WIKI", hasWiki, [](Node&) { AppUtils::openURL(wiki()); }},
};

// The buttons rise from the same height, and reach their rows one after the other.
constexpr float kColumns[] = {210, 445}, kStartY = 200, kFirstY = 660, kRowStep = 90;
constexpr float kBeat = 0.1f;

}  // namespace

void MenuLayer::onEnter() {
  ReturnLayer::onEnter();
  int place = 0;
  for (const Entry& entry : kEntries) {
    if (!entry.isOffered()) continue;
    const int row = place / 2;
    const Point home{kColumns[place % 2], kFirstY - kRowStep * static_cast<float>(row)};
    elements_.build(this, button(place, entry.key, {home.x, kStartY})
                              .look("UI/Common/btn_h57M.png", "UI/Common/btn_h57MG.png")
                              .inList());
    elements_.onClick(place, [this, &entry] { entry.choose(*this); });
    elements_[place]->runAction(MoveTo::create(kBeat * static_cast<float>(place + 1), home));
    ++place;
  }
}

void MenuLayer::onExit() {
  elements_.clear();
  ReturnLayer::onExit();
}

}  // namespace kelvara
