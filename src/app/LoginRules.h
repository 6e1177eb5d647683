#pragma once

#include <span>
#include <string>

#include "net/AgentForms.h"

// The rules of the login screen. Errors are result codes, 0 for none.

namespace kelvara {

int loginError(const Account& account);
/// `repeated` is the password as it was typed the second time.
int registrationError(const Account& account, const std::string& repeated);
int roleNameError(const std::string& name);

/// The server with the id `lastId`, or the first recommended one if `lastId` is 0. If there is no
/// such server, the last one of the list; for an empty list, an empty record.
Server initialServer(std::span<const Server> servers, int32_t lastId);

/// Whether a player of that level is asked to turn the guest account into a named one.
bool isGuestToBind(const ClientManager& client, int32_t level);
bool needsRealName();

/// If a different player has logged in, clears what this device remembers of the previous one: the
/// dialogues they have read, the rewards announced to them, their last battle and their review. For
/// a beginner, battles become slow and manual again. To be called as soon as the role is known,
/// since the reply that brings it already triggers announcements.
void forgetOtherPlayer();
/// Called when the role enters the game: schedules the notification of full energy, marks the open
/// deck slots as seen, and reports the role to the channel's SDKs.
void welcomeRole();

}  // namespace kelvara
