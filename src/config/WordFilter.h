#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "base/Service.h"

namespace kelvara {

/// Masks the words that players may not write.
class WordFilter : public Service<WordFilter> {
 public:
  /// Takes the words of a JSON list; none when the file can't be read.
  void load(std::string_view path);
  void cleanUp() { words_.clear(); }
  /// Replaces every byte of a blocked word with an asterisk; true when there was one.
  bool filterWord(std::string& text) const;

  bool operator==(const WordFilter&) const = default;

 private:
  std::vector<std::string> words_;
};

}  // namespace kelvara
