#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "base/Xml.h"

// Texts that the screens show as they are.

namespace kelvara {

/// One line of a help section.
struct HelpContentDetail {
  int32_t size = 0;  // of the font
  float pos = 0;
  std::string text, pic;

  void read(const XmlElement& row) { row("text", text, "pic", pic, "size", size, "pos", pos); }
  bool operator==(const HelpContentDetail&) const = default;
};

struct HelpContent {
  std::string title;
  std::vector<HelpContentDetail> details;

  void read(const XmlElement& row);
  bool operator==(const HelpContent&) const = default;
};

/// One page of help.
struct HelpConfig {
  std::string title;
  std::vector<HelpContent> contents;

  void read(const XmlElement& row);
  bool operator==(const HelpConfig&) const = default;
};

struct BillboardContent {
  std::string text;
  float size = 0;  // of the font

  void read(const XmlElement& row) { row("text", text, "size", size); }
  bool operator==(const BillboardContent&) const = default;
};

/// One page of announcements.
struct Billboard {
  std::string title;
  std::vector<BillboardContent> contents;

  void read(const XmlElement& row);
  bool operator==(const Billboard&) const = default;
};

}  // namespace kelvara
