#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "base/Xml.h"
#include "model/Card.h"
#include "model/Items.h"
#include "model/RoleBase.h"

namespace kelvara {

/// The codes by which tables, server and screens name a kind of reward or currency.
struct RewardType {
  // clang-format off
  enum Code : int32_t {
    Gold, Money, Ticket, Ginseng, Exp, Unnamed, Card, Strategy, StrategyPiece, CardInstance,
    StrategyInstance, Pool, AP, Ganoderma, Token, Inscription, CardPiece, Rune, CardEvolvePill,
    Honor, Contribute, GuildWood, GuildStone, Tiger, Jade, Dragon, FestivalMoney, RandomBox,
    Crystal, ChestBox, Skin
  };
  // clang-format on
};

// The values of each kind of reward. `rate` is a chance in 10,000 and never sent.
struct CardRewardInfo {
  int32_t id = 0, level = 1, star = 1, rate = 0;
  bool operator==(const CardRewardInfo&) const = default;
};
struct StrategyRewardInfo {
  int32_t id = 0, level = 1;
  bool operator==(const StrategyRewardInfo&) const = default;
};
struct StrategyPieceRewardInfo {
  int32_t id = 0, count = 1;
  bool operator==(const StrategyPieceRewardInfo&) const = default;
};
struct CardPieceRewardInfo {
  int32_t id = 0, value = 1, rate = 0;
  bool operator==(const CardPieceRewardInfo&) const = default;
};
/// An inscription, rune or skin.
struct InscriptionRewardInfo {
  int32_t id = -1, value = 0, rate = 0;
  bool operator==(const InscriptionRewardInfo&) const = default;
};
using RuneRewardInfo = InscriptionRewardInfo;
using SkinRewardInfo = InscriptionRewardInfo;
struct CardEvolveRewardInfo {
  int32_t type = 0, value = 0, rate = 0;
  bool operator==(const CardEvolveRewardInfo&) const = default;
};
struct CardPoolRewardInfo {
  int32_t count = 0, cardpooltype = -1;
  bool operator==(const CardPoolRewardInfo&) const = default;
};
struct FestivalMoneyInfo {
  int32_t id = 0, value = 0;
  bool operator==(const FestivalMoneyInfo&) const = default;
};
struct RandomBoxRewardInfo {
  int32_t type = 0, count = 0;
  bool operator==(const RandomBoxRewardInfo&) const = default;
};
struct ChestBoxRewardInfo {
  int32_t type = 0, extra = 0;
  bool operator==(const ChestBoxRewardInfo&) const = default;
};

/// One item of a reward, a price or a pack: an amount of one kind. Only the members of its kind
/// mean anything.
struct GeneralRewardInfo {
  int32_t type = RewardType::Gold;
  int32_t value = 0, valueMax = 0;  // a range, for gold and experience
  CardRewardInfo card;
  StrategyRewardInfo strategy;
  StrategyPieceRewardInfo strategyPiece;
  CardPieceRewardInfo cardPiece;
  Card cardInstance;
  Strategy strategyInstance;
  InscriptionRewardInfo inscription;
  CardEvolveRewardInfo cardEvolve;
  CardPoolRewardInfo pool;
  FestivalMoneyInfo festivalMoney;
  RandomBoxRewardInfo randomBox;
  ChestBoxRewardInfo chestBox;
  RuneRewardInfo rune;
  SkinRewardInfo skin;

  /// False when the element names no kind of reward or lacks an attribute that its kind requires.
  bool load(const XmlElement& element);

  int32_t getCount() const;
  void setCount(int32_t count);
  /// The text that shows the reward; empty for kinds without a `nameKey`, such as gold.
  std::string getRewardName() const;
  /// The reward as mails store it; false for kinds that a mail can't hold.
  bool getMailDBData(int32_t& kind, int64_t& data) const;
  /// Converts the reward to plain numbers and back, without what only the server knows. False for
  /// an unknown kind. Of an owned card or strategy, only the unique id is kept: `getData` returns
  /// false for either, `setData` only for a card.
  bool getData(int32_t& type, int32_t& value, int32_t& valueMax, int32_t& a, int32_t& b, int32_t& c,
               int32_t& d) const;
  bool setData(int32_t type, int32_t value, int32_t valueMax, int32_t a, int32_t b, int32_t c,
               int32_t d);

  static bool fields(auto& self, auto& io);
  bool operator==(const GeneralRewardInfo&) const = default;
};

/// The items of a reward, a price or a pack.
struct GeneralRewards {
  std::vector<GeneralRewardInfo> items;

  /// Appends those children of the element that are rewards.
  void load(const XmlElement& element);

  int32_t rewardCount() const { return static_cast<int32_t>(items.size()); }
  const GeneralRewardInfo& getReward(int32_t i) const { return items[i]; }
  std::vector<std::string> getRewardsName() const;
  /// The type of the first chest box, -1 without one.
  int32_t getChestBoxType() const;
  void setChestBox(int32_t extra);
  /// Turns card rewards into the owned cards with these uids; false when there are too few.
  bool setCostCardUid(const std::vector<int64_t>& uids);
  /// Merges rewards of the same thing into the first of them, if their kind `addsUp`.
  void reGroup();

