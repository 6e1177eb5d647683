#pragma once

#include <cstdint>
#include <map>
#include <vector>

#include "base/Lookup.h"
#include "model/GeneralRewardsReturn.h"
#include "model/Role.h"

// How replies change what the player holds.

namespace kelvara {

constexpr int64_t kSecondsPerAP = 300, kSecondsPerPP = 3600;

/// Each energy regenerates up to the cap of the VIP level.
void regenerateAP(RoleBase& base, const DateTime& now);
void regeneratePP(RoleBase& base, const DateTime& now);

/// Replaces the base record, and adds the cards and items gained.
void applyReward(Role& role, const RoleBase& base, const GeneralRewardsReturn& rewards);

/// Adds a card or replaces the one with its unique id, and enters its kind in the card guide.
void addCard(Role& role, const Card& card);

/// Adds `item.count` to what is held of that id.
template <class Item>
void addItem(std::map<int32_t, Item>& held, const Item& item) {
  const auto [entry, isNew] = held.try_emplace(item.id, item);
  if (!isNew) entry->second.count += item.count;
}

/// Lowers the count of an item that was used. Its entry stays, even at 0.
template <class Item>
void takeItem(std::map<int32_t, Item>& held, int32_t id, int32_t count = 1) {
  if (Item* item = findIn(held, id)) item->count -= count;
}

/// Adds a record or replaces the one with its id.
template <class Record>
void putRecord(std::map<int32_t, Record>& records, const Record& record) {
  records[record.id] = record;
}

/// Takes a card that has become too expensive out of the decks with these indexes.
void removeCardFromDecks(DeckInfo& decks, int64_t uid, const std::vector<int32_t>& indexes);

}  // namespace kelvara
