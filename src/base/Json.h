#pragma once

#include <rapidjson/document.h>
#include <rapidjson/stringbuffer.h>
#include <rapidjson/writer.h>

#include <cmath>
#include <string>
#include <string_view>
#include <type_traits>

#include "base/Log.h"

// For JSON, a record lists its members with their names, in the order in which they are written:
//
//   static bool json(auto& self, auto& io) {
//     return io("uid", self.uid, "lucky"_kept, self.lucky, "skin"_orEmpty, self.skin);
//   }

namespace kelvara {

/// A member's name, and what reading does when the member is missing.
struct JsonKey {
  const char* name;
  enum Missing { Fails, Keeps, Empties } missing = Fails;
  constexpr JsonKey(const char* name, Missing missing = Fails) : name(name), missing(missing) {}
};
constexpr JsonKey operator""_kept(const char* name, size_t) { return {name, JsonKey::Keeps}; }
constexpr JsonKey operator""_orEmpty(const char* name, size_t) { return {name, JsonKey::Empties}; }

class JsonWriter {
 public:
  static constexpr bool isReading = false;

  bool operator()() { return true; }
  template <class Field, class... Rest>
  bool operator()(JsonKey key, const Field& field, const Rest&... rest) {
    out_.Key(key.name);
    put(field);
    return (*this)(rest...);
  }

  template <class T>
  void put(const T& value) {
    if constexpr (std::is_same_v<T, bool>) {
      out_.Bool(value);
    } else if constexpr (std::is_floating_point_v<T>) {
      out_.Double(std::isfinite(value) ? value : 0);  // JSON has neither infinity nor NaN
    } else if constexpr (std::is_arithmetic_v<T>) {
      out_.Int64(value);
    } else if constexpr (std::is_convertible_v<T, std::string_view>) {
      const std::string_view text = value;
      out_.String(text.data(), text.size());
    } else if constexpr (requires { value.begin(); }) {
      out_.StartArray();
      for (const auto& item : value) put(item);
      out_.EndArray();
    } else {
      putObject([&] { T::json(value, *this); });
    }
  }
  void putObject(const auto& putMembers) {
    out_.StartObject();
    putMembers();
    out_.EndObject();
  }
  std::string text() const { return {buffer_.GetString(), buffer_.GetSize()}; }

 private:
  rapidjson::StringBuffer buffer_;
  rapidjson::Writer<rapidjson::StringBuffer> out_{buffer_};
};

/// Reads members by name in the order of the list and stops at the first that is of the wrong type,
/// or missing though it is required: fields before it have their new values.
class JsonReader {
 public:
  static constexpr bool isReading = true;
  explicit JsonReader(const rapidjson::Value& object) : object_(object) {}

  bool operator()() { return true; }
  template <class Field, class... Rest>
  bool operator()(JsonKey key, Field& field, Rest&&... rest) {
    if (!object_.IsObject()) return false;
    const auto member = object_.FindMember(key.name);
    const bool isThere = member != object_.MemberEnd();
    if (isThere ? !take(field, member->value) : key.missing == JsonKey::Fails) {
      log("JSON: \"{}\" {}", key.name, isThere ? "can't be read" : "is missing");
      return false;
    }
    if (!isThere && key.missing == JsonKey::Empties) field = Field{};
    return (*this)(std::forward<Rest>(rest)...);
  }

  template <class T>
  static bool take(T& field, const rapidjson::Value& value) {
    if constexpr (std::is_same_v<T, bool>) {
      if (!value.IsBool()) return false;
      field = value.GetBool();
    } else if constexpr (std::is_floating_point_v<T>) {
      if (!value.IsNumber()) return false;
      field = static_cast<T>(value.GetDouble());
    } else if constexpr (std::is_arithmetic_v<T>) {
      if (!value.IsInt64()) return false;
      field = static_cast<T>(value.GetInt64());
    } else if constexpr (std::is_same_v<T, std::string>) {
      if (!value.IsString()) return false;
      field.assign(value.GetString(), value.GetStringLength());
    } else if constexpr (requires { field.emplace_back(); }) {
      if (!value.IsArray()) return false;
      field.clear();
      for (const auto& item : value.GetArray()) {
        if (!take(field.emplace_back(), item)) {
          field.pop_back();
          return false;
        }
      }
    } else {
      JsonReader reader(value);
      return value.IsObject() && T::json(field, reader);
    }
    return true;
  }

 private:
  const rapidjson::Value& object_;
};

/// False for a text that isn't JSON. Not recursive, so that deep nesting can't exhaust the stack.
inline bool parseJson(rapidjson::Document& document, std::string_view text) {
  return !document.Parse<rapidjson::kParseIterativeFlag>(text.data(), text.size()).HasParseError();
}

/// The compact JSON text of a record.
template <class Record>
std::string createToJson(const Record& record) {
  JsonWriter writer;
  writer.put(record);
  return writer.text();
}

template <class Record>
bool parseFromJson(Record& record, const rapidjson::Value& value) {
  return JsonReader::take(record, value);
}

/// False also for a text that isn't JSON, which leaves the record as it was.
template <class Record>
bool parseFromJson(Record& record, std::string_view text) {
  rapidjson::Document document;
  return parseJson(document, text) && parseFromJson(record, document);
}

}  // namespace kelvara
