#pragma once

#include <functional>
#include <string>

#include "ui/widgets/Openers.h"

namespace kelvara {

struct BattlePlayerInfo;

/// Lets screens open something of another subject without including its classes.
namespace openers {

// More popups like those of ui/widgets/Openers.h.

/// Lets the player pick one of the cards they have ever owned.
Node* cardCatalogue(std::function<void(int cardId)> picked);
/// Where a card or an evolve pill comes from; `kind` is a `DropLayer::Kind`. Here and below,
/// `gotoEnabled` lets the player go there.
Node* dropSources(int kind, int32_t id, bool gotoEnabled);
Node* lineup(const BattlePlayerInfo& player, bool gotoEnabled = true);
Node* playerPanel();
Node* guildRename(std::function<void(const std::string& name)> renamed);
/// Null when there is nothing to show.
Node* loginCalendar(std::function<void()> closed = {});
Node* giftCode();
Node* deleteAccount();

/// Chooses the page that the event hub shows when it is next entered.
void setEventPage(int page);
/// Goes to the story map and opens the popup of that level.
void showStoryLevel(int32_t levelId);

}  // namespace openers
}  // namespace kelvara
