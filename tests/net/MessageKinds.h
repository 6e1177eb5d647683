#pragma once

#include <gtest/gtest.h>

#include "net/Message.h"
#include "tests/model/Wire.h"

namespace kelvara {

/// Gives every field a value of its own, and every list two items.
class Filler {
 public:
  static constexpr bool isReading = true;

  bool operator()(auto&... fields) {
    (fill(fields), ...);
    return true;
  }

 private:
  template <class T>
  void fill(T& value) {
    if constexpr (std::is_same_v<T, bool>) {
      value = true;
    } else if constexpr (std::is_arithmetic_v<T> || std::is_enum_v<T>) {
      value = static_cast<T>(++next_);
    } else if constexpr (std::is_same_v<T, std::string>) {
      value = "text " + std::to_string(++next_);
    } else if constexpr (requires { value.emplace_back(); }) {
      for (int i = 0; i < 2; ++i) fill(value.emplace_back());
    } else if constexpr (requires { typename T::mapped_type; }) {
      for (int i = 0; i < 2; ++i) {
        typename T::key_type key{};
        fill(key);
        fill(value[key]);
      }
    } else if constexpr (requires { typename T::key_type; }) {
      for (int i = 0; i < 2; ++i) value.insert(static_cast<typename T::key_type>(++next_));
    } else if constexpr (requires { std::tuple_size<T>::value; }) {
      for (auto& item : value) fill(item);
    } else if constexpr (requires { T::fields(value, *this); }) {
      T::fields(value, *this);
    } else if constexpr (isListless<T>) {
      eachMember(value, *this);
    }
  }
  int next_ = 0;
};

/// A message class with its type erased. Both readers return the bytes of the message that they
/// have read, or nothing if there was none.
struct MessageKind {
  int32_t typeId;
  std::string (*filled)();
  std::optional<std::string> (*read)(SocketPackageIn& package);
  std::optional<std::string> (*takeFrom)(const Response& response);
};

template <class Message>
constexpr MessageKind kKind = {
    .typeId = Message::typeId,
    .filled =
        [] {
          Message message;
          Filler()(message);
          return written(message);
        },
    .read =
        [](SocketPackageIn& package) {
          Message message;
          return parse(message, package) ? std::optional(written(message)) : std::nullopt;
        },
    .takeFrom =
        [](const Response& response) {
          const Message* message = response.as<Message>();
          return message ? std::optional(written(*message)) : std::nullopt;
        },
};

/// The classes of one file of messages.
struct MessageKinds {
  std::vector<MessageKind> requests, replies;

  friend void PrintTo(const MessageKinds& kinds, std::ostream* out) {
    *out << "from " << kinds.requests.front().typeId;
  }
};

/// What holds for all messages. Several files instantiate it, since that is slow to compile.
class EveryMessage : public testing::TestWithParam<MessageKinds> {};

template <class... Requests>
MessageKinds kindsOf(Types<Requests...>) {
  return {{kKind<Requests>...}, {kKind<typename Requests::Reply>...}};
}

}  // namespace kelvara
