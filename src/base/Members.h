#pragma once

#include <cstddef>
#include <type_traits>

namespace kelvara {

/// Converts to the type of any member, so that the members can be counted. Never to a base, whose
/// members are counted one by one.
template <class Record>
struct AnyMember {
  template <class T>
    requires(!std::is_base_of_v<T, Record>)
  operator T() const;
};

template <class Record, class... Members>
consteval size_t countMembers() {
  using Next = AnyMember<Record>;
  if constexpr (requires { Record{Members{}..., Next{}}; })
    return countMembers<Record, Members..., Next>();
  else
    return sizeof...(Members);
}

/// Passes the members of a plain record to `io`, in order of declaration. They must all be in
/// the record itself or all in its base: a record with members in both doesn't compile.
template <class Record>
bool eachMember(Record& record, auto& io) {
  constexpr size_t count = countMembers<std::remove_const_t<Record>>();
  static_assert(count > 0 || std::is_empty_v<Record>,
                "this record's members can't be counted: list them in `fields`");
  static_assert(count <= 10, "a record with over 10 members must list them in `fields`");
  // clang-format off
  if constexpr (count == 0) return true;
  else if constexpr (count == 1) { auto& [a] = record; return io(a); }
  else if constexpr (count == 2) { auto& [a, b] = record; return io(a, b); }
  else if constexpr (count == 3) { auto& [a, b, c] = record; return io(a, b, c); }
  else if constexpr (count == 4) { auto& [a, b, c, d] = record; return io(a, b, c, d); }
  else if constexpr (count == 5) { auto& [a, b, c, d, e] = record; return io(a, b, c, d, e); }
  else if constexpr (count == 6) { auto& [a, b, c, d, e, f] = record; return io(a, b, c, d, e, f); }
  else if constexpr (count == 7) { auto& [a, b, c, d, e, f, g] = record; return io(a, b, c, d, e, f, g); }
  else if constexpr (count == 8) { auto& [a, b, c, d, e, f, g, h] = record; return io(a, b, c, d, e, f, g, h); }
  else if constexpr (count == 9) { auto& [a, b, c, d, e, f, g, h, i] = record; return io(a, b, c, d, e, f, g, h, i); }
  else { auto& [a, b, c, d, e, f, g, h, i, j] = record; return io(a, b, c, d, e, f, g, h, i, j); }
  // clang-format on
}

}  // namespace kelvara
