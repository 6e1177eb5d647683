#pragma once

#include <cstdint>
#include <vector>

#include "ui/kit/ModalLayer.h"

namespace kelvara {

/// Names the current value of a setting, and has a button for every value. Any choice closes it.
class SettingChoice : public ModalLayer {
 protected:
  struct Kind {
    const char* headingKey;       // takes the name of the current value
    std::vector<int32_t> values;  // three at most
    const char* (*nameKey)(int32_t value);
    /// Called when the player chooses a value other than the current one.
    void (*change)(int32_t value);
  };
  bool init(const Kind& kind, int32_t current);
};

}  // namespace kelvara
