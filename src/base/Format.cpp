#include "base/Format.h"

#include <stdexcept>

#include "base/Log.h"

namespace kelvara {

namespace {

constexpr const char* kOpenWidth = "a placeholder can't take its width or precision from a value";

/// A width or precision sets the size of the result, so a template can neither name a large one nor
/// take one from the values.
void checkPlace(std::string_view place) {
  constexpr int kWidest = 999;
  int number = 0;
  for (const char c : place) {
    number = c >= '0' && c <= '9' ? number * 10 + (c - '0') : 0;
    if (number > kWidest) throw std::length_error("a placeholder contains too large a number");
  }
}

void checkBracePlaces(std::string_view text) {
  for (size_t at; (at = text.find('{')) != text.npos;) {
    text.remove_prefix(at + 1);
    const std::string_view place = text.substr(0, text.starts_with('{') ? 1 : text.find('}'));
    if (place != "{" && place.find('{') != place.npos) throw std::length_error(kOpenWidth);
    checkPlace(place);
    text.remove_prefix(place.size());
  }
}

void checkPercentPlaces(std::string_view text) {
  for (size_t at; (at = text.find('%')) != text.npos;) {
    text.remove_prefix(at + 1);
    const std::string_view place =
        text.substr(0, text.starts_with('%') ? 1 : text.find_first_not_of("0123456789$-+ #.*"));
    if (place.find('*') != place.npos) throw std::length_error(kOpenWidth);
    checkPlace(place);
    text.remove_prefix(place.size());
  }
}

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
  return filled(text, [&] {
    checkBracePlaces(text);
    return fmt::vformat(text, values);
  });
}

std::string printfText(std::string_view text, fmt::printf_args values) {
  return filled(text, [&] {
    checkPercentPlaces(text);
    return fmt::vsprintf(fmt::string_view(text), values);
  });
}

}  // namespace kelvara
