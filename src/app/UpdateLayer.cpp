#include "app/UpdateLayer.h"

#include "app/UIBillboard.h"
#include "app/UpdateManager.h"
#include "base/Encoding.h"
#include "base/Files.h"
#include "base/StringEx.h"
#include "engine/Skeleton.h"
#include "net/ErrorKeys.h"
#include "net/FilePath.h"
#include "ui/kit/Furniture.h"
#include "ui/kit/Texts.h"
#include "ui/scene/LoginScene.h"
#include "ui/scene/UICommon.h"
#include "ui/widgets/EffectSprites.h"

namespace kelvara {

namespace {

enum Id { Spinner, Bar, Percent };

constexpr Point kBarMiddle{320, 75};
constexpr auto kLoading =
    table(picture(kMaskFile, kCentre),  //
          group(Spinner, kCentre), picture("UI/StartMenu/img_lgnBarBg.png", kBarMiddle),
          bar(Bar, "UI/StartMenu/img_lgnBar.png", kBarMiddle), text(Percent, 24, {320, 105}));

constexpr float kMegabyte = 1 << 20;

bool storeVersion(int32_t version) {
  ClientManager::instance().storedVersion = version;
  return ClientManager::instance().saveUserConfig();
}

/// Each region and main version has a list of digests of its own, made at its first run.
void checkMainVersionWithLocal() {
  UpdateManager& updates = UpdateManager::instance();
  if (updates.loadLocal()) return;
  updates.calcLocalMD5();
  updates.saveLocal();
  storeVersion(ClientManager::instance().getMainVersion() * UpdateManager::kMainVersion);
}

/// Stores the version first: once the digests are stored, no file is treated as changed, and an old
/// version number would stay.
bool saveUpdate() {
  UpdateManager& updates = UpdateManager::instance();
  return storeVersion(updates.getServerVersion()) && updates.saveLocal();
}

}  // namespace

void UpdateLayer::onEnter() {
  ScreenLayer::onEnter();
  if (LoginScene* scene = LoginScene::getLoginScene()) {
    scene->endBGLayerAnimation();
    scene->startBGLayerAnimation();
  }
  startUpdate();
}

void UpdateLayer::onExit() {
  elements_.clear();
  removeAllChildren();
  ScreenLayer::onExit();
}

void UpdateLayer::startUpdate() {
  requestList([this] {
    checkMainVersionWithLocal();
    files_ = UpdateManager::instance().getDifferentFileList();
    done_ = 0;
    checkLoading();
  });
}

void UpdateLayer::requestList(std::function<void()> then) {
  requestPatchList(ClientManager::instance().region(),
                   [self = RetainRef(this), then = std::move(then)](const std::string& body) {
                     if (self->isOnStage()) self->onUpdateResponse(body, then);
                   });
}

void UpdateLayer::onUpdateResponse(const std::string& body, const std::function<void()>& then) {
  // An invalid reply may be the login page of a public network.
  if (!UpdateManager::instance().loadServer(body))
    return UICommon::tell(str("UPDATE_FILE_FAILED"), this, [=, this] { requestList(then); });
  if (!UpdateManager::instance().checkMainVersionWithServer())
    return UICommon::showMessageError("E_NEEDUPDATE"_code);
  then();
}

void UpdateLayer::checkLoading() {
  if (files_.empty()) return showBillboard();
  float bytes = 0;
  for (const FileInfo& file : files_) bytes += static_cast<float>(file.size);
  UICommon::showMessage(MessageType::ConfirmCancel,
                        strf("LABEL_CHECK_UPDATE", std::max(bytes / kMegabyte, 0.01f)), this,
                        [this](MessageReturnType answer) {
                          if (answer == MessageReturnType::Cancel) return UICommon::endGame();
                          startLoading();
                        });
}

void UpdateLayer::startLoading() {
  elements_.build(this, kLoading);
  const Size full = elements_[Bar]->contentSize();  // bars are placed by their lower left corner
  elements_[Bar]->setPosition(kBarMiddle - Point{full.width / 2, full.height / 2});
  Armature* animation = createArmature("loading", "eftBtlOp/btlOp");
  animation->play("btlOp", -1, -1, 0);
  elements_.put(Spinner, animation);
  loadFiles();
}

void UpdateLayer::loadFiles() {
  // An interrupted patch leaves files of two versions, and the server may go back to the old one.
  // So these files lose their digests first.
  if (!files_.empty() && !UpdateManager::instance().saveLocal(files_))
    return tellFailed(UpdateManager::kLocalList);
  updateNextFile();
}

void UpdateLayer::updateNextFile() {
  const size_t all = done_ + files_.size();  // none when the patch was withdrawn
  const float percent = all == 0 ? 100 : static_cast<float>(done_ * 100) / static_cast<float>(all);
  elements_.setText(Percent, str("LABEL_UPDATING", percent));
  elements_.setProgress(Bar, percent / 100);
  if (files_.empty())
    return saveUpdate() ? UICommon::reStart() : tellFailed(UpdateManager::kLocalList);
  const std::string& path = files_.front().path;
  const std::string address = StringEx::replace_all(uri_encode(path), "%2F", "/");
  WebClient::instance().downloadFile(
      path, UpdateManager::instance().getUpdateURL() + "/" + address,
      [self = RetainRef(this)](const auto& file) { self->onRequestFile(file); });
}

void UpdateLayer::onRequestFile(const WebClient::FileRequestInfo& file) {
  UpdateManager& updates = UpdateManager::instance();
  if (!file.data || !updates.checkMD5WithServer(file.key, *file.data) ||
      !replaceFile(FilePath::getResourcePath(file.key), *file.data))  // empty files are valid
    return tellFailed(file.key);
  updates.updateLocalMD5(file.key);
  files_.erase(files_.begin());
  ++done_;
  updateNextFile();
}

void UpdateLayer::tellFailed(const std::string& file) {
  const auto goOn = [this] {
    files_ = UpdateManager::instance().getDifferentFileList();
    loadFiles();
  };
  UICommon::tell(str("UPDATE_FILE_FAILED1", file), this, [=, this] { requestList(goOn); });
}

void UpdateLayer::showBillboard() {
  addChild(make<UIBillboard>([] { UICommon::enterLayer(LayerId::Update, LayerId::Login); }));
}

}  // namespace kelvara
