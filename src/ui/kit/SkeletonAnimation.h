#pragma once

#include <map>
#include <string>
#include <string_view>

#include "engine/Skeleton.h"

namespace kelvara {

/// Keeps the skeletons that were read, by the path of their file, since cards show the same ones
/// again and again. The first use of a file fixes the scale.
class SkeletonDataCache {
 public:
  static SkeletonDataCache& sharedSkeletonDataCache();
  /// Nodes that still show a skeleton keep it.
  static void purgeSharedSkeletonDataCache();

  void addSkeletonData(Figure* data, std::string_view name);
  void removeSkeletonDataByName(std::string_view name);
  /// Null when there is none.
  Figure* SkeletonDataByName(std::string_view name) const;

 private:
  std::map<std::string, RetainRef<Figure>, std::less<>> data_;
};

/// The skeletons of the game by their short names.
namespace SkeletonAnimation {
constexpr float kCardScale = 0.24f;  // at which cards and skins fit their frame

// Null for a skeleton without pictures: callers show a still picture of the card or skin instead.
Skeleton* createCard(std::string_view name, float scale);
Skeleton* createSkin(std::string_view name, float scale);

/// A node without parts when the files are missing.
Skeleton* createAni(std::string_view name, float scale);
}  // namespace SkeletonAnimation

}  // namespace kelvara
