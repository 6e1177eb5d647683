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

/// The server `lastId` as the list has it now or, when that is 0, the first recommended one. If
/// there is none, the last of the list; for an empty list, an empty record.
Server initialServer(std::span<const Server> servers, int32_t lastId);

/// Whether a player of that level is asked to turn the guest account into a named one.
bool isGuestToBind(const ClientManager& client, int32_t level);
bool needsRealName();

/// Clears what this device remembers of its player when another one comes: the dialogues that he
/// has read, the rewards that were announced to him, his last battle and his review. A beginner's
/// battles are slow again, and not automatic. To be called as soon as the role is known, since
/// announcements follow the very reply that brings it.
void forgetOtherPlayer();
/// Called as the role enters the game: the device plans to tell when the energy is full, the open
/// deck slots are not announced as new, and the channel's kits hear of it.
void welcomeRole();

}  // namespace kelvara
