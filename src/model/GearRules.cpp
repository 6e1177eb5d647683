#include "model/GearRules.h"

#include <algorithm>
#include <tuple>

#include "base/Truncate.h"
#include "config/InsLuckyInfo.h"
#include "config/Tables.h"
#include "model/CardRules.h"
#include "model/ClientInfoManager.h"

namespace kelvara {

namespace {

std::optional<Gear> findInscription(int32_t id) {
  const InscriptionConfig* row = tables().getInscriptionConfig(id);
  if (!row) return {};
  return Gear{id, row->rarity, row->section, row->name};
}

std::optional<Gear> findRune(int32_t id) {
  const RuneConfig* row = tables().getRuneConfig(id);
  if (!row) return {};
  return Gear{.id = id, .rarity = row->rarity, .name = row->name};
}

template <auto bag>
std::map<int64_t, int32_t> heldIn(const Role& role) {
  std::map<int64_t, int32_t> counts;
  for (const auto& [id, item] : role.*bag)
    if (item.count > 0) counts[id] = item.count;
  return counts;
}

template <class Info, bool (ClientInfoManager::*getInfo)(int32_t, Info&) const>
bool hasEntryIn(const ClientInfoManager& player, int32_t id) {
  Info entry;
  return (player.*getInfo)(id, entry);
}

}  // namespace

constinit const GearRules kInscriptionRules{
    .find = findInscription,
    .held = heldIn<&Role::inscriptions>,
    .hasEntry = hasEntryIn<InscriptionInfo, &ClientInfoManager::getInscriptionInfo>,
    .slot = &Card::inscription,
    .otherSlot = &Card::rune,
    .evolvesOverRarity = -1,
    .gold = [](int32_t rarity) { return common().getBlessGold(rarity); },
    .costAdd = [](int32_t id) { return common().getInscriptionCostAdd(id); }};

constinit const GearRules kRuneRules{
    .find = findRune,
    .held = heldIn<&Role::runes>,
    .hasEntry = hasEntryIn<RuneInfo, &ClientInfoManager::getRuneInfo>,
    .slot = &Card::rune,
    .otherSlot = &Card::inscription,
    .evolvesOverRarity = 5,
    .gold = [](int32_t rarity) { return common().getEnchantGold(rarity); },
    .costAdd = [](int32_t id) { return common().getRuneCostAdd(id); }};

bool GearRules::clashes(const Card& card, int32_t id) const {
  return tables().getBlessConflict(card.id, card.stars, card.*otherSlot, id);
}

int32_t GearRules::costWith(const Card& card, int32_t id) const {
  const int32_t old = card.*slot;
  return card.getCost() + costAdd(id) - (old > 0 && find(old) ? costAdd(old) : 0);
}

std::vector<int32_t> GearRules::filtered(std::vector<int32_t> ids, int32_t filter,
                                         int32_t all) const {
  std::erase_if(ids, [&](int32_t id) {
    const std::optional<Gear> gear = find(id);
    return !gear || (filter != all && gear->rarity != filter);
  });
  return ids;
}

void GearRules::sort(std::vector<int32_t>& ids) const {
  std::ranges::sort(ids, {}, [this](int32_t id) {
    const Gear gear = find(id).value_or(Gear{});
    return std::tuple(gear.rarity, -gear.section, id);
  });
}

bool takesRune(const Card& card, const Gear& rune) {
  return rune.rarity <= kRuneRules.topRarity(card) && hasAllStars(card);
}

int32_t tenBlessPrice(float factor) {
  // In single precision: as a double, 0.7f times ten falls short of 7.
  return trunc32(factor * static_cast<float>(CommonConfig::kBless10Money));
}

int32_t tenBlessPrice(const RoleBase& base) { return tenBlessPrice(vipOf(base).bless10); }

bool isLucky(const Card& card) { return card.lucky >= InsLuckyInfo::instance().getLuckyValue(); }

std::vector<int32_t> luckyInscriptions(const Card& card) {
  std::vector<int32_t> ids = InsLuckyInfo::instance().inscriptions();
  std::erase_if(ids, [&card](int32_t id) { return kInscriptionRules.clashes(card, id); });
  return ids;
}

}  // namespace kelvara
