#include "screens/main/MainBGLayer.h"

#include "base/Lookup.h"
#include "model/Player.h"
#include "screens/main/Badge.h"
#include "screens/main/NavigationButton.h"
#include "screens/main/NoticeTicker.h"
#include "ui/scene/LoginScene.h"
#include "ui/scene/Overlays.h"
#include "ui/scene/UICommon.h"

namespace kelvara {

namespace {

enum Id { Background, Ticker };

constexpr auto kFrame =
    table(picture("UI/Common/img_cmnBg.png", {0, 135}).id(Background).anchor({0, 0}).z(-4),
          group(Ticker, {0, 0}), picture("UI/MainMenu/img_mainFgTB.png", {0, 134}).anchor({0, 0}));

enum Place : size_t { Home, Decks, Battle, Guilds, Shop };

struct Destination {
  const char* titleKey;
  int layer;
};

constexpr Destination kDestinations[] = {
    {"tlt_shouye", LayerId::Main},        {"tlt_buzhen", LayerId::EditPlayerDeck},
    {"tlt_zhengzhan", LayerId::Conquest}, {"tlt_juntuan", LayerId::GuildOpen},
    {"tlt_shangcheng", LayerId::BuyCard},
};

constexpr NavigationLook kLook{
    .family = "img_navIcn", .selectable = true, .titleX = 0.53f, .titleScale = 1.1f};
constexpr float kButtonStep = 128;
constexpr int kBand = -1;

constexpr Badge kDeckBadge{{80, 70}, Badge::Number}, kShopBadge{{80, 70}, Badge::LimitedOffer};

}  // namespace

bool MainBGLayer::init() {
  for (size_t place = 0; place < std::size(kDestinations); ++place) {
    GameButton* button =
        navigationButton(kLook, static_cast<int>(place) + 1, kDestinations[place].titleKey);
    button->setPositionX(kButtonStep * static_cast<float>(place));
    button->setTouchPriority(kBand);
    button->onClick([this, place] { onClick(place); });
    addChild(button);
    buttons_.push_back(button);
  }
  buttons_[Home]->setSelected(true);
  elements_.build(this, kFrame);
  elements_.put(Ticker, make<NoticeTicker>());
  schedule(
      "shop badge",
      [this](float) { kShopBadge.show(buttons_[Shop], client().limitShopItemInsale()); }, 1);
  schedule(&MainBGLayer::showPlace);
  return true;
}

void MainBGLayer::onEnter() {
  FrameLayer::onEnter();
  updateBuzhenNum();
  showPlace(0);
  if (client().isTutorialFinished()) return;
  for (const Place place : {Home, Decks, Battle, Shop})
    Overlays::addTutorialListener(buttons_[place]);
}

void MainBGLayer::showPlace(float) {
  const int layer = LoginScene::getLoginScene()->destination();
  if (!findBy(kDestinations, &Destination::layer, layer)) return;  // it belongs to the last place
  for (size_t place = 0; place < buttons_.size(); ++place) {
    const bool isHere = kDestinations[place].layer == layer;
    if (buttons_[place]->isSelected() != isHere) buttons_[place]->setSelected(isHere);
  }
}

void MainBGLayer::showBG(bool shown) { elements_.setVisible(Background, shown); }

void MainBGLayer::showTicker(bool shown) { elements_.setVisible(Ticker, shown); }

void MainBGLayer::onClick(size_t place) {
  if (place == Battle && !UICommon::checkBagHasRoom()) return;
  UICommon::enterLayer(LayerId::None, kDestinations[place].layer);
  if (place == Decks) kDeckBadge.show(buttons_[Decks], 0);
}

void MainBGLayer::updateBuzhenNum() {
  const int32_t seen = client().notices.deckSlotsSeen, slots = player().openSlots();
  kDeckBadge.show(buttons_[Decks], slots - seen);
  if (slots > seen) Overlays::checkNewDeck(seen, slots);
}

}  // namespace kelvara
