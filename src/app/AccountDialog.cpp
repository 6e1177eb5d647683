#include "app/AccountDialog.h"

#include "app/Forms.h"
#include "app/LoginRules.h"
#include "ui/kit/CursorTextField.h"
#include "ui/scene/UICommon.h"

namespace kelvara {

namespace {

enum Id { Panel, Name, Password, Repeated, Arrow, Confirm, Cancel, Other, Accounts, Row };

constexpr Element kPanel = panel(kMediumPanelFile, {320, 500}).id(Panel);

constexpr Element field(Id id, const char* placeholder, float x) {
  return textField(id, placeholder, 24, {x, 25}, {230, 30})
      .colour(kHint)
      .maxLength(kCredentialLength)
      .fit({180, 0});
}
constexpr Element name(float x) { return field(Name, "USER_NAME_INPUT_TIP", x); }
constexpr Element password(float x) {
  return field(Password, "USER_PASSWORD_INPUT_TIP", x).password();
}

constexpr Element wide(Id id, const char* key, float x) {
  return button(id, key, {x, 70}).textSize(28).colour(kLemon);
}
constexpr Element narrow(Id id, const char* key, float x) {
  return wide(id, key, x).look("UI/Common/btn_h58XS.png", "UI/Common/btn_h58XSG.png");
}

// clang-format off
constexpr auto kLogin = kPanel.holding(
    dialogTitle("tlt_lgn"),
    title("tlt_Id", {120, 255}).fit({172, 0}).scale(0.8f),
    title("tlt_PasWrd", {120, 175}).fit({172, 0}).scale(0.8f),
    inputFrame({170, 255}).holding(name(125)),
    inputFrame({170, 175}).holding(password(125)),
    wide(Confirm, "CONFIRM", 150), wide(Cancel, "CANCEL", 360));

constexpr auto kRemembered = kPanel.holding(
    dialogTitle("tlt_lgn"),
    title("tlt_Id", {100, 255}).fit({172, 0}).scale(0.8f),
    title("tlt_PasWrd", {100, 175}).fit({172, 0}).scale(0.8f),
    inputFrame({150, 255}).holding(name(130),
                                   button(Arrow, "", {280, 25}).look("UI/StartMenu/btn_down.png")),
    inputFrame({150, 175}).holding(password(130)),
    narrow(Confirm, "CONFIRM", 100), narrow(Cancel, "CANCEL", 255), narrow(Other, "REGISTER", 410));

constexpr auto kNewAccount = table(
    caption("tlt_Id", {175, 275}),
    caption("tlt_PasWrd", {175, 210}),
    caption("tlt_CfmPasWrd", {175, 145}),
    inputFrame({190, 275}).holding(name(125)),
    inputFrame({190, 210}).holding(password(125)),
    inputFrame({190, 145}).holding(field(Repeated, "USER_PASSWORD_CONFIRM_INPUT_TIP", 125).password()));

constexpr auto kRegister = kPanel.holding(
    dialogTitle("tlt_reg"), kNewAccount,
    narrow(Confirm, "REGISTER", 150), narrow(Cancel, "CANCEL", 360));

constexpr auto kBind = kPanel.holding(
    dialogTitle("tlt_bnd"), kNewAccount,
    narrow(Confirm, "BIND", 100), narrow(Cancel, "CANCEL", 255), narrow(Other, "LOGIN", 410));
// clang-format on

constexpr std::span<const Element> kTables[] = {kLogin, kRemembered, kRegister, kBind};

constexpr Point kListTop{275, 230};
constexpr float kListWidth = 250, kListMargin = 10, kRowHeight = 44, kLitHeight = 50;
constexpr size_t kRowsInSight = 11;  // more would reach below the screen
constexpr auto kRow =
    rowsOf(choiceRow(Row, {kListWidth / 2, kRowHeight / 2}, {kListWidth, kRowHeight})
               .textSize(24)
               .fit({kListWidth - 20, 0}));

}  // namespace

bool AccountDialog::init(Kind kind, std::function<void(const Account&)> confirmed,
                         std::function<void()> switched) {
  kind_ = kind;
  confirmed_ = std::move(confirmed);
  elements_.setBand(kLoginBand);
  elements_.build(this, kTables[kind]);
  elements_.onClick(Confirm, [this] { onConfirm(); });
  elements_.onClick(Cancel, [this] { removeFromParent(); });
  if (kind == Remembered || kind == Bind) elements_.onClick(Other, std::move(switched));

  for (const Id id : {Name, Password, Repeated}) {
    if (!elements_.has(id)) continue;
    elements_.setColour(id, kLemon);  // of what is typed
    elements_.get<CursorTextField>(id)->setCheck(id != Repeated);
  }

  const Account& current = ClientManager::instance().account;
  if (kind == Login) elements_.setText(Name, current.name);
  if (kind == Remembered) {
    fillIn(current);
    elements_.onTouchDown(Arrow, [this] { onBtnSwitchAccount(); });
    elements_.onClick(Panel, [this] { closeAccountList(); });
  }
  return true;
}

void AccountDialog::fillIn(const Account& account) {
  elements_.setText(Name, account.name);
  // Always eight stars, so that they don't reveal the password's length.
  elements_.get<CursorTextField>(Password)->setInput(account.password, "********");
}

void AccountDialog::onConfirm() {
  const Account account{elements_.text(Name), elements_.text(Password)};
  const int error =
      registers() ? registrationError(account, elements_.text(Repeated)) : loginError(account);
  if (error != 0) return UICommon::showMessageError(error);
  confirmed_(account);
}

void AccountDialog::onBtnSwitchAccount() {
  if (accounts_.get()) return closeAccountList();
  const std::vector<Account>& accounts = ClientManager::instance().accounts;
  const Size view{kListWidth,
                  kRowHeight * static_cast<float>(std::min(accounts.size(), kRowsInSight))};
  Elements box(kLoginListBand);
  box.build(accounts_.open(elements_[Panel], Node::create(), 4),
            frame(kContentFile, kListTop, {kListWidth, view.height + 2 * kListMargin})
                .anchor({0.5f, 1})
                .holding(list(Accounts, {0, kListMargin}, view, {.cell = {kListWidth, kRowHeight}})
                             .noBounce()));
  box.fill(Accounts, accounts, kRow, [this](Elements& row, const Account& account) {
    row.setText(Row, account.name);
    onChoice(row, Row, [this, &account] {
      fillIn(account);
      closeAccountList();
    });
    row.button(Row)->background(Control::Highlighted)->setPreferredSize(kListWidth, kLitHeight);
  });
}

}  // namespace kelvara
