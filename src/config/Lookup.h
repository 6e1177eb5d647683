#pragma once

#include <algorithm>
#include <optional>

#include "base/Xml.h"

namespace kelvara {

/// The record under `key`, or null.
template <class Map>
const typename Map::mapped_type* findIn(const Map& table, const typename Map::key_type& key) {
  const auto entry = table.find(key);
  return entry == table.end() ? nullptr : &entry->second;
}

/// The first record whose `member` has that value, or null.
template <class List, class Member, class Value>
const typename List::value_type* findBy(const List& table, Member member, const Value& value) {
  const auto record = std::ranges::find(table, value, member);
  return record == table.end() ? nullptr : &*record;
}

/// Reads a record that its file may lack; false, with none, when it does.
template <class Record>
bool readOptional(std::optional<Record>& record, const XmlElement& row) {
  record.reset();
  if (row) record.emplace().read(row);
  return record.has_value();
}

}  // namespace kelvara
