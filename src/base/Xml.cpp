#include "base/Xml.h"

#include <algorithm>
#include <cstring>
#include <limits>

#include "base/Decimal.h"
#include "base/Files.h"
#include "base/Log.h"

namespace kelvara {

namespace {

constexpr bool isBlank(char c) { return c == ' ' || (c >= '\t' && c <= '\r'); }

/// -1 for a character that is no digit of that base.
constexpr int digit(char c, int base) {
  if (c >= '0' && c <= '9') return c - '0';
  const char small = c | 0x20;
  return base == 16 && small >= 'a' && small <= 'f' ? small - 'a' + 10 : -1;
}

/// Logs an attribute that continues after its number: "1,300" is read as 1.
void logRest(const char* name, const char* text, const char* end, auto number) {
  while (isBlank(*end)) ++end;
  if (*end) log("{}=\"{}\" is read as {}", name, text, number);
}

/// Moves `text` past the number.
bool readNumber(const char*& text, int64_t lowest, int64_t highest, int64_t& number) {
  while (isBlank(*text)) ++text;
  const bool negative = *text == '-';
  if (negative || *text == '+') ++text;
  const int base = text[0] == '0' && (text[1] | 0x20) == 'x' ? 16 : 10;
  if (base == 16) text += 2;
  if (digit(*text, base) < 0) return false;

  const uint64_t bound = negative ? -static_cast<uint64_t>(lowest) : highest;
  uint64_t value = 0;
  for (int d; (d = digit(*text, base)) >= 0; ++text)
    value = value > (bound - d) / base ? bound : value * base + d;
  number = static_cast<int64_t>(negative ? -value : value);
  return true;
}

}  // namespace

bool readNumber(const char* text, int32_t& number) {
  int64_t wide;
  if (!readNumber(text, INT32_MIN, INT32_MAX, wide)) return false;
  number = static_cast<int32_t>(wide);
  return true;
}

XmlElement::XmlElement(const tinyxml2::XMLElement* element) : tiny_(element) {}
XmlElement::XmlElement(pugi::xml_node element) : pugi_(element) {}

const char* XmlElement::name() const { return tiny_ ? tiny_->Name() : pugi_.name(); }

std::string XmlElement::text() const {
  const char* text = tiny_ ? tiny_->GetText() : pugi_.text().get();
  return text ? text : "";
}

const char* XmlElement::find(const char* name) const {
  if (!tiny_) {
    const pugi::xml_attribute found = pugi_.attribute(name, pugiHint_);
    return found ? found.value() : nullptr;
  }
  const auto search = [&](const tinyxml2::XMLAttribute* from, const tinyxml2::XMLAttribute* to) {
    for (; from != to; from = from->Next())
      if (const char* own = from->Name(); *own == *name && std::strcmp(own, name) == 0) return from;
    return static_cast<const tinyxml2::XMLAttribute*>(nullptr);
  };
  const tinyxml2::XMLAttribute* found = search(tinyHint_, nullptr);
  if (!found) found = search(tiny_->FirstAttribute(), tinyHint_);
  if (!found) return nullptr;
  tinyHint_ = found->Next();
  return found->Value();
}

void XmlElement::take(const char* name, int32_t& field) const {
  int64_t number = field;
  take(name, number);
  field = static_cast<int32_t>(std::clamp<int64_t>(number, INT32_MIN, INT32_MAX));
}

void XmlElement::take(const char* name, int64_t& field) const {
  const char* text = find(name);
  if (!text) return;
  const char* end = text;
  readNumber(end, INT64_MIN + 1, INT64_MAX, field);
  logRest(name, text, end, field);
}

void XmlElement::take(const char* name, float& field) const {
  const char* text = find(name);
  if (!text) return;
  char* end;
  const double value = readDecimal(text, &end);
  if (end != text) field = static_cast<float>(value);
  logRest(name, text, end, field);
}

/// The two libraries read flags differently, and each file was written for one of them.
void XmlElement::take(const char* name, bool& field) const {
  if (tiny_) {
    tiny_->QueryBoolAttribute(name, &field);
  } else if (const char* text = find(name)) {
    field = *text && std::strchr("1tTyY", *text);
  }
}

void XmlElement::take(const char* name, std::string& field) const {
  if (const char* text = find(name)) field = text;
}

int32_t XmlElement::number(const char* name, int32_t missing) const {
  take(name, missing);
  return missing;
}

float XmlElement::decimal(const char* name, float missing) const {
  take(name, missing);
  return missing;
}

std::string XmlElement::text(const char* name, const char* missing) const {
  const char* text = find(name);
  return text ? text : missing;
}

XmlElement XmlElement::child(const char* name) const {
  if (tiny_) return tiny_->FirstChildElement(name);
  pugi::xml_node node = name ? pugi_.child(name) : pugi_.first_child();
  while (node && node.type() != pugi::node_element)
    node = name ? node.next_sibling(name) : node.next_sibling();
  return node;
}

XmlElement XmlElement::next(const char* name) const {
  if (tiny_) return tiny_->NextSiblingElement(name);
  pugi::xml_node node = pugi_;
  do node = name ? node.next_sibling(name) : node.next_sibling();
  while (node && node.type() != pugi::node_element);
  return node;
}

XmlElement::Children XmlElement::children(const char* name) const { return {*this, name}; }

namespace util {

std::unique_ptr<tinyxml2::XMLDocument> load_xml(std::string_view path) {
  auto document = std::make_unique<tinyxml2::XMLDocument>();
  const auto bytes = Files::instance().read(path);
  if (!bytes) {
    log("{} is missing", path);
  } else if (document->Parse(bytes->data(), bytes->size()) != tinyxml2::XML_SUCCESS) {
    log("{} can't be read: {}", path, document->ErrorStr());
    document->Clear();
  }
  return document;
}

std::unique_ptr<pugi::xml_document> load_pugixml(std::string_view path) {
  auto document = std::make_unique<pugi::xml_document>();
  const auto bytes = Files::instance().read(path);
  if (!bytes) {
    log("{} is missing", path);
  } else if (const auto result = document->load_buffer(bytes->data(), bytes->size()); !result) {
    const auto line = std::ranges::count(bytes->substr(0, result.offset), '\n') + 1;
    log("{} can't be read: {} in line {}", path, result.description(), line);
  }
  return document;
}

}  // namespace util

}  // namespace kelvara