  void pushValue(int32_t type, int32_t n);
  void pushGold(int32_t n);
  void pushExp(int32_t n);
  void pushMoney(int32_t n) { pushValue(RewardType::Money, n); }
  void pushTicket(int32_t n) { pushValue(RewardType::Ticket, n); }
  void pushGinseng(int32_t n) { pushValue(RewardType::Ginseng, n); }
  void pushAP(int32_t n) { pushValue(RewardType::AP, n); }
  void pushGanoderma(int32_t n) { pushValue(RewardType::Ganoderma, n); }
  void pushToken(int32_t n) { pushValue(RewardType::Token, n); }
  void pushHonor(int32_t n) { pushValue(RewardType::Honor, n); }
  void pushContribute(int32_t n) { pushValue(RewardType::Contribute, n); }
  void pushWood(int32_t n) { pushValue(RewardType::GuildWood, n); }
  void pushStone(int32_t n) { pushValue(RewardType::GuildStone, n); }
  void pushTiger(int32_t n) { pushValue(RewardType::Tiger, n); }
  void pushJade(int32_t n) { pushValue(RewardType::Jade, n); }
  void pushDragon(int32_t n) { pushValue(RewardType::Dragon, n); }
  void pushCrystal(int32_t n) { pushValue(RewardType::Crystal, n); }
  void pushCard(const CardRewardInfo& card, int32_t n);
  void pushStrategy(const StrategyRewardInfo& strategy, int32_t n);
  void pushStrategyPiece(const StrategyPieceRewardInfo& piece);
  void pushCardInstance(const Card& card);
  void pushStrategyInstance(const Strategy& strategy);
  void pushPool(const CardPoolRewardInfo& pool);
  void pushInscriptionInstance(const InscriptionInfo& held);
  void pushCardPiece(const CardPiece& held);
  void pushRuneInstance(const RuneInfo& held);
  void pushCardEvolvePill(const CardEvolvePill& held);
  void pushFestivalMoney(const FestivalMoney& held);
  void pushRandomBox(const RandomBoxRewardInfo& box);
  void pushChestBox(const ChestBoxRewardInfo& box);
  void pushSkinInstance(const SkinInfo& held);

  bool operator==(const GeneralRewards&) const = default;
};

/// One number of a reward: where it is stored and what data files call it.
struct RewardWord {
  const int32_t& (*read)(const GeneralRewardInfo&) = nullptr;
  int32_t& (*change)(GeneralRewardInfo&) = nullptr;
  const char* attribute = nullptr;  // null: known to the server only
  int32_t missing = 0;              // value of a missing attribute
  bool required = false;

  constexpr explicit operator bool() const { return read; }
  const int32_t& operator()(const GeneralRewardInfo& reward) const { return read(reward); }
  int32_t& operator()(GeneralRewardInfo& reward) const { return change(reward); }
};

/// Everything that differs between kinds of reward.
struct RewardKind {
  enum Value { NoValue, OneValue, FromTo };
  enum Mail { NoMail, ValueInMail, FirstWordInMail, TwoWordsInMail };

  const char* tag = nullptr;      // the element's name in data files, ignoring case
  const char* nameKey = nullptr;  // the text that shows the reward
  Value value = OneValue;
  /// Sent after the type and value, in this order. Owned cards and strategies are sent whole.
  RewardWord words[3] = {};
  RewardWord rate = {};
  RewardWord count = {};                        // the amount; `value` if not set
  bool countsAsOne = false;                     // whatever the amount
  std::string (*nameOf)(int32_t id) = nullptr;  // the name for the text; `id` is the first word
  int32_t nameKeys = 0;  // above 0: the first word, if below this, is appended to `nameKey`
  bool addsUp = false;   // merges with others of its kind that have an equal `same`
  RewardWord same = {};
  Mail mail = NoMail;
  int32_t RoleBase::* balance = nullptr;  // of a currency: how much of it the player has
};

/// Null for a code that the game doesn't know: such a reward has a type and nothing else.
const RewardKind* getRewardKind(int32_t type);

bool GeneralRewardInfo::fields(auto& self, auto& io) {
  if (!io(self.type)) return false;
  if (self.type == RewardType::CardInstance) return io(self.cardInstance);
  if (self.type == RewardType::StrategyInstance) return io(self.strategyInstance);
  const RewardKind* kind = getRewardKind(self.type);
  if (!kind) return true;
  if (kind->value != RewardKind::NoValue && !io(self.value)) return false;
  if (kind->value == RewardKind::FromTo && !io(self.valueMax)) return false;
  for (const RewardWord& word : kind->words)
    if (word && !io(word(self))) return false;
  return true;
}

}  // namespace kelvara
