#pragma once

#include <concepts>
#include <cstddef>
#include <utility>

namespace kelvara {

/// A reference-counted object, deleted when its last owner lets go. For the main thread only.
class Ref {
 public:
  Ref(const Ref&) = delete;
  Ref& operator=(const Ref&) = delete;

  void retain() { ++owners_; }
  void release() {
    if (--owners_ == 0) delete this;
  }
  int owners() const { return owners_; }

 protected:
  Ref() = default;
  virtual ~Ref() = default;

 private:
  int owners_ = 1;
};

/// Owns an engine object; plain pointers to one don't.
template <class T>
class RetainRef {
 public:
  RetainRef() = default;
  RetainRef(T* object) : object_(object) {
    if (object_) object_->retain();
  }
  RetainRef(const RetainRef& other) : RetainRef(other.object_) {}
  template <std::derived_from<T> Other>
  RetainRef(const RetainRef<Other>& other) : RetainRef(other.get()) {}
  RetainRef(RetainRef&& other) noexcept : object_(std::exchange(other.object_, nullptr)) {}
  ~RetainRef() {
    if (object_) object_->release();
  }
  RetainRef& operator=(RetainRef other) noexcept {
    std::swap(object_, other.object_);
    return *this;
  }

  T* get() const { return object_; }
  T* operator->() const { return object_; }
  T& operator*() const { return *object_; }
  operator T*() const { return object_; }

 private:
  T* object_ = nullptr;
};

/// A new object that only the result owns.
template <class T, class... Args>
RetainRef<T> makeRef(Args&&... args) {
  T* object = new T(std::forward<Args>(args)...);
  RetainRef<T> owner(object);
  object->release();
  return owner;
}

}  // namespace kelvara
