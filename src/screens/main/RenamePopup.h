#pragma once

#include <functional>
#include <string>

#include "ui/kit/ModalLayer.h"

namespace kelvara {

/// Asks for a new name, which costs money. It stays open until the server has accepted one.
class RenamePopup : public ModalLayer {
 public:
  using Callback = std::function<void(const std::string& name)>;
  /// What is renamed.
  struct Subject;

 protected:
  bool init(const Subject& subject, Callback renamed);

 private:
  void onBtnConfirm();
  void onRenamed(const std::string& name, int32_t money);

  const Subject* subject_ = nullptr;
  Callback callback_;
};

class UIRoleRename : public RenamePopup {
 public:
  bool init(Callback renamed);
};

class UIGuildRename : public RenamePopup {
 public:
  bool init(Callback renamed);
};

}  // namespace kelvara
