#pragma once

namespace kelvara {

class GameWorld;

/// Gives an account to the player that the server's world starts with, and stores its login on this
/// device. The password is random, so a new one is set when the device has lost it.
void adoptVeteran(GameWorld& world);

}  // namespace kelvara
