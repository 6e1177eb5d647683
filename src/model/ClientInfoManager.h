#pragma once

#include <cstdint>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "base/DateTime.h"
#include "base/Service.h"
#include "model/BattlePlayerInfo.h"
#include "model/BattleReplay.h"
#include "model/CardSelectInfo.h"
#include "model/GeneralRewards.h"
#include "model/GeneralRewardsReturn.h"
#include "model/Guild.h"
#include "model/Role.h"
#include "model/ShopRecords.h"

namespace kelvara {

struct BattleFieldInfo;

struct ReplayMode {
  enum Code : int32_t { Live, FirstBattle, Replay };
};

struct ReplayOrigin {
  enum Code : int32_t { StoryMap, Arena, EntireCompete, LevelRanking, Settings };
};

struct ShopKind {
  enum Code : int32_t { Mystery, Arena, Guild, Boss = 4, Weekend, Expedition };
};

/// What the server sends at login, besides the player's state.
struct LoginState {
  int32_t accountId = 0;
  int32_t loginValue = 0;       // in the header of every request
  std::string loginText;        // handed to the store with every order
  uint8_t restrictedMode = 0;   // hides some features, most of them only from beginners
  uint8_t rankSwitch = 0;       // shows the global ranking
  uint8_t showLoginReward = 0;  // the main screen opens the login calendar once
};

/// The battle to fight next, set by the screen that opens it.
struct BattleLaunch {
  int32_t battleType = BattleType::Story;  // change it with `setCurrentBattleType`
  int32_t battleFieldId = 0;               // chapter on the story map
  int32_t levelId = 0;
  int32_t difficulty = 0;
  int32_t campaignId = 0;
  int32_t vipStageId = 0;
  int32_t guildInstanceLevel = 0;
  int32_t guildBossId = 0;
  int32_t expeditionScene = 0, expeditionLevel = 0;
  int32_t smashLevelId = 0;
  int32_t rogLevel = 0;
  int32_t opponent = 0;     // index in the list of the arena or match
  int32_t competeType = 0;  // kind of arena
  int32_t entireMode = 0;
  int32_t speedSetting = 1;          // 1 to 4
  bool afterBattleDialogue = false;  // plays once, before the main screen; no screen here sets it
};

/// The recorded battle to show, and where to return.
struct ReplayLaunch {
  BattleReplay replay;  // also the last battle fought
  int32_t replayMode = ReplayMode::Live;
  int32_t replayOrigin = ReplayOrigin::StoryMap;
  int32_t replayLevelId = 0;  // the floor of the tower whose replays are listed
};

/// What the reward display shows besides the rewards.
struct RewardDisplay {
  std::string rewardText;
  int32_t guildInstanceResult = 0;
};

/// Where the story map goes when it opens.
struct StoryMapState {
  int32_t gotoLevel = -1;         // below 0: stays where it is
  bool needGoto = false;          // opens the popup of that level
  DateTime sceneDay{int64_t{0}};  // the day of its last refresh
};

/// What pickers and lists remember between two visits.
struct PickerState {
  int32_t cardSort = CardSelectInfo::kAllCards;  // the filter of the card bag
  float cardListDepth = 0;                       // how far the card bag was scrolled down
  bool keepCardListPosition = false;
  // How far the offers of the exchange shop and of the festival were scrolled down.
  float exchangeListOffset = 0, festivalListOffset = 0;
  bool rechargeVisited = false;  // card sale and resets then drop what was picked
};

struct ShopState {
  int32_t shopKind = ShopKind::Mystery;  // of the goods shop to open
  std::vector<ShopInfo> shopItems;
  std::vector<ShopDiscount> shopDiscounts;
  ShopInfo buyingItem;
};

/// What the arena's ranking pages show.
struct ArenaLists {
  int32_t competePage = 0;  // 0 the ten best, 1 around the player
  bool scrollToTop = false;
  std::vector<BattlePlayerInfo> competeTop10, competeAroundMe;
  std::vector<int32_t> competeAroundMeRanks;
  DateTime top10Time;  // when the last weekend match's ranking was fetched
};

/// Which notification marks the main screens show, and which pages have to fetch again.
struct Notices {
  bool payEventOpen = false, levelEventOpen = false, festivalEventOpen = false;
  int32_t lastChatId = -1;    // the newest line seen
  int32_t deckSlotsSeen = 0;  // how many open ones the player knows of
  bool mailNeedsFetch = true;
  bool reviewPending = false;  // the player is at the store's page to write a review
  DateTime shareTime;          // of the last share that succeeded
};

/// The logged-in player, and what one screen leaves for another. Screens copy `role` before they
/// apply a reward, to show the difference.
class ClientInfoManager : public Service<ClientInfoManager> {
 public:
  static constexpr int32_t kLastTutorialStep = 7;

