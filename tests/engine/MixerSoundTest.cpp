#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <cstdlib>

#include "engine/sdl/MixerSound.h"
#include "tests/engine/Samples.h"

namespace kelvara {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

TEST(MixerSound, PlaysMusicAndEffects) {
  setenv("SDL_AUDIODRIVER", "dummy", 1);
  Samples samples;
  MixerSound sound;
  sound.playMusic("sound/Music.mp3", true);
  EXPECT_TRUE(sound.isMusicPlaying());
  sound.pauseMusic();
  EXPECT_FALSE(sound.isMusicPlaying());
  sound.resumeMusic();
  sound.setMusicVolume(0.5f);
  EXPECT_TRUE(sound.isMusicPlaying());
  sound.stopMusic();
  EXPECT_FALSE(sound.isMusicPlaying());

  const int first = sound.playEffect("sound/Button2.mp3", true);
  EXPECT_GT(first, 0);
  EXPECT_NE(sound.playEffect("sound/Button2.mp3", false), first);
  sound.stopEffect(first);
  sound.stopAllEffects();
  EXPECT_TRUE(samples.log->lines.empty());

  samples.write("broken.mp3", "no sound at all");
  sound.playMusic("broken.mp3", false);
  EXPECT_FALSE(sound.isMusicPlaying());
  EXPECT_EQ(sound.playEffect("missing.mp3", false), 0);
  EXPECT_EQ(sound.playEffect("missing.mp3", false), 0);
  EXPECT_THAT(samples.log->lines, ElementsAre(HasSubstr("broken.mp3"), HasSubstr("missing.mp3")));
}

}  // namespace
}  // namespace kelvara
