#pragma once

#include "screens/guild/GuildPage.h"

namespace kelvara {

/// The stages of the guild instance, with the remaining HP of each boss.
class GuildInstanceMainLayer : public GuildPage {
 public:
  bool init();
  void onExit() override;
  /// Fetches the progress; the stages are listed only when the reply comes.
  void layout() override;

 private:
  void refreshConfig();
};

}  // namespace kelvara
