#include "engine/Stage.h"

#include <chrono>
#include <cmath>
#include <optional>
#include <thread>

#include "base/Files.h"
#include "engine/Font.h"
#include "engine/ScrollView.h"
#include "engine/TextInput.h"
#include "engine/Textures.h"
#include "engine/sdl/SoftwareCanvas.h"

namespace kelvara {

namespace {

/// The part of a node that the lists around it leave visible, if any.
std::optional<Rect> visiblePart(const Node* node) {
  const Rect box = node->worldBox().intersection(node->clipBox());
  return box.width < 0 || box.height < 0 ? std::nullopt : std::optional(box);
}

Node* findIn(Node* node, std::string_view text) {
  if (!node->isVisible()) return nullptr;
  const auto& children = node->children();
  for (auto child = children.rbegin(); child != children.rend(); ++child) {
    if (Node* found = findIn(*child, text)) return found;
  }
  return node->text() == text && visiblePart(node) ? node : nullptr;
}

}  // namespace

Stage::Stage(Pictures pictures) {
  if (pictures == Without) return;
  const Size size = Director::kDesignSize;
  canvas_ = makeSoftwareCanvas(static_cast<int>(size.width), static_cast<int>(size.height));
  // The director isn't given this canvas, since it would then draw every frame.
  TextureCache::instance().setCanvas(canvas_.get());
}

Stage::~Stage() {
  // So that the director's destructor, once all nodes are gone, drops the canvas's textures.
  if (canvas_) director_->setCanvas(canvas_.get());
}

void Stage::add(Node* node) {
  if (!director_->runningScene()) director_->runScene(Scene::create());
  director_->runningScene()->addChild(node);
}

void Stage::frame() {
  time_ += Director::kFrameInterval;
  const double whole = std::floor(time_);
  clock_->now += static_cast<int64_t>(whole);
  time_ -= whole;
  director_->frame(Director::kFrameInterval);
}

void Stage::run(float seconds) {
  // The first frame only starts the clocks of new actions and timers.
  const int frames = static_cast<int>(std::ceil(seconds / Director::kFrameInterval - 0.01f));
  for (int i = 0; i <= frames; ++i) frame();
}

bool Stage::runUntil(const std::function<bool()>& condition, float realSeconds) {
  using Real = std::chrono::steady_clock;
  const auto end = Real::now() + std::chrono::duration<float>(realSeconds);
  while (!condition()) {
    if (Real::now() > end) return false;
    frame();
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
  }
  return true;
}

bool Stage::tap(const Node* node) {
  if (!node || !node->isShown()) return false;
  const std::optional<Rect> box = visiblePart(node);
  if (box) tap(box->x + box->width / 2, box->y + box->height / 2);
  return box.has_value();
}

void Stage::hold(Point at, float seconds) {
  TouchDispatcher& touches = director_->touches();
  touches.began(at);
  run(seconds);
  touches.ended(at);
  frame();
}

void Stage::drag(Point from, Point to, float seconds) {
  TouchDispatcher& touches = director_->touches();
  touches.began(from);
  frame();
  const int frames = std::max(static_cast<int>(seconds / Director::kFrameInterval), 1);
  for (int i = 1; i <= frames; ++i) {
    const float part = static_cast<float>(i) / static_cast<float>(frames);
    touches.moved({std::lerp(from.x, to.x, part), std::lerp(from.y, to.y, part)});
    frame();
  }
  run(ScrollView::kFlickSeconds);
  touches.ended(to);
  frame();
}

void Stage::type(std::string_view text) {
  while (!text.empty()) {
    const size_t length = nextCharacter(text).length;
    TextInput* input = director_->textInput();
    if (!input) return;
    if (text[0] == '\b') {
      input->deleteBackward();
    } else {
      input->insertText(text.substr(0, length));
    }
    text.remove_prefix(length);
    frame();
  }
}

Node* Stage::find(std::string_view text, Node* within) {
  if (!within) within = director_->runningScene();
  return within && !text.empty() ? findIn(within, text) : nullptr;
}

Picture Stage::screen() {
  director_->draw(*canvas_);
  return canvas_->picture();
}

bool Stage::picture(const std::string& file) {
  return canvas_ && saveFile(file, encodePicture(screen()));
}

}  // namespace kelvara
