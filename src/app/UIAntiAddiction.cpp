#include "app/UIAntiAddiction.h"

#include "app/Forms.h"
#include "base/IDCard.h"
#include "base/Json.h"
#include "model/ClientInfoManager.h"
#include "net/AgentForms.h"
#include "net/WebClient.h"
#include "ui/kit/Texts.h"
#include "ui/scene/UICommon.h"

namespace kelvara {

namespace {

enum Id { Number, Name, Confirm };

constexpr Colour kInk{102, 75, 45};  // on the light boxes

// clang-format off
constexpr auto kDialog = panel(kMediumPanelFile, kCentre).holding(
    title("tlt_SFZNumber", {255, 355}),
    caption("tlt_SFZNumber", {175, 170}),
    inputFrame({180, 170}).holding(
        input(Number, {123, 25}, {240, 30}).textSize(22).colour(kInk).maxLength(19)),
    caption("tlt_Nam", {175, 250}),
    inputFrame({180, 250}).holding(
        input(Name, {123, 25}, {240, 30}).colour(kInk).maxLength(20)),
    button(Confirm, "CONFIRM", {255, 60}));
// clang-format on

constexpr int kTries = 3;

}  // namespace

bool UIAntiAddiction::init(std::function<void()> verified) {
  verified_ = std::move(verified);
  ModalLayer::init(kDialog, touch::kPicker);
  elements_.onClick(Confirm, [this] { onBtnConfirm(); });
  return true;
}

void UIAntiAddiction::onBtnConfirm() {
  const RealNameCheck check{ClientInfoManager::instance().login.accountId, elements_.text(Number),
                            elements_.text(Name)};
  if (check.idNumber.empty() || check.name.empty())
    return UICommon::tell(str("E_SFZ_NAME_NUMBER_NULL"));
  const std::optional<int> age = IDCard::getAge(check.idNumber);
  if (check.idNumber.size() != IDCard::kLength || !age)
    return UICommon::tell(str("E_SFZ_NAME_NUMBER_ERROR"));
  if (age < IDCard::kAdult) return UICommon::tell(str("E_SFZ_NAME_NUMBER_AGE18"));
  WebClient::instance().post(
      ClientManager::instance().agentUrl() + check.path, createToJson(check),
      [self = RetainRef(this)](const std::string& body) { self->onReply(body); });
}

void UIAntiAddiction::onReply(const std::string& body) {
  if (body != RealNameCheck::passed)
    return UICommon::tell("认证失败", this, ++failures_ < kTries ? nullptr : UICommon::reStart);
  if (verified_) verified_();
  removeFromParent();
}

}  // namespace kelvara
