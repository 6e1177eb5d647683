#include "screens/modes/expedition/ExpeditionRules.h"

#include <fmt/format.h>

#include <cmath>

namespace kelvara {

int getEnabledLevelIndex(const ExpeditionInfo& info, int32_t battlefield) {
  const int32_t* last = findAt(info.lastLevel, battlefield);
  if (!last) return -1;
  return ExpeditionManager::instance().getBattleFieldLevelIndex(battlefield, *last) + 1;
}

std::string starsText(const ExpeditionInfo& info, int32_t battlefield) {
  const ExpeditionManager& table = ExpeditionManager::instance();
  const int32_t last = valueOr(findAt(info.lastLevel, battlefield), -1);
  return fmt::format("{}/{}", table.getBattleFieldStars(battlefield, last),
                     table.getBattleFieldTotalStars(battlefield));
}

std::vector<int32_t> countriesOf(const ExpeditionLevelInfo& level) {
  const ExpeditionManager& table = ExpeditionManager::instance();
  const auto* field = table.getBattleFieldInfo(table.getLevelBattleFieldId(level.id));
  return field ? field->countries : std::vector<int32_t>{};
}

const char* whyNoFight(const Role& role, const ExpeditionLevelInfo& level, const Deck& deck) {
  if (std::ranges::none_of(deck.cards, [](int64_t uid) { return uid > 0; }))
    return "CURRENT_DECK_EMPTY";
  if (role.base.pp < level.pp) return "E_NOT_ENOUGH_PP";
  if (!ExpeditionManager::checkDeckCardCountry(role, deck.cards, countriesOf(level)))
    return "E_EXPEDITION_COUNTRY_ERROR";
  return ExpeditionManager::checkDeckCardLive(role, deck.cards) ? nullptr : "E_EXPEDITION_DEAD";
}

bool checkNeedRecover(const Role& role, const Deck& deck) {
  return std::ranges::any_of(deck.cards, [&](int64_t uid) {
    const Card* whole = findIn(role.cards, uid);
    if (!whole) return false;
    float attack = whole->attack, hp = whole->hp;
    role.expedition.getCardAtkHP(whole->id, attack, hp);
    return attack < std::trunc(whole->attack) || hp < std::trunc(whole->hp);
  });
}

const char* whyNoRecover(const Role& role, const Deck& deck) {
  if (!checkNeedRecover(role, deck)) return "EXPEDITION_RECOVER_HINT2";
  const int32_t* price = recoverPrice(role.expedition);
  if (!price) return "E_EXPEDITION_OVER_RECOVER";
  return role.base.money < *price ? "E_NOT_ENOUGH_MONEY" : nullptr;
}

const int32_t* recoverPrice(const ExpeditionInfo& info) {
  return findAt(ExpeditionManager::instance().recoverPrices, info.heals);
}

}  // namespace kelvara
