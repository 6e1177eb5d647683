#pragma once

#include <tinyxml2.h>

#include <cstdint>
#include <memory>
#include <pugixml.hpp>
#include <string>
#include <string_view>

namespace kelvara {

/// One element of a data file, whichever of the two XML libraries read it.
///
///   for (XmlElement row : root.children("Card")) row("id", card.id, "name", card.name);
class XmlElement {
 public:
  XmlElement() = default;
  XmlElement(const tinyxml2::XMLElement* element);
  XmlElement(pugi::xml_node element);
  /// The root: the document's first element, whatever its name.
  XmlElement(const tinyxml2::XMLDocument& document) : XmlElement(document.FirstChildElement()) {}

  explicit operator bool() const { return tiny_ || pugi_; }
  const char* name() const;
  /// The text between the tags; empty when there is none.
  std::string text() const;

  /// Reads attributes into fields by name. A missing attribute, or a number that isn't one, leaves
  /// the field as it is, so records can set defaults.
  template <class Field, class... Rest>
  const XmlElement& operator()(const char* name, Field& field, Rest&&... rest) const {
    take(name, field);
    if constexpr (sizeof...(rest) > 0) (*this)(std::forward<Rest>(rest)...);
    return *this;
  }
  bool has(const char* name) const { return find(name) != nullptr; }
  int32_t number(const char* name, int32_t missing = 0) const;
  float decimal(const char* name, float missing = 0) const;
  std::string text(const char* name, const char* missing = "") const;

  /// The first child and the next sibling of that name, or of any name.
  XmlElement child(const char* name = nullptr) const;
  XmlElement next(const char* name = nullptr) const;

  /// All children of that name, or of any name.
  struct Children;
  Children children(const char* name = nullptr) const;

 private:
  const char* find(const char* name) const;
  void take(const char* name, int32_t& field) const;
  void take(const char* name, int64_t& field) const;
  void take(const char* name, float& field) const;
  void take(const char* name, bool& field) const;
  void take(const char* name, std::string& field) const;
  template <class Number>
    requires std::is_integral_v<Number> || std::is_enum_v<Number>
  void take(const char* name, Number& field) const {
    int32_t value = static_cast<int32_t>(field);
    take(name, value);
    field = static_cast<Number>(value);
  }

  const tinyxml2::XMLElement* tiny_ = nullptr;
  pugi::xml_node pugi_;
  // Where the next search begins: attributes are mostly read in the order of the file.
  mutable const tinyxml2::XMLAttribute* tinyHint_ = nullptr;
  mutable pugi::xml_attribute pugiHint_;
};

struct XmlElement::Children {
  struct Iterator {
    XmlElement element;
    const char* name;
    const XmlElement& operator*() const { return element; }
    Iterator& operator++() {
      element = element.next(name);
      return *this;
    }
    bool operator!=(std::nullptr_t) const { return static_cast<bool>(element); }
  };
  XmlElement parent;
  const char* name;
  Iterator begin() const { return {parent.child(name), name}; }
  std::nullptr_t end() const { return nullptr; }
};

/// The whole number at the start of a text: sign, decimal digits or hexadecimal ones after "0x",
/// clamped to 32 bits. False when there is none.
bool readNumber(const char* text, int32_t& number);

namespace util {
/// An empty document when the file is missing or broken; never null.
std::unique_ptr<tinyxml2::XMLDocument> load_xml(std::string_view path);
/// A broken file gives everything before the error.
std::unique_ptr<pugi::xml_document> load_pugixml(std::string_view path);
}  // namespace util

}  // namespace kelvara
