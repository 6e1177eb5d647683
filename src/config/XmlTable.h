#pragma once

#include <memory>
#include <optional>
#include <string_view>
#include <utility>

#include "base/Log.h"
#include "base/Xml.h"

// Most tables are a container of records that read themselves:
//
//   struct BagConfig {
//     int32_t max = 0, cost = 100;
//     void read(const XmlElement& row) { row("max", max, "cost", cost); }
//   };
//   std::vector<BagConfig> steps;
//   std::map<int32_t, VipConfig> levels;
//
//   refill(steps, XmlFile(path).children("Bag"));
//   refill(levels, XmlFile(path).children("VipReward"), "level", keepFirst);

namespace kelvara {

/// The root of a data file, which has to outlive the elements taken from it; empty if unreadable.
class XmlFile : public XmlElement {
 public:
  explicit XmlFile(std::string_view path) : XmlFile(util::load_xml(path)) {}

 private:
  explicit XmlFile(std::unique_ptr<tinyxml2::XMLDocument> document)
      : XmlElement(*document), document_(std::move(document)) {}

  std::unique_ptr<tinyxml2::XMLDocument> document_;
};

/// What happens to a record whose key is already in the table. `append` reads it into the existing
/// one, so that lists grow.
enum Duplicates { keepFirst, replaceWithLast, append };

struct ReadRecord {
  void operator()(auto& record, const XmlElement& row) const { record.read(row); }
};

/// Adds a record for each element, in the order of the file.
template <class List>
void fill(List& table, XmlElement::Children rows) {
  for (const XmlElement& row : rows) table.emplace_back().read(row);
}

/// Adds one plain value for each element: that of the attribute `name`.
template <class List>
void fill(List& table, XmlElement::Children rows, const char* name) {
  for (const XmlElement& row : rows) {
    typename List::value_type value{};
    row(name, value);
    table.insert(table.end(), std::move(value));
  }
}

/// Adds a record for each element. The value of the element's attribute `key` is the record's key.
template <class Map, class Read = ReadRecord>
void fill(Map& table, XmlElement::Children rows, const char* key, Duplicates duplicates,
          Read read = {}) {
  for (const XmlElement& row : rows) {
    typename Map::key_type id{};
    row(key, id);
    const auto [entry, isNew] = table.try_emplace(std::move(id));
    if (!isNew && duplicates != append)
      log("There are two {} {}=\"{}\"", row.name(), key, row.text(key));
    if (!isNew && duplicates == keepFirst) continue;
    if (duplicates == replaceWithLast) entry->second = {};
    read(entry->second, row);
  }
}

/// For a map whose records are lists: reads the children `name`, each a record or, when `value` is
/// given, the plain value of that attribute.
inline auto listOf(const char* name) {
  return [=](auto& list, const XmlElement& row) { fill(list, row.children(name)); };
}
inline auto listOf(const char* name, const char* value) {
  return [=](auto& list, const XmlElement& row) { fill(list, row.children(name), value); };
}

/// Empties the table before it calls `fill`.
template <class Table, class... How>
void refill(Table& table, How&&... how) {
  table.clear();
  fill(table, std::forward<How>(how)...);
}

/// For a field whose default applies only when the attribute is missing. When the attribute isn't a
/// number, the field becomes 0.
inline void readIfThere(const XmlElement& row, const char* name, int32_t& field) {
  if (row.has(name)) field = row.number(name);
}

/// Reads a record that the file may lack: then `record` is empty and the result false.
template <class Record>
bool readOptional(std::optional<Record>& record, const XmlElement& row) {
  record.reset();
  if (row) record.emplace().read(row);
  return record.has_value();
}

}  // namespace kelvara
