#include "ui/scene/LoginScene.h"

#include <algorithm>
#include <utility>

#include "base/Host.h"
#include "base/LoginType.h"
#include "base/Lookup.h"
#include "base/Notifications.h"
#include "engine/Director.h"
#include "engine/Textures.h"
#include "model/Player.h"
#include "net/ClientManager.h"
#include "ui/kit/Popup.h"
#include "ui/kit/SkeletonAnimation.h"
#include "ui/kit/Texts.h"
#include "ui/scene/OverlayLayers.h"
#include "ui/scene/Overlays.h"
#include "ui/scene/UICommon.h"
#include "ui/scene/UIUtil.h"

namespace kelvara {

namespace {

// The z-order of the scene's children. Other screens and the frames are at 0; overlays and popups
// bring their own. The sign of a pending request lies above everything that it blocks, so that
// the player sees why nothing reacts.
constexpr int kMainZ = -1, kMessageZ = 100, kWaitZ = 150, kSystemMessageZ = 200;

constexpr float kPurgeInterval = 5;
constexpr int64_t kTextureLife = 60;

/// On these channels the host asks the player whether to leave the game.
bool hostAsksToExit(int32_t loginType) {
  return loginType == LoginType::Uc || loginType == LoginType::Xiaomi ||
         loginType == LoginType::Oppo || loginType == LoginType::Vivo;
}

/// The card bag keeps its scroll position during work on one of its cards; a picker never does.
void isNeedReset(int from, int to) {
  bool& keep = client().picker.keepCardListPosition;
  if (to == LayerId::CardSelect) keep = false;
  const bool fromGrowth = from == LayerId::CardGrowup || from == LayerId::CardCompose ||
                          from == LayerId::InscriptionBless || from == LayerId::CardEvolve ||
                          from == LayerId::RuneEnchant;
  if (to == LayerId::CardView && fromGrowth) keep = true;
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

LoginScene::LoginScene() : messages_(*this, kMessageZ), waiting_(*this, kWaitZ) {
  WebScene::install(this);
}

LoginScene::~LoginScene() {
  // The next scene may have taken its place already.
  if (&WebScene::instance() == this) WebScene::install(nullptr);
}

bool LoginScene::init(std::span<const ScreenRow> screens, std::span<const FrameRow> frames) {
  rows_ = screens;
  frameRows_ = frames;
  overlays_ = std::make_unique<OverlayLayers>();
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
  Notifications::instance().forget(this);
  unschedule(&LoginScene::execClearCache);
  // The game ends, or starts over, perhaps with other files.
  SkeletonDataCache::purgeSharedSkeletonDataCache();
  Scene::onExit();
  WebClient::instance().reset();  // a screen that entered in this frame may have sent a request
}

void LoginScene::exec(float dt) {
  // Both energies recover with time: this keeps the player's values up to date.
  client().updateAP();
  client().updatePP();
  execSwitch(dt);
  messages_.exec(dt);
}

void LoginScene::execClearCache(float) { TextureCache::instance().dropUnused(kTextureLife); }

void LoginScene::onBackKey() {
  if (hostAsksToExit(ClientManager::instance().loginType()))
    Host::instance().exit();
  else
    systemMessageBox(MessageType::ConfirmCancel, str("EXIT_GAME"), "");
}

// --- Screens

ScreenRow LoginScene::row(int id) const {
  return valueOr(findBy(rows_, &ScreenRow::id, id), {id, nullptr, 0});
}

ScreenLayer* LoginScene::getLayer(int id) {
  if (const auto kept = screens_.find(id); kept != screens_.end()) return kept->second;
  const auto create = row(id).create;
  ScreenLayer* screen = create ? create() : nullptr;
  if (screen) screens_[id] = screen;
  return screen;
}

void LoginScene::clearLayer(int id) {
  // A requested screen already has its parameter.
  if (id == next_.id || id == queued_.id || row(id).flags & kStays) return;
  const auto kept = screens_.find(id);
  if (kept != screens_.end() && !kept->second->parent()) screens_.erase(kept);
}

void LoginScene::enterLayer(int from, int to, const ScreenParam& param, bool allowDestroy,
                            bool setReturn) {
  if (!prepareToLeave(to)) return;
  ScreenLayer* target = getLayer(to);
  if (!target) return;
  target->setParam(param);
  (switch_ == Switch::Idle ? next_ : queued_) = {to, allowDestroy};
  // From the main screen, a frame or a popup the player starts afresh: BACK forgets all openers.
  if (from == LayerId::None || from == LayerId::Main)
    for (const auto& kept : screens_) kept.second->forgetOpener();
  if (setReturn) target->SetLayerFromTo(to, from);
}

void LoginScene::enterAnew(int to) {
  enterLayer(LayerId::None, to, {}, /*allowDestroy=*/false, /*setReturn=*/false);
  for (Wish* wish : {&next_, &queued_}) wish->anew |= wish->id == to;
}

int LoginScene::destination() const {
  if (queued_.id != LayerId::None) return queued_.id;
  return next_.id != LayerId::None ? next_.id : current_;
}

bool LoginScene::isLeaving() const {
  const auto leadsAway = [this](const Wish& wish) {
    return wish.id != LayerId::None && (wish.id != current_ || wish.anew);
  };
  return leadsAway(next_) || leadsAway(queued_);
}

bool LoginScene::prepareToLeave(int to) const {
  return std::ranges::all_of(
      screens_, [next = row(to)](const auto& kept) { return kept.second->prepareToLeave(next); });
}

void LoginScene::execSwitch(float dt) {
  ScreenLayer* screen = getLayer(current_);
  // What a tap starts on a screen that is about to be left would be lost, even if it was paid for.
  Director::instance().touches().ignore(isLeaving() ? screen : nullptr);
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
      // The next screen may send a request as it enters, and only one can be pending at a time. A
      // lost request that is sent again may still bring what was paid for.
      if (!WebClient::instance().isBusy()) swapScreens();
      break;
    case Switch::Entering:
      if (screen->UpdateAnimateIn(dt)) break;
      screen->EndAnimateIn();
      Director::instance().touches().viewChanged();
      endSwitch();
      break;
  }
}

void LoginScene::startSwitch() {
  if (next_.id == current_ && !next_.anew) return endSwitch();
  ScreenLayer* screen = getLayer(current_);
  switch_ = screen && screen->StartAnimateOut() ? Switch::Leaving : Switch::Swap;
}

void LoginScene::swapScreens() {
  // Since the change was requested, a reply may have brought something that the player must see
  // first, or a screen with work to save may have entered. Then the current screen slides back in.
  if (prepareToLeave(next_.id)) enterNext();
  next_ = {};
  if (getLayer(current_)->StartAnimateIn())
    switch_ = Switch::Entering;
  else
    endSwitch();
}

void LoginScene::enterNext() {
  // Cancels a touch on the top frame: it was meant for the old screen, and the next screen may lie
  // above that frame.
  Director::instance().touches().ignore(frames_[kTopFrame]);
  ScreenLayer* old = getLayer(current_);
  isNeedReset(current_, next_.id);
  exchangeMainBGLayer(current_, next_.id);
  if (old) old->removeFromParent(next_.allowDestroy && row(current_).flags & kReleasable);
  closePopups();
  // Also between two screens with backgrounds of their own: a page of the old one may have put the
  // common background back.
  if ((row(current_).flags | row(next_.id).flags) & kOwnBackground)
    showBG(!(row(next_.id).flags & kOwnBackground));
  current_ = next_.id;
  // A battle is paid for as it begins: a tap during the change must not end it.
  if (current_ == LayerId::Battle) queued_ = {};

  ScreenLayer* screen = getLayer(current_);
  const bool wasGuided = Overlays::isTutorialShown();
  addChild(screen, current_ == LayerId::Main ? kMainZ : 0);
  // A tap during the change must not leave a tutorial that has begun with this screen, either.
  if (!wasGuided && Overlays::isTutorialShown()) queued_ = {};
  releaseScreens(current_);
  UICommon::clearCache();
}

void LoginScene::endSwitch() {
  switch_ = Switch::Idle;
  next_ = std::exchange(queued_, {});
}

/// Popups above the frames are children of the scene, and don't leave with their screen.
void LoginScene::closePopups() {
  const std::vector<RetainRef<Node>> layers = children();
  for (Node* layer : layers)
    if (dynamic_cast<Popup*>(layer)) layer->removeFromParent();
}

void LoginScene::releaseScreens(int entered) {
  if (entered != LayerId::Update && entered != LayerId::Battle) return;
  for (const ScreenRow& row : rows_)
    if (entered == LayerId::Update || row.flags & kReleasable) clearLayer(row.id);
}

// --- Frames

FrameLayer* LoginScene::getFrame(uint8_t flag) {
  RetainRef<FrameLayer>& frame = frames_[flag];
  const FrameRow* row = findBy(frameRows_, &FrameRow::flag, flag);
  if (!frame && row) frame = row->create();
  return frame;
}

void LoginScene::exchangeMainBGLayer(int from, int to) {
  for (const FrameRow& frameRow : frameRows_) {
    const bool had = row(from).flags & frameRow.flag, has = row(to).flags & frameRow.flag;
    if (had == has) continue;
    FrameLayer* frame = getFrame(frameRow.flag);
    if (has)
      addChild(frame, 0);
    else
      frame->removeFromParent(false);
  }
}

void LoginScene::updateFrames() {
  for (const auto& [flag, frame] : frames_)
    if (frame && frame->parent()) frame->updatePlayerInfo();
}

void LoginScene::showBG(bool shown) {
  if (FrameLayer* frame = getFrame(kBottomFrame)) frame->showBG(shown);
}

void LoginScene::showTicker(bool shown) {
  if (FrameLayer* frame = getFrame(kBottomFrame)) frame->showTicker(shown);
}

void LoginScene::startBGLayerAnimation() {
  if (FrameLayer* background = frames_[kStartBackground]) background->startAnimation();
}

void LoginScene::endBGLayerAnimation() {
  if (FrameLayer* background = frames_[kStartBackground]) background->endAnimation();
}

bool LoginScene::isBGLayerAnimation1End() const {
  const auto background = frames_.find(kStartBackground);
  return background == frames_.end() || !background->second ||
         background->second->animation1IsEnd();
}

// --- Message boxes

void LoginScene::messageBox(MessageType type, const std::string& text, MessageCallback callback,
                            const std::string& title) {
  messages_.add({type, title, text, std::move(callback)});
}

void LoginScene::systemMessageBox(MessageType type, const std::string& text,
                                  const std::string& title) {
  if (systemBox_->parent()) return;
  systemBox_->initMessage(type, text, title, [this](MessageReturnType answer) {
    systemBox_->removeFromParent(false);
    if (answer == MessageReturnType::Confirm) UICommon::leaveGame();
  });
  addChild(systemBox_, kSystemMessageZ);
}

// --- For the transport

void LoginScene::startWebRequire(int32_t typeId) {
  overlays_->isRequestGuided = Overlays::isTutorialShown();
  waiting_.start(typeId);
}

void LoginScene::endWebRequire(int32_t typeId, const std::function<void()>& then) {
  waiting_.end(typeId, then);
}

void LoginScene::askRetry(const std::function<void(bool)>& answer) {
  const auto answered = [this, answer,
                         isGuided = overlays_->isRequestGuided](MessageReturnType pressed) {
    answer(pressed == MessageReturnType::Confirm);
    overlays_->isRequestGuided |= isGuided;  // the tutorial may have closed since
  };
  messageBox(MessageType::ConfirmCancel, str("WEB_RETRY"), answered, "");
}

void LoginScene::defaultProcessMessage(const Response& response) {
  UICommon::showMessageError(response.result);
  // Tutorial steps in a battle don't wait for replies. All others would wait in vain, so their
  // lesson starts over, even if the refused request came from its last step.
  if (!std::exchange(overlays_->isRequestGuided, false) || current_ == LayerId::Battle) return;
  if (current_ == LayerId::Main && !isLeaving()) return Overlays::showTutorial();
  Overlays::closeTutorial();
  if (Overlays::beginsLessonAnew()) enterAnew(LayerId::Main);
}

void LoginScene::replyHandled() {
  updateFrames();
  Overlays::checkNewReward();
}

void LoginScene::reStart() { UICommon::reStart(); }

}  // namespace kelvara
