#include "app/UIRegion.h"

#include "app/UpdateManager.h"
#include "net/ErrorKeys.h"
#include "ui/kit/Texts.h"
#include "ui/scene/UICommon.h"

namespace kelvara {

namespace {

void enterRegion(int32_t region) {
  ClientManager::instance().server.name.clear();
  ClientManager::instance().saveUserConfig();
  UICommon::tell(str("CHANGE_OPSAREA_SUCCESS"), nullptr, [region] {
    ClientManager::instance().setRegion(region);
    UICommon::reStart();
  });
}

/// Enters the region only if its server sends a valid list of patches. Without one the game would
/// never reach the login screen, the only place to change back.
void onSetRegion(int32_t region) {
  requestPatchList(region, [region](const std::string& body) {
    UpdateManager there;
    if (!there.loadServer(body) || !there.checkMainVersionWithServer())
      return UICommon::showMessageError("E_SERVER_DOWN"_code);
    enterRegion(region);
  });
}

}  // namespace

bool UIRegion::init() {
  std::vector<int32_t> regions{Region::IosCh, Region::Overseas, Region::AndroidCh};
  std::erase_if(regions, [](int32_t id) { return !ClientManager::instance().hasServers(id); });
  return SettingChoice::init({.headingKey = "CURRENT_OPSAREA",
                              .values = regions,
                              .nameKey = ClientManager::getRegionName,
                              .change = onSetRegion},
                             ClientManager::instance().region());
}

}  // namespace kelvara
