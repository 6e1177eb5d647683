#pragma once

#include <string>
#include <string_view>
#include <utility>

#include "base/Files.h"
#include "base/Log.h"
#include "base/Sound.h"

namespace kelvara {

/// Logs what would be heard, one word for each call; "+" marks a loop.
struct SoundLog : Sound {
  void playMusic(std::string_view file, bool loop) override {
    play(file, loop);
    playing = true;
  }
  void stopMusic() override {
    add("stop", false);
    playing = false;
  }
  bool isMusicPlaying() const override { return playing; }
  int playEffect(std::string_view file, bool loop) override {
    play(file, loop);
    return 1;
  }
  void stopAllEffects() override { add("silence", false); }

  /// What was heard since the last call.
  std::string heard() { return std::exchange(calls, ""); }

 private:
  void play(std::string_view file, bool loop) {
    if (!Files::instance().exists(file)) log("{}: no such sound", file);
    add(file, loop);
  }
  void add(std::string_view call, bool loop) {
    if (!calls.empty()) calls += ' ';
    calls += call;
    if (loop) calls += '+';
  }
  std::string calls;
  bool playing = false;
};

}  // namespace kelvara
