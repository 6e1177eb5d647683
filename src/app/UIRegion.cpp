#include "app/UIRegion.h"

#include "net/ClientManager.h"
#include "ui/kit/Texts.h"
#include "ui/scene/UICommon.h"

namespace kelvara {

namespace {

// The buttons have the ids of their regions.
enum Id { Current = 3, Panel };

constexpr Element choice(int region) {
  return button(region, "", {}).look("UI/Common/btn_h41L.png").textSize(20);
}

// clang-format off
constexpr auto kPopup = panel("UI/Common/img_cmnBgS.png", kCentre).id(Panel).holding(
    richText("", 24, {}, {510, 24}).id(Current).anchor({0.5f, 0.5f}),
    choice(Region::IosCh), choice(Region::Overseas), choice(Region::AndroidCh));
// clang-format on

/// By id, as parts of the panel's size.
constexpr Point kPlaces[] = {{0.25f, 0.45f}, {0.75f, 0.45f}, {0.25f, 0.2f}, {0.5f, 0.7f}};

}  // namespace

bool UIRegion::init() {
  ModalLayer::init(kPopup);
  const Size size = elements_[Panel]->contentSize();
  for (int id = 0; id <= Current; ++id)
    elements_[id]->setPosition(size.width * kPlaces[id].x, size.height * kPlaces[id].y);
  const std::string current = str(ClientManager::instance().getRegionName().c_str());
  elements_.setText(Current, strf("CURRENT_OPSAREA", current));
  for (const int32_t region : {Region::IosCh, Region::Overseas, Region::AndroidCh}) {
    elements_.setText(region, str(ClientManager::getRegionName(region)));
    elements_.onClick(region, [this, region] { onSetRegion(region); });
  }
  return true;
}

void UIRegion::onSetRegion(int32_t region) {
  ClientManager& client = ClientManager::instance();
  if (region != client.region()) {
    client.server.name.clear();
    client.saveUserConfig();
    UICommon::tell(str("CHANGE_OPSAREA_SUCCESS"), nullptr, [region] {
      ClientManager::instance().setRegion(region);
      UICommon::reStart();
    });
  }
  removeFromParent();
}

}  // namespace kelvara
