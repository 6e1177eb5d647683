#pragma once

#include <string>
#include <string_view>

#include "base/Service.h"

namespace kelvara {

/// Music, effects and voices of the screens, as far as the player wants to hear them.
class SoundManager : public Service<SoundManager> {
 public:
  SoundManager();

  /// Music that is already playing continues without a restart.
  void playBGM(std::string_view path, bool loop = true);
  void stopBGM();
  void pauseBGM();
  void resumeBGM();
  void playSE(std::string_view path, bool loop = false);
  /// A voice line by the name of its file; it cuts all effects short.
  void playDUB(std::string_view name);

 private:
  std::string music_;  // the last that was started and not stopped
};

}  // namespace kelvara
