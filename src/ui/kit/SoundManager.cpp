#include "ui/kit/SoundManager.h"

#include "base/Sound.h"
#include "net/ClientManager.h"

namespace kelvara {

SoundManager::SoundManager() { Sound::instance().setMusicVolume(0.5f); }

void SoundManager::playBGM(std::string_view path, bool loop) {
  Sound& sound = Sound::instance();
  if (!ClientManager::instance().getMusic()) return;
  if (sound.isMusicPlaying() && path == music_) return;
  music_ = path;
  sound.playMusic(path, loop);
}

void SoundManager::stopBGM() {
  Sound::instance().stopMusic();
  music_.clear();
}

void SoundManager::pauseBGM() { Sound::instance().pauseMusic(); }
void SoundManager::resumeBGM() { Sound::instance().resumeMusic(); }

void SoundManager::playSE(std::string_view path, bool loop) {
  if (ClientManager::instance().getSound()) Sound::instance().playEffect(path, loop);
}

void SoundManager::playDUB(std::string_view name) {
  if (!ClientManager::instance().getSound() || name.empty()) return;
  Sound::instance().stopAllEffects();
  Sound::instance().playEffect("sound/" + std::string(name), false);
}

}  // namespace kelvara
