#include "app/LoginRules.h"

#include <fmt/format.h>

#include <algorithm>

#include "app/AccessPlatform.h"
#include "base/Settings.h"
#include "config/Tables.h"
#include "config/WordFilter.h"
#include "engine/TextInput.h"
#include "model/ClientInfoManager.h"
#include "net/ErrorKeys.h"
#include "ui/scene/NotificationManager.h"

namespace kelvara {

void forgetOtherPlayer() {
  const ClientInfoManager& info = ClientInfoManager::instance();
  Settings& settings = Settings::instance();
  const std::string before = settings.get(stored::kPlayer);
  const std::string player = fmt::format("{}/{}/{}", ClientManager::instance().server.id,
                                         info.login.accountId, info.role.base.playerId);
  if (before == player) return;
  settings.set(stored::kPlayer, player);
  if (info.role.base.level < common().OpenSpeed) {
    // A beginner can't change the speed yet, and the tutorial shows how to cast a strategy.
    settings.set(stored::kBattleSpeed, 1);
    settings.set(stored::kAutoBattle, false);
  }
  if (!before.empty()) {
    settings.set(stored::kDialogProcess, 0);
    settings.set(stored::kReplay, "");
    settings.set(stored::kAppCommentState, 0);
    ClientManager& client = ClientManager::instance();
    client.announcedRewards.clear();
    client.announcedDecks.clear();
    client.saveUserConfig();
  }
  settings.flush();
}

int loginError(const Account& account) {
  return account.name.empty() || account.password.empty() ? "E_ACCOUNT_NAME_PASSWORD_NULL"_code : 0;
}

int registrationError(const Account& account, const std::string& repeated) {
  if (const int error = loginError(account)) return error;
  if (account.name.size() < 4) return "E_ACCOUNT_TOO_SHORT"_code;
  if (account.name.size() > 45) return "E_ACCOUNT_TOO_LONG"_code;
  if (account.password.size() < 4) return "E_PASSWORD_TOO_SHORT"_code;
  if (account.password.size() > 25) return "E_PASSWORD_TOO_LONG"_code;
  return repeated == account.password ? 0 : "E_PASSWORD_CONFIRM_ERROR"_code;
}

int roleNameError(const std::string& name) {
  if (name.find(' ') != name.npos) return "E_NAME_HAVE_BLANK"_code;
  std::string masked = name;
  WordFilter::instance().filterWord(masked);
  if (masked != name) return "E_NAME_BLOCKED"_code;
  const int characters = countCharacters(name);
  if (characters < 2) return "E_NAME_TOOSHORT"_code;
  return characters > 8 ? "E_NAME_TOOLONG"_code : 0;
}

Server initialServer(std::span<const Server> servers, int32_t lastId) {
  if (servers.empty()) return {};
  const auto found = lastId != 0
                         ? std::ranges::find(servers, lastId, &Server::id)
                         : std::ranges::find(servers, ServerState::Recommended, &Server::state);
  return found != servers.end() && found->id != 0 ? *found : servers.back();
}

bool isGuestToBind(const ClientManager& client, int32_t level) {
  const int32_t type = client.loginType();
  const bool hasOwnAccounts =
      type == LoginType::Own || type == LoginType::OwnStore || type == LoginType::International;
  return hasOwnAccounts && !client.guestId.empty() && client.account.name.empty() &&
         level >= common().BindAccountLevel;
}

bool needsRealName() {
  return ClientManager::instance().region() != Region::Overseas && !AccessPlatform::bOpsLogin();
}

void welcomeRole() {
  ClientInfoManager& info = ClientInfoManager::instance();
  const Server& server = ClientManager::instance().server;
  info.notices.deckSlotsSeen = info.role.base.openSlots();
  NotificationManager::notifyApFull(info.role.base.ap);
  info.submitData(server.name, server.id);
}

}  // namespace kelvara
