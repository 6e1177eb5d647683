#pragma once

#include <string>
#include <vector>

#include "base/Service.h"

namespace kelvara {

/// Proposes names for new players.
class RandomName : public Service<RandomName> {
 public:
  /// Reads the lists that are still empty.
  void load();
  /// Empty without the lists.
  std::string getRandomName() const;

 private:
  std::vector<std::string> lastNames_, firstNames_;
};

}  // namespace kelvara
