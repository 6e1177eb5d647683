#include "engine/Figure.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "base/Log.h"
#include "engine/Form.h"
#include "engine/Scheduler.h"
#include "engine/Sprite.h"

namespace kelvara {

namespace {

/// Nodes are visited recursively, so a chain of parts must not get too long.
constexpr size_t kMostParts = 1000;

float blend(float a, float b, float share) { return a + (b - a) * share; }

/// The values that the line names; the others stay as in `before`. Only parts without a parent are
/// scaled: the others follow them.
Pose readPose(const FormLine& line, const Pose& before, float figureScale) {
  Pose pose = before;
  const auto read = [&](std::string_view key, float& value) {
    if (line.find(key)) value = line.number(key) * figureScale;
  };
  read("x", pose.position.x);
  read("y", pose.position.y);
  read("scale", pose.scale.x);
  read("scale", pose.scale.y);
  read("scalex", pose.scale.x);
  read("scaley", pose.scale.y);
  pose.rotation = line.number("rotation", pose.rotation);
  pose.opacity = std::clamp(line.number("opacity", pose.opacity), 0.0f, 255.0f);
  return pose;
}

size_t findPart(const Figure& figure, std::string_view name) {
  for (size_t i = 0; i < figure.parts.size(); ++i)
    if (figure.parts[i].name == name) return i;
  throw std::runtime_error(fmt::format("there is no part {} yet", name));
}

Figure::Part readPart(const FormLine& line, const Figure& figure, float scale) {
  if (figure.parts.size() == kMostParts) throw std::runtime_error("there are too many parts");
  Figure::Part part;
  part.name = line.name;
  if (line.find("parent")) part.parent = static_cast<int>(findPart(figure, line.text("parent")));
  part.picture = line.text("picture");
  part.className = line.text("class");
  if (part.parent >= 0) scale = 1;
  part.rest = readPose(line, {{}, {scale, scale}}, scale);
  part.anchor = {line.number("anchorx", 0.5f), line.number("anchory", 0.5f)};
  part.z = static_cast<int>(line.number("z"));
  part.additive = line.number("additive") != 0;
  return part;
}

void readKey(const FormLine& line, Figure& figure, float scale) {
  if (figure.motions.empty()) throw std::runtime_error("there is no animation before this key");
  Figure::Motion& motion = figure.motions.back();
  const size_t part = findPart(figure, line.name);
  auto track = std::find_if(motion.tracks.begin(), motion.tracks.end(),
                            [&](const Figure::Track& each) { return each.part == part; });
  if (track == motion.tracks.end()) track = motion.tracks.insert(track, {part, {}});
  const float time = line.number("time");
  if (!track->keys.empty() && time < track->keys.back().time)
    throw std::runtime_error("a part's keys must be in order of time");
  const Pose& before = track->keys.empty() ? figure.parts[part].rest : track->keys.back().pose;
  track->keys.push_back({time, readPose(line, before, figure.parts[part].parent < 0 ? scale : 1)});
}

}  // namespace

Pose Pose::mix(const Pose& other, float share) const {
  return {{blend(position.x, other.position.x, share), blend(position.y, other.position.y, share)},
          {blend(scale.x, other.scale.x, share), blend(scale.y, other.scale.y, share)},
          blend(rotation, other.rotation, share),
          blend(opacity, other.opacity, share)};
}

Pose Figure::Track::at(float time) const {
  const auto next = std::upper_bound(keys.begin(), keys.end(), time,
                                     [](float t, const Key& key) { return t < key.time; });
  if (next == keys.begin()) return keys.front().pose;
  if (next == keys.end()) return keys.back().pose;
  const Key& before = *std::prev(next);
  return before.pose.mix(next->pose, (time - before.time) / (next->time - before.time));
}

const Figure::Motion* Figure::motion(std::string_view name) const {
  for (const Motion& motion : motions)
    if (motion.name == name) return &motion;
  // A missing animation completes at once, so it might go unnoticed. A missing file was logged.
  if (!file.empty()) log("{}: no animation {}", file, name);
  return nullptr;
}

std::vector<RetainRef<Figure>> loadFigures(std::string_view file, std::string_view kind,
                                           float scale) {
  std::vector<RetainRef<Figure>> figures;
  const bool read = readForm(file, kind, [&](const FormLine& line) {
    if (line.word == kind && figures.empty()) {
      figures.push_back(makeRef<Figure>());
    } else if (line.word == "armature") {
      if (!figures.back()->name.empty() || !figures.back()->parts.empty())
        figures.push_back(makeRef<Figure>());
      figures.back()->name = line.name;
    } else if (line.word == "part") {
      figures.back()->parts.push_back(readPart(line, *figures.back(), scale));
    } else if (line.word == "animation") {
      figures.back()->motions.push_back({std::string(line.name), line.amount("seconds"),
                                         line.amount("fade"),
                                         static_cast<int>(line.amount("loops", 1))});
    } else if (line.word == "key") {
      readKey(line, *figures.back(), scale);
    } else {
      throw std::runtime_error(fmt::format("unknown word: {}", line.word));
    }
  });
  if (!read) figures.clear();
  for (Figure* figure : figures) figure->file = file;
  return figures;
}

void FigureNode::build(Figure* figure, const Maker& make) {
  figure_ = figure;
  if (!figure) return;
  for (const Figure::Part& part : figure->parts) {
    Node* node = make(part);
    node->setAnchorPoint(part.anchor);
    if (auto* sprite = dynamic_cast<Sprite*>(node); sprite && part.additive)
      sprite->setBlend(Blend::Additive);
    Node* parent = part.parent < 0 ? this : nodes_[part.parent].get();
    parent->addChild(node, part.z);
    nodes_.push_back(node);
    poses_.push_back(part.rest);
  }
  showPoses();
}

Node* FigureNode::part(std::string_view name) const {
  for (size_t i = 0; i < nodes_.size(); ++i)
    if (figure_->parts[i].name == name) return nodes_[i];
  return nullptr;
}

void FigureNode::play(Play play, size_t track) {
  if (tracks_.size() <= track) tracks_.resize(track + 1);
  Running& running = tracks_[track];
  static_cast<Play&>(running) = std::move(play);
  running.active = true;
  running.time = -std::max(running.fade, 0.0f);
  running.from.clear();
  if (running.fade > 0)
    running.from = poses_;
  else
    pose(running, track == 0);
  showPoses();
  scheduleUpdate();
}

void FigureNode::stopPlaying() {
  tracks_.clear();
  unscheduleUpdate();
}

void FigureNode::pose(const Running& running, bool first) {
  const float share = running.time < 0 ? 1 + running.time / running.fade : 1;
  const float speed =
      running.seconds > 0 && running.motion ? running.motion->seconds / running.seconds : 0;
  const auto set = [&](size_t part, const Pose& target) {
    poses_[part] = share < 1 ? running.from[part].mix(target, share) : target;
  };
  if (!running.motion) return;
  if (first)
    for (size_t i = 0; i < poses_.size(); ++i) set(i, figure_->parts[i].rest);
  for (const Figure::Track& track : running.motion->tracks)
    set(track.part, track.at(std::max(0.0f, running.time) * speed));
}

void FigureNode::showPoses() {
  for (size_t i = 0; i < nodes_.size(); ++i) {
    Node& node = *nodes_[i];
    const Pose& pose = poses_[i];
    if (node.position() != pose.position) node.setPosition(pose.position);
    if (node.scaleX() != pose.scale.x || node.scaleY() != pose.scale.y)
      node.setScale(pose.scale.x, pose.scale.y);
    if (node.rotation() != pose.rotation) node.setRotation(pose.rotation);
    const auto opacity = static_cast<uint8_t>(std::lround(pose.opacity));
    if (node.opacity() != opacity) node.setOpacity(opacity);
  }
}

bool FigureNode::Running::advance(float dt) {
  time += dt;
  if (time < seconds - kTimeTolerance) return false;
  const bool forEver = loops == 0;
  const float turns = seconds > 0 ? std::floor((time + kTimeTolerance) / seconds) : 0;
  if (seconds > 0 && (forEver || turns < static_cast<float>(loops))) {
    if (!forEver) loops -= static_cast<int>(turns);
    time = std::max(time - turns * seconds, 0.0f);
    return false;
  }
  time = seconds;
  active = false;
  return !forEver;
}

void FigureNode::update(float dt) {
  const RetainRef<FigureNode> alive(this);
  std::vector<std::string> completed;
  bool moving = false;
  for (size_t i = 0; i < tracks_.size(); ++i) {
    Running& running = tracks_[i];
    if (!running.active) continue;
    if (running.advance(dt * speed_)) completed.push_back(running.name);
    moving |= running.active;
    pose(running, i == 0);
  }
  showPoses();
  if (!moving) unscheduleUpdate();
  for (const std::string& name : completed) {
    // The listener may set another one, or remove this node, which ends the calls.
    const Listener listener = listener_;
    if (listener && isOnStage()) listener(name);
  }
}

}  // namespace kelvara