  /// Starts with the type of the last battle, even if that was in an earlier run.
  ClientInfoManager();

  Role role;
  LoginState login;
  BattleLaunch battle;
  ReplayLaunch replays;
  RewardDisplay display;
  StoryMapState story;
  PickerState picker;
  ShopState shop;
  ArenaLists arena;
  Notices notices;
  GuildInstanceInfo guildInstance;
  BattlePlayerInfo enemyLineup;  // shown by the lineup popup

  void setCurrentBattleType(int32_t type);
  float getBattleSpeedRatio() const;
  float battleSpeedTimeAdjust(float seconds) const { return seconds / getBattleSpeedRatio(); }

  /// Applies a reply's base record and rewards, including guild contribution.
  void updateReward(const RoleBase& base, const GeneralRewardsReturn& rewards);
  int32_t getPlayerRewardCount(const GeneralRewardInfo& item) const;

  /// Whether to hide what the restricted mode hides only from beginners.
  bool isRestrictedBeginner() const { return login.restrictedMode && role.base.level <= 20; }
  bool isTutorialFinished() const { return role.base.tutorialProgress >= kLastTutorialStep; }
  /// The reply to a battle's end brings the new step; any other successful reply completes one.
  void updatePlayerTutorialProgress(const RoleBase& base, int32_t replyType);
  /// Reports the player to the store and the analytics of the channel.
  void submitData(std::string_view serverName, int32_t serverId) const;

  // The story map
  bool checkLevelEnable(int32_t levelId) const;
  bool checkBattleFieldEnable(const BattleFieldInfo* field) const;
  bool checkCampaignEnable(const BattleFieldInfo* field) const;
  void getEnabledBattleField(std::set<int32_t>& ids) const;
  void getEnabledCampaign(std::set<int32_t>& ids) const;

  /// Whether any limited-time item is on sale now.
  bool limitShopItemInsale() const;

  // Decks. Null and 0 for an index out of range and for what the player doesn't own (any more).
  const Strategy* getDeckStrategy(int64_t index) const;
  int32_t getDeckCardCount(int64_t index) const;  // including empty slots
  const Card* getDeckCard(int64_t index, int32_t slot) const;
  const Strategy* getCurrentDeckStrategy() const { return getDeckStrategy(role.decks.current); }
  int32_t getCurrentDeckCardCount() const { return getDeckCardCount(role.decks.current); }
  const Card* getCurrentDeckCard(int32_t slot) const {
    return getDeckCard(role.decks.current, slot);
  }
  std::vector<Card> getPlayerCurrentDeckInfo() const;
  std::vector<Card> getPlayerCurrentDefDeckInfo() const;
  Strategy getPlayerDefStrategyInfo() const;
  int32_t getPlayerDefStrategyStartTurn() const {
    return role.decks.defensiveDeck.strategyStartTurn;
  }
  int32_t getPlayerCurrentStrategyStartTurn(int64_t index) const;

  // What the player owns. Results are added to what the sets and lists already hold.
  bool getCardInfo(int64_t uid, Card& card) const;
  bool getStrategyInfo(int64_t uid, Strategy& strategy) const;
  bool getInscriptionInfo(int32_t id, InscriptionInfo& info) const;
  bool getRuneInfo(int32_t id, RuneInfo& info) const;
  bool getSkinInfo(int32_t id, SkinInfo& info) const;
  void getAllCards(std::set<int64_t>& uids) const;
  void getAllStrategies(std::set<int64_t>& uids) const;
  void getMaxLevelCards(std::set<int64_t>& uids) const;
  void getMaxStarsCards(std::set<int64_t>& uids) const;
  void getSameCards(int32_t id, std::set<int64_t>& uids) const;
  /// Adds the skins made for that kind of card; true when there was one.
  bool getSkinByCard(int32_t cardId, std::vector<SkinInfo>& skins) const;

  // Time. The last two regenerate the energies between replies, up to the cap of the VIP level.
  static void setServerTime(const DateTime& time);
  static DateTime getServerTime() { return DateTime::now(); }
  static int64_t getServerTime_t();
  void updateAP();
  void updatePP();

  /// Sets the flag of each upgrade that the card is ready for, if the player has cards or items for
  /// it; never clears one.
  void checkCardNotify(const Card* card, bool& growup, bool& bless, bool& compose, bool& evolve,
                       bool& enchant, bool& skin) const;
  /// How many kinds of strategies and cards the player has enough pieces for.
  int32_t checkCanExchangeStrategyNumber() const;
  int32_t checkCardPieceExchangeNum() const;
};

}  // namespace kelvara
