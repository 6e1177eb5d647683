#include "screens/main/UILanguage.h"

#include "net/ClientManager.h"
#include "ui/kit/Texts.h"
#include "ui/scene/UICommon.h"

namespace kelvara {

namespace {

const char* nameKey(int32_t language) { return language == 0 ? "SCN" : "TCN"; }

void onSetLanguage(int32_t language) {
  UICommon::tell(str("CHANGE_LAN_SUCCESS"), nullptr, [language] {
    ClientManager::instance().setLanguage(language);
    UICommon::reStart();
  });
}

}  // namespace

bool UILanguage::init() {
  return SettingChoice::init(
      {.headingKey = "CURRENT_LANG", .values = {0, 1}, .nameKey = nameKey, .change = onSetLanguage},
      ClientManager::instance().language());
}

}  // namespace kelvara
