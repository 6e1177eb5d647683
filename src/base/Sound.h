#pragma once

#include <string_view>

#include "base/Service.h"

namespace kelvara {

/// One channel of music and any number of short effects. The plain service is silent.
class Sound : public Service<Sound> {
 public:
  virtual ~Sound() = default;
  virtual void playMusic(std::string_view /*file*/, bool /*loop*/) {}
  virtual void stopMusic() {}
  virtual void pauseMusic() {}
  virtual void resumeMusic() {}
  virtual bool isMusicPlaying() const { return false; }
  virtual void setMusicVolume(float /*from 0 to 1*/) {}
  /// The effect's number, for `stopEffect`; 0 when nothing plays.
  virtual int playEffect(std::string_view /*file*/, bool /*loop*/) { return 0; }
  virtual void stopEffect(int /*number*/) {}
  virtual void stopAllEffects() {}
  /// Forgets the effects that were loaded: a patch may have brought others.
  virtual void purge() {}
};

}  // namespace kelvara
