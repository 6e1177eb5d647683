#include "app/AccessPlatform.h"

#include <algorithm>

#include "base/Log.h"
#include "base/Lookup.h"
#include "net/ClientManager.h"

namespace kelvara::AccessPlatform {

namespace {

struct Channel {
  std::string_view name;
  int32_t loginType;
  bool logsIn = true;
};

constexpr Channel kChannels[] = {
    {"halvery", LoginType::Own, false},
    {"uc", LoginType::Uc},
    {"000005", 5},
    {"xiaomi", LoginType::Xiaomi},
    {"000015", 15},
    {"000017", 17},
    {"000019", 19},
    {"oppo", LoginType::Oppo},
    {"vivo", LoginType::Vivo},
    {"huawei", LoginType::OrderAndReceipt},
    {"28", 28},
    {"000028", 28},
    {"mycard", LoginType::SocialSite, false},
    {"999999", LoginType::LastDomestic},
    {"google", LoginType::International, false},
};

}  // namespace

void setLoginType(std::string_view channel) {
  log("SetLoginType : {}", channel);
  const Channel* row = findBy(kChannels, &Channel::name, channel);
  if (row) ClientManager::instance().setLoginType(row->loginType);
}

int32_t loginType() { return ClientManager::instance().loginType(); }

bool bOpsLogin() {
  const Channel* row = findBy(kChannels, &Channel::loginType, loginType());
  return row && row->logsIn;
}

bool hasStoreKit() {
  return loginType() == LoginType::International || loginType() == LoginType::OrderAndReceipt;
}

}  // namespace kelvara::AccessPlatform
