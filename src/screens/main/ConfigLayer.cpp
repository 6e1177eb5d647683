#include "screens/main/ConfigLayer.h"

#include "base/Settings.h"
#include "config/Tables.h"
#include "model/Player.h"
#include "net/ClientManager.h"
#include "net/messages/AccountMessages.h"
#include "screens/main/UILanguage.h"
#include "ui/kit/GameSpeed.h"
#include "ui/kit/Send.h"
#include "ui/kit/SoundManager.h"
#include "ui/scene/StartBattle.h"
#include "ui/scene/UICommon.h"

namespace kelvara {

namespace {

enum Id { Music, Effects, Auto, Animation, Speed, HideVip, Replay, Language };

constexpr auto kButtons = shadowed(
    kBlack,
    table(button(Replay, "OPEN_LAST_REPLAY", {516, 230})
              .look("UI/Common/btn_h58XS.png", "UI/Common/btn_h58XSG.png")
              .textSize(24),
          button(Language, "CHANGE_LAN", {150, 230}).look("UI/Common/btn_h58XS.png").textSize(24)));

int32_t fastSpeed() { return GameSpeed::usable(common().GameSpeed); }

void setMusic(ConfigLayer&, bool on) {
  ClientManager::instance().setMusic(on);
  if (on)
    SoundManager::instance().playBGM("sound/Music.mp3");
  else
    SoundManager::instance().stopBGM();
}

template <const Setting<bool>& setting>
bool isStored() {
  return Settings::instance().get(setting);
}

template <const Setting<bool>& setting>
void store(ConfigLayer&, bool on) {
  Settings::instance().set(setting, on);
  Settings::instance().flush();
}

void askToHideVip(ConfigLayer& screen, bool hide) {
  send(MessagePlayerHideVip{hide}, &screen, [&screen](auto& reply) {
    player().hideVip = reply.hideVip;
    screen.showSwitches();
  });
}

struct Switch {
  Id id;
  const char* key;
  Point place;  // of its text
  bool (*isOn)();
  void (*set)(ConfigLayer& screen, bool on);

  constexpr auto elements() const {
    return table(text(key, 36, place).centred().fit({146, 0}).shadow(kBlack, 2),
                 button(id, "", {place.x + 100, place.y})
                     .look("UI/Common/btn_unselected.png", "", "UI/Common/btn_selected.png"));
  }
};

// clang-format off
constexpr Switch kSwitches[] = {
    {Music, "SETTING_MUSIC_LABEL", {150, 660},
     [] { return ClientManager::instance().getMusic(); }, setMusic},
    {Effects, "SETTING_SOUND_LABEL", {400, 660},
     [] { return ClientManager::instance().getSound(); },
     [](ConfigLayer&, bool on) { ClientManager::instance().setSound(on); }},
    {Auto, "SETTING_AUTO_LABEL", {150, 560},
     isStored<stored::kAutoBattle>, store<stored::kAutoBattle>},
    {Animation, "SETTING_ANIM_LABEL", {400, 560},
     isStored<stored::kSkipAnimations>, store<stored::kSkipAnimations>},
    {Speed, "SETTING_SPEED_LABEL", {150, 460},
     [] { return GameSpeed::get() != GameSpeed::kNormal; },
     [](ConfigLayer&, bool on) { GameSpeed::set(on ? fastSpeed() : GameSpeed::kNormal); }},
    {HideVip, "SETTING_HIDE_VIP", {400, 460},
     [] { return player().hideVip != 0; }, askToHideVip},
};
// clang-format on

void replayLastBattle() {
  BattleReplay last;
  if (!BattleReplayManager::instance().loadReplay(last)) return;
  startReplay(last, ReplayOrigin::Settings);
  UICommon::sendErrorLog();
}

}  // namespace

bool ConfigLayer::init() {
  for (const Switch& row : kSwitches) {
    if (row.id == Speed && fastSpeed() == GameSpeed::kNormal) continue;
    elements_.build(this, row.elements());
    elements_.onTouchDown(row.id, [this, &row] {
      row.set(*this, !row.isOn());
      showSwitches();
    });
  }
  elements_.build(this, kButtons);
  elements_.onClick(Replay, replayLastBattle);
  elements_.onClick(Language, [this] { addChild(make<UILanguage>()); });
  return true;
}

void ConfigLayer::onEnter() {
  ReturnLayer::onEnter();
  showSwitches();
  BattleReplay last;
  elements_.setEnabled(Replay, BattleReplayManager::instance().loadReplay(last));
}

void ConfigLayer::showSwitches() {
  for (const Switch& row : kSwitches)
    if (elements_.has(row.id)) elements_.button(row.id)->setSelected(row.isOn());
}

}  // namespace kelvara
