#pragma once

#include <cstdint>
#include <functional>
#include <string>

namespace kelvara {

class Node;
struct BattlePlayerInfo;
struct Card;
struct Strategy;

/// What is opened across subjects, by those who may not know its class.
namespace openers {

// New popups, for the caller to add or to put in a `PopupSlot<Node>`. Each removes itself when the
// player closes it.

Node* cardDetail(const Card& card, bool gotoEnabled = true);
Node* strategyDetail(const Strategy& strategy);
Node* inscriptionDetail(int32_t id);
Node* runeDetail(int32_t id);
Node* skinDetail(int32_t id);
/// The cards that the player has ever had, to pick one of them.
Node* cardCatalogue(std::function<void(int cardId)> picked);
/// Where a card, piece or item drops. `gotoEnabled` offers the way there.
Node* dropSources(int kind, int32_t id, bool gotoEnabled);
Node* lineup(const BattlePlayerInfo& player);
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
