#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Action.h"

namespace kelvara {

/// The pose of a node at one moment. Two different rotations skew it.
struct SimpleAnimationFrameData {
  Point position;
  Point rotation;  // degrees
  Point scale{1, 1};
  float start = 0;  // seconds
};

/// Key frames that move, tilt and scale a node that rests at (0, 0).
class SimpleAnimationData : public Ref {
 public:
  /// Replaces everything with the content of a file. False when that is missing or has no name.
  bool load(std::string_view path);
  const std::string& name() const { return name_; }
  float duration() const { return duration_; }
  /// The pose at that time, blended from the key frames around it. After the last key frame its
  /// pose stays.
  SimpleAnimationFrameData getFrameData(float seconds) const;
  /// Blends two frames for a time between their starts.
  static SimpleAnimationFrameData tweenFrameData(const SimpleAnimationFrameData& to,
                                                 const SimpleAnimationFrameData& from,
                                                 float seconds);

 private:
  std::string name_;
  std::vector<SimpleAnimationFrameData> frames_;
  float duration_ = 0;
};

/// The animations that were loaded, by name.
class SimpleAnimationDataManager {
 public:
  static SimpleAnimationDataManager& instance();
  /// A second animation of the same name is ignored. False when the file isn't an animation.
  bool loadData(std::string_view path);
  /// Null when there is none.
  SimpleAnimationData* getAnimationData(std::string_view name) const;
  void clear() { animations_.clear(); }

 private:
  std::map<std::string, RetainRef<SimpleAnimationData>, std::less<>> animations_;
};

/// Plays an animation once. It takes the same time at every time scale: a fast one rests on its
/// last frame, a slow one is cut off.
class SimpleAnimation : public Action {
 public:
  /// Null without data.
  static SimpleAnimation* create(SimpleAnimationData* data, float timeScale = 1,
                                 bool flipY = false) {
    return make<SimpleAnimation>(data, timeScale, flipY);
  }
  bool init(SimpleAnimationData* data, float timeScale, bool flipY);

  /// The pose of this moment, not mirrored.
  SimpleAnimationFrameData calcFrameData() const {
    return data_->getFrameData(elapsed() * timeScale_);
  }

 protected:
  void update(float progress) override;

 private:
  RetainRef<SimpleAnimationData> data_;
  float timeScale_ = 1;
  bool flipY_ = false;
};

}  // namespace kelvara
