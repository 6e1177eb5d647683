#include "config/CompeteConfig.h"

#include <algorithm>

#include "base/Lookup.h"
#include "config/CardPool.h"
#include "config/Tables.h"
#include "config/XmlTable.h"

namespace kelvara {

void CompeteMode::read(const XmlElement& row) {
  row("type", type, "pp", pp, "specialpp", specialpp, "startdayhour", startdayhour, "enddayhour",
      enddayhour, "name", name, "desc", desc, "mailtitle", mailtitle, "mailtext", mailtext);
}

bool CompeteConfig::load(std::string_view path) {
  *this = {};
  const XmlFile file(path);
  for (const XmlElement& row : file.children("Compete")) {
    int32_t type;
    if (!readNumber(row.text("type").c_str(), type)) return false;
    modes_.emplace_back().read(row);
  }
  fill(templates_, file.children("RankRewardTemplate"));
  // Part of the table, though no screen shows them.
  fill(specialTemplates_, file.children("RankSpecialRewardTemplate"));
  return true;
}

bool CompeteConfig::calcReward(int32_t rewardKey, SpecialReward& reward) const {
  return chooseReward(templates_, reward, [=](const RankRewardTemplate& each) {
    return each.onlinestart <= rewardKey && rewardKey <= each.onlineend;
  });
}

bool CompeteConfig::getCompeteMode(int32_t type, CompeteMode& mode) const {
  return copyTo(mode, findBy(modes_, &CompeteMode::type, type));
}

bool CompeteConfig::checkCompeteDeck(const std::vector<Card>& cards, int32_t type) {
  const auto allAre = [&](auto rule) { return std::ranges::all_of(cards, rule); };
  if (cards.empty()) return false;
  if (type == 2) {
    // Cards without a country are ignored before the first that has one, and refused after it.
    const auto first =
        std::ranges::find_if(cards, [](const Card& card) { return card.getCountry() >= 0; });
    return std::all_of(first, cards.end(),
                       [&](const Card& card) { return card.getCountry() == first->getCountry(); });
  }
  if (type == 3) return allAre(&Card::isFemale);
  if (type == 4)
    return allAre([](const Card& card) {
      const CardConfig* config = tables().getCardConfig(card.id);
      return config && config->rarity < 4;
    });
  return true;
}

void EntireCompeteMode::read(const XmlElement& row) {
  row("type", type, "cardpool", cardpool, "name", name, "desc", desc, "mailtitle", mailtitle,
      "mailtext", mailtext);
}

void EntireCompeteConfig::read(const XmlElement& row) {
  row("starttime", starttime, "endtime", endtime, "dailycount", dailycount, "desc", desc);
  reward.read(row.child("Reward"));
}

bool EntireCompeteManager::load(std::string_view path) {
  *this = {};
  const XmlFile file(path);
  if (!readOptional(config, file.child("Event"))) return false;
  fill(modes_, file.children("Compete"));
  return true;
}

const EntireCompeteMode* EntireCompeteManager::getEntireCompeteMode(int32_t type) const {
  return findBy(modes_, &EntireCompeteMode::type, type);
}

namespace {

/// What a mode demands of every card. Country and sex come from the card itself or, in the
/// catalogue, from its configuration.
bool admits(int32_t type, int32_t country, bool female) {
  if (type == 2) return female;
  if (type == 3) return !female;
  return type < 4 || type > 7 || country == type - 4;
}

}  // namespace

bool EntireCompeteManager::checkCompeteDeck(const std::vector<Card>& cards, int32_t type,
                                            int32_t pool) {
  if (cards.empty() || type < 0 || type > 9) return false;
  if (type == 1)
    return std::ranges::adjacent_find(cards, [](const Card& before, const Card& card) {
             return before.getCountry() >= 0 && card.getCountry() != before.getCountry();
           }) == cards.end();
  const std::vector<int32_t> ids =
      type == 9 ? getEntireCompeteCards(type, pool) : std::vector<int32_t>{};
  return std::ranges::all_of(cards, [&](const Card& card) {
    if (type == 9) return contains(ids, card.id);
    return admits(type, card.getCountry(), card.isFemale());
  });
}

std::vector<int32_t> EntireCompeteManager::getEntireCompeteCards(int32_t type, int32_t pool) {
  if (type < 0 || type > 9) return {};
  if (type == 9) return CardPool::instance().getEntireCards(pool);
  std::vector<int32_t> ids;
  tables().getCardGuideList(ids);
  std::erase_if(ids, [=](int32_t id) {
    const CardConfig* card = tables().getCardConfig(id);
    return !card || card->type != CardConfig::Normal || !admits(type, card->country, card->female);
  });
  return ids;
}

int32_t EntireCompeteManager::getPoint(int32_t points, int32_t enemyPoints, int32_t count) {
  const int32_t base = count < 20 ? 25 - count : 5;
  return points < enemyPoints ? base + (enemyPoints - points) / 8 : base;
}

}  // namespace kelvara
