#pragma once

#include <fmt/args.h>
#include <fmt/printf.h>

#include <string>
#include <string_view>

namespace kelvara {

/// Fills the "{}" places of a template that came from a data file. Never throws: when places and
/// values do not match it logs the template and returns it as it is.
std::string formatText(std::string_view text, fmt::format_args values);

/// Fills printf-style places ("%d", "%s") in the same way.
std::string printfText(std::string_view text, fmt::printf_args values);

template <class... Args>
std::string formatText(std::string_view text, const Args&... args) {
  return formatText(text, fmt::format_args(fmt::make_format_args(args...)));
}

template <class... Args>
std::string printfText(std::string_view text, const Args&... args) {
  return printfText(text, fmt::printf_args(fmt::make_printf_args(args...)));
}

}  // namespace kelvara
