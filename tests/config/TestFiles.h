#pragma once

#include <map>
#include <string>

#include "base/Files.h"

namespace kelvara {

/// Replaces the game's data files with the given ones for as long as it exists:
///
///   TestFiles files{{{"config/Bag.xml", R"(<Root><Bag max="100"/></Root>)"}}};
///   files["config/Bag.xml"] = "changed by a patch";
class TestFiles : public Files {
 public:
  using Contents = std::map<std::string, std::string, std::less<>>;

  TestFiles(Contents contents = {}) : contents_(std::move(contents)), before_(install(this)) {}
  ~TestFiles() override { install(before_); }
  TestFiles(const TestFiles&) = delete;

  std::string& operator[](const std::string& path) { return contents_[path]; }
  void remove(const std::string& path) { contents_.erase(path); }

  std::optional<std::string> read(std::string_view path) override {
    const auto file = contents_.find(path);
    return file == contents_.end() ? std::nullopt : std::optional(file->second);
  }
  std::string resolve(std::string_view path) override {
    return contents_.contains(path) ? std::string(path) : "";
  }

 private:
  Contents contents_;
  Files* before_;
};

}  // namespace kelvara
