#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "base/Service.h"
#include "base/Xml.h"

namespace kelvara {

/// One line of a dialogue.
struct DialogSentenceInfo {
  int32_t icon = 0;     // card id of the speaker, below 1 without one
  bool isLeft = true;   // where the speaker stands
  std::string text;     // with rich-text tags
  std::string dubbing;  // voice clip, may be empty

  void read(const XmlElement& row);
  bool operator==(const DialogSentenceInfo&) const = default;
};

struct DialogTextInfo {
  int32_t id = -1;
  std::vector<DialogSentenceInfo> sentences;

  void read(const XmlElement& row);
  bool operator==(const DialogTextInfo&) const = default;
};

/// The dialogues of the story, and how far the player has read them. Their ids grow with the story:
/// all up to the last one read are treated as read.
class DialogTextInfoManager : public Service<DialogTextInfoManager> {
 public:
  void load(std::string_view path);
  /// Null for an unknown id.
  const DialogTextInfo* getDialogText(int32_t id) const;

  // Ids outside 0 to 9999 belong to dialogues that are shown every time.
  bool isDialogRead(int32_t id) const;
  void saveDialogProcess(int32_t id);

  bool operator==(const DialogTextInfoManager&) const = default;

 private:
  std::map<int32_t, DialogTextInfo> dialogues_;
};

}  // namespace kelvara
