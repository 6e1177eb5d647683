#include "model/BattleReplay.h"

#include "base/Settings.h"
#include "base/Xml.h"

namespace kelvara {

namespace {

bool loadPlayerInfo(BattlePlayerInfo& info, const XmlElement& element) {
  info.cards.clear();
  if (!element) return false;
  info.name = element.text("name");
  info.icon = element.number("icon");
  info.level = element.number("level");
  info.hp = element.number("HP");
  info.strategy.id = element.number("StrategyID");
  info.strategy.level = element.number("StrategyLevel");
  info.strategyStartTurn = element.number("AI");
  for (const XmlElement& card : element.children("Card"))
    info.cards.push_back(makeCard(card.number("id"), card.number("level"), card.number("star"),
                                  card.number("inscription"), card.number("rune"),
                                  card.number("skin")));
  return true;
}

bool loadRandomInfo(BattleRandInfo& info, const XmlElement& element) {
  info.rolls.clear();
  for (const XmlElement& roll : element.children("r"))
    info.rolls.push_back(static_cast<int8_t>(roll.number("v")));
  return static_cast<bool>(element);
}

bool loadTurns(std::vector<int32_t>& turns, const XmlElement& element) {
  turns.clear();
  for (const XmlElement& turn : element.children("t"))
    if (const int32_t number = turn.number("v"); number > 0) turns.push_back(number);
  return static_cast<bool>(element);
}

}  // namespace

bool BattleReplay::load(std::string_view path) {
  const auto document = util::load_xml(path);
  const XmlElement root = *document;
  if (!loadPlayerInfo(playerInfoDown, root.child("Player1")) ||
      !loadPlayerInfo(playerInfoUp, root.child("Player2")) ||
      !loadRandomInfo(randInfo, root.child("RandInfo")))
    return false;
  specialInfo.clear();
  const XmlElement special = root.child("SpecialInfo");
  if (!special) return false;
  specialInfo.load(special);
  return loadTurns(turnsOfStrategy, root.child("ListStr"));
}

void BattleReplay::saveReplayInfo(const BattlePlayerInfo& down, const BattlePlayerInfo& up,
                                  const BattleRandInfo& rand, const BattleSpecialInfo& special) {
  playerInfoDown = down;
  playerInfoUp = up;
  randInfo = rand;
  specialInfo = special;
  turnsOfStrategy.clear();
}

std::string BattleReplayManager::saveReplayToString(BattleReplay& replay) const {
  replay.time = DateTime::now();
  return createToJson(replay);
}

void BattleReplayManager::saveReplayClient(BattleReplay& replay) const {
  Settings& settings = Settings::instance();
  settings.set(stored::kReplay, saveReplayToString(replay));
  settings.set(stored::kReplayType, replay.battleType);
  settings.set(stored::kReplayBoss, createToJson(replay.boss));
  settings.flush();
}

bool BattleReplayManager::loadReplay(BattleReplay& replay) const {
  BattleReplay last;
  const Settings& settings = Settings::instance();
  if (!parseFromJson(last, settings.get(stored::kReplay))) return false;
  last.battleType = settings.get(stored::kReplayType);
  // Older versions of the game didn't store the boss.
  if (BossFight boss; parseFromJson(boss, settings.get(stored::kReplayBoss))) last.boss = boss;
  replay = std::move(last);
  return true;
}

}  // namespace kelvara
