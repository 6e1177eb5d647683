#pragma once

#include <functional>
#include <string>

#include "ui/kit/Elements.h"

namespace kelvara {

/// One stage in the list of VIP stages or in that of the guild instance. Its anchor is its middle.
class LevelSprite : public Node {
 public:
  static LevelSprite* create(int32_t levelId, const std::string& name, const std::string& picture) {
    return make<LevelSprite>(levelId, name, picture);
  }
  bool init(int32_t levelId, const std::string& name, const std::string& picture);

  int32_t getLevelId() const { return levelId_; }
  void setOnFightCallback(std::function<void(int32_t levelId)> callback) {
    onFight_ = std::move(callback);
  }
  /// A disabled stage has a plate with `lockText` instead of its button.
  void setEnable(bool enabled, const std::string& lockText = "");
  void setHp(int32_t current, int32_t maximum);
  // A stage shows one of the two: the tries that were used, or those that are left.
  void setChance(int32_t count);
  void setLeftChance(int32_t left, int32_t total);

 private:
  Elements elements_;
  std::function<void(int32_t)> onFight_;
  int32_t levelId_ = 0;
};

}  // namespace kelvara
