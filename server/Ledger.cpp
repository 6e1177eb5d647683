#include "server/Ledger.h"

#include <algorithm>

#include "base/Lookup.h"
#include "base/Random.h"
#include "config/ChestBoxManager.h"
#include "config/RandomBoxManager.h"
#include "config/Tables.h"
#include "model/ClientInfoManager.h"
#include "model/RoleChanges.h"
#include "server/GuildPurse.h"
#include "server/Guilds.h"

namespace kelvara {

namespace {

using Gains = GeneralRewardsReturn;

/// A reward that is a plain amount.
struct Amount {
  int32_t type;
  int32_t Gains::* gained;
  int32_t RoleBase::* purse = nullptr;  // null for what `grant` treats specially, and for tickets
  int32_t lacking = "E_EXCHANGE_COST_NOT_ENOUGH"_code;
};

constexpr Amount kAmounts[] = {
    {RewardType::Gold, &Gains::gold, &RoleBase::gold, "E_NOT_ENOUGH_GOLD"_code},
    {RewardType::Money, &Gains::money, &RoleBase::money, "E_NOT_ENOUGH_MONEY"_code},
    {RewardType::Ginseng, &Gains::ginseng, &RoleBase::apPill, "E_TILIWAN_NOT_ENOUGH"_code},
    {RewardType::Ganoderma, &Gains::ganoderma, &RoleBase::ppPill, "E_JINGLIWAN_NOT_ENOUGH"_code},
    {RewardType::Token, &Gains::token, &RoleBase::token, "E_NOT_ENOUGH_TOKEN"_code},
    {RewardType::Honor, &Gains::honor, &RoleBase::honor, "E_NOT_ENOUGH_HONOR"_code},
    {RewardType::Tiger, &Gains::tiger, &RoleBase::tiger, "E_NOT_ENOUGH_TIGER"_code},
    {RewardType::Jade, &Gains::jade, &RoleBase::jade, "E_NOT_ENOUGH_JADE"_code},
    {RewardType::Dragon, &Gains::dragon, &RoleBase::dragon, "E_NOT_ENOUGH_DRAGON"_code},
    {RewardType::Crystal, &Gains::crystal, &RoleBase::crystal, "E_NOT_ENOUGH_CRYSTAL"_code},
    {RewardType::Ticket, &Gains::ticket},
    {RewardType::Exp, &Gains::exp},
    {RewardType::AP, &Gains::ap},
    {RewardType::Contribute, &Gains::contribute},
    {RewardType::GuildWood, &Gains::wood},
    {RewardType::GuildStone, &Gains::stone},
};

const Amount* amountOf(int32_t type) { return findBy(kAmounts, &Amount::type, type); }

/// Calls `work(held, gained, item)` for a reward that is a number of equal items.
bool withItem(const GeneralRewardInfo& reward, auto work) {
  const auto as = [&]<class Item>(std::map<int32_t, Item> Role::* held,
                                  std::vector<Item> Gains::* gained) {
    const RewardKind& kind = *getRewardKind(reward.type);
    return work(held, gained, Item{kind.words[0](reward), kind.words[1](reward)});
  };
  switch (reward.type) {
    case RewardType::StrategyPiece:
      return as(&Role::strategyPieces, &Gains::strategyPieces);
    case RewardType::Inscription:
      return as(&Role::inscriptions, &Gains::inscriptions);
    case RewardType::CardPiece:
      return as(&Role::cardPieces, &Gains::cardPieces);
    case RewardType::Rune:
      return as(&Role::runes, &Gains::runes);
    case RewardType::CardEvolvePill:
      return as(&Role::evolvePills, &Gains::cardEvolvePills);
    case RewardType::FestivalMoney:
      return as(&Role::festivalMoney, &Gains::festivalMoney);
    case RewardType::Skin:
      return as(&Role::skins, &Gains::skins);
  }
  return false;
}

/// A reward that names no chance is certain.
bool drops(const GeneralRewardInfo& reward) {
  const RewardKind* kind = getRewardKind(reward.type);
  if (!kind) return false;
  return !kind->rate || kind->rate(reward) <= 0 ||
         util::random_int(1, 10'000) <= kind->rate(reward);
}

Card commonCard() {
  constexpr int32_t kAnyCountry = 4, kAnyRarity = 4, kAnySex = 2;
  const auto roll = [] { return util::random_int(1, 100); };
  return makeCard(tables().getBattleRandomCard(roll, kAnyCountry, kAnyRarity, kAnySex), 1, 1);
}

void collectCard(GameWorld& world, Card card, Gains& gains) {
  card.uid = newUid(world);
  if (card.id != 0) gains.cards.push_back(card);
}

void collect(GameWorld& world, const GeneralRewards& rewards, Gains& gains) {
  for (const GeneralRewardInfo& reward : rewards.items) {
    if (!drops(reward)) continue;
    if (const Amount* amount = amountOf(reward.type))
      gains.*amount->gained +=
          util::random_int(reward.value, std::max(reward.value, reward.valueMax));
    withItem(reward,
             [&](auto, auto gained, auto item) { return (gains.*gained).push_back(item), true; });
    const int32_t copies = std::max(reward.value, 1);
    switch (reward.type) {
      case RewardType::Card:
        for (int32_t i = 0; i < copies; ++i)
          collectCard(world, makeCard(reward.card.id, reward.card.level, reward.card.star), gains);
        break;
      case RewardType::CardInstance:
        collectCard(world, reward.cardInstance, gains);
        break;
      case RewardType::Pool:  // this server has one: the common cards
        for (int32_t i = 0; i < reward.pool.count; ++i) collectCard(world, commonCard(), gains);
        break;
      case RewardType::Strategy:
        for (int32_t i = 0; i < copies; ++i)
          gains.strategies.push_back({newUid(world), reward.strategy.id, reward.strategy.level});
        break;
      case RewardType::StrategyInstance:
        gains.strategies.emplace_back(reward.strategyInstance).uid = newUid(world);
        break;
      case RewardType::RandomBox:
        collect(world,
                RandomBoxManager::instance().getRandomBoxResult(reward.randomBox.type,
                                                                reward.randomBox.count),
                gains);
        break;
      case RewardType::ChestBox:
        collect(world,
                ChestBoxManager::instance().getChestBoxResult(reward.chestBox.type,
                                                              reward.chestBox.extra),
                gains);
        break;
    }
  }
}

void gainLevels(RoleBase& base) {
  while (base.level + 1 < tables().getRoleMaxLevel() &&
         base.exp >= tables().getRoleExp(base.level)->exp) {
    base.exp -= tables().getRoleExp(base.level)->exp;
    const RoleExpConfig& grants = *tables().getRoleExp(++base.level);
    base.hp = grants.hp;
    base.deckCost = grants.cost;
    base.deckSlots = tables().getRoleExp(base.level - 1)->slot;  // as the deck editor promises
    base.ap = std::max<int16_t>(base.ap, grants.ap);
  }
  base.exp = std::min(base.exp, tables().getRoleExp(base.level)->exp);  // at the top level
}

/// Energy doesn't regenerate at its cap, so the wait for the next point starts when some is spent.
bool spend(auto& energy, DateTime& stamp, int32_t cap, int32_t points, const DateTime& now) {
  if (points < 0 || energy < points) return false;
  if (energy >= cap) stamp = now;
  energy -= points;
  return true;
}

/// After a flight westward, or with a clock that was ahead, the player's times may lie in the
/// future, and everything that counts from them would stand still until then.
void limitToNow(Role& role, const DateTime& now) {
  const auto limit = [&](DateTime& time, int64_t mostAhead = 0) {
    if (DateTime::timeSpan(time, now) > mostAhead) time = now;
  };
  limit(role.base.apTime);
  limit(role.base.ppTime);
  limit(role.base.arenaRefreshTime, 60 * common().PVPIntervalMinute);
  for (auto& claim : role.activity.records) limit(claim.time);
}

struct Uids {
  static constexpr const char* kName = "uids";
  int64_t last = 5'000'000'000;  // beyond 32 bits, as those of a real server are
};

}  // namespace

GeneralRewardsReturn grant(GameWorld& world, const GeneralRewards& rewards) {
  Gains gains;
  collect(world, rewards, gains);
  RoleBase base = world.base();
  for (const Amount& amount : kAmounts)
    if (amount.purse) base.*amount.purse += gains.*amount.gained;
  base.ap = static_cast<int16_t>(std::min<int32_t>(base.ap + gains.ap, INT16_MAX));
  base.exp += gains.exp;
  gainLevels(base);
  creditGuild(world, gains);
  applyReward(world.role(), base, gains);
  return gains;
}

void addRewards(GeneralRewards& rewards, const GeneralRewards& more) {
  rewards.items.insert(rewards.items.end(), more.items.begin(), more.items.end());
}

bool pay(int32_t& purse, int32_t price) {
  if (price < 0 || purse < price) return false;
  purse -= price;
  return true;
}

void pay(GameWorld& world, int32_t type, int32_t price) {
  RoleBase& base = world.base();
  if (type == RewardType::AP) {
    if (!spend(base.ap, base.apTime, vipOf(base).apMax, price, world.now()))
      refuse("E_NOT_ENOUGH_AP"_code);
  } else if (type == RewardType::Contribute) {
    if (!pay(world.state<GuildPurse>().contribution, price)) refuse("E_NOT_ENOUGH_CONTRIBUTE"_code);
  } else {
    const Amount* amount = amountOf(type);
    if (!amount) refuse("E_EXCHANGE_COST_NOT_ENOUGH"_code);
    if (!amount->purse || !pay(base.*amount->purse, price)) refuse(amount->lacking);
  }
}

void pay(GameWorld& world, const GeneralRewards& price) {
  Role& role = world.role();
  const auto takeItems = [&](auto held, auto, auto item) {
    auto* own = findIn(role.*held, item.id);
    return own && pay(own->count, item.count);
  };
  for (const GeneralRewardInfo& part : price.items) {
    const bool isTaken = part.type == RewardType::CardInstance
                             ? role.cards.erase(part.cardInstance.uid)
                             : withItem(part, takeItems);
    if (!isTaken) pay(world, part.type, part.value);
  }
}

void payPP(GameWorld& world, int32_t points) {
  RoleBase& base = world.base();
  if (!spend(base.pp, base.ppTime, vipOf(base).ppMax, points, world.now()))
    refuse("E_NOT_ENOUGH_PP"_code);
}

void regenerate(GameWorld& world) {
  limitToNow(world.role(), world.now());
  regenerateAP(world.base(), world.now());
  regeneratePP(world.base(), world.now());
}

void advanceTutorial(GameWorld& world) {
  if (world.base().tutorialProgress < ClientInfoManager::kLastTutorialStep)
    ++world.base().tutorialProgress;
}

int64_t newUid(GameWorld& world) { return ++world.state<Uids>().last; }

Card& ownedCard(GameWorld& world, int64_t uid) {
  Card* card = findIn(world.role().cards, uid);
  if (!card) refuse("E_CARD_NOT_EXIST"_code);
  return *card;
}

const Card& remake(Card& card) {
  card.makeInfo(card.id, card.level, card.stars, card.inscription, card.rune, card.skin);
  return card;
}

}  // namespace kelvara
