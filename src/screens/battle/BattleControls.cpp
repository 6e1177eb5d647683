#include "screens/battle/BattleControls.h"

#include <algorithm>

#include "base/Settings.h"
#include "config/Tables.h"
#include "engine/Action.h"
#include "model/Player.h"
#include "ui/kit/Texts.h"
#include "ui/scene/UICommon.h"
#include "ui/widgets/EffectSprites.h"

namespace kelvara {

namespace {

enum Id { Speed, Skip, Auto, Round, Dialog, Cast, Keep };

constexpr Element rightButton(int id, const char* key) {
  return button(id, key, {536, 34})
      .textSize(28)
      .look("UI/BattleMenu/btn_btlR.png", "UI/BattleMenu/btn_btlRG.png")
      .hidden();
}

constexpr auto kBar =
    table(picture("UI/BattleMenu/img_btlBtmBg.png", {320, 38}),
          button(Speed, "", {103, 34})
              .look("UI/BattleMenu/btn_btlL.png", "UI/BattleMenu/btn_btlLG.png")
              .hidden(),
          rightButton(Skip, "SKIP_BATTLE").spends(), rightButton(Auto, "AUTO_BATTLE"),
          title(Round, {308, 38}).font("fonts/number.fnt").hidden());

constexpr Element answerButton(int id, const char* key, Point place) {
  return button(id, key, place).textSize(24).look("UI/BattleMenu/btn_btlSst.png").touch(-1).still();
}

constexpr Point kDialogAway{612.5f, 122}, kDialogShown{412.5f, 122};
constexpr auto kDialog = picture("UI/BattleMenu/img_btlCstBg.png", kDialogAway)
                             .id(Dialog)
                             .z(1)
                             .hidden()
                             .holding(answerButton(Cast, "CAST_STRATEGY", {48, 40}),
                                      answerButton(Keep, "SKIP_STRATEGY", {140, 40}));

}  // namespace

BattleControls::BattleControls(Node& root, Node& field, Handlers handlers) {
  elements_.build(&root, kBar);
  elements_.build(&field, kDialog);

  client().battle.speedSetting = std::max(Settings::instance().get(stored::kBattleSpeed), 1);
  showSpeed();

  elements_.onClick(Speed, [this] { onBtnSpeed(); });
  elements_.onClick(Skip, handlers.onBtnSkip);
  elements_.onClick(Auto, [this, tell = handlers.onBtnAuto] {
    showButtons(true);
    if (asking_) slideDialog(false, 0.3f);
    tell();
  });
  for (const int id : {Cast, Keep})
    elements_.onClick(id, [this, id, tell = handlers.onBtnStrategy] {
      if (!asking_) return;
      slideDialog(false, paced(0.5f));
      tell(id == Cast);
    });
}

void BattleControls::setSkipButton(bool givesUp, bool enabled) {
  elements_.setText(Skip, str(givesUp ? "GIVEUP_BATTLE" : "SKIP_BATTLE"));
  elements_.setEnabled(Skip, enabled);
}

void BattleControls::showRound() { elements_.setVisible(Round, true); }

void BattleControls::showButtons(bool automatic) {
  elements_.setVisible(Speed, true);
  elements_.setVisible(Skip, automatic);
  elements_.setVisible(Auto, !automatic);
}

void BattleControls::setRound(int32_t round) {
  if (round == round_) return;
  round_ = round;
  elements_.setText(Round, round);
  const float swell = paced(0.15f);
  elements_[Round]->stopAllActions();
  elements_[Round]->runAction(
      Sequence::create(ScaleTo::create(swell, 1.3f), ScaleTo::create(swell * 1.5f, 0.8f)));
}

void BattleControls::onBtnSpeed() {
  const int32_t needed = common().OpenSpeed;
  if (!UICommon::checkLevel(needed)) return;
  int32_t& speed = client().battle.speedSetting;
  speed = speed < vipOf(player()).speed ? speed + 1 : 1;
  Settings::instance().set(stored::kBattleSpeed, speed);
  Settings::instance().flush();
  showSpeed();
}

void BattleControls::showSpeed() {
  elements_.setText(Speed, fmt::format("x {}", client().battle.speedSetting));
}

void BattleControls::showStrategyDialog() {
  elements_.setVisible(Dialog, true);
  slideDialog(true, paced(0.3f));
}

void BattleControls::slideDialog(bool in, float seconds) {
  asking_ = in;
  elements_[Dialog]->stopAllActions();
  elements_[Dialog]->runAction(MoveTo::create(seconds, in ? kDialogShown : kDialogAway));
  for (const int id : {Cast, Keep}) elements_[id]->setTouchEnabled(in);
}

}  // namespace kelvara
