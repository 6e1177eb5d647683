#pragma once

#include <SDL_mixer.h>

#include <map>
#include <memory>
#include <string>

#include "base/Sound.h"

namespace kelvara {

/// Plays through the device's loudspeaker; without one, everything stays silent.
class MixerSound : public Sound {
 public:
  MixerSound();
  ~MixerSound() override;

  void playMusic(std::string_view file, bool loop) override;
  void stopMusic() override;
  void pauseMusic() override;
  void resumeMusic() override;
  bool isMusicPlaying() const override;
  void setMusicVolume(float volume) override;
  int playEffect(std::string_view file, bool loop) override;
  void stopEffect(int number) override;
  void stopAllEffects() override;
  void purge() override;

 private:
  Mix_Chunk* load(std::string_view file);

  bool open_ = false;
  std::string musicBytes_;  // the mixer reads from them while the music plays
  Mix_Music* music_ = nullptr;
  std::map<std::string, Mix_Chunk*, std::less<>> effects_;
};

}  // namespace kelvara
