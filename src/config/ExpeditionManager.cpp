#include "config/ExpeditionManager.h"

#include <algorithm>

#include "base/Lookup.h"
#include "config/Tables.h"
#include "config/XmlTable.h"
#include "model/Role.h"

namespace kelvara {

namespace {

std::vector<Card> cardsOf(const Role& role, const std::vector<int64_t>& uids) {
  std::vector<Card> cards;
  for (int64_t uid : uids)
    if (uid != 0) cards.push_back(role.getCard(uid));
  return cards;
}

}  // namespace

void ExpeditionLevelInfo::read(const XmlElement& row) {
  LevelEnemy::read(row);
  row("id", id, "preid", preid, "star", star, "pp", pp, "x", x, "y", y);
}

bool ExpeditionManager::Load(std::string_view path) {
  clear();
  const XmlFile file(path);
  const XmlElement event = file.child("ExpeditionLevels");
  if (!event) return false;
  event("starttime", starttime, "costpp", costpp, "eventdesc", eventdesc);
  endtime = event.number("endtime");
  fill(recoverPrices, event.child("RecoverPrice").children("Recover"), "price");
  fill(levels_, event.children("Level"), "id", keepFirst);

  const auto readField = [this](ExpeditionBattleField& field, const XmlElement& row) {
    row("bfid", field.bfid, "name", field.name, "bgstr", field.bgstr, "AI", field.AI);
    for (const char* name : {"country1", "country2", "country3", "country4"})
      if (row.has(name)) field.countries.push_back(row.number(name));
    readLevels(field, row);
  };
  fill(battleFields_, event.children("BattleField"), "bfid", keepFirst, readField);

  fill(templates_, file.child("SpecialReward").children("RankRewardTemplate"));
  return true;
}

int32_t ExpeditionManager::getBattleFieldLevelIndex(int32_t bfid, int32_t levelId) const {
  const ExpeditionBattleField* field = getBattleFieldInfo(bfid);
  if (!field) return -1;
  const auto level = std::ranges::find(field->levels, levelId);
  return level == field->levels.end() ? -1 : static_cast<int32_t>(level - field->levels.begin());
}

int32_t ExpeditionManager::starsOf(const ExpeditionBattleField& field, size_t levels) const {
  int32_t stars = 0;
  for (size_t i = 0; i < levels; ++i) stars += levels_.at(field.levels[i]).star;
  return stars;
}

int32_t ExpeditionManager::getBattleFieldStars(int32_t bfid, int32_t levelId) const {
  const int32_t last = getBattleFieldLevelIndex(bfid, levelId);
  return last < 0 ? 0 : starsOf(battleFields_.at(bfid), last + 1);
}

int32_t ExpeditionManager::getBattleFieldTotalStars(int32_t index) const {
  if (index < 0 || index >= std::min<int32_t>(4, std::ssize(battleFields_))) return 0;
  const ExpeditionBattleField& field = std::next(battleFields_.begin(), index)->second;
  return starsOf(field, field.levels.size());
}

SpecialReward ExpeditionManager::rewardAt(const DateTime& now) const {
  SpecialReward given;
  chooseReward(templates_, given, [&](const RankRewardTemplate& each) {
    return now.isIn(each.starttime, each.endtime);
  });
  return given;
}

bool ExpeditionManager::getCurrentReward() {
  if (templates_.empty()) return false;
  reward = rewardAt(DateTime::now());
  return true;
}

bool ExpeditionManager::checkDeckCardCountry(const std::vector<Card>& cards,
                                             const std::vector<int32_t>& countries) {
  return std::ranges::all_of(cards, [&](const Card& card) {
    return !tables().getCardConfig(card.id) || contains(countries, card.getCountry());
  });
}

bool ExpeditionManager::checkDeckCardCountry(const Role& role, const std::vector<int64_t>& cardUids,
                                             const std::vector<int32_t>& countries) {
  return checkDeckCardCountry(cardsOf(role, cardUids), countries);
}

bool ExpeditionManager::checkDeckCardLive(const Role& role, const std::vector<Card>& cards) {
  return std::ranges::all_of(cards, [&](Card card) {
    return !role.expedition.getCardAtkHP(card.id, card.attack, card.hp) || card.hp > 0;
  });
}

bool ExpeditionManager::checkDeckCardLive(const Role& role, const std::vector<int64_t>& cardUids) {
  return checkDeckCardLive(role, cardsOf(role, cardUids));
}

}  // namespace kelvara
