#include "ui/kit/SimpleAnimation.h"

#include <algorithm>
#include <cmath>

#include "base/Log.h"
#include "base/Xml.h"

namespace kelvara {

namespace {

Point mix(Point from, Point to, float part) { return from + (to - from) * part; }

}  // namespace

bool SimpleAnimationData::load(std::string_view path) {
  frames_.clear();
  const auto document = util::load_xml(path);
  const XmlElement root(*document);
  name_ = root ? root.text("name") : "";
  if (name_.empty()) {
    log("{}: no animation name found", path);
    return false;
  }
  float rate = root.decimal("FrameRate", 20);
  if (!(rate > 0)) rate = 20;
  const Point origin{root.decimal("offx"), root.decimal("offy")};
  const float scale = root.decimal("PosScale", 1);

  const float step = 1 / rate;
  double time = 0;
  for (const XmlElement& row : root.children("f")) {
    const Point place = (Point{row.decimal("x"), row.decimal("y")} - origin) * scale;
    frames_.push_back({{place.x, -place.y},
                       {row.decimal("kX"), row.decimal("kY")},
                       {row.decimal("cX"), row.decimal("cY")},
                       static_cast<float>(time)});
    time += step * std::max(0.0f, std::trunc(row.decimal("dr")));
  }
  duration_ = static_cast<float>(time);
  return true;
}

SimpleAnimationFrameData SimpleAnimationData::getFrameData(float seconds) const {
  if (frames_.empty()) return {};
  const auto next =
      std::upper_bound(frames_.begin(), frames_.end(), seconds,
                       [](float time, const auto& frame) { return time < frame.start; });
  if (next == frames_.begin()) return frames_.front();
  return next == frames_.end() ? frames_.back() : tweenFrameData(*next, next[-1], seconds);
}

SimpleAnimationFrameData SimpleAnimationData::tweenFrameData(const SimpleAnimationFrameData& to,
                                                             const SimpleAnimationFrameData& from,
                                                             float seconds) {
  const float part = (seconds - from.start) / (to.start - from.start);
  return {mix(from.position, to.position, part), mix(from.rotation, to.rotation, part),
          mix(from.scale, to.scale, part), seconds};
}

SimpleAnimationDataManager& SimpleAnimationDataManager::instance() {
  static SimpleAnimationDataManager manager;
  return manager;
}

bool SimpleAnimationDataManager::loadData(std::string_view path) {
  const auto data = makeRef<SimpleAnimationData>();
  if (!data->load(path)) return false;
  animations_.emplace(data->name(), data);
  return true;
}

SimpleAnimationData* SimpleAnimationDataManager::getAnimationData(std::string_view name) const {
  const auto found = animations_.find(name);
  return found == animations_.end() ? nullptr : found->second.get();
}

bool SimpleAnimation::init(SimpleAnimationData* data, float timeScale, bool flipY) {
  data_ = data;
  timeScale_ = timeScale;
  flipY_ = flipY;
  return data && Action::init(data->duration());
}

void SimpleAnimation::update(float) {
  const SimpleAnimationFrameData pose = calcFrameData();
  target()->setPosition(pose.position.x, flipY_ ? -pose.position.y : pose.position.y);
  target()->setRotation(pose.rotation.x, pose.rotation.y);
  target()->setScale(pose.scale.x, pose.scale.y);
}

}  // namespace kelvara
