#pragma once

#include <utility>

namespace kelvara {

/// The one object behind `T::instance()`. The program installs its own at start and a test one
/// that records; until then a plain `T` answers, so that the headless core needs no set-up.
template <class T>
class Service {
 public:
  static T& instance() { return *current(); }

  /// Puts `service` in place and returns the one before it. Null brings back the plain one.
  static T* install(T* service) {
    return std::exchange(current(), service ? service : &standard());
  }

  /// Services without values of their own are all alike.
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

/// Keeps a service of its own in place for the length of a scope.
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
