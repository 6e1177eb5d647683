#pragma once

namespace kelvara {

class GameWorld;

/// Gives the player with whom the server's world begins an account that this device remembers. His
/// password is random, so he gets another one when the device has forgotten it.
void adoptVeteran(GameWorld& world);

}  // namespace kelvara
