#pragma once

#include <algorithm>
#include <cstdint>
#include <iterator>
#include <ranges>
#include <type_traits>
#include <vector>

namespace kelvara {

/// The record under `key`, or null.
template <class Map>
auto* findIn(Map&& table, const typename std::remove_reference_t<Map>::key_type& key) {
  const auto entry = table.find(key);
  return entry == table.end() ? nullptr : &entry->second;
}

/// The record at `index`, or null.
template <class List>
const std::ranges::range_value_t<List>* findAt(const List& table, int64_t index) {
  return index >= 0 && index < std::ssize(table) ? &table[index] : nullptr;
}

/// The record at `index` in the list under `key`, or null.
template <class Map>
auto findAt(const Map& lists, const typename Map::key_type& key, int64_t index) {
  const auto* list = findIn(lists, key);
  return list ? findAt(*list, index) : nullptr;
}

/// The first record whose `member` has that value, or null.
auto* findBy(auto&& table, auto member, const auto& value) {
  const auto record = std::ranges::find(table, value, member);
  return record == std::end(table) ? nullptr : &*record;
}

/// A copy of what was found, or `missing`.
template <class Record>
Record valueOr(const Record* found, Record missing = {}) {
  return found ? *found : missing;
}

/// Copies what was found; false, with `out` untouched, when nothing was.
template <class Record>
bool copyTo(Record& out, const Record* found) {
  if (found) out = *found;
  return found != nullptr;
}

/// The price after `n` purchases; the last one holds for all further purchases. 0 without prices.
inline int32_t priceAfter(const std::vector<int32_t>& prices, int32_t n) {
  return prices.empty() ? 0 : valueOr(findAt(prices, n), prices.back());
}

template <class List, class Value>
bool contains(const List& list, const Value& value) {
  return std::ranges::find(list, value) != std::end(list);
}

}  // namespace kelvara
