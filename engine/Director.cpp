#include "engine/Director.h"

#include <algorithm>

#include "base/Host.h"
#include "engine/NullCanvas.h"
#include "engine/Scene.h"
#include "engine/TextInput.h"
#include "engine/Textures.h"

namespace kelvara {

namespace {

/// A longer frame means that the program was paused: movements go on from where they were.
constexpr float kLongestFrame = 0.1f;

}  // namespace

Director::Director() : canvas_(&NullCanvas::instance()) {}

Director::~Director() {
  Director* before = install(this);  // so that nodes exit from the director that they entered
  if (scene_) scene_->onExit();
  scene_ = nextScene_ = {};
  releasePooled();
  if (canvas_ != &NullCanvas::instance()) setCanvas(nullptr);
  install(before == this ? nullptr : before);
}

void Director::post(std::function<void()> work) {
  const std::lock_guard lock(postedLock_);
  posted_.push_back(std::move(work));
}

void Director::runPosted() {
  {
    const std::lock_guard lock(postedLock_);
    std::swap(posted_, running_);
  }
  for (const auto& work : running_) work();
  running_.clear();
}

void Director::frame(float seconds) {
  if (ended_ || (paused_ && !ending_)) return;
  const float dt = std::clamp(seconds, 0.0f, kLongestFrame) * timeScale_;
  touches_.passTime(seconds);
  runPosted();
  actions_.run(&Node::runActions, dt);
  timers_.run(&Node::runTimers, dt);
  if (canvas_->wantsPixels()) draw(*canvas_);
  changeScene();
  releasePooled();
}

void Director::draw(Canvas& canvas) {
  canvas.begin();
  for (Node* wallpaper : wallpapers_) {
    if (wallpaper) wallpaper->visit(canvas, {});
  }
  if (scene_) scene_->visit(canvas, {});
  canvas.present();
}

void Director::runScene(Scene* scene) {
  nextScene_ = scene;
  if (!scene_) changeScene();
}

void Director::changeScene() {
  if (!nextScene_ && !ending_) return;
  if (scene_) {
    scene_->onExit();
    scene_->cleanup();
  }
  scene_ = std::exchange(nextScene_, {});
  if (ending_) {
    scene_ = {};
    ended_ = true;
    if (application_) application_->onEnd();
    return;
  }
  const RetainRef<Scene> entering = scene_;
  entering->onEnter();
  entering->onEnterTransitionDidFinish();
}

void Director::enterBackground() {
  if (std::exchange(paused_, true)) return;
  touches_.cancelled();
  if (application_) application_->onEnterBackground();
}

void Director::enterForeground() {
  if (!std::exchange(paused_, false)) return;
  if (application_) application_->onEnterForeground();
}

void Director::addBackHandler(const void* owner, std::function<void()> handler) {
  backHandlers_.push_back({owner, std::move(handler)});
}

void Director::removeBackHandler(const void* owner) {
  std::erase_if(backHandlers_, [owner](const auto& handler) { return handler.owner == owner; });
}

void Director::pressBack() {
  if (textInput_) return textInput_->endInput();
  const auto handlers = backHandlers_;
  for (const auto& handler : handlers) {
    const bool stays = std::any_of(backHandlers_.begin(), backHandlers_.end(),
                                   [&](const auto& other) { return other.owner == handler.owner; });
    if (stays) handler.run();
  }
}

void Director::setTextInput(TextInput* input) {
  textInput_ = input;
  if (input)
    Host::instance().openKeyboard(input->keyboard());
  else
    Host::instance().closeKeyboard();
}

void Director::insertText(std::string_view text) {
  // Any line may end the input.
  while (textInput_ && !text.empty()) {
    const std::string_view line = text.substr(0, std::max<size_t>(text.find('\n'), 1));
    textInput_->insertText(line);
    text.remove_prefix(line.size());
  }
}

void Director::setFrameSize(Size size) {
  frameSize_ = size;
  if (application_) application_->onResize();
}

Rect Director::visibleArea() const {
  const float scale =
      std::max(frameSize_.width / kDesignSize.width, frameSize_.height / kDesignSize.height);
  const Size size = frameSize_ * (1 / scale);
  const Point centre = visibleCentre();
  return {centre.x - size.width / 2, centre.y - size.height / 2, size.width, size.height};
}

Rect Director::fit(Size window) const {
  const Rect screen = visibleArea();
  const Size shown = window * std::max(screen.width / window.width, screen.height / window.height);
  const Point centre = visibleCentre();
  return {centre.x - shown.width / 2, centre.y - shown.height / 2, shown.width, shown.height};
}

Point Director::toDesign(Point at, Size window) const {
  const Rect area = fit(window);
  return {area.x + area.width * at.x / window.width,
          area.y + area.height * (1 - at.y / window.height)};
}

void Director::setWallpaper(int side, Node* picture, bool vertical, float sceneScale) {
  if (side != 1 && side != 2) return;
  wallpapers_[side - 1] = picture;
  if (!picture) return;
  // The picture touches the scene's edge, at its scale, and is stretched to fill a wider bar.
  const Size scene = kDesignSize * sceneScale, own = picture->contentSize();
  const Rect visible = visibleArea();
  const auto across = [&](float bar, float length) {
    return length > 0 ? std::max(sceneScale, bar / length) : sceneScale;
  };
  const float out = side == 1 ? -0.5f : 0.5f;
  picture->setIgnoresAnchor(false);
  if (vertical) {
    picture->setScale(sceneScale, across((visible.height - scene.height) / 2, own.height));
    picture->setAnchorPoint(0.5f, 0.5f - out);
    picture->setPosition(visibleCentre() + Point{0, scene.height * out});
  } else {
    picture->setScale(across((visible.width - scene.width) / 2, own.width), sceneScale);
    picture->setAnchorPoint(0.5f - out, 0.5f);
    picture->setPosition(visibleCentre() + Point{scene.width * out, 0});
  }
}

void Director::setCanvas(Canvas* canvas) {
  canvas_ = canvas ? canvas : &NullCanvas::instance();
  TextureCache::instance().setCanvas(canvas);
}

}  // namespace kelvara
