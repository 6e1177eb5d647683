#pragma once

#include <array>
#include <concepts>
#include <map>
#include <set>
#include <string>
#include <type_traits>

#include "base/Members.h"
#include "base/SocketPackage.h"

// A record is sent member by member, in the order of declaration. It needs `fields`, a list of what
// is sent, if it has more than 10 members, adds some to those of its base, or is sent in another
// order or only in part:
//
//   struct CardPiece {
//     int32_t id = 0, count = 0;
//     bool isNew = false;  // not sent
//     static bool fields(auto& self, auto& io) { return io(self.id, self.count); }
//     bool operator==(const CardPiece&) const = default;
//   };
//
// `create` writes such a record and `parse` reads it. `fields` may branch on members that it has
// already passed to `io`.

namespace kelvara {

/// Numbers are sent as they lie in memory, and several in a row are copied at once.
template <class... Fields>
constexpr bool isPlain = ((std::is_arithmetic_v<Fields> || std::is_enum_v<Fields>) && ...);

/// A record without `fields`: all of its members are sent.
template <class Record>
concept isListless =
    std::is_aggregate_v<Record> && !requires(Record& r, int& io) { Record::fields(r, io); };

/// Writes the fields passed to it. Always returns true, like a successful read, since the same
/// `fields` serves both.
class FieldWriter {
 public:
  static constexpr bool isReading = false;
  explicit FieldWriter(SocketPackage& package) : package_(package) {}

  template <class... Fields>
  bool operator()(const Fields&... fields) {
    if constexpr (isPlain<Fields...>) {
      char* to = package_.extend((sizeof fields + ...));
      ((std::memcpy(to, &fields, sizeof fields), to += sizeof fields), ...);
    } else {
      (put(fields), ...);
    }
    return true;
  }

 private:
  template <class T>
    requires isPlain<T>
  void put(T value) {
    package_.write(&value, sizeof value);
  }
  void put(const std::string& text) {
    if (text.size() > UINT16_MAX) return package_.refuse("a text is over 65,535 bytes");
    put(static_cast<uint16_t>(text.size()));
    package_.write(text.data(), text.size());
  }
  template <class T, size_t n>
  void put(const std::array<T, n>& items) {
    for (const T& item : items) put(item);
  }
  template <class Key, class Value>
  void put(const std::pair<Key, Value>& entry) {
    put(entry.first);
    put(entry.second);
  }
  template <class Container>
    requires requires(const Container& c) { c.size(), c.begin(); }
  void put(const Container& items) {
    put(static_cast<uint32_t>(items.size()));
    for (const auto& item : items) put(item);
  }
  template <class Record>
    requires requires(const Record& r, FieldWriter& io) { Record::fields(r, io); }
  void put(const Record& record) {
    Record::fields(record, *this);
  }
  template <class Record>
    requires isListless<Record>
  void put(const Record& record) {
    eachMember(record, *this);
  }

  SocketPackage& package_;
};

/// Reads the fields passed to it and stops at the first for which the bytes run out: those before
/// it have their new values, those after it their old ones.
class FieldReader {
 public:
  static constexpr bool isReading = true;
  explicit FieldReader(SocketPackageIn& package) : package_(package) {}

  template <class... Fields>
  bool operator()(Fields&... fields) {
    if constexpr (isPlain<Fields...>) {
      if (const char* from = package_.next((sizeof fields + ...))) {
        (load(fields, from), ...);
        return true;
      }
    }
    return (take(fields) && ...);
  }

 private:
  template <class T>
  static void load(T& value, const char*& from) {
    if constexpr (std::is_same_v<T, bool>)
      value = *from != 0;  // the byte may be neither 0 nor 1
    else
      std::memcpy(&value, from, sizeof value);
    from += sizeof value;
  }

  template <class T>
    requires isPlain<T>
  bool take(T& value) {
    const char* from = package_.next(sizeof value);
    if (from) load(value, from);
    return from;
  }
  bool take(std::string& text) {
    uint16_t length;
    if (!take(length) || length > package_.left()) return false;
    text.resize(length);
    return package_.read(text.data(), length);
  }
  template <class T, size_t n>
  bool take(std::array<T, n>& items) {
    for (T& item : items)
      if (!take(item)) return false;
    return true;
  }
  /// When two keys are equal, the first stays.
  template <class Key, class Value>
  bool take(std::map<Key, Value>& items) {
    return takeItems(items, [&] {
      Key key{};
      Value value{};
      if (!take(key) || !take(value)) return false;
      items.emplace(std::move(key), std::move(value));
      return true;
    });
  }
  template <class Key>
  bool take(std::set<Key>& items) {
    return takeItems(items, [&] {
      Key key{};
      if (!take(key)) return false;
      items.insert(std::move(key));
      return true;
    });
  }
  template <class Container>
    requires requires(Container& c) { c.emplace_back(); }
  bool take(Container& items) {
    return takeItems(items, [&] {
      if (take(items.emplace_back())) return true;
      items.pop_back();
      return false;
    });
  }
  template <class Record>
    requires requires(Record& r, FieldReader& io) { Record::fields(r, io); }
  bool take(Record& record) {
    return Record::fields(record, *this);
  }
  template <class Record>
    requires isListless<Record>
  bool take(Record& record) {
    return eachMember(record, *this);
  }

  template <class Container, class TakeOne>
  bool takeItems(Container& items, TakeOne takeOne) {
    uint32_t count;
    if (!take(count)) return false;
    items.clear();
    using Item = typename Container::value_type;
    // A count of plain numbers is unsigned. Any other is signed, and means none when negative.
    if (!isPlain<Item> && count > INT32_MAX) return true;
    if constexpr (requires { items.reserve(count); })
      items.reserve(std::min<size_t>(count, package_.left() / leastSize<Item>()));
    for (; count > 0; --count)
      if (!takeOne()) return false;
    return true;
  }

  /// The fewest bytes that an item takes, so that a false count can't reserve more memory than the
  /// remaining bytes could fill.
  template <class Item>
  static size_t leastSize() {
    if constexpr (isPlain<Item>) return sizeof(Item);
    static const size_t size = [] {
      SocketPackage package;
      FieldWriter writer(package);
      writer(Item{});
      return std::max<size_t>(package.length(), 1);
    }();
    return size;
  }

  SocketPackageIn& package_;
};

template <class Record>
void create(const Record& record, SocketPackage& package) {
  FieldWriter writer(package);
  writer(record);
}

template <class Record>
bool parse(Record& record, SocketPackageIn& package) {
  FieldReader reader(package);
  return reader(record);
}

}  // namespace kelvara
