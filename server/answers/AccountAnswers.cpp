#include <utility>

#include "config/Tables.h"
#include "server/Answers.h"
#include "server/Rivals.h"
#include "server/answers/RewardAnswers.h"

namespace kelvara {

namespace {

constexpr int32_t kApOfPill = 50, kPpOfPill = 3;

/// A player who left before drawing the first cards begins with the first battle again.
MessageReturnLogin enter(GameWorld& world, const StoredAccount& account) {
  switchTo(world, account);
  MessageReturnLogin player = world.player;
  if (player.role.base.tutorialProgress == 1) player.role.base.firstBattle = 0;
  return player;
}

void login(GameWorld& world, const MessageLogin& request, MessageReturnLogin& reply) {
  StoredAccount* account = nullptr;
  if (!request.uid.empty()) {
    // Any token is good here: there is no channel to ask.
    const std::string owner = ownerKey(request.uid, request.token.empty() ? 0 : request.loginType);
    account = world.book.find(&StoredAccount::owner, owner);
    if (!account) (account = &world.book.add())->owner = owner;
  } else {
    if (request.account.empty() || request.password.empty())
      refuse("E_ACCOUNT_NAME_PASSWORD_NULL"_code);
    account = world.book.find(&StoredAccount::name, request.account);
    if (!account) refuse("E_ACCOUNT_NOT_EXIST"_code);
    if (!account->hasPassword(request.password)) refuse("E_PASSWORD_ERROR"_code);
  }
  reply = enter(world, *account);
}

void createAccount(GameWorld& world, const MessageCreateAccount& request,
                   MessageReturnCreateAccount& reply) {
  if (request.account.empty() || request.password.empty())
    refuse("E_ACCOUNT_NAME_PASSWORD_NULL"_code);
  if (world.book.find(&StoredAccount::name, request.account)) refuse("E_ACCOUNT_EXIST"_code);
  // A guest keeps their progress.
  StoredAccount* account = request.guestUid.empty()
                               ? &world.book.add()
                               : world.book.find(&StoredAccount::owner, ownerKey(request.guestUid));
  if (!account) refuse("E_ACCOUNT_BIND_ERROR"_code);
  if (!account->setCredentials(request.account, request.password)) refuse("E_SERVER_DOWN"_code);
  const MessageReturnLogin player = enter(world, *account);
  reply = {player.accountId,  player.loginValue, player.showLoginReward, player.restrictedMode,
           player.serverTime, player.role,       player.settings};
}

/// Whether a rival, or the player of another account, has this name.
bool isTaken(const GameWorld& world, const std::string& name) {
  for (int32_t place = 1; place <= kRivals; ++place)
    if (nameOfRival(place) == name) return true;
  return std::ranges::any_of(world.book.accounts, [&](const StoredAccount& other) {
    return other.id != world.player.accountId && other.role.base.playerId > 0 &&
           other.role.base.name == name;
  });
}

void createPlayer(GameWorld& world, const MessageCreatePlayer& request,
                  MessageReturnCreatePlayer& reply) {
  if (request.accountId != world.player.accountId) refuse("E_UNLOGIN"_code);
  if (world.base().playerId > 0) refuse("E_PLAYER_EXIST"_code);
  if (isTaken(world, request.name)) refuse("E_PLAYER_NAME_EXIST"_code);
  const std::string account = world.base().account;
  world.role() = world.newcomer;
  RoleBase& base = world.base();
  base.account = account;
  base.name = request.name;
  base.createTime = base.apTime = base.ppTime = world.now();
  for (Mail& mail : world.role().mails) mail.time = base.createTime;
  base.firstBattle = base.tutorialProgress = 1;  // the first battle follows at once
  countLogin(world);
  reply = {world.player.loginValue, world.player.showLoginReward, world.role()};
}

void rename(GameWorld& world, const MessagePlayerRename& request,
            MessageReturnPlayerRename& reply) {
  RoleBase& base = world.base();
  if (request.name == base.name || isTaken(world, request.name)) refuse("E_PLAYER_NAME_EXIST"_code);
  pay(world, RewardType::Money, common().PlayerRenameMoney);
  base.name = request.name;
  reply = {base.name, base.money};
}

void hideVip(GameWorld& world, const MessagePlayerHideVip& request,
             MessageReturnPlayerHideVip& reply) {
  reply.hideVip = world.base().hideVip = request.hideVip;
}

void changeHeadIcon(GameWorld& world, const MessageChangeHeadIcon& request) {
  if (!world.role().guideCards.contains(request.icon)) refuse("E_CHANGE_HEAD_ICON_ERROR"_code);
  world.base().headIcon = request.icon;
}

/// Counts a refill bought today and returns how many there were before it.
int32_t refill(int32_t& count, DateTime& time, const DateTime& now) {
  if (!DateTime::isSameDay(time, now)) count = 0;
  time = now;
  return count++;
}

/// Refuses more than the player's record can hold.
void addAp(RoleBase& base, int64_t points) {
  if (base.ap + points > INT16_MAX) refuse("E_AP_FULL"_code);
  base.ap = static_cast<int16_t>(base.ap + points);
}

void recoverAP(GameWorld& world, const MessageRecoverAP&) {
  RoleBase& base = world.base();
  const int32_t before = refill(base.apBuyCount, base.apBuyTime, world.now());
  if (!pay(base.money, common().getApRecoverCost(before)))
    refuse("E_NOT_ENOUGH_MONEY_TO_RECOVER"_code);
  addAp(base, CommonConfig::kApRecover);
}

void recoverPP(GameWorld& world, const MessageRecoverPP&) {
  RoleBase& base = world.base();
  refill(base.ppBuyCount, base.ppBuyTime, world.now());
  if (!pay(base.money, CommonConfig::kPpRecoverMoney)) refuse("E_NOT_ENOUGH_MONEY_TO_RECOVER"_code);
  base.pp += CommonConfig::kPpRecover;
}

void eatForAP(GameWorld& world, const MessageRecoverAPByItem& request) {
  RoleBase& base = world.base();
  if (!pay(base.apPill, request.pills)) refuse("E_TILIWAN_NOT_ENOUGH"_code);
  addAp(base, int64_t{request.pills} * kApOfPill);
}

void eatForPP(GameWorld& world, const MessageRecoverPPByItem& request) {
  RoleBase& base = world.base();
  if (!pay(base.ppPill, request.pills)) refuse("E_JINGLIWAN_NOT_ENOUGH"_code);
  base.pp += request.pills * kPpOfPill;
}

void buyBag(GameWorld& world, const MessageBuyBag&) {
  RoleBase& base = world.base();
  BagConfig step;
  if (!tables().getBagConfig(base.extraCardBag, step)) refuse("E_NO_NEED_BUY_BAG"_code);
  pay(world, step.costType, step.cost);
  base.extraCardBag = static_cast<int16_t>(step.max);
}

const Answers kAnswers{
    answer<login>,    answer<createAccount>,  answer<createPlayer>, answer<rename>,
    answer<hideVip>,  answer<changeHeadIcon>, answer<recoverAP>,    answer<recoverPP>,
    answer<eatForAP>, answer<eatForPP>,       answer<buyBag>,
};

}  // namespace

}  // namespace kelvara
