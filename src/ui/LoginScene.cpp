#include "ui/LoginScene.h"

#include <algorithm>

#include "base/Host.h"
#include "base/Log.h"
#include "engine/Director.h"
#include "engine/Textures.h"
#include "model/ClientInfoManager.h"
#include "net/ClientManager.h"
#include "net/messages/AccountMessages.h"
#include "ui/Texts.h"
#include "ui/UICommon.h"
#include "ui/UIUtil.h"

namespace kelvara {

namespace {

// Where the scene's children lie above each other; all others are at 0.
constexpr int kMainZ = -1, kMessageZ = 100, kSystemMessageZ = 200;

constexpr float kLoadingShown = 0.1f, kLoadingLeast = 0.6f;  // seconds after a login request
constexpr float kPurgeInterval = 5;
constexpr int64_t kTextureLife = 60;

/// Channels that ask the player themselves whether to leave the game.
bool hostAsksToExit(int32_t loginType) {
  return loginType == 2 || loginType == 6 || loginType == 20 || loginType == 22;
}

}  // namespace

LoginScene* LoginScene::createScene(std::span<const ScreenRow> screens,
                                    std::span<const FrameRow> frames) {
  auto* scene = make<LoginScene>(screens, frames);
  UIUtil::lazyInit();
  scene->setScale(UIUtil::_sceneScale);
  return scene;
}

LoginScene* LoginScene::getLoginScene() {
  return dynamic_cast<LoginScene*>(Director::instance().runningScene());
}

LoginScene::LoginScene() { WebScene::install(this); }

LoginScene::~LoginScene() {
  // The next scene may have taken its place already.
  if (&WebScene::instance() == this) WebScene::install(nullptr);
}

bool LoginScene::init(std::span<const ScreenRow> screens, std::span<const FrameRow> frames) {
  rows_ = screens;
  frameRows_ = frames;
  frames_.resize(frames.size());
  wait_ = WebRequireLayer::create();
  loading_ = LoginWebRequireLayer::create();
  box_ = UIMessage::create();
  systemBox_ = UISystemMessage::create();
  schedule(&LoginScene::exec);
  return true;
}

void LoginScene::onEnter() {
  Scene::onEnter();
  enterLayer(LayerId::None, LayerId::Update, {}, false, false);
  Director::instance().addBackHandler(this, [this] { onBackKey(); });
  schedule(&LoginScene::execClearCache, kPurgeInterval);
}

void LoginScene::onExit() {
  Director::instance().removeBackHandler(this);
  unschedule(&LoginScene::execClearCache);
  Scene::onExit();
}

void LoginScene::exec(float dt) {
  execSwitch(dt);
  execBox(dt);
}

void LoginScene::execClearCache(float) { TextureCache::instance().dropUnused(kTextureLife); }

void LoginScene::onBackKey() {
  if (hostAsksToExit(ClientManager::instance().loginType()))
    Host::instance().exit();
  else
    systemMessageBox(MessageType::ConfirmCancel, str("EXIT_GAME"), "");
}

// --- Screens

const ScreenRow* LoginScene::row(int id) const {
  const auto found = std::ranges::lower_bound(rows_, id, {}, &ScreenRow::id);
  return found != rows_.end() && found->id == id ? &*found : nullptr;
}

uint8_t LoginScene::flags(int id) const { return row(id) ? row(id)->flags : 0; }

ScreenLayer* LoginScene::getLayer(int id) {
  const ScreenRow* row = this->row(id);
  if (!row || !row->create) return nullptr;
  if (!screens_[id]) screens_[id] = row->create();
  return screens_[id];
}

void LoginScene::clearLayer(int id) {
  if (!(flags(id) & kStays) && screens_[id] && !screens_[id]->parent()) screens_[id] = nullptr;
}

void LoginScene::enterLayer(int from, int to, const ScreenParam& param, bool allowDestroy,
                            bool setReturn) {
  for (const auto& screen : screens_)
    if (screen && screen->refusesToLeave(to)) return;
  ScreenLayer* target = getLayer(to);
  if (!target) return log("there is no screen {}", to);
  target->setParam(param);
  (switch_ == Switch::Idle ? next_ : queued_) = {to, allowDestroy};
  if (setReturn) target->SetLayerFromTo(to, from);
}

void LoginScene::shift() {
  next_ = queued_;
  queued_ = {LayerId::None, true};
}

void LoginScene::execSwitch(float dt) {
  ScreenLayer* screen = getLayer(current_);
  switch (switch_) {
    case Switch::Idle:
      if (next_.id != LayerId::None) startSwitch();
      break;
    case Switch::Leaving:
      if (screen->UpdateAnimateOut(dt)) break;
      screen->EndAnimateOut();
      switch_ = Switch::Swap;
      break;
    case Switch::Swap:
      swapScreens();
      break;
    case Switch::Entering:
      if (screen->UpdateAnimateIn(dt)) break;
      screen->EndAnimateIn();
      shift();
      switch_ = Switch::Idle;
      break;
  }
}

void LoginScene::startSwitch() {
  if (next_.id == current_) return shift();
  ScreenLayer* screen = getLayer(current_);
  switch_ = screen && screen->StartAnimateOut() ? Switch::Leaving : Switch::Swap;
}

void LoginScene::swapScreens() {
  ScreenLayer* old = getLayer(current_);
  exchangeMainBGLayer(current_, next_.id);
  if (old) old->removeFromParent(next_.allowDestroy && flags(current_) & kReleasable);
  current_ = std::exchange(next_.id, LayerId::None);

  ScreenLayer* screen = getLayer(current_);
  if (screen->parent() != this) addChild(screen, current_ == LayerId::Main ? kMainZ : 0);
  releaseScreens(current_);
  UICommon::clearCache();
  if (screen->StartAnimateIn()) {
    switch_ = Switch::Entering;
  } else {
    shift();
    switch_ = Switch::Idle;
  }
}

void LoginScene::releaseScreens(int entered) {
  if (entered != LayerId::Update && entered != LayerId::Battle) return;
  for (const ScreenRow& row : rows_) {
    // One that is asked for already has its parameter.
    if (row.id == next_.id || row.id == queued_.id) continue;
    if (entered == LayerId::Update || row.flags & kReleasable) clearLayer(row.id);
  }
}

void LoginScene::exchangeMainBGLayer(int from, int to) {
  isNeedReset(from, to);
  for (size_t i = 0; i < frameRows_.size(); ++i) {
    const auto& [flag, create] = frameRows_[i];
    const bool had = flags(from) & flag, has = flags(to) & flag;
    if (had == has || !create) continue;
    if (!frames_[i]) frames_[i] = create();
    if (has)
      addChild(frames_[i], 0);
    else
      frames_[i]->removeFromParent(false);
  }
}

void LoginScene::isNeedReset(int from, int to) const {
  bool& keep = ClientInfoManager::instance().picker.keepCardListPosition;
  if (to == LayerId::CardSelect) keep = false;
  const bool fromGrowth = from == LayerId::CardGrowup || from == LayerId::CardCompose ||
                          from == LayerId::InscriptionBless || from == LayerId::CardEvolve ||
                          from == LayerId::RuneEnchant;
  if (to == LayerId::CardView && fromGrowth) keep = true;
}

void LoginScene::updateFrames() {
  for (const auto& frame : frames_)
    if (auto* figures = dynamic_cast<FrameLayer*>(frame.get()); figures && figures->parent())
      figures->updatePlayerInfo();
}

// --- Message boxes

void LoginScene::messageBox(MessageType type, const std::string& text, MessageCallback callback,
                            const std::string& title) {
  boxes_.push_back({type, title, text, std::move(callback)});
}

void LoginScene::execBox(float dt) {
  switch (boxState_) {
    case Box::Idle:
      if (!boxes_.empty()) openMessageBox();
      break;
    case Box::Entering:
      if (box_->UpdateAnimateIn(dt)) break;
      box_->EndAnimateIn();
      boxState_ = Box::Shown;
      break;
    case Box::Shown:
      break;
    case Box::Leaving:
      if (box_->UpdateAnimateOut(dt)) break;
      box_->EndAnimateOut();
      boxes_.pop_front();
      if (!boxes_.empty()) return openMessageBox();
      boxState_ = Box::Idle;
      box_->removeFromParent(false);
      break;
  }
}

void LoginScene::openMessageBox() {
  const MessageBoxInfo& info = boxes_.front();
  box_->initMessage(info.type, info.text, info.title,
                    [this](MessageReturnType answer) { messageBoxClicked(answer); });
  if (!box_->parent()) addChild(box_, kMessageZ);
  box_->StartAnimateIn();
  boxState_ = Box::Entering;
}

void LoginScene::messageBoxClicked(MessageReturnType answer) {
  box_->StartAnimateOut();
  boxState_ = Box::Leaving;
  // Taken out: what it asks for next waits behind it and opens as soon as this one has gone.
  if (const MessageCallback callback = std::exchange(boxes_.front().callback, nullptr))
    callback(answer);
}

void LoginScene::systemMessageBox(MessageType type, const std::string& text,
                                  const std::string& title) {
  if (systemBox_->parent()) return;
  systemBox_->initMessage(type, text, title, [this](MessageReturnType answer) {
    systemBox_->removeFromParent(false);
    if (answer == MessageReturnType::Confirm) UICommon::endGame();
  });
  addChild(systemBox_, kSystemMessageZ);
}

// --- For the transport

void LoginScene::startWebRequire(int32_t typeId) {
  if (typeId == MessageLogin::typeId) {
    loadingTime_ = 0;
    schedule(&LoginScene::execLoading);
  } else if (waits_++ == 0) {
    addChild(wait_, 0);
  }
}

void LoginScene::endWebRequire(int32_t typeId, const std::function<void()>& then) {
  if (typeId == MessageLogin::typeId) return endLoading(then);
  if (--waits_ == 0) wait_->removeFromParent(false);
  then();
}

void LoginScene::execLoading(float dt) {
  loadingTime_ += dt;
  if (loadingTime_ >= kLoadingShown && !loading_->parent()) addChild(loading_, 0);
}

void LoginScene::endLoading(const std::function<void()>& then) {
  unschedule(&LoginScene::execLoading);
  // Once it is seen it stays for a moment, so that it does not flash.
  const float rest = loading_->parent() ? kLoadingLeast - loadingTime_ : 0;
  const auto end = [this, then] {
    loading_->removeFromParent(false);
    then();
  };
  if (rest > 0)
    scheduleOnce(
        "endLoading", [end](float) { end(); }, rest);
  else
    end();
}

void LoginScene::askRetry(const std::function<void(bool)>& answer) {
  messageBox(
      MessageType::ConfirmCancel, str("WEB_RETRY"),
      [answer](MessageReturnType pressed) { answer(pressed == MessageReturnType::Confirm); }, "");
}

void LoginScene::defaultProcessMessage(const Response& response) {
  UICommon::showMessageError(response.result);
}

void LoginScene::replyHandled() { updateFrames(); }

void LoginScene::reStart() { UICommon::reStart(); }

}  // namespace kelvara
