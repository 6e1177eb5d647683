#pragma once

#include "model/Guild.h"
#include "ui/kit/ModalLayer.h"

namespace kelvara {

/// What an officer can do about a member. It closes once a choice is confirmed.
class OfficePopupLayer : public ModalLayer {
 public:
  using OfficeCallback = std::function<void(int32_t roleId, int32_t office)>;
  using KickCallback = std::function<void(int32_t roleId)>;

  static OfficePopupLayer* create(Guild::OfficeID viewer, int32_t roleId) {
    return make<OfficePopupLayer>(viewer, roleId);
  }
  bool init(Guild::OfficeID viewer, int32_t roleId);

  void setOnOfficeCallback(OfficeCallback callback) { onOffice_ = std::move(callback); }
  void setOnKickCallback(KickCallback callback) { onKick_ = std::move(callback); }

 private:
  void onConfirm(int choice);

  int32_t roleId_ = 0;
  OfficeCallback onOffice_;
  KickCallback onKick_;
};

}  // namespace kelvara
