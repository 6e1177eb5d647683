#include "screens/deck/DeckSource.h"

#include <algorithm>
#include <utility>

#include "base/Lookup.h"
#include "config/SmashRog.h"
#include "config/Tables.h"
#include "model/CardRules.h"

namespace kelvara {

namespace {

template <class Item>
std::optional<Item> copyOf(const std::map<int64_t, Item>& owned, int64_t uid) {
  const Item* found = uid > 0 ? findIn(owned, uid) : nullptr;
  return found ? std::optional(*found) : std::nullopt;
}

std::set<int64_t> uidsOf(const auto& owned) {
  std::set<int64_t> uids;
  for (const auto& [uid, item] : owned) uids.insert(uids.end(), uid);
  return uids;
}

bool isConfigId(int64_t id) { return id > 0 && std::in_range<int32_t>(id); }

}  // namespace

std::optional<Card> DeckSource::card(int64_t id) const { return copyOf(role_.cards, id); }

std::optional<Strategy> DeckSource::strategy(int64_t id) const {
  return copyOf(role_.strategies, id);
}

std::set<int64_t> DeckSource::cardIds() const { return uidsOf(role_.cards); }

std::set<int64_t> DeckSource::strategyIds() const { return uidsOf(role_.strategies); }

int DeckSource::slotCount() const { return role_.base.openSlots(); }

std::optional<int32_t> DeckSource::nextSlotLevel() const {
  // A level's row holds the slots that the next level brings, and the experience needed for it.
  for (int32_t record = std::max(role_.base.level, 0); record <= tables().getRoleMaxLevel();
       ++record)
    if (tables().getRoleExp(record)->slot > role_.base.deckSlots) return record + 1;
  return {};
}

std::optional<int32_t> DeckSource::lockingLevel(const Strategy& strategy) const {
  return kelvara::lockingLevel(strategy, role_.base);
}

std::optional<Card> RogDeckSource::card(int64_t id) const {
  Card lent;
  if (!isConfigId(id) || !role_.rog.getRogCardInfo(static_cast<int32_t>(id), lent)) return {};
  lent.uid = id;
  return lent;
}

std::optional<Strategy> RogDeckSource::strategy(int64_t id) const {
  Strategy lent{.uid = id};
  if (!isConfigId(id) || !role_.rog.getRogStrategyInfo(static_cast<int32_t>(id), lent)) return {};
  return lent;
}

std::set<int64_t> RogDeckSource::cardIds() const {
  std::set<int64_t> ids;
  for (const Card& lent : role_.rog.cards) ids.insert(lent.id);
  return ids;
}

std::set<int64_t> RogDeckSource::strategyIds() const {
  std::set<int64_t> ids;
  for (const StrategyConfig& kind : tables().all().strategies) ids.insert(kind.id);
  return ids;
}

int32_t RogDeckSource::costCap() const { return RogManager::getRogPlayerCost(role_.rog.floor); }

std::optional<Card> ExpeditionDeckSource::card(int64_t id) const {
  std::optional<Card> owned = DeckSource::card(id);
  if (owned) role_.expedition.getCardAtkHP(owned->id, owned->attack, owned->hp);
  return owned;
}

int ExpeditionDeckSource::slotCount() const { return kDeckSlots; }

}  // namespace kelvara
