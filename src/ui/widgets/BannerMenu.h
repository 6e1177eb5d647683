#pragma once

#include <span>

#include "config/CommonConfig.h"
#include "ui/kit/ReturnLayer.h"

namespace kelvara {

/// A column of banners that lead to screens. They come in from the right, the top one first.
class BannerMenu : public ReturnLayer {
 public:
  struct Banner {
    int layer;  // also the id of its button
    const char *picture, *titleKey;
    int32_t CommonConfig::* openLevel = nullptr;
  };

  /// Shows the first `count` of the banners, which must outlive the menu. The room of the others
  /// stays empty.
  BannerMenu(int self, const char* titleKey, std::span<const Banner> banners, size_t count);
  void onEnter() override;

  void setAnimatePosition(float t) override;

 private:
  void enter(const Banner& banner) const;
  /// Where a banner stands at the progress `t` of the slide.
  Point placeOf(size_t row, float t) const;

  std::span<const Banner> banners_;
  size_t count_;
};

}  // namespace kelvara
