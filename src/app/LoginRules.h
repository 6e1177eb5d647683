#pragma once

#include <span>
#include <string>

#include "net/AgentForms.h"

// What the login screen decides. An error is a result code; 0 is none.

namespace kelvara {

int loginError(const Account& account);
/// `repeated` is the password as it was typed the second time.
int registrationError(const Account& account, const std::string& repeated);
int roleNameError(const std::string& name);

/// The server of the last time, whose id is not 0, as the list has it now; for a first time the
/// first recommended one. Else the last of the list, and none of an empty one.
Server initialServer(std::span<const Server> servers, int32_t lastId);

/// Whether a player of that level is asked to turn the guest account into a named one.
bool isGuestToBind(const ClientManager& client, int32_t level);
bool needsRealName();

/// The role enters the game: its deck slots are no news, and the channel's kits hear of it.
void welcomeRole();

}  // namespace kelvara
