#include "app/LoginLayer.h"

#include "app/AccessPlatform.h"
#include "app/AppUtils.h"
#include "app/Forms.h"
#include "app/LoginRules.h"
#include "app/UIAntiAddiction.h"
#include "app/UICreateRole.h"
#include "app/UIRegion.h"
#include "app/UpdateManager.h"
#include "base/LoginType.h"
#include "config/SpecialLevelShow.h"
#include "model/ClientInfoManager.h"
#include "net/ErrorKeys.h"
#include "ui/kit/Send.h"
#include "ui/kit/SoundManager.h"
#include "ui/kit/Texts.h"
#include "ui/scene/StartBattle.h"
#include "ui/scene/UICommon.h"
#include "ui/widgets/SceneNodes.h"

namespace kelvara {

namespace {

enum Id { Version, SwitchRegion, Privacy, AgeBadge, Enter, Who, Register, LogIn };

// clang-format off
constexpr auto kTopRow = table(
    text(Version, 20, {10, 930}).anchor({0, 0}).colour({248, 248, 248}).shadow({0, 0, 0}),
    textButton(SwitchRegion, "CHANGE_OPSAREA", {600, 900}).fit({80, 0}),
    textButton(Privacy, "PRIVATE_POLICY", {40, 900}).fit({80, 0}),
    picture("UI/StartMenu/age.png", {580, 880}).id(AgeBadge));
// clang-format on

constexpr Element kEnter = button(Enter, "", {}).look("UI/StartMenu/btn_strGam.png");
constexpr Element kAccountPanel = picture("UI/StartMenu/btn_lgn.png", {});
constexpr auto kKnown = kAccountPanel.holding(textButton(Who, "", {203, 33.5f}).fit({360, 0}));
constexpr auto kFirstTime =
    kAccountPanel.holding(textButton(Register, "REGISTER", {153, 33.5f}).fit({96, 0}),
                          textButton(LogIn, "LOGIN", {253, 33.5f}).fit({96, 0}));

constexpr int kGraphZ = -2, kPopupZ = -1;  // both below the top row

bool showsAgeBadge(int32_t loginType) {
  return loginType == LoginType::Xiaomi || loginType == LoginType::Vivo;
}

void remember(const Account& account) {
  ClientManager::instance().addAccount(account.name, account.password);
  ClientManager::instance().saveUserConfig();
}

/// Clears everything the client knows about the player, including their guild.
void clearPlayer() {
  ClientInfoManager::instance() = {};
  GuildManager::instance().clear();
}

/// Takes over what the replies to a login and to a registration have in common.
void takeSession(const auto& reply) {
  ClientInfoManager& info = ClientInfoManager::instance();
  const bool isSame = info.login.accountId == reply.accountId &&
                      info.role.base.playerId == reply.role.base.playerId;
  if (!isSame) clearPlayer();
  info.setServerTime(reply.serverTime);
  info.login.accountId = reply.accountId;
  info.login.loginValue = reply.loginValue;
  info.login.showLoginReward = reply.showLoginReward;
  info.login.restrictedMode = reply.restrictedMode;
  info.role = reply.role;
  if (info.role.base.playerId > 0) forgetOtherPlayer();
  info.shop.shopItems = reply.settings.shop.infos;
  info.shop.shopDiscounts = reply.settings.shop.discounts;
  SpecialLevelShow& events = SpecialLevelShow::instance();
  events.activities = reply.settings.activities;
  events.slotShop = reply.settings.slotShop;
  events.exchangeShop = reply.settings.exchangeShop;
  WebClient::instance().resetSerial();
}

}  // namespace

// --- The screen

bool LoginLayer::init() {
  const int32_t type = AccessPlatform::loginType();
  setTouchEnabled(true);
  entry_.setBand(kLoginBand);
  elements_.setBand(kLoginBand);
  elements_.build(this, kTopRow);
  elements_.setText(Version, ClientManager::instance().getShowVersion());
  elements_.setVisible(SwitchRegion, type == LoginType::Own || type == LoginType::OwnStore);
  elements_.setVisible(Privacy, type <= LoginType::LastDomestic);
  elements_.setVisible(AgeBadge, showsAgeBadge(type));
  elements_.onClick(SwitchRegion, [this] { popup_.open(this, make<UIRegion>()); });
  elements_.onClick(Privacy, [] { AppUtils::openPage("privacyPage"); });
  return true;
}

void LoginLayer::onEnter() {
  ScreenLayer::onEnter();
  readSlots();
  showAccountPanel();
  chooseServer(
      initialServer(UpdateManager::instance().servers(), ClientManager::instance().server.id));
}

void LoginLayer::onExit() {
  entry_.clear();
  dialog_.close();
  for (PopupSlot<Node>* slot : {&popup_, &serverList_, &serverLine_, &graph_}) slot->close();
  accountSlot_ = serverSlot_ = enterSlot_ = nullptr;
  ScreenLayer::onExit();
}

bool LoginLayer::onTouchBegan(const Touch&) {
  closeLists();
  return true;
}

void LoginLayer::closeLists() {
  serverList_.close();
  if (AccountDialog* dialog = dialog_.get()) dialog->closeAccountList();
}

void LoginLayer::readSlots() {
  const std::vector<SceneBinding> slots = {
      {"btnBak_op_1", loader<SceneLoginButtonNode>(&accountSlot_), Point{320, 236}},
      {"btnBak_op_2", loader<SceneLoginButtonNode>(&serverSlot_), Point{320, 166}},
      {"btnBak_op_ent", loader<SceneLoginButtonNode>(&enterSlot_), Point{320, 88}}};
  graph_.open(this, readScene("ccbPic/ccbi/eft_op_btn.ccbi", slots), kGraphZ);
}

void LoginLayer::showAccountPanel() {
  const ClientManager& client = ClientManager::instance();
  entry_.build(enterSlot_, kEnter);
  if (AccessPlatform::bOpsLogin()) {
    entry_.onClick(Enter, [] { Host::instance().login(); });
  } else if (!client.account.name.empty()) {
    entry_.build(accountSlot_, kKnown);
    entry_.setText(Who, client.account.name);
    entry_.onClick(Who, [this] { showDialog(AccountDialog::Remembered); });
    entry_.onClick(Enter, [this, &known = client.account] {
      if (known.password.empty()) return showDialog(AccountDialog::Remembered);
      logIn({.account = known.name, .password = known.password});
    });
  } else if (!client.guestId.empty()) {
    binds_ = true;
    entry_.build(accountSlot_, kKnown);
    entry_.setText(Who, str("ACCOUNT_BIND"));
    entry_.onClick(Who, [this] { onShowRegister(); });
    entry_.onClick(Enter, [this] { onLoginDirect(); });
  } else {
    binds_ = false;
    entry_.build(accountSlot_, kFirstTime);
    entry_.onClick(Register, [this] { onShowRegister(); });
    entry_.onClick(LogIn, [this] { showDialog(AccountDialog::Login); });
    entry_.onClick(Enter, [this] { onShowRegister(); });
  }
}

void LoginLayer::chooseServer(const Server& server) {
  if (server.url.empty()) return UICommon::showMessageError("E_SERVER_DOWN"_code);
  // Player ids are only unique within a server, and an account may play on several.
  if (ClientManager::instance().server.id != server.id) clearPlayer();
  ClientManager::instance().server = server;
  ClientManager::instance().saveUserConfig();
  serverLine_.open(serverSlot_, make<ServerLine>(server, [this] { onBtnSelectServer(); }));
}

void LoginLayer::onBtnSelectServer() {
  const bool wasOpen = serverList_.get();
  closeLists();
  if (wasOpen) return;
  serverList_.open(this, make<ServerList>([this](const Server& server) { chooseServer(server); }),
                   kPopupZ);
}

void LoginLayer::onShowRegister() {
  showDialog(binds_ ? AccountDialog::Bind : AccountDialog::Register);
}

void LoginLayer::showDialog(AccountDialog::Kind kind) {
  serverList_.close();  // it would cover the form, or lie hidden under it
  const bool registers = kind == AccountDialog::Register || kind == AccountDialog::Bind;
  if (dialog_.get() && dialog_.get()->registers() == registers) return;
  const auto confirmed = [=, this](const Account& account) {
    if (registers) return registerAccount(account);
    logIn({.account = account.name, .password = account.password});
  };
  const auto switched = [=, this] {
    if (registers) return showDialog(AccountDialog::Login);
    onShowRegister();
  };
  dialog_.open(this, make<AccountDialog>(kind, confirmed, switched), kPopupZ);
}

// --- The way into the game

void LoginLayer::opsLogin(const std::string& uid, const std::string& token) {
  logIn({.token = token, .uid = uid});
}

void LoginLayer::onLoginDirect() {
  ClientManager& client = ClientManager::instance();
  if (client.guestId.empty()) {
    client.guestId = Host::instance().getDeviceId();
    if (client.guestId.empty()) return UICommon::tell("uuid error");
    client.saveUserConfig();
  }
  logIn({.uid = client.guestId});
}

void LoginLayer::logIn(MessageLogin request) {
  request.loginType = AccessPlatform::loginType();
  request.deviceId = Host::instance().getDeviceId();
  const Account account{request.account, request.password};
  send(request, this, [this, account](auto& reply) {
    if (loginError(account) == 0) remember(account);
    onWebLogin(reply);
  });
}

void LoginLayer::registerAccount(const Account& account) {
  const MessageCreateAccount request{.account = account.name,
                                     .password = account.password,
                                     .guestUid = binds_ ? ClientManager::instance().guestId : "",
                                     .deviceId = Host::instance().getDeviceId(),
                                     .loginType = AccessPlatform::loginType()};
  send(request, this, [this, account](auto& reply) {
    if (binds_) ClientManager::instance().guestId.clear();  // the guest has this account instead
    remember(account);
    onWebRegister(reply);
  });
}

void LoginLayer::onWebLogin(const MessageReturnLogin& reply) {
  takeSession(reply);
  ClientInfoManager& info = ClientInfoManager::instance();
  info.login.rankSwitch = reply.globalRanking;
  info.login.loginText = reply.accountText;
  info.story.sceneDay = DateTime::now();

  if (reply.bindAccount) return askToBind("BIND_OFFICIAL_ACCOUNT_TIP");
  if (isGuestToBind(ClientManager::instance(), reply.role.base.level))
    return askToBind("BIND_ACCOUNT_TIP");
  if (needsRealName()) return antiAddictionQuery(reply.accountId);
  enterGame();
}

void LoginLayer::onWebRegister(const MessageReturnCreateAccount& reply) {
  takeSession(reply);
  AppUtils::logCompletedRegistrationEvent("0");
  if (needsRealName()) return showAntiAddiction();
  enterGame();
}

void LoginLayer::askToBind(const char* key) {
  binds_ = true;
  UICommon::tell(str(key), this, [this] { onShowRegister(); });
}

void LoginLayer::antiAddictionQuery(int32_t accountId) {
  WebClient::instance().get(fmt::format("{}{}?accountId={}", ClientManager::instance().agentUrl(),
                                        RealNameQuery::path, accountId),
                            [self = RetainRef(this)](const std::string& body) {
                              if (body == RealNameQuery::needed) return self->showAntiAddiction();
                              self->enterGame();
                            });
}

void LoginLayer::showAntiAddiction() {
  popup_.open(this, UIAntiAddiction::create([this] { enterGame(); }));
}

void LoginLayer::enterGame() {
  SoundManager::instance().playBGM("sound/Music.mp3");
  RoleBase& player = ClientInfoManager::instance().role.base;
  if (player.playerId <= 0) {
    popup_.open(this, make<UICreateRole>());
    return;
  }
  if (player.firstBattle == 0) {
    player.firstBattle = 1;
    startFirstBattle();
  } else {
    UICommon::enterLayer(LayerId::Login, LayerId::Main);
  }
  welcomeRole();
}

}  // namespace kelvara
