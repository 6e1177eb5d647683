#include "engine/Particles.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <stdexcept>

#include "engine/Form.h"
#include "engine/Paint.h"
#include "engine/Textures.h"

namespace kelvara {

namespace {

constexpr float kRadians = std::numbers::pi_v<float> / 180;
constexpr size_t kMost = 2000;

uint8_t toByte(float value) { return static_cast<uint8_t>(std::clamp(value, 0.0f, 255.0f)); }

}  // namespace

bool Particles::init(std::string_view file) {
  const bool read = readForm(file, "particles", [&](const FormLine& line) {
    const auto look = [&line](const Look& missing) {
      return Look{line.number("size", missing.size), line.number("red", missing.r),
                  line.number("green", missing.g), line.number("blue", missing.b),
                  line.number("opacity", missing.a)};
    };
    const auto about = [&line] { return About{line.number("value"), line.number("spread")}; };
    if (line.word == "particles") {
      if (line.find("picture")) setPicture(besideFile(file, line.text("picture")));
      if (line.number("additive") != 0) blend_ = Blend::Additive;
      rate_ = line.amount("rate", 10);
      seconds_ = line.number("seconds");
      most_ = std::min(kMost, static_cast<size_t>(line.amount("most", 200)));
      gravity_ = {line.number("gravityx"), line.number("gravityy")};
    } else if (line.word == "first") {
      first_ = last_ = look({});
    } else if (line.word == "last") {
      last_ = look(first_);
    } else if (line.word == "x") {
      x_ = about();
    } else if (line.word == "y") {
      y_ = about();
    } else if (line.word == "life") {
      life_ = about();
    } else if (line.word == "speed") {
      speed_ = about();
    } else if (line.word == "angle") {
      angle_ = about();
    } else if (line.word == "rotation") {
      rotation_ = about();
    } else if (line.word == "spin") {
      spin_ = about();
    } else {
      throw std::runtime_error("the line begins with an unknown word");
    }
  });
  emitting_ = read;
  particles_.reserve(read ? most_ : 0);
  return true;
}

void Particles::setPicture(std::string_view file) {
  texture_ = TextureCache::instance().load(file);
}

void Particles::onEnter() {
  Node::onEnter();
  scheduleUpdate();
}

float Particles::choose(const About& about) {
  return about.value + about.spread * std::uniform_real_distribution<float>(-1, 1)(random_);
}

void Particles::give() {
  const float angle = choose(angle_) * kRadians, speed = choose(speed_);
  particles_.push_back({{choose(x_), choose(y_)},
                        {std::cos(angle) * speed, std::sin(angle) * speed},
                        0,
                        std::max(0.01f, choose(life_)),
                        choose(rotation_),
                        choose(spin_)});
}

void Particles::update(float dt) {
  for (Particle& each : particles_) {
    each.age += dt;
    each.speed = each.speed + gravity_ * dt;
    each.at = each.at + each.speed * dt;
    each.rotation += each.spin * dt;
  }
  std::erase_if(particles_, [](const Particle& each) { return each.age >= each.life; });
  if (!emitting_) return;
  elapsed_ += dt;
  for (due_ += rate_ * dt; due_ >= 1; due_ -= 1)
    if (particles_.size() < most_) give();
  if (seconds_ > 0 && elapsed_ >= seconds_) emitting_ = false;
}

void Particles::draw(Canvas& canvas, const Affine& toWorld) {
  if (!texture_) return;
  const Rect whole = texture_->whole();
  const float opacity = static_cast<float>(displayedOpacity()) / 255;
  for (const Particle& each : particles_) {
    const float age = each.age / each.life;
    const auto now = [&](float Look::* part) {
      return first_.*part + (last_.*part - first_.*part) * age;
    };
    const float size = now(&Look::size);
    const float cosine = std::cos(each.rotation * kRadians);
    const float sine = std::sin(each.rotation * kRadians);
    const Affine place{cosine, -sine, sine, cosine, each.at.x, each.at.y};
    drawPart(canvas, toWorld * place, texture_, whole, {-size / 2, -size / 2, size, size},
             {{toByte(now(&Look::r)), toByte(now(&Look::g)), toByte(now(&Look::b))},
              toByte(now(&Look::a) * opacity),
              blend_});
  }
}

}  // namespace kelvara
