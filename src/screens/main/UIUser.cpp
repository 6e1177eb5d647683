#include "screens/main/UIUser.h"

#include "config/Tables.h"
#include "model/Energy.h"
#include "model/Player.h"
#include "net/messages/AccountMessages.h"
#include "screens/Openers.h"
#include "screens/main/LargePanel.h"
#include "screens/main/RenamePopup.h"
#include "ui/kit/Send.h"
#include "ui/kit/Texts.h"
#include "ui/scene/Overlays.h"
#include "ui/widgets/CardSpriteMini.h"
#include "ui/widgets/PlayerHead.h"

namespace kelvara {

namespace {

// clang-format off
enum Id {
  Close, Head, Vip, Name, Level, ChangeHead, Rename,
  Exp, Hp, ApPills, PpPills,
  Ap, ApWait, Pp, PpWait, Time
};
// clang-format on

constexpr Element value(Id id, float size, Point place) {
  return text(id, size, place).anchor(kLeft);
}

constexpr Element caption(const char* key, float size, Point place) {
  return text(key, size, place).anchor(kLeft).colour({102, 21, 28}).shadow(kShadow, 0);
}

/// A time, on a plate: its green would be hard to read on the bare panel.
constexpr auto clock(Id id, Point place, float width) {
  return table(
      frame("UI/Common/img_txtBg210x35.png", place - Point{7, 0}, {width, 28}).anchor(kLeft),
      value(id, 20, place).colour(kGreen));
}

constexpr auto figure(Id id, const char* icon, float y) {
  return table(picture(icon, {60, y}), value(id, 24, {100, y}));
}

constexpr Element action(Id id, const char* key, float x) {
  return button(id, key, {x, 595}).textSize(28).size({156, 58});
}

constexpr auto kPopup = largePanel(
    "tlt_playerInfo", Close, "COMMON_CLOSE", group(Head, {230, 700}),
    title(Vip, {320, 736}).font("fonts/font3.fnt").anchor(kLeft).scale(0.5f),
    caption("", 28, {320, 695}).id(Name).font(""),
    caption("", 24, {320, 660}).id(Level).colour({5, 5, 5}), action(ChangeHead, "CHANGE_HEAD", 210),
    action(Rename, "RENAME", 430),
    frame("UI/Common/img_cntBg9.png", {320, 190}, {548, 350})
        .anchor({0.5f, 0})
        .holding(figure(Exp, "UI/Icon/icn_expS.png", 300),
                 figure(Hp, "UI/Icon/icn_hpIcon.png", 250),
                 figure(ApPills, "UI/Icon/icn_tiliwanS.png", 200),
                 figure(PpPills, "UI/Icon/icn_jingliwanS.png", 150)),
    caption("PLAYER_AP", 28, {90, 160}).fit({94, 0}), value(Ap, 24, {190, 160}),
    caption("PLAYER_RESTORE_ALL", 20, {100, 125}).fit({78, 28}), clock(ApWait, {190, 125}, 100),
    caption("PLAYER_PP", 28, {320, 160}).fit({78, 0}), value(Pp, 24, {400, 160}),
    caption("PLAYER_RESTORE_ALL", 20, {310, 125}).fit({78, 28}), clock(PpWait, {400, 125}, 100),
    caption("SERVER_TIME", 28, {90, 85}), caption("CURRENT_TIME", 20, {100, 50}).fit({78, 28}),
    clock(Time, {190, 50}, 216));

constexpr float kFirstTick = 0.01f;  // seconds

}  // namespace

bool UIUser::init() {
  elements_.build(this, kPopup);
  showPlayerInfo();
  elements_.onClick(Close, [this] { removeFromParent(); });
  elements_.onClick(ChangeHead, [this] {
    addChild(openers::cardCatalogue([this](int cardId) { changeHeadIcon(cardId); }));
  });
  elements_.onClick(Rename, [this] {
    addChild(make<UIRoleRename>([this](const auto& name) { elements_.setText(Name, name); }));
  });
  schedule(&UIUser::exec, 1, kFirstTick);
  return true;
}

void UIUser::showPlayerInfo() {
  const RoleBase& base = player();
  showHeadIcon(base.headIcon);
  elements_.setText(Vip, vipTitleText(base.vipLevel));
  elements_.setText(Name, base.name);
  elements_.setText(Level, fmt::format("Lv. {}", base.level));
  elements_.setText(Exp, fmt::format("{}/{}", base.exp, tables().getRoleExp(base.level)->exp));
  elements_.setText(Hp, base.hp);
  elements_.setText(ApPills, base.apPill);
  elements_.setText(PpPills, base.ppPill);
}

void UIUser::showHeadIcon(int32_t cardId) {
  elements_.put(Head, CardSpriteMini::create(cardId, CardSpriteMini::PlainBorder));
}

void UIUser::exec(float) {
  // This panel and the tutorial would cover each other's way out.
  if (Overlays::isTutorialShown()) return removeFromParent();
  const DateTime now = DateTime::now();
  const auto show = [&](const Energy& energy, Id points, Id wait) {
    elements_.setText(points, fmt::format("{}/{}", energy.points, energy.cap));
    elements_.setText(wait, clockDigits(energy.secondsToFull(now)));
  };
  show(Energy::ap(player()), Ap, ApWait);
  show(Energy::pp(player()), Pp, PpWait);
  elements_.setText(Time, now.toString());
}

void UIUser::changeHeadIcon(int32_t cardId) {
  if (cardId == 0) return;
  send(MessageChangeHeadIcon{cardId}, this, [this](auto& reply) {
    player() = reply.base;
    showHeadIcon(reply.base.headIcon);
  });
}

}  // namespace kelvara
