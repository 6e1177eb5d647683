#include "server/Blessings.h"

#include "server/Calendar.h"

namespace kelvara {

void renewBlessings(GameWorld& world) {
  if (isNewDay(world, world.state<Blessings>().day)) world.base().blessValue = 0;
}

}  // namespace kelvara
