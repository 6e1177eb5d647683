#pragma once

#include <span>
#include <string_view>

#include "engine/Skeleton.h"
#include "engine/Sprite.h"

// Sprites that play the game's effect files. An animation plays the frames from 1 to `count`, or up
// to the first missing one, and stays on the last unless it loops. `speedAdjust` makes the `delay`
// of a frame follow the battle's speed.

namespace kelvara {

/// Converts a duration to the battle's speed.
float paced(float seconds);

/// Plays the sheet of that name in "Effect/plist".
Sprite* createAnimationEffectByPlist(std::string_view name, int count, float delay, bool loop,
                                     bool speedAdjust);
/// The same, but each of the first frames stays for as many delays as `holds` says.
Sprite* createAnimationEffectByPlist(std::string_view name, int count, float delay, bool loop,
                                     std::span<const int> holds, bool speedAdjust);
/// Plays the numbered pictures in the folder of that name in "Effect".
Sprite* createAnimationEffectByFiles(std::string_view name, int count, float delay, bool loop,
                                     bool speedAdjust);

/// Reads the two files in the folder of that name in "Effect/dragon".
Armature* createArmature(std::string_view folder, std::string_view name);

/// A picture that rises and fades; null when it is missing.
Sprite* createFadeEffect(std::string_view path);
/// Makes any node rise and fade in the same way.
void riseAndFade(Node& node);

}  // namespace kelvara
