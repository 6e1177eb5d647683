#include "engine/sdl/MixerSound.h"

#include <SDL.h>

#include <cmath>

#include "base/Files.h"
#include "base/Log.h"

namespace kelvara {

namespace {

constexpr int kChannels = 32;

SDL_RWops* reader(const std::string& bytes) {
  return SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size()));
}

}  // namespace

MixerSound::MixerSound() {
  open_ = SDL_InitSubSystem(SDL_INIT_AUDIO) == 0 &&
          Mix_OpenAudio(44100, MIX_DEFAULT_FORMAT, 2, 1024) == 0;
  if (open_)
    Mix_AllocateChannels(kChannels);
  else
    log("No sound: {}", SDL_GetError());
}

MixerSound::~MixerSound() {
  if (!open_) return;
  MixerSound::stopMusic();
  MixerSound::purge();
  Mix_CloseAudio();
}

void MixerSound::playMusic(std::string_view file, bool loop) {
  if (!open_) return;
  stopMusic();
  auto bytes = Files::instance().read(file);
  if (!bytes) return log("{}: no such sound", file);
  musicBytes_ = std::move(*bytes);
  music_ = Mix_LoadMUS_RW(reader(musicBytes_), 1);
  if (!music_ || Mix_PlayMusic(music_, loop ? -1 : 1) != 0)
    log("{}: the sound is broken: {}", file, Mix_GetError());
}

void MixerSound::stopMusic() {
  if (!music_) return;
  Mix_HaltMusic();
  Mix_FreeMusic(music_);
  music_ = nullptr;
}

void MixerSound::pauseMusic() {
  if (open_) Mix_PauseMusic();
}

void MixerSound::resumeMusic() {
  if (open_) Mix_ResumeMusic();
}

bool MixerSound::isMusicPlaying() const {
  return music_ && Mix_PlayingMusic() && !Mix_PausedMusic();
}

void MixerSound::setMusicVolume(float volume) {
  if (open_) Mix_VolumeMusic(static_cast<int>(std::lround(volume * MIX_MAX_VOLUME)));
}

Mix_Chunk* MixerSound::load(std::string_view file) {
  if (const auto found = effects_.find(file); found != effects_.end()) return found->second;
  const auto bytes = Files::instance().read(file);
  Mix_Chunk* chunk = bytes ? Mix_LoadWAV_RW(reader(*bytes), 1) : nullptr;
  if (!chunk) log("{}: {}", file, bytes ? "the sound is broken" : "no such sound");
  return effects_.emplace(file, chunk).first->second;
}

int MixerSound::playEffect(std::string_view file, bool loop) {
  Mix_Chunk* chunk = open_ ? load(file) : nullptr;
  return chunk ? Mix_PlayChannel(-1, chunk, loop ? -1 : 0) + 1 : 0;
}

void MixerSound::stopEffect(int number) {
  if (open_ && number > 0) Mix_HaltChannel(number - 1);
}

void MixerSound::stopAllEffects() {
  if (open_) Mix_HaltChannel(-1);
}

void MixerSound::purge() {
  stopAllEffects();
  for (const auto& [file, chunk] : effects_) Mix_FreeChunk(chunk);
  effects_.clear();
}

}  // namespace kelvara
