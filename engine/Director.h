#pragma once

#include <functional>
#include <mutex>
#include <string_view>
#include <vector>

#include "base/Service.h"
#include "engine/Canvas.h"
#include "engine/Geometry.h"
#include "engine/Scheduler.h"
#include "engine/TouchDispatcher.h"

namespace kelvara {

class Node;
class Scene;
class TextInput;

/// The game as its surroundings see it.
class Application {
 public:
  virtual ~Application() = default;
  virtual void onEnterBackground() {}
  virtual void onEnterForeground() {}
  /// The frame size has changed.
  virtual void onResize() {}
  virtual void onEnd() {}
};

/// Runs one scene, frame by frame, and takes what comes from outside: touches, keys, time.
class Director : public Service<Director> {
 public:
  static constexpr Size kDesignSize{640, 960};
  static constexpr float kFrameInterval = 1.0f / 60;

  Director();
  ~Director();

  // --- Frames

  /// One frame, in this order: what was posted, actions, timers, drawing, release of what was
  /// removed. Input belongs before it. A pause of the program counts as a short one.
  void frame(float seconds);
  /// Runs `work` on the main thread at the start of the next frame. May be called on any thread.
  void post(std::function<void()> work);

  /// Multiplies the time of actions, timers, particles and skeletons.
  float timeScale() const { return timeScale_; }
  void setTimeScale(float scale) { timeScale_ = scale; }

  // --- Scenes

  Scene* runningScene() const { return scene_; }
  /// The one that is to stay: it may only take its place at the end of the frame.
  Scene* latestScene() const { return nextScene_ ? nextScene_ : scene_; }
  /// Takes the place of the running scene at the end of the frame; the first one starts at once.
  void runScene(Scene* scene);

  // --- The application. The one that is set hears the four calls.

  void setApplication(Application* application) { application_ = application; }
  /// Frames stand still in the background.
  void enterBackground();
  void enterForeground();
  /// Ends the running scene and the application at the end of the frame.
  void end() { ending_ = true; }
  bool isEnding() const { return ending_; }
  bool hasEnded() const { return ended_; }

  // --- Input

  TouchDispatcher& touches() { return touches_; }
  /// `owner` is only compared. Every handler hears the key.
  void addBackHandler(const void* owner, std::function<void()> handler);
  void removeBackHandler(const void* owner);
  void pressBack();
  /// Who gets what is typed, or null. The host opens and closes its keyboard with it.
  TextInput* textInput() const { return textInput_; }
  void setTextInput(TextInput* input);
  /// What was typed or pasted, in UTF-8. Line feeds are handed over by themselves.
  void insertText(std::string_view text);

  // --- The window. It shows the design area without borders: what is too much is cut off.

  /// The window's size in any unit; only its proportions matter.
  void setFrameSize(Size size);
  Size frameSize() const { return frameSize_; }
  /// The part of the design area that the window shows.
  Rect visibleArea() const;
  Point visibleCentre() const { return {kDesignSize.width / 2, kDesignSize.height / 2}; }
  /// The part of the design area that fills a window of that size. A window that was resized still
  /// shows all of the visible area.
  Rect fit(Size window) const;
  /// Converts a point of a window of that size, which counts from the upper left.
  Point toDesign(Point at, Size window) const;
  /// Puts `picture` behind the scenes, where one that is scaled down leaves bars: side 1 is below
  /// or at the left, side 2 above or at the right. Null takes it away.
  void setWallpaper(int side, Node* picture, bool vertical, float sceneScale);

  /// Never null: without one nothing is drawn and textures have a size only. To be set before the
  /// first picture is loaded; it must outlive every node.
  Canvas& canvas() const { return *canvas_; }
  void setCanvas(Canvas* canvas);
  /// Draws the running scene once more, on whatever canvas.
  void draw(Canvas& canvas);

  Scheduler& actions() { return actions_; }
  Scheduler& timers() { return timers_; }

 private:
  void runPosted();
  void changeScene();

  Scheduler actions_{&Node::actionSlot_}, timers_{&Node::timerSlot_};
  TouchDispatcher touches_;
  RetainRef<Scene> scene_, nextScene_;
  RetainRef<Node> wallpapers_[2];
  Canvas* canvas_;
  Application* application_ = nullptr;
  TextInput* textInput_ = nullptr;
  Size frameSize_ = kDesignSize;
  float timeScale_ = 1;
  bool paused_ = false, ending_ = false, ended_ = false;

  struct BackHandler {
    const void* owner;
    std::function<void()> run;
  };
  std::vector<BackHandler> backHandlers_;

  std::mutex postedLock_;
  std::vector<std::function<void()>> posted_, running_;
};

}  // namespace kelvara
