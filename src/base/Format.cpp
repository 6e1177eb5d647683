#include "base/Format.h"

#include "base/Log.h"

namespace kelvara {

namespace {

template <class Fill>
std::string filled(std::string_view text, Fill fill) {
  try {
    return fill();
  } catch (const std::exception& error) {
    log("text \"{}\" does not fit its values: {}", text, error.what());
    return std::string(text);
  }
}

}  // namespace

std::string formatText(std::string_view text, fmt::format_args values) {
  return filled(text, [&] { return fmt::vformat(text, values); });
}

std::string printfText(std::string_view text, fmt::printf_args values) {
  return filled(text, [&] { return fmt::vsprintf(text, values); });
}

}  // namespace kelvara
