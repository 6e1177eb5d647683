#pragma once

#include <utility>

namespace kelvara {

/// A singleton that can be replaced, by the program at its start or by a test. Until then
/// `T::instance()` is a plain `T`, so that the headless core needs no set-up.
template <class T>
class Service {
 public:
  static T& instance() { return *current(); }

  /// Replaces the current service and returns it. Null brings back the plain one.
  static T* install(T* service) {
    return std::exchange(current(), service ? service : &standard());
  }

  /// Lets services default their own comparison.
  bool operator==(const Service&) const = default;

 protected:
  Service() = default;
  ~Service() = default;

 private:
  static T& standard() {
    static T object;
    return object;
  }
  static T*& current() {
    static T* object = &standard();
    return object;
  }
};

/// Installs a service of its own for the length of a scope.
template <class T, class Own = T>
class Installed {
 public:
  template <class... Args>
  explicit Installed(Args&&... args)
      : own_(std::forward<Args>(args)...), before_(T::install(&own_)) {}
  ~Installed() { T::install(before_); }
  Installed(const Installed&) = delete;
  Installed& operator=(const Installed&) = delete;

  Own& operator*() { return own_; }
  Own* operator->() { return &own_; }

 private:
  Own own_;
  T* before_;
};

}  // namespace kelvara
