#pragma once

#include <random>
#include <string_view>
#include <vector>

#include "engine/Node.h"

namespace kelvara {

/// Many small pictures that are born in one place, drift away and fade.
class Particles : public Node {
 public:
  /// A missing or broken file gives a node that shows nothing and is finished at once.
  static Particles* create(std::string_view file) { return make<Particles>(file); }
  bool init(std::string_view file);

  void setPicture(std::string_view file);
  void setBlend(Blend blend) { blend_ = blend; }

  /// No more particles are born; the others live out their time.
  void stop() { emitting_ = false; }
  bool isFinished() const { return !emitting_ && particles_.empty(); }
  size_t count() const { return particles_.size(); }

  void onEnter() override;
  void update(float dt) override;

 protected:
  void draw(Canvas& canvas, const Affine& toWorld) override;

 private:
  /// Each particle gets `value`, give or take up to `spread`.
  struct About {
    float value = 0, spread = 0;
  };
  struct Look {
    float size = 32, r = 255, g = 255, b = 255, a = 255;
  };
  struct Particle {
    Point at, speed;
    float age, life, rotation, spin;
  };
  float choose(const About& about);
  void give();

  RetainRef<Texture> texture_;
  Blend blend_ = Blend::Normal;
  bool emitting_ = false;
  size_t most_ = 0;
  float rate_ = 0, seconds_ = 0, elapsed_ = 0, due_ = 0;
  About life_{1}, x_, y_, speed_, angle_, rotation_, spin_;
  Point gravity_;
  Look first_, last_;  // at birth and at the end
  std::vector<Particle> particles_;
  std::minstd_rand random_;
};

}  // namespace kelvara
