#include "model/GeneralRewards.h"

#include <strings.h>

#include <algorithm>
#include <iterator>

#include "base/Format.h"
#include "config/Tables.h"
#include "config/TextStrings.h"

namespace kelvara {

namespace {

using Info = GeneralRewardInfo;

constexpr const char* kNameless = " ";

template <class Config>
std::string nameIn(const Config* config) {
  return config ? config->name : kNameless;
}
std::string cardName(int32_t id) { return nameIn(tables().getCardConfig(id)); }
std::string skinName(int32_t id) { return nameIn(tables().getSkinConfig(id)); }
/// Inscriptions and runes take the name of their skill; id 0 is a random one.
std::string skillName(int32_t id) {
  if (id == 0) return TextStrings::getString("INSCRIPTION_RANDOM_NAME");
  return nameIn(tables().getSkillConfig(id));
}

/// The number at the end of a path of members.
template <auto... path>
constexpr RewardWord at(const char* attribute = nullptr, int32_t missing = 0) {
  return {.read = [](const Info& reward) -> const int32_t& { return (reward.*....*path); },
          .change = [](Info& reward) -> int32_t& { return (reward.*....*path); },
          .attribute = attribute,
          .missing = missing};
}
template <auto... path>
constexpr RewardWord required(const char* attribute) {
  RewardWord word = at<path...>(attribute);
  word.required = true;
  return word;
}

constexpr RewardKind plain(const char* tag, const char* nameKey = nullptr) {
  return {.tag = tag, .nameKey = nameKey, .addsUp = true, .mail = RewardKind::ValueInMail};
}

constexpr RewardKind currency(const char* tag, const char* nameKey, int32_t RoleBase::* balance) {
  RewardKind kind = plain(tag, nameKey);
  kind.balance = balance;
  return kind;
}

/// Rewards that have an id and an amount.
template <auto payload>
constexpr RewardKind things(const char* tag, const char* nameKey, std::string (*nameOf)(int32_t),
                            bool addsUp = true) {
  using Things = std::remove_reference_t<decltype(std::declval<Info>().*payload)>;
  constexpr RewardWord id = required<payload, &Things::id>("id");
  constexpr RewardWord value = at<payload, &Things::value>("value", 1);
  return {.tag = tag,
          .nameKey = nameKey,
          .value = RewardKind::NoValue,
          .words = {id, value},
          .rate = at<payload, &Things::rate>("rate", 10000),
          .count = value,
          .nameOf = nameOf,
          .addsUp = addsUp,
          .same = id,
          .mail = RewardKind::TwoWordsInMail};
}

// The kinds of reward, by type.
constexpr RewardKind kKinds[] = {
    {.tag = "Gold",
     .value = RewardKind::FromTo,
     .addsUp = true,
     .mail = RewardKind::ValueInMail,
     .balance = &RoleBase::gold},
    currency("Money", "GET_MONEY", &RoleBase::money),
    plain("Ticket", "GET_TICKET"),
    currency("Ginseng", "GET_TILIWAN", &RoleBase::apPill),
    {.tag = "Exp",
     .nameKey = "GET_EXP",
     .value = RewardKind::FromTo,
     .addsUp = true,
     .mail = RewardKind::ValueInMail},
    plain(nullptr),
    {.tag = "Card",
     .nameKey = "GET_CARD",
     .words = {required<&Info::card, &CardRewardInfo::id>("id"),
               at<&Info::card, &CardRewardInfo::level>("level", 1),
               at<&Info::card, &CardRewardInfo::star>("star", 1)},
     .rate = at<&Info::card, &CardRewardInfo::rate>("rate", 10000),
     .countsAsOne = true,
     .nameOf = cardName},
    {.tag = "Strategy",
     .words = {required<&Info::strategy, &StrategyRewardInfo::id>("id"),
               at<&Info::strategy, &StrategyRewardInfo::level>("level", 1)}},
    {.tag = "StrategyPiece",
     .value = RewardKind::NoValue,
     .words = {required<&Info::strategyPiece, &StrategyPieceRewardInfo::id>("id"),
               at<&Info::strategyPiece, &StrategyPieceRewardInfo::count>("count", 1)},
     .countsAsOne = true},
    {.value = RewardKind::NoValue},  // an owned card
    {.value = RewardKind::NoValue},  // an owned strategy
    {.tag = "Pool",
     .value = RewardKind::NoValue,
     .words = {at<&Info::pool, &CardPoolRewardInfo::count>("count", 1),
               required<&Info::pool, &CardPoolRewardInfo::cardpooltype>("cardpooltype")},
     .count = at<&Info::pool, &CardPoolRewardInfo::count>(),
     .addsUp = true,
     .same = at<&Info::pool, &CardPoolRewardInfo::cardpooltype>()},
    plain("AP", "GET_AP"),
    currency("Ganoderma", "GET_JINGLIWAN", &RoleBase::ppPill),
    currency("Token", "GET_TOKEN", &RoleBase::token),
    things<&Info::inscription>("Inscription", "GET_INSCRIPTION", skillName),
    things<&Info::cardPiece>("CardPiece", "GET_CARD_PIECE", cardName),
    things<&Info::rune>("Rune", "GET_RUNE", skillName),
    {.tag = "CardEvolvePill",
     .nameKey = "GET_CARD_EVOLVE_PILL",
     .value = RewardKind::NoValue,
     .words = {at<&Info::cardEvolve, &CardEvolveRewardInfo::type>("type"),
               at<&Info::cardEvolve, &CardEvolveRewardInfo::value>("value", 1)},
     .rate = at<&Info::cardEvolve, &CardEvolveRewardInfo::rate>("rate"),
     .count = at<&Info::cardEvolve, &CardEvolveRewardInfo::value>(),
     .nameKeys = 9,
     .addsUp = true,
     .same = at<&Info::cardEvolve, &CardEvolveRewardInfo::type>(),
     .mail = RewardKind::TwoWordsInMail},
    currency("Honor", "GET_HONOR", &RoleBase::honor),
    plain("Contribute", "GET_CONTRIBUTE"),
    plain("GuildWood"),
    plain("GuildStone"),
    currency("Tiger", "GET_TIGER", &RoleBase::tiger),
    currency("Jade", "GET_JADE", &RoleBase::jade),
    currency("Dragon", "GET_DRAGON", &RoleBase::dragon),
    {.tag = "FestivalMoney",
     .nameKey = "GET_FESTIVAL_MONEY",
     .value = RewardKind::NoValue,
     .words = {required<&Info::festivalMoney, &FestivalMoneyInfo::id>("id"),
               at<&Info::festivalMoney, &FestivalMoneyInfo::value>("value", 1)},
     .count = at<&Info::festivalMoney, &FestivalMoneyInfo::value>(),
     .nameKeys = 3,
     .addsUp = true,
     .same = at<&Info::festivalMoney, &FestivalMoneyInfo::id>(),
     .mail = RewardKind::TwoWordsInMail},
    {.tag = "RandomBox",
     .nameKey = "GET_RANDOM_BOX",
     .value = RewardKind::NoValue,
     .words = {required<&Info::randomBox, &RandomBoxRewardInfo::type>("type"),
               at<&Info::randomBox, &RandomBoxRewardInfo::count>("count", 1)},
     .count = at<&Info::randomBox, &RandomBoxRewardInfo::count>(),
     .mail = RewardKind::TwoWordsInMail},
    currency("Crystal", "GET_CRYSTAL", &RoleBase::crystal),
    {.tag = "ChestBox",
     .nameKey = "GET_CHEST_BOX",
     .value = RewardKind::NoValue,
     .words = {required<&Info::chestBox, &ChestBoxRewardInfo::type>("type"),
               at<&Info::chestBox, &ChestBoxRewardInfo::extra>()},
     .countsAsOne = true,
     .mail = RewardKind::FirstWordInMail},
    things<&Info::skin>("Skin", "GET_SKIN", skinName, /*addsUp=*/false),
};
static_assert(std::size(kKinds) == RewardType::Skin + 1);

/// The unique id of an owned card or strategy; null for all other kinds.
template <class Reward>
auto* uidOf(Reward& reward) {
  return reward.type == RewardType::CardInstance       ? &reward.cardInstance.uid
         : reward.type == RewardType::StrategyInstance ? &reward.strategyInstance.uid
                                                       : nullptr;
}

Info& push(GeneralRewards& rewards, int32_t type) {
  Info& reward = rewards.items.emplace_back();
  reward.type = type;
  return reward;
}

}  // namespace

const RewardKind* getRewardKind(int32_t type) {
  return type >= 0 && type < std::ssize(kKinds) ? &kKinds[type] : nullptr;
}

bool GeneralRewardInfo::load(const XmlElement& element) {
  const auto kind = std::find_if(std::begin(kKinds), std::end(kKinds), [&](const RewardKind& k) {
    return k.tag && strcasecmp(k.tag, element.name()) == 0;
  });
  if (kind == std::end(kKinds)) return false;
  type = static_cast<int32_t>(kind - kKinds);
  if (kind->value != RewardKind::NoValue) value = element.number("value", 1);
  if (kind->value == RewardKind::FromTo) {
    valueMax = element.number("value1", value);
    if (valueMax < value) std::swap(value, valueMax);
  }
  const auto read = [&](const RewardWord& word) {
    if (!word || !word.attribute) return true;
    if (word.required && !element.has(word.attribute)) return false;
    word(*this) = element.number(word.attribute, word.missing);
    return true;
  };
  return std::all_of(std::begin(kind->words), std::end(kind->words), read) && read(kind->rate);
}

int32_t GeneralRewardInfo::getCount() const {
  const RewardKind* kind = getRewardKind(type);
  if (kind && kind->countsAsOne) return 1;
  return kind && kind->count ? kind->count(*this) : value;
}

void GeneralRewardInfo::setCount(int32_t count) {
  const RewardKind* kind = getRewardKind(type);
  (kind && kind->count ? kind->count(*this) : value) = count;
}

std::string GeneralRewardInfo::getRewardName() const {
  const RewardKind* kind = getRewardKind(type);
  if (!kind || !kind->nameKey) return {};
  std::string key = kind->nameKey;
  if (kind->nameKeys > 0) {
    const int32_t number = kind->words[0](*this);
    if (number < 0 || number >= kind->nameKeys) return {};
    key += std::to_string(number);
  }
  const std::string text = TextStrings::getString(key);
  if (kind->nameOf) return printfText(text, kind->nameOf(kind->words[0](*this)), getCount());
  return printfText(text, getCount());
}

bool GeneralRewardInfo::getMailDBData(int32_t& kindInMail, int64_t& data) const {
  const RewardKind* kind = getRewardKind(type);
  kindInMail = type;
  if (const int64_t* uid = uidOf(*this)) {
    data = *uid;
  } else if (!kind || kind->mail == RewardKind::NoMail) {
    kindInMail = -1;
    data = -1;
    return false;
  } else if (kind->mail == RewardKind::ValueInMail) {
    data = value;
  } else {
    data = kind->words[0](*this);
    if (kind->mail == RewardKind::TwoWordsInMail) data = data << 32 | kind->words[1](*this);
  }
  return true;
}

bool GeneralRewardInfo::getData(int32_t& type, int32_t& value, int32_t& valueMax, int32_t& a,
                                int32_t& b, int32_t& c, int32_t& d) const {
  type = this->type;
  value = valueMax = a = b = c = d = 0;
  if (const int64_t* uid = uidOf(*this)) {
    a = static_cast<int32_t>(*uid);
    b = static_cast<int32_t>(*uid >> 32);
    return false;
  }
  const RewardKind* kind = getRewardKind(type);
  if (!kind) return false;
  if (kind->value != RewardKind::NoValue) value = valueMax = this->value;
  if (kind->value == RewardKind::FromTo) valueMax = this->valueMax;
  int32_t* const numbers[] = {&a, &b, &c};
  for (size_t i = 0; i < std::size(numbers); ++i)
    if (kind->words[i].attribute) *numbers[i] = kind->words[i](*this);
  return true;
}

bool GeneralRewardInfo::setData(int32_t type, int32_t value, int32_t valueMax, int32_t a, int32_t b,
                                int32_t c, int32_t) {
  this->type = type;
  const RewardKind* kind = getRewardKind(type);
  if (!kind) return false;
  const bool hasValue = kind->value != RewardKind::NoValue;
  this->value = hasValue ? value : 0;
  this->valueMax = kind->value == RewardKind::FromTo ? valueMax : this->value;
  if (int64_t* uid = uidOf(*this)) *uid = int64_t{b} << 32 | static_cast<uint32_t>(a);
  const int32_t numbers[] = {a, b, c};
  for (size_t i = 0; i < std::size(numbers); ++i)
    if (kind->words[i].attribute) kind->words[i](*this) = numbers[i];
  return type != RewardType::CardInstance;
}

void GeneralRewards::load(const XmlElement& element) {
  for (const XmlElement& child : element.children())
    if (GeneralRewardInfo reward; reward.load(child)) items.push_back(reward);
}

std::vector<std::string> GeneralRewards::getRewardsName() const {
  std::vector<std::string> names;
  for (const GeneralRewardInfo& reward : items) names.push_back(reward.getRewardName());
  return names;
}

int32_t GeneralRewards::getChestBoxType() const {
  for (const GeneralRewardInfo& reward : items)
    if (reward.type == RewardType::ChestBox) return reward.chestBox.type;
  return -1;
}

void GeneralRewards::setChestBox(int32_t extra) {
  for (GeneralRewardInfo& reward : items)
    if (reward.type == RewardType::ChestBox) reward.chestBox.extra = extra;
}

bool GeneralRewards::setCostCardUid(const std::vector<int64_t>& uids) {
  auto uid = uids.begin();
  for (GeneralRewardInfo& reward : items) {
    if (reward.type != RewardType::Card) continue;
    if (uid == uids.end()) return false;
    reward.type = RewardType::CardInstance;
    reward.cardInstance.uid = *uid++;
    reward.cardInstance.id = reward.card.id;
    reward.cardInstance.stars = reward.card.star;
  }
  return true;
}

void GeneralRewards::reGroup() {
  for (size_t i = 0; i < items.size(); ++i) {
    const RewardKind* kind = getRewardKind(items[i].type);
    if (!kind || !kind->addsUp) continue;
    GeneralRewardInfo& first = items[i];
    int32_t sum = first.getCount();
    const auto rest = std::remove_if(items.begin() + i + 1, items.end(), [&](const auto& other) {
      if (other.type != first.type || (kind->same && kind->same(other) != kind->same(first)))
        return false;
      sum += other.getCount();
      return true;
    });
    if (rest == items.end()) continue;
    items.erase(rest, items.end());
    first.value = 0;
    first.setCount(sum);
    first.valueMax = first.value;
  }
}

void GeneralRewards::pushValue(int32_t type, int32_t n) { push(*this, type).value = n; }

void GeneralRewards::pushGold(int32_t n) {
  Info& reward = push(*this, RewardType::Gold);
  reward.value = reward.valueMax = n;
}

void GeneralRewards::pushExp(int32_t n) {
  Info& reward = push(*this, RewardType::Exp);
  reward.value = reward.valueMax = n;
}

void GeneralRewards::pushCard(const CardRewardInfo& card, int32_t n) {
  Info& reward = push(*this, RewardType::Card);
  reward.card = card;
  reward.value = n;
}

void GeneralRewards::pushStrategy(const StrategyRewardInfo& strategy, int32_t n) {
  Info& reward = push(*this, RewardType::Strategy);
  reward.strategy = strategy;
  reward.value = n;
}

void GeneralRewards::pushStrategyPiece(const StrategyPieceRewardInfo& piece) {
  push(*this, RewardType::StrategyPiece).strategyPiece = piece;
}

void GeneralRewards::pushCardInstance(const Card& card) {
  push(*this, RewardType::CardInstance).cardInstance = card;
}

void GeneralRewards::pushStrategyInstance(const Strategy& strategy) {
  push(*this, RewardType::StrategyInstance).strategyInstance = strategy;
}

void GeneralRewards::pushPool(const CardPoolRewardInfo& pool) {
  push(*this, RewardType::Pool).pool = pool;
}

void GeneralRewards::pushInscriptionInstance(const InscriptionInfo& held) {
  push(*this, RewardType::Inscription).inscription = {held.id, held.count, 10000};
}

void GeneralRewards::pushCardPiece(const CardPiece& held) {
  push(*this, RewardType::CardPiece).cardPiece = {held.id, held.count, 10000};
}

void GeneralRewards::pushRuneInstance(const RuneInfo& held) {
  push(*this, RewardType::Rune).rune = {held.id, held.count, 10000};
}

void GeneralRewards::pushCardEvolvePill(const CardEvolvePill& held) {
  push(*this, RewardType::CardEvolvePill).cardEvolve = {held.id, held.count, 10000};
}

void GeneralRewards::pushFestivalMoney(const FestivalMoney& held) {
  push(*this, RewardType::FestivalMoney).festivalMoney = {held.id, held.count};
}

void GeneralRewards::pushRandomBox(const RandomBoxRewardInfo& box) {
  push(*this, RewardType::RandomBox).randomBox = box;
}

void GeneralRewards::pushChestBox(const ChestBoxRewardInfo& box) {
  push(*this, RewardType::ChestBox).chestBox.type = box.type;
}

void GeneralRewards::pushSkinInstance(const SkinInfo& held) {
  push(*this, RewardType::Skin).skin = {held.id, held.count, 10000};
}

}  // namespace kelvara
