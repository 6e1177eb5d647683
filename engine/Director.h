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

/// The game's callbacks for what happens to its process and window.
class Application {
 public:
  virtual ~Application() = default;
  virtual void onEnterBackground() {}
  virtual void onEnterForeground() {}
  /// The frame size has changed.
  virtual void onResize() {}
  virtual void onEnd() {}
};

/// Runs one scene, frame by frame, and receives all input: touches, keys and time.
class Director : public Service<Director> {
 public:
  static constexpr Size kDesignSize{640, 960};
  static constexpr float kFrameInterval = 1.0f / 60;

  Director();
  ~Director();

  // --- Frames

  /// Runs posted work, actions and timers, draws, changes the scene and releases removed nodes, in
  /// this order. Pass on input before calling it. After a pause of the program, actions and timers
  /// advance by only a short time.
  void frame(float seconds);
  /// Runs `work` on the main thread at the start of the next frame. May be called on any thread.
  void post(std::function<void()> work);

  /// Multiplies the time of actions, timers, particles and skeletons.
  float timeScale() const { return timeScale_; }
  void setTimeScale(float scale) { timeScale_ = scale; }

  // --- Scenes

  Scene* runningScene() const { return scene_; }
  /// The scene that will run after this frame.
  Scene* latestScene() const { return nextScene_ ? nextScene_ : scene_; }
  /// Replaces the running scene at the end of the frame; the first one starts at once.
  void runScene(Scene* scene);

  // --- The application

  void setApplication(Application* application) { application_ = application; }
  /// In the background `frame` does nothing, unless the game is ending.
  void enterBackground();
  void enterForeground();
  /// Ends the running scene and the application at the end of the frame.
  void end() { ending_ = true; }
  bool isEnding() const { return ending_; }
  bool hasEnded() const { return ended_; }

  // --- Input

  TouchDispatcher& touches() { return touches_; }
  /// The back key calls every handler. `owner` is only compared, never dereferenced.
  void addBackHandler(const void* owner, std::function<void()> handler);
  void removeBackHandler(const void* owner);
  void pressBack();
  /// What receives typed text, or null. Setting it opens or closes the host's keyboard.
  TextInput* textInput() const { return textInput_; }
  void setTextInput(TextInput* input);
  /// Passes on what was typed or pasted, in UTF-8, with each line feed in a call of its own.
  void insertText(std::string_view text);

  // --- The window. The design area fills it without borders; what doesn't fit is cut off.

  /// The window's size in any unit; only its proportions matter.
  void setFrameSize(Size size);
  Size frameSize() const { return frameSize_; }
  /// The part of the design area that the window shows.
  Rect visibleArea() const;
  Point visibleCentre() const { return {kDesignSize.width / 2, kDesignSize.height / 2}; }
  /// The part of the design area that fills a window of that size. When its proportions aren't
  /// those of the frame, that is more than the visible area.
  Rect fit(Size window) const;
  /// Converts a point of a window of that size, measured from its upper left corner.
  Point toDesign(Point at, Size window) const;
  /// Fills one of the bars beside a scaled-down scene with `picture`: side 1 is below or at the
  /// left, side 2 above or at the right. Null removes it.
  void setWallpaper(int side, Node* picture, bool vertical, float sceneScale);

  /// Never null: by default it is one that draws nothing and gives textures only a size. Set
  /// another before the first picture is loaded; it must outlive every node.
  Canvas& canvas() const { return *canvas_; }
  void setCanvas(Canvas* canvas);
  /// Draws the running scene again, on any canvas.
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
