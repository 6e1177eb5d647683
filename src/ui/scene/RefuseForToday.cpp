#include "ui/scene/RefuseForToday.h"

#include "net/WebClient.h"
#include "ui/scene/UICommon.h"

namespace kelvara {

void refuseForToday(const std::string& reason, const std::function<void()>& renew) {
  UICommon::tell(reason);
  if (WebClient::instance().isNewDay()) renew();
}

}  // namespace kelvara
