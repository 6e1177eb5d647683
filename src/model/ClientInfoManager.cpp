#include "model/ClientInfoManager.h"

#include <algorithm>
#include <array>

#include "base/Clock.h"
#include "base/Host.h"
#include "base/Log.h"
#include "base/LoginType.h"
#include "base/Lookup.h"
#include "base/Surroundings.h"
#include "config/LevelInfoManager.h"
#include "config/Tables.h"
#include "model/CardRules.h"
#include "model/GearRules.h"
#include "model/GrowthRules.h"
#include "model/RoleChanges.h"
#include "model/StoryRules.h"

namespace kelvara {
namespace {

constexpr int32_t kBattleEndReply = 103;

/// What a deck slot holds. 0 is an empty slot, even if the server has sent a record with that id.
template <class Record>
const Record* inSlot(const std::map<int64_t, Record>& owned, int64_t uid) {
  return uid != 0 ? findIn(owned, uid) : nullptr;
}

template <class Records>
void addUids(const Records& records, std::set<int64_t>& uids, auto&& wanted) {
  for (const auto& [uid, record] : records)
    if (wanted(record)) uids.insert(uid);
}

bool ownsAnother(const Role& role, const Card& card, auto&& suits) {
  return std::ranges::any_of(role.cards, [&](const auto& entry) {
    return entry.first != card.uid && suits(entry.second);
  });
}

/// Whether the player has at least one item whose id suits.
template <class Item>
bool holdsOne(const std::map<int32_t, Item>& held, auto&& suits) {
  return std::ranges::any_of(
      held, [&](const auto& entry) { return entry.second.count > 0 && suits(entry.first); });
}

bool isSkinFor(int32_t cardId, int32_t skinId) {
  const SkinConfig* skin = tables().getSkinConfig(skinId);
  return skin && skin->cardId == cardId;
}

bool canGrowUp(const Role& role, const Card& card) {
  return !hasTopLevel(card) &&
         ownsAnother(role, card, [&](const Card& other) { return isMaterial(role, other); });
}

bool canBless(const Role& role, const Card& card) {
  return holdsOne(role.inscriptions, [&](int32_t id) {
    const InscriptionConfig* inscription = tables().getInscriptionConfig(id);
    return inscription && inscription->rarity <= kInscriptionRules.topRarity(card);
  });
}

bool canCompose(const Role& role, const Card& card) {
  return !hasAllStars(card) &&
         ownsAnother(role, card, [&](const Card& other) { return other.id == card.id; });
}

bool canEvolve(const Role& role, const Card& card) {
  const CardEvolveConfig price = evolvePrice(card);  // 0 pills if not in the table
  return !cannotEvolve(card) && countOf(role.evolvePills, price.pillType) >= price.pillCount;
}

bool canEnchant(const Role& role, const Card& card, const CardConfig& config) {
  const int32_t topRarity = kRuneRules.topRarity(card);
  if (card.stars != config.maxStar || topRarity < 1) return false;
  return holdsOne(role.runes, [&](int32_t id) {
    const RuneConfig* rune = tables().getRuneConfig(id);
    return rune && rune->rarity <= topRarity;
  });
}

bool canChangeSkin(const Role& role, const Card& card, const CardConfig& config) {
  return card.stars == config.maxStar && holdsOne(role.skins, [&](int32_t id) {
           return id != card.skin && isSkinFor(card.id, id);
         });
}

}  // namespace

ClientInfoManager::ClientInfoManager() {
  battle.battleType = Surroundings::instance().lastBattleType();
}

void ClientInfoManager::setCurrentBattleType(int32_t type) {
  battle.battleType = type;
  Surroundings::instance().setLastBattleType(type);
}

float ClientInfoManager::getBattleSpeedRatio() const {
  constexpr std::array<float, 4> kRatios = {2, 5, 10, 20};
  const bool isKnown = battle.speedSetting >= 1 && battle.speedSetting <= 4;
  return kRatios[isKnown ? battle.speedSetting - 1 : 0];
}

void ClientInfoManager::updateReward(const RoleBase& base, const GeneralRewardsReturn& rewards) {
  applyReward(role, base, rewards);
  GuildMember* self = GuildManager::instance().GetSelfMember();
  if (rewards.contribute > 0 && self) {
    self->contribution += rewards.contribute;
    self->totalContribution += rewards.contribute;
  }
}

int32_t ClientInfoManager::getPlayerRewardCount(const GeneralRewardInfo& item) const {
  const RewardKind* kind = getRewardKind(item.type);
  if (kind && kind->balance) return role.base.*kind->balance;
  switch (item.type) {
    case RewardType::CardInstance:
      return role.cards.contains(item.cardInstance.uid);
    case RewardType::Inscription:
      return countOf(role.inscriptions, item.inscription.id);
    case RewardType::Rune:
      return countOf(role.runes, item.rune.id);
    case RewardType::CardEvolvePill:
      return countOf(role.evolvePills, item.cardEvolve.type);
    case RewardType::FestivalMoney:
      return countOf(role.festivalMoney, item.festivalMoney.id);
    case RewardType::Skin:
      return countOf(role.skins, item.skin.id);
    default:
      return 0;
  }
}

void ClientInfoManager::updatePlayerTutorialProgress(const RoleBase& base, int32_t replyType) {
  if (replyType == kBattleEndReply) {
    role.base.tutorialProgress = base.tutorialProgress;
  } else if (!isTutorialFinished() && ++role.base.tutorialProgress == kLastTutorialStep) {
    if (Surroundings::instance().loginType() == LoginType::International)
      Host::instance().logCompletedTutorialEvent(std::to_string(kLastTutorialStep));
  }
}

void ClientInfoManager::submitData(std::string_view serverName, int32_t serverId) const {
  constexpr std::array<int32_t, 4> kStoresWithRoles = {
      LoginType::Uc, LoginType::Vivo, LoginType::OrderAndReceipt, LoginType::SocialSite};
  const RoleBase& base = role.base;
  Host& host = Host::instance();
  if (std::ranges::count(kStoresWithRoles, Surroundings::instance().loginType()))
    host.submitRoleData(base.playerId, base.name, base.level, base.createTime.getTime_t(),
                        serverName, serverId);
  host.setUserId(base.account);
  log("setAccount: {}", base.account);
  host.setAccount(base.account, base.level, serverId);
}

bool ClientInfoManager::checkLevelEnable(int32_t levelId) const {
  const LevelInfo* level = LevelInfoManager::instance().getLevelInfo(levelId);
  if (!level) return false;
  return level->preid < 0 || (level->chance != 0 && isReachable(role, *level));
}

bool ClientInfoManager::checkBattleFieldEnable(const BattleFieldInfo* field) const {
  return field && std::ranges::any_of(field->levels, [&](int32_t id) {
           const LevelInfo* level = LevelInfoManager::instance().getLevelInfo(id);
           return level && isReachable(role, *level);
         });
}

bool ClientInfoManager::checkCampaignEnable(const BattleFieldInfo* field) const {
  return field && field->campaign != -1 &&
         std::ranges::all_of(field->levels, [&](int32_t id) { return starsOf(role, id) > 0; });
}

void ClientInfoManager::getEnabledBattleField(std::set<int32_t>& ids) const {
  for (const auto& [id, field] : LevelInfoManager::instance().battleFields())
    if (checkBattleFieldEnable(&field)) ids.insert(id);
}

void ClientInfoManager::getEnabledCampaign(std::set<int32_t>& ids) const {
  for (const auto& [id, field] : LevelInfoManager::instance().battleFields())
    if (checkCampaignEnable(&field)) ids.insert(field.campaign);
}

bool ClientInfoManager::limitShopItemInsale() const {
  const int64_t now = DateTime::now().getTime_t();
  return std::ranges::any_of(shop.shopItems, [now](const ShopInfo& item) {
    return item.limited && item.startTime.getTime_t() <= now && now < item.endTime.getTime_t();
  });
}

const Strategy* ClientInfoManager::getDeckStrategy(int64_t index) const {
  return inSlot(role.strategies, deckAt(role.decks.decks, index).strategy);
}

int32_t ClientInfoManager::getDeckCardCount(int64_t index) const {
  return static_cast<int32_t>(deckAt(role.decks.decks, index).cards.size());
}

const Card* ClientInfoManager::getDeckCard(int64_t index, int32_t slot) const {
  const std::vector<int64_t>& cards = deckAt(role.decks.decks, index).cards;
  return slot >= 0 && slot < std::ssize(cards) ? inSlot(role.cards, cards[slot]) : nullptr;
}

std::vector<Card> ClientInfoManager::getPlayerCurrentDeckInfo() const {
  return heldCards(role, deckAt(role.decks.decks, role.decks.current).cards);
}

std::vector<Card> ClientInfoManager::getPlayerCurrentDefDeckInfo() const {
  return heldCards(role, role.decks.defensiveDeck.cards);
}

Strategy ClientInfoManager::getPlayerDefStrategyInfo() const {
  return valueOr(inSlot(role.strategies, role.decks.defensiveDeck.strategy));
}

int32_t ClientInfoManager::getPlayerCurrentStrategyStartTurn(int64_t index) const {
  return deckAt(role.decks.decks, index).strategyStartTurn;
}

bool ClientInfoManager::getCardInfo(int64_t uid, Card& card) const {
  return copyTo(card, findIn(role.cards, uid));
}

bool ClientInfoManager::getStrategyInfo(int64_t uid, Strategy& strategy) const {
  return copyTo(strategy, findIn(role.strategies, uid));
}

bool ClientInfoManager::getInscriptionInfo(int32_t id, InscriptionInfo& info) const {
  return copyTo(info, findIn(role.inscriptions, id));
}

bool ClientInfoManager::getRuneInfo(int32_t id, RuneInfo& info) const {
  return copyTo(info, findIn(role.runes, id));
}

bool ClientInfoManager::getSkinInfo(int32_t id, SkinInfo& info) const {
  return copyTo(info, findIn(role.skins, id));
}

void ClientInfoManager::getAllCards(std::set<int64_t>& uids) const {
  addUids(role.cards, uids, [](const Card&) { return true; });
}

void ClientInfoManager::getAllStrategies(std::set<int64_t>& uids) const {
  addUids(role.strategies, uids, [](const Strategy&) { return true; });
}

void ClientInfoManager::getMaxLevelCards(std::set<int64_t>& uids) const {
  addUids(role.cards, uids, [](const Card& card) { return card.level >= card.getMaxLevel(); });
}

void ClientInfoManager::getMaxStarsCards(std::set<int64_t>& uids) const {
  addUids(role.cards, uids, [](const Card& card) {
    const CardConfig* config = configOf(card);
    return config && card.stars == config->maxStar;
  });
}

void ClientInfoManager::getSameCards(int32_t id, std::set<int64_t>& uids) const {
  addUids(role.cards, uids, [id](const Card& card) { return card.id == id; });
}

bool ClientInfoManager::getSkinByCard(int32_t cardId, std::vector<SkinInfo>& skins) const {
  const size_t before = skins.size();
  for (const auto& [id, skin] : role.skins)
    if (skin.count > 0 && isSkinFor(cardId, id)) skins.push_back(skin);
  return skins.size() > before;
}

void ClientInfoManager::setServerTime(const DateTime& time) {
  ServerClock::instance().set(time.getTime_t());
}

int64_t ClientInfoManager::getServerTime_t() { return ServerClock::instance().seconds(); }

void ClientInfoManager::updateAP() { regenerateAP(role.base, DateTime::now()); }
void ClientInfoManager::updatePP() { regeneratePP(role.base, DateTime::now()); }

void ClientInfoManager::checkCardNotify(const Card* card, bool& growup, bool& bless, bool& compose,
                                        bool& evolve, bool& enchant, bool& skin) const {
  if (!card) return;
  growup |= canGrowUp(role, *card);
  bless |= canBless(role, *card);
  const CardConfig* config = tables().getCardConfig(card->id);
  if (!config) return;
  compose |= canCompose(role, *card);
  evolve |= canEvolve(role, *card);
  enchant |= canEnchant(role, *card, *config);
  skin |= canChangeSkin(role, *card, *config);
}

int32_t ClientInfoManager::checkCanExchangeStrategyNumber() const {
  return static_cast<int32_t>(std::ranges::count_if(role.strategyPieces, [](const auto& entry) {
    const StrategyConfig* config = tables().getStrategyConfig(entry.first);
    return config && entry.second.count >= config->piece;
  }));
}

int32_t ClientInfoManager::checkCardPieceExchangeNum() const {
  return static_cast<int32_t>(std::ranges::count_if(role.cardPieces, [](const auto& entry) {
    const int32_t need = piecesNeeded(entry.first);
    return need > 0 && entry.second.count >= need;
  }));
}

}  // namespace kelvara
