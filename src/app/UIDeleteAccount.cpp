#include "app/UIDeleteAccount.h"

#include "app/Forms.h"
#include "app/Paragraphs.h"
#include "base/Json.h"
#include "model/ClientInfoManager.h"
#include "net/AgentForms.h"
#include "net/WebClient.h"
#include "ui/kit/Texts.h"
#include "ui/scene/UICommon.h"

namespace kelvara {

namespace {

enum Id { Policy, Password, Yes, No };

constexpr auto kPolicy =
    panel("UI/Common/img_cmnBgB.png", kCentre)
        .holding(
            title("tlt_delete_account", {255, 478}),
            frame(kContentFile, {255, 270}, {450, 340}).holding(list(Policy, {20, 10}, {430, 320})),
            button(Yes, "COMMON_AGREE", {367, 60}), button(No, "COMMON_DISAGREE", {143, 60}));

constexpr auto kConfirm =
    panel("UI/Common/img_cmnBgS.png", kCentre)
        .holding(
            title("tlt_delete_account", {255, 245}),
            button(Yes, "DELETEACCOUNT_CONFIRM", {367, 60}), button(No, "CANCEL", {143, 60}),
            editBox(Password, "UI/Common/input_bg.png", {255, 170}, {307, 48}, "DELETEACCOUNT_TIP")
                .anchor({0.5f, 1})
                .colour({28, 0, 0})
                .maxLength(kCredentialLength)
                .password());

/// Forgets the current account's name and password or, for a guest, the id that leads to it.
void forgetAccount() {
  ClientManager& client = ClientManager::instance();
  if (client.account.name.empty()) client.guestId.clear();
  std::erase_if(client.accounts,
                [&](const Account& known) { return known.name == client.account.name; });
  client.account = {};  // the next start takes the newest of the others
  client.saveUserConfig();
}

}  // namespace

bool UIDeleteAccount::init() {
  ModalLayer::init(kPolicy, touch::kPicker);
  elements_.onClick(Yes, [this] { addChild(make<UIDeleteAccountConfirm>()); });
  elements_.onClick(No, [this] { removeFromParent(); });
  Paragraphs text(elements_.list(Policy));
  text.finish(text.contents(*util::load_xml("config/DeleteAccountPolicy.xml"), 410, 5));
  return true;
}

bool UIDeleteAccountConfirm::init() {
  ModalLayer::init(kConfirm, touch::kPicker);
  elements_.onClick(Yes, [this] { onBtnConfirm(); });
  elements_.onClick(No, [this] { removeFromParent(); });
  return true;
}

void UIDeleteAccountConfirm::onBtnConfirm() {
  const ClientManager& client = ClientManager::instance();
  if (elements_.text(Password) != client.account.password)
    return UICommon::tell("Incorrect password");
  const DeleteAccountRequest request{ClientInfoManager::instance().login.accountId,
                                     client.account.name, elements_.text(Password)};
  WebClient::instance().post(
      client.accountUrl() + request.path, createToJson(request),
      [self = RetainRef(this)](const std::string& body) { self->onDeleteAccountResponse(body); });
}

void UIDeleteAccountConfirm::onDeleteAccountResponse(const std::string& body) {
  if (body != DeleteAccountRequest::deleted) return UICommon::tell(str("DELETEACCOUNT_FAIL"));
  forgetAccount();
  removeFromParent();
  UICommon::tell(str("DELETEACCOUNT_SUCCESS"), nullptr, UICommon::reStart);
}

}  // namespace kelvara
