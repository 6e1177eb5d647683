#include "ui/kit/SkeletonAnimation.h"

namespace kelvara {

SkeletonDataCache& SkeletonDataCache::sharedSkeletonDataCache() {
  static SkeletonDataCache cache;
  return cache;
}

void SkeletonDataCache::purgeSharedSkeletonDataCache() { sharedSkeletonDataCache().data_.clear(); }

void SkeletonDataCache::addSkeletonData(Figure* data, std::string_view name) {
  data_.emplace(name, data);
}

void SkeletonDataCache::removeSkeletonDataByName(std::string_view name) {
  if (const auto found = data_.find(name); found != data_.end()) data_.erase(found);
}

Figure* SkeletonDataCache::SkeletonDataByName(std::string_view name) const {
  const auto found = data_.find(name);
  return found == data_.end() ? nullptr : found->second.get();
}

namespace SkeletonAnimation {

static Figure* load(std::string_view folder, std::string_view name, float scale) {
  const std::string path = std::string(folder) + std::string(name);
  SkeletonDataCache& cache = SkeletonDataCache::sharedSkeletonDataCache();
  if (!cache.SkeletonDataByName(path)) {
    cache.addSkeletonData(Skeleton::load(path + ".json", path + ".atlas", scale), path);
  }
  return cache.SkeletonDataByName(path);
}

static Skeleton* createArt(Figure* figure) {
  return figure->frames.empty() ? nullptr : Skeleton::create(figure);
}

Skeleton* createCard(std::string_view name, float scale) {
  return createArt(load("card/spine/", name, scale));
}
Skeleton* createSkin(std::string_view name, float scale) {
  return createArt(load("card/skin/spine/", name, scale));
}
Skeleton* createAni(std::string_view name, float scale) {
  return Skeleton::create(load("spine/", name, scale));
}

}  // namespace SkeletonAnimation

}  // namespace kelvara
