#include "config/BossConfig.h"

#include <fmt/format.h>

#include <algorithm>
#include <functional>

#include "base/Lookup.h"
#include "base/StringEx.h"
#include "config/LevelDifficulty.h"
#include "config/Tables.h"
#include "config/TextStrings.h"
#include "config/WeekWindows.h"
#include "config/XmlTable.h"

namespace kelvara {

namespace {

std::optional<Boss> lastRunning(const std::vector<Boss>& bosses) {
  const int32_t now = DateTime::now().getWeekHour();
  std::optional<Boss> last;
  for (const Boss& boss : bosses)
    if (isInOneWeek({boss.starttime, boss.endtime}, now)) last = boss;
  return last;
}

bool readBosses(std::vector<BossShowInfo>& bosses, std::string_view path) {
  const XmlFile file(path);
  const XmlElement list = file.child("BossInfoList");
  refill(bosses, list.children("BossInfo"));
  return static_cast<bool>(list);
}

/// Leaves out ids that aren't numbers.
std::vector<int32_t> readIds(XmlElement::Children rows) {
  std::vector<int32_t> ids;
  for (const XmlElement& row : rows)
    if (int32_t id; readNumber(row.text("id").c_str(), id)) ids.push_back(id);
  return ids;
}

std::vector<std::string> namesOf(const std::vector<int32_t>& cards,
                                 const std::vector<int32_t>& forces) {
  std::vector<std::string> names;
  for (int32_t id : cards)
    if (const CardConfig* card = tables().getCardConfig(id)) names.push_back(card->name);
  for (int32_t force : forces)
    names.push_back(TextStrings::getString(fmt::format("BOSS_SPECIAL_FORCE_{}", force)));
  return names;
}

}  // namespace

void BossBonus::read(const XmlElement& row) {
  row("damage", damage, "desc", desc);
  rewards.load(row);
}

Boss BossConfig::getNowBoss() const { return lastRunning(bosses).value_or(Boss{}); }

Boss BossConfig::getNextBoss() const {
  if (bosses.empty()) return {};
  const int32_t now = DateTime::now().getWeekHour();
  if (now < bosses.front().starttime) return bosses.front();
  for (size_t i = 1; i < bosses.size(); ++i)
    if (bosses[i - 1].endtime <= now && now < bosses[i].starttime) return bosses[i];
  return bosses.front();
}

Boss BossConfig::serverGetBoss() const {
  if (bosses.empty()) return {};
  std::vector<Boss> order = bosses;
  std::ranges::stable_sort(order, std::greater(), &Boss::endtime);
  return lastRunning(order).value_or(order.back());
}

void BossConfig::read(const XmlElement& row) {
  row("name", name, "eventdesc", eventdesc, "weekdesc", weekdesc, "globaldesc", globaldesc,
      "maxfight", maxfight, "starttime", starttime, "endtime", endtime);
  fill(bosses, row.children("BossLevel"));
  fill(slayRewards, row.children("SlayReward"));
  fill(testPrices, row.child("FightTestPrice").children("FightTest"), "price");
  reward.read(row.child("Reward"));
  weekReward.read(row.child("WeekReward"));
  globalReward.read(row.child("GlobalReward"));
}

void GuildBossConfig::read(const XmlElement& row) {
  BossConfig::read(row);
  slayReward.load(row.child("SlayReward"));
}

bool BossConfigManager::Load(std::string_view path) {
  return readOptional(config, XmlFile(path).child("SpecialLevels").child("SpecialLevel"));
}

bool GuildBossConfigManager::load(std::string_view path) {
  return readOptional(config, XmlFile(path).child("SpecialLevels").child("SpecialLevel"));
}

std::string BossShowInfo::getEffectDesc() const {
  std::vector<std::string> names = namesOf(specialCards, specialForces);
  if (specialSex == 1 || specialSex == 2)
    names.push_back(TextStrings::getString(fmt::format("BOSS_SPECIAL_SEX_{}", specialSex)));
  return StringEx::join(names, ", ");
}

std::string BossShowInfo::getAbandonDesc() const {
  return StringEx::join(namesOf(abandonCards, abandonForces), ", ");
}

void BossShowInfo::read(const XmlElement& row) {
  row("name", name, "limitTurn", limitTurn, "baseHP", baseHP, "bossPos", bossPos);
  id = row.number("id");
  effectParam = row.number("effectParam");
  row.child("SpecialSex")("id", specialSex);
  specialCards = readIds(row.children("SpecialCard"));
  specialForces = readIds(row.children("SpecialForce"));
  abandonCards = readIds(row.children("AbandonCard"));
  abandonForces = readIds(row.children("AbandonForce"));
  readBattleSide(battle, row.child("Battle"));
}

bool BossShowInfoManager::load(std::string_view path) { return readBosses(bosses_, path); }
bool BossShowInfoManager::loadGuild(std::string_view path) {
  return readBosses(guildBosses_, path);
}

bool BossShowInfoManager::getBossShowInfo(int32_t id, BossShowInfo& info) const {
  return copyTo(info, findBy(bosses_, &BossShowInfo::id, id));
}

bool BossShowInfoManager::getGuildBossShowInfo(int32_t id, BossShowInfo& info) const {
  return copyTo(info, findBy(guildBosses_, &BossShowInfo::id, id));
}

bool BossShowInfoManager::checkDeck(const std::vector<Card>& deck, const BossShowInfo& info) {
  return !deck.empty() && std::ranges::all_of(deck, [&](const Card& card) {
    return tables().getCardConfig(card.id) && !contains(info.abandonCards, card.id) &&
           !contains(info.abandonForces, card.getCountry());
  });
}

}  // namespace kelvara
