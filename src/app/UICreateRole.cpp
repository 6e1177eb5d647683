#include "app/UICreateRole.h"

#include "app/Forms.h"
#include "app/LoginRules.h"
#include "config/RandomName.h"
#include "engine/EditBox.h"
#include "model/ClientInfoManager.h"
#include "net/messages/AccountMessages.h"
#include "ui/kit/Send.h"
#include "ui/scene/StartBattle.h"
#include "ui/scene/UICommon.h"

namespace kelvara {

namespace {

enum Id { Name, Dice, Confirm };

constexpr Colour kNight{30, 36, 60};  // under the light name

// clang-format off
constexpr auto kDialog = panel(kMediumPanelFile, {320, 520}).holding(
    dialogTitle("tlt_crt"),
    caption("tlt_Nam", {175, 215}),
    inputFrame({190, 215}, "UI/StartMenu/img_iptBakS.png"),
    input(Name, {285, 215}, {165, 30}).colour(kLemon).maxLength(24),
    button(Dice, "", {395, 215}).look("UI/StartMenu/btn_rdm.png").anchor({0, 0.5f}),
    button(Confirm, "CONFIRM", {255, 90}).textSize(28));
// clang-format on

void onCreated(const MessageReturnCreatePlayer& reply) {
  ClientInfoManager& info = ClientInfoManager::instance();
  info.login.loginValue = reply.loginValue;
  info.login.showLoginReward = reply.showLoginReward;
  info.role = reply.role;
  info.role.base.tutorialProgress = 1;
  forgetOtherPlayer();
  welcomeRole();
  startFirstBattle();
}

}  // namespace

bool UICreateRole::init() {
  RandomName::instance().load();
  ModalLayer::init(kDialog, touch::kDetail);
  elements_.get<EditBox>(Name)->setBackgroundTint(kNight);
  elements_.onClick(Dice,
                    [this] { elements_.setText(Name, RandomName::instance().getRandomName()); });
  elements_.onClick(Confirm, [this] { onBtnConfirm(); });
  return true;
}

void UICreateRole::onBtnConfirm() {
  const std::string name = elements_.text(Name);
  if (const int error = roleNameError(name)) return UICommon::showMessageError(error);
  send(MessageCreatePlayer{ClientInfoManager::instance().login.accountId, name}, this, onCreated);
}

}  // namespace kelvara
