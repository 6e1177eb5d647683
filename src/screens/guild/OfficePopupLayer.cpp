#include "screens/guild/OfficePopupLayer.h"

#include "model/GuildRules.h"
#include "ui/kit/Texts.h"
#include "ui/scene/UICommon.h"

namespace kelvara {

namespace {

/// The other buttons have the ids of their offices.
constexpr int kKick = Guild::Member + 1;

constexpr Element choice(int id, const char* key, float y) {
  return button(id, key, {257, y})
      .look("UI/Common/btn_h57M.png", "UI/Common/btn_h57MG.png")
      .size({180, 57})
      .textSize(25);
}

constexpr auto kPopup =
    panel("UI/Common/img_cmnBgM.png", {65, 660})
        .size({510, 386})
        .anchor({0, 1})
        .holding(title("tlt_officeset", {255, 355}), choice(Guild::Chairman, "GUILD_CHAIRMAN", 278),
                 choice(Guild::FirstViceChairman, "GUILD_VICE_CHAIRMAN", 208),
                 choice(Guild::Member, "GUILD_MEMBER", 138), choice(kKick, "GUILD_KICK", 68));

constexpr struct Question {
  int choice;
  const char* key;
} kQuestions[] = {
    {Guild::Chairman, "GUILD_CHAIRMAN_COMFIRM"},
    {Guild::FirstViceChairman, "GUILD_VICECHAIRMAN_COMFIRM"},
    {Guild::Member, "GUILD_MEMBER_COMFIRM"},
    {kKick, "GUILD_KICK_COMFIRM"},
};

}  // namespace

bool OfficePopupLayer::init(Guild::OfficeID viewer, int32_t roleId) {
  if (!ModalLayer::init(kPopup)) return false;
  roleId_ = roleId;
  for (const Question& question : kQuestions) {
    const int id = question.choice;
    elements_.setEnabled(id, id == kKick ? isOfficer(viewer) : viewer == Guild::Chairman);
    elements_.onClick(id, [this, id, key = question.key] {
      UICommon::ask(str(key), this, [this, id] { onConfirm(id); });
    });
  }
  return true;
}

void OfficePopupLayer::onConfirm(int choice) {
  if (!isOnStage()) return;
  if (choice == kKick && onKick_) onKick_(roleId_);
  if (choice != kKick && onOffice_) onOffice_(roleId_, choice);
  removeFromParent();
}

}  // namespace kelvara
