#include "screens/rewards/InvitePages.h"

#include "app/AppUtils.h"
#include "model/InviteRules.h"
#include "model/Player.h"
#include "net/messages/AccountMessages.h"
#include "net/messages/InviteMessages.h"
#include "screens/rewards/GiftRow.h"
#include "ui/kit/Furniture.h"
#include "ui/kit/Send.h"
#include "ui/kit/Texts.h"
#include "ui/scene/Overlays.h"
#include "ui/scene/UICommon.h"

namespace kelvara {

namespace {

// clang-format off
enum Id {
  Rows = GiftRow::Own, Title, InProgress,
  OwnCode, Copy, Lower, State, Field, Commit,
  Friends, Paid, Bonus, Left, TakeBonus
};
// clang-format on

constexpr Point kTopLeft{0, 1};

constexpr Element box(float top, float height) {
  return frame(kBoxFile, {28, top}, {585, height}).anchor(kTopLeft);
}
constexpr auto plate(const char* key, Point place, Point anchor = kTopLeft) {
  return picture("UI/ActivityMenu/img_titleBg169X40.png", place)
      .anchor(anchor)
      .holding(title(key, {84.5f, 20}).scale(0.5f));
}
constexpr Element note(const char* key, Point place, Size room) {
  return richText(key, 20, place, room).anchor(kTopLeft);
}
constexpr Element boxButton(Id id, const char* key, float size) {
  return button(id, key, {480, 45}).textSize(size).size({156, 58});
}

constexpr float kLevelHeight = 146.15f;
constexpr auto kLevel =
    giftRow(kLevelHeight, text(Title, 24, {153.8f, 113.6f}).anchor(kLeft).fit({435, 0}),
            picture("UI/BonusMenu/tag_ing.png", {421, 92.75f}).id(InProgress).anchor(kTopLeft));

constexpr auto kCodes = table(
    box(719, 223).holding(plate("tlt_invite_player", {216, 208}),
                          note("INVITE_KEY_TIP", {33, 130}, {525, 86}).fit({0, 76}),
                          note("", {33, 50}, {300, 26}).id(OwnCode),
                          boxButton(Copy, "COPY_INVITE_KEY", 24)),
    box(473, 251).id(Lower).holding(plate("tlt_invite_accept", {216, 236}),
                                    text(State, 20, {33, 181}).anchor(kTopLeft).wrap({525, 86})));
constexpr auto kInput = table(text("INVITE_KEY_INPUT_TIP", 20, {33, 94}).anchor(kTopLeft),
                              editBox(Field, "UI/Common/input_bg.png", {33, 63}, {287, 38})
                                  .anchor(kTopLeft)
                                  .textSize(28)
                                  .colour({28, 0, 0})
                                  .maxLength(50),
                              boxButton(Commit, "CONFIRM", 28));

constexpr auto kBonus =
    table(box(719, 150).holding(note("INVITE_BONUS", {33, 80}, {525, 86})),
          box(394, 177).holding(note("", {37, 122}, {500, 26}).id(Bonus),
                                note("", {37, 86}, {400, 26}).id(Left),
                                button(TakeBonus, "INVITE_RECEIVE", {500, 45})
                                    .look("UI/Common/btn_h58XS.png", "UI/Common/btn_h58XSG.png")
                                    .textSize(28)
                                    .size({133, 58})),
          box(546, 130).holding(note("", {37, 75}, {500, 26}).id(Friends),
                                note("", {37, 39}, {400, 26}).id(Paid)));

constexpr auto kLink =
    table(box(348, 181).holding(
              plate("tlt_url", {292.5f, 155}, {0.5f, 0.5f}),
              text("URL_TIP", 20, {33, 122}).anchor(kTopLeft).wrap({300, 26}),
              text("URL", 24, {150, 124}).anchor(kTopLeft).wrap({400, 30}).colour(kGold),
              boxButton(Copy, "COPY_DOWNLOAD_URL", 24)),
          picture("UI/BonusMenu/QuickMark.png", {320, 690}).anchor({0.5f, 1}));

std::string ownCode() { return InviteKey::getInviteKeyFromRoleId(player().playerId); }

}  // namespace

// --- Levels

bool InviteLevelLayer::init() {
  elements_.build(this, giftList(Rows, kLevelHeight));
  setTitle("tlt_invite_level");
  return true;
}

void InviteLevelLayer::onEnter() {
  TitledLayer::onEnter();
  showContent();
}

void InviteLevelLayer::onExit() {
  elements_.list(Rows)->clear();
  TitledLayer::onExit();
}

void InviteLevelLayer::showContent() {
  struct Offer {
    int32_t level;
    InviteReward reward;
  };
  std::vector<Offer> offers;
  for (const int32_t level : PlayerInviteInfo::kLevels)
    if (const InviteReward* reward = nextInviteReward(role().invite, level))
      offers.push_back({level, *reward});

  elements_.fill(Rows, std::move(offers), kLevel, [this](Elements& row, const Offer& offer) {
    const int32_t friends = role().invite.getPlayerLevelNum(offer.level);
    const int32_t needed = offer.reward.PlayerNumber;
    row.setText(Title, InviteConfig::instance().levels.at(offer.level).Title);
    row.setText(GiftRow::Description, offer.reward.Desc);
    row.setText(GiftRow::Progress,
                strf("E_REWARD_PROGRESS", fmt::format("{}/{}", friends, needed)));
    row.put(GiftRow::Icon,
            RewardIcon::create(offer.reward, {.popupParent = this, .showText = false}));
    row.setVisible(GiftRow::Receive, friends >= needed);
    row.setVisible(InProgress, friends < needed);
    row.onClick(GiftRow::Receive, [this, level = offer.level] { onBtnReceive(level); });
  });
}

void InviteLevelLayer::onBtnReceive(int32_t level) {
  send(MessageReceiveInviteLevelReward{level}, this, [this](auto& reply) {
    role().invite.increasePlayerLevelReceive(reply.level);
    Overlays::grantRewards(reply.base, reply.rewards);
    if (isOnStage()) showContent();
  });
}

// --- Codes

bool InviteCodeLayer::init() {
  elements_.build(this, kCodes);
  elements_.onClick(Copy, [] { AppUtils::copyTextToClipboard(ownCode()); });
  setTitle("tlt_invite_key");
  return true;
}

void InviteCodeLayer::onEnter() {
  TitledLayer::onEnter();
  elements_.setText(OwnCode,
                    str("INVITE_KEY_STRING") + "{qx color='249191000'}" + ownCode() + "{/qx}");
  updateBg();
}

void InviteCodeLayer::onExit() {
  input_.clear();
  TitledLayer::onExit();
}

void InviteCodeLayer::updateBg() {
  const bool isEntered = player().inviteEntered != 0;
  elements_.setText(State,
                    str(isEntered ? "INVITE_KEY_ALREADY_INPUT_TIP" : "INVITE_KEY_NOT_INPUT_TIP"));
  input_.clear();
  if (isEntered) return;
  input_.build(elements_[Lower], kInput);
  input_.onClick(Commit, [this] { onBtnCommit(); });
}

void InviteCodeLayer::onBtnCommit() {
  const std::string code = input_.text(Field);
  if (code.empty()) return UICommon::tell(str("INVITE_KEY_INPUT_ERROR_TIP"));
  send(MessageCommitInviteKey{code}, this, [this](auto& reply) {
    player() = reply.base;
    updateBg();
    UICommon::tell(str("INVITE_KEY_INPUT_SUCCESS_TIP"));
  });
}

// --- The bonus

bool InviteBonusLayer::init() {
  elements_.build(this, kBonus);
  elements_.onClick(TakeBonus, [this] { onBtnReceivce(); });
  setTitle("tlt_invite_level");
  return true;
}

void InviteBonusLayer::layout() {
  const PlayerInviteInfo& invite = role().invite;
  elements_.setText(Friends, strf("INVITE_INFO", invite.getPlayerLevelNum(1)));
  elements_.setText(Paid, strf("INVITE_PAY", invite.paid));
  elements_.setText(Bonus, str("BONUS_INFO", inviteBonus(invite), invite.bonusTaken));
  elements_.setText(Left, strf("BONUS_LEAVE", inviteBonusLeft(invite)));
  elements_.setEnabled(TakeBonus, inviteBonusLeft(invite) > 0);
}

void InviteBonusLayer::onBtnReceivce() {
  send(MessageReceiveInviteBonus{}, this, [this](auto& reply) {
    RoleBase base = player();
    base.money += reply.money;
    role().invite.bonusTaken += reply.money;
    GeneralRewardsReturn rewards;
    rewards.money = reply.money;
    Overlays::grantRewards(base, rewards);
    layout();
  });
}

// --- The link

bool InviteQuickMarkLayer::init() {
  elements_.build(this, kLink);
  elements_.onClick(Copy, [] { AppUtils::copyTextToClipboard(str("URL")); });
  setTitle("tlt_invite_url");
  return true;
}

}  // namespace kelvara
