#pragma once

#include <cstdint>
#include <span>

#include "engine/Sprite.h"

namespace kelvara {

/// What an effect shows, as a value that can be put in a table:
///
///   sheet("Heal", 20, 0.04f).scaled(2.67f).at({-10, 5}).showOn(effect);
struct EffectArt {
  enum Source : uint8_t { Nothing, Sheet, Files, Mark };

  Source source = Nothing;
  const char* name = "";
  int frames = 0;
  float delay = 0;  // seconds per frame, at a speed ratio of 1
  Point scale{1, 1}, offset{};
  bool flipX = false, flipY = false, loop = false;
  std::span<const int> holds{};

  /// Adds a sprite that has started to play. Null when there is nothing to show.
  Sprite* showOn(Node& effect) const;

  template <class T>
  constexpr EffectArt with(T EffectArt::* property, T value) const {
    EffectArt changed = *this;
    changed.*property = value;
    return changed;
  }
  constexpr EffectArt scaled(float x, float y) const { return with(&EffectArt::scale, {x, y}); }
  constexpr EffectArt scaled(float both) const { return scaled(both, both); }
  constexpr EffectArt at(Point place) const { return with(&EffectArt::offset, place); }
  constexpr EffectArt mirroredX() const { return with(&EffectArt::flipX, true); }
  constexpr EffectArt mirroredY(bool is = true) const { return with(&EffectArt::flipY, is); }
  constexpr EffectArt looping() const { return with(&EffectArt::loop, true); }
  /// How long each of the first frames of a sheet stays, in multiples of `delay`.
  constexpr EffectArt holding(std::span<const int> delays) const {
    return with(&EffectArt::holds, delays);
  }
};

constexpr EffectArt sheet(const char* name, int frames, float delay) {
  return {EffectArt::Sheet, name, frames, delay};
}
constexpr EffectArt files(const char* folder, int frames, float delay) {
  return {EffectArt::Files, folder, frames, delay};
}
/// A picture from "Effect/Static" that rises and fades.
constexpr EffectArt mark(const char* name) { return EffectArt{EffectArt::Mark, name}.scaled(2); }

}  // namespace kelvara
