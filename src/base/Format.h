#pragma once

#include <fmt/args.h>
#include <fmt/printf.h>

#include <string>
#include <string_view>

namespace kelvara {

/// Fills the "{}" placeholders of a template from a data file. Never throws: a template that
/// doesn't match its values is logged and returned as it is.
std::string formatText(std::string_view text, fmt::format_args values);

/// The same for printf-style placeholders ("%d", "%s").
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
