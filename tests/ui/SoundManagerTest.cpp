#include <gtest/gtest.h>

#include "net/ClientManager.h"
#include "tests/engine/Samples.h"
#include "tests/game/SoundLog.h"
#include "ui/kit/SoundManager.h"

namespace kelvara {
namespace {

class SoundManagerTest : public testing::Test {
 protected:
  SoundManagerTest() { files.files->setWritablePath(files.path("")); }
  Samples files;
  Installed<Sound, SoundLog> sound;
  Installed<ClientManager> settings;
  SoundManager manager;
};

TEST_F(SoundManagerTest, MusicThatPlaysGoesOn) {
  manager.playBGM("Music.mp3");
  manager.playBGM("Music.mp3");
  EXPECT_EQ(sound->heard(), "Music.mp3+");
  manager.playBGM("Battle.mp3", false);
  manager.stopBGM();
  manager.playBGM("Battle.mp3");
  EXPECT_EQ(sound->heard(), "Battle.mp3 stop Battle.mp3+");
  sound->stopMusic();  // it has come to its end
  manager.playBGM("Battle.mp3");
  EXPECT_EQ(sound->heard(), "stop Battle.mp3+");
}

TEST_F(SoundManagerTest, OnlyWhatThePlayerWantsIsHeard) {
  manager.playDUB("");
  EXPECT_EQ(sound->heard(), "");
  manager.playSE("sound/Hit.mp3");
  manager.playDUB("Hello.mp3");
  EXPECT_EQ(sound->heard(), "sound/Hit.mp3 silence sound/Hello.mp3");
  settings->setSound(false);
  manager.playSE("sound/Hit.mp3");
  manager.playDUB("Hello.mp3");
  manager.playBGM("Music.mp3");
  EXPECT_EQ(sound->heard(), "Music.mp3+");
  settings->setMusic(false);
  manager.playBGM("Battle.mp3");
  settings->setMusic(true);
  manager.playBGM("Music.mp3");
  EXPECT_EQ(sound->heard(), "");
}

}  // namespace
}  // namespace kelvara
