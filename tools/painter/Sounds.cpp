#include <cmath>
#include <cstdint>

#include "tools/painter/Brush.h"
#include "tools/painter/Rows.h"

namespace kelvara::painter {

namespace {

constexpr int kRate = 22050;

float wave(float frequency, float time) { return std::sin(2 * kPi * frequency * time); }

/// A plucked string: the higher it is, the faster it fades.
float pluck(float frequency, float time) {
  if (time < 0) return 0;
  return (wave(frequency, time) + wave(frequency * 2, time) * 0.35f +
          wave(frequency * 3, time) * 0.1f) *
         std::exp(-time * (2 + frequency / 200));
}

// Several effects sound at once, so each is half as loud as it could be.

float click(float time, float) {
  return (wave(900, time) * 0.5f + wave(1430, time) * 0.2f) * std::exp(-time * 60);
}
float chime(float time, float) {
  return pluck(660, time) * 0.3f + pluck(880, time - 0.12f) * 0.3f +
         pluck(1320, time - 0.24f) * 0.25f;
}
float drum(float time, float) {
  return wave(120 - 60 * std::min(1.0f, time * 4), time) * std::exp(-time * 9) * 0.6f;
}
float sweep(float time, float length) {
  const float noisy = noise(static_cast<int>(time * kRate / 2), 0) * 2 - 1;
  return noisy * std::sin(kPi * time / length) * 0.25f;
}
float silence(float, float) { return 0; }

/// A pentatonic tune over a drone, which can be looped without a break.
float tune(float time, float length, float pace, int number) {
  constexpr float kTones[] = {220, 247.5f, 277.2f, 330, 370, 440, 495, 554.4f};
  float sum = wave(110, time) * 0.08f + wave(165, time) * 0.05f;
  const int beat = static_cast<int>(time / pace), beats = static_cast<int>(length / pace);
  for (int back = 0; back < 4; ++back) {
    const int n = (beat - back + beats) % beats;
    if (noise(n, 7 + number) < 0.75f)
      sum += pluck(kTones[static_cast<int>(noise(n / 2 * 3 + n % 2, 5 + number) * 7.99f)],
                   time - static_cast<float>(beat - back) * pace) *
             0.35f;
  }
  return sum;
}
float music(float time, float length) { return tune(time, length, 0.5f, 0); }
float march(float time, float length) { return tune(time, length, 0.4f, 1); }

constexpr struct {
  std::string_view name;
  float (*at)(float time, float length);
} kSounds[] = {{"click", click}, {"chime", chime}, {"drum", drum},      {"sweep", sweep},
               {"music", music}, {"march", march}, {"silence", silence}};

void number(std::string& bytes, uint32_t value, int size) {
  for (int i = 0; i < size; ++i) bytes += static_cast<char>(value >> (8 * i) & 255);
}

}  // namespace

/// The width is the length in milliseconds. The file is a WAV whatever its path says, since the
/// mixer only looks at the content.
bool makeSound(const Row& row) {
  const auto* sound = std::find_if(std::begin(kSounds), std::end(kSounds),
                                   [&](const auto& each) { return each.name == row.word; });
  if (sound == std::end(kSounds)) return false;
  const float length = static_cast<float>(row.width) / 1000;
  const uint32_t samples = static_cast<uint32_t>(length * kRate);
  std::string bytes = "RIFF";
  number(bytes, 36 + samples * 2, 4);
  bytes += "WAVEfmt ";
  number(bytes, 16, 4);
  number(bytes, 1, 2);
  number(bytes, 1, 2);
  number(bytes, kRate, 4);
  number(bytes, kRate * 2, 4);
  number(bytes, 2, 2);
  number(bytes, 16, 2);
  bytes += "data";
  number(bytes, samples * 2, 4);
  for (uint32_t i = 0; i < samples; ++i) {
    const float value = std::clamp(sound->at(static_cast<float>(i) / kRate, length), -1.0f, 1.0f);
    number(bytes, static_cast<uint16_t>(static_cast<int16_t>(value * 20000)), 2);
  }
  return writeFile(row.path, bytes);
}

}  // namespace kelvara::painter
