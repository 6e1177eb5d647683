#include "ui/scene/UICommon.h"

#include <iterator>
#include <utility>

#include "base/Files.h"
#include "base/Host.h"
#include "base/LoginType.h"
#include "base/Lookup.h"
#include "base/Notifications.h"
#include "base/Settings.h"
#include "base/Sound.h"
#include "config/ConfigManager.h"
#include "engine/Director.h"
#include "engine/Frames.h"
#include "engine/Textures.h"
#include "model/CardRules.h"
#include "model/Player.h"
#include "net/ClientManager.h"
#include "net/ErrorKeys.h"
#include "net/messages/AccountMessages.h"
#include "net/messages/MainMessages.h"
#include "ui/kit/Send.h"
#include "ui/kit/SimpleAnimation.h"
#include "ui/kit/Texts.h"
#include "ui/scene/LoginScene.h"
#include "ui/scene/NotificationManager.h"
#include "ui/scene/RefillOffers.h"

namespace kelvara::UICommon {

namespace {

std::function<Scene*()> startScene;

void recoverAP() {
  send(MessageRecoverAP{}, nullptr, [](auto& reply) {
    player() = reply.base;
    NotificationManager::notifyApFull(player().ap);
  });
}

void recoverPP() {
  send(MessageRecoverPP{}, nullptr, [](auto& reply) { player() = reply.base; });
}

/// Restarts the game, so that the player logs in again. If unfinished work prevents that, it
/// happens later: the main screen's next request is refused in the same way.
void beginNewDay() {
  const LoginScene* scene = LoginScene::getLoginScene();
  if (!scene || scene->prepareToLeave(LayerId::Main)) reStart();
}

/// Opens the page where the player finds the new version, which depends on the channel.
void openUpdatePage() {
  constexpr std::pair<int32_t, const char*> kPages[] = {{LoginType::Own, "makerPage"},
                                                        {LoginType::SocialSite, "socialPage"},
                                                        {LoginType::International, "storePage"}};
  const auto* page = findBy(kPages, &std::pair<int32_t, const char*>::first,
                            ClientManager::instance().loginType());
  const std::string address = page ? ClientManager::instance().getAddress(page->second) : "";
  if (address.empty()) return endGame();
  Host::instance().openUrl(address);
  // Players who come back may have installed it, or need only the patches that a restart brings.
  const LoginScene* scene = LoginScene::getLoginScene();
  Notifications::instance().listen(scene, Notifications::kCameBack, [scene](auto&) {
    Notifications::instance().forget(scene);  // the player may have gone there several times
    reStart();
  });
}

/// The result codes that do more than show a text.
struct ErrorDialog {
  int code;
  MessageType type;
  void (*confirmed)();
  std::string (*text)() = nullptr;  // instead of that of the code
};

constexpr ErrorDialog kErrorDialogs[] = {
    {"E_ERROR"_code, MessageType::Tap, endGame},
    {"E_NEEDUPDATE"_code, MessageType::Tap, openUpdatePage},
    {"E_NEED_RELOGIN"_code, MessageType::Tap, reStart},
    {"E_UNLOGIN"_code, MessageType::Tap, reStart},
    {"E_UPDATE_DECK_ERROR"_code, MessageType::Tap, reStart},
    {"E_UPDATE_DECK_COST_ERROR"_code, MessageType::Tap, reStart},
    {"E_NOT_ENOUGH_MONEY"_code, MessageType::ConfirmCancel, openRecharge},
    {"E_NOT_ENOUGH_VIP"_code, MessageType::ConfirmCancel, openRecharge},
    {"E_NOT_ENOUGH_AP"_code, MessageType::ConfirmCancel, recoverAP,
     [] { return apOffer("RECOVER_AP_USE_MONEY"); }},
    {"E_OPS_ID_ERROR"_code, MessageType::Tap, reStart},
    {"E_AFK"_code, MessageType::Tap, beginNewDay},
    {"E_NOT_ENOUGH_PP"_code, MessageType::ConfirmCancel, recoverPP,
     [] { return ppOffer("RECOVER_PP_USE_MONEY"); }},
};

std::string errorText(int code) {
  if (code < 0 || code >= static_cast<int>(std::size(kErrorKeys)))
    return fmt::format("Unexpected Error {}", code);
  const std::string text = str(kErrorKeys[code]);
  return text.empty() || text == "NULL" ? fmt::format("Unknown Error {}", code) : text;
}

/// Runs `then` for a confirmation only.
MessageCallback onConfirm(std::function<void()> then) {
  return [then = std::move(then)](MessageReturnType answer) {
    if (answer == MessageReturnType::Confirm && then) then();
  };
}

}  // namespace

void tell(const std::string& text, Node* receiver, std::function<void()> then) {
  showMessage(MessageType::Tap, text, receiver, onConfirm(std::move(then)));
}

void ask(const std::string& text, Node* receiver, std::function<void()> then) {
  showMessage(MessageType::ConfirmCancel, text, receiver, onConfirm(std::move(then)));
}

void showMessage(MessageType type, const std::string& text, Node* receiver,
                 MessageCallback callback, const std::string& title) {
  const auto answer = [receiver = RetainRef<Node>(receiver),
                       callback = std::move(callback)](MessageReturnType pressed) {
    if (callback) callback(pressed);
  };
  if (LoginScene* scene = LoginScene::getLoginScene()) scene->messageBox(type, text, answer, title);
}

bool isShowingMessage() {
  const LoginScene* scene = LoginScene::getLoginScene();
  return scene && scene->hasMessageBox();
}

void showMessageError(int resultCode) {
  const ErrorDialog* dialog = findBy(kErrorDialogs, &ErrorDialog::code, resultCode);
  if (!dialog) return tell(errorText(resultCode));
  showMessage(dialog->type, dialog->text ? dialog->text() : errorText(resultCode), nullptr,
              onConfirm(dialog->confirmed));
}

void showRecoverAP(const std::string& text) { ask(text, nullptr, recoverAP); }
void showRecoverPP(const std::string& text) { ask(text, nullptr, recoverPP); }

void showShareLayer(const std::string& text) {
  Host::instance().share(str("GUANFANG_WEIXIN"), text, "", str("URL"));
}

bool checkLevel(int32_t level) {
  if (player().level >= level) return true;
  tell(strf("LEVEL_OPEN_TIP", level));
  return false;
}

bool checkVipLevel(int32_t level) {
  if (player().vipLevel >= level) return true;
  tell(strf("E_NOT_ENOUGH_VIP_LEVEL", level));
  return false;
}

bool checkAP(int32_t cost) {
  if (player().ap >= cost) return true;
  showMessageError("E_NOT_ENOUGH_AP"_code);
  return false;
}

bool checkMoney(int32_t price) {
  if (player().money >= price) return true;
  showMessageError("E_NOT_ENOUGH_MONEY"_code);
  return false;
}

bool checkInGuild() {
  if (GuildManager::instance().guild.id != 0) return true;
  tell(str("E_GUILD_NOT_HAS_GUILD"));
  return false;
}

bool checkBagHasRoom() {
  if (std::ssize(role().cards) <= bagCapacity(player())) return true;
  tell(str("E_CARD_BAG_FULL"));
  return false;
}

void enterLayer(int from, int to, const ScreenParam& param, bool allowDestroy, bool setReturn) {
  if (LoginScene* scene = LoginScene::getLoginScene())
    scene->enterLayer(from, to, param, allowDestroy, setReturn);
}

void visitLayer(int from, int to, const ScreenParam& param) {
  enterLayer(from, to, param, /*allowDestroy=*/false, /*setReturn=*/true);
}

void enterAnew(int to) {
  if (LoginScene* scene = LoginScene::getLoginScene()) scene->enterAnew(to);
}

void openRecharge() {
  LoginScene* scene = LoginScene::getLoginScene();
  if (!scene) return;
  const int here = scene->destination();
  // On both screens BACK keeps its target, or it would lead in a circle.
  if (here == LayerId::Pay || here == LayerId::VipInfo) return enterLayer(here, LayerId::Pay);
  const ScreenLayer* screen = scene->getLayer(here);
  visitLayer(screen ? screen->endOfDetour(here) : LayerId::None, LayerId::Pay);
}

bool isLeaving() {
  const LoginScene* scene = LoginScene::getLoginScene();
  return scene && scene->isLeaving();
}

ScreenLayer* getLayer(int id) {
  LoginScene* scene = LoginScene::getLoginScene();
  return scene ? scene->getLayer(id) : nullptr;
}

void reStart() {
  WebClient::instance().reset();
  purgeCaches();
  SimpleAnimationDataManager::instance().clear();
  Sound::instance().purge();
  Files::instance().purge();
  Director::instance().runScene(startScene ? startScene() : LoginScene::createScene());
}

void setStartScene(std::function<Scene*()> create) { startScene = std::move(create); }

void endGame() { Director::instance().end(); }

void leaveGame() {
  LoginScene* scene = LoginScene::getLoginScene();
  if (!scene) return endGame();
  Director::instance().enterForeground();  // there may be something to save
  constexpr const char* kWish = "leaveGame";
  constexpr float kRemembered = 10;  // seconds, once nothing keeps the player any more
  const bool insists = scene->isScheduled(kWish);
  // On a screen that can't be left yet, the player is kept by a pending request, and the first time
  // also by an open message box.
  const auto isKept = [=] {
    return WebClient::instance().isBusy() || (!insists && scene->hasMessageBox());
  };
  // A player who insists doesn't have to wait for a pending request.
  if (insists && isKept()) return endGame();
  // Unfinished work is saved first, as on the way to the main screen.
  if (scene->prepareToLeave(LayerId::Main) || !isKept()) return endGame();
  scene->schedule(kWish, [=](float) {
    if (scene->destination() == LayerId::Main) return endGame();
    // The player stays. A timer that does nothing remembers the wish to leave.
    if (!isKept()) scene->scheduleOnce(kWish, nullptr, kRemembered);
  });
}

void sendErrorLog() {
  const ErrorLogRequest request{.replay = Settings::instance().get(stored::kReplay),
                                .playerName = player().name};
  WebClient::instance().send(request, [](const Response&) { return ReplyState::Handled; });
}

void clearCache() {
  AnimationCache::instance().purge();
  FrameCache::instance().dropUnused();
  TextureCache::instance().dropUnused();
}

}  // namespace kelvara::UICommon
