/// The toasts, tips and indicator that the player was shown, and the words that the filter refuses.
#pragma once
#include <map>
#include <vector>
#include "host/globle_func.h"
#include "host/small/runtime.h"

namespace host::small {

struct Toast {
  std::string text;
  bool isWarning = false;
};
/// The oldest first.
struct Toasts : std::vector<Toast> {
  /// "" when there was none.
  std::string Last() const { return empty() ? "" : back().text; }
  std::vector<std::string> Texts() const;
};
extern Toasts& toasts;

struct Indicator {
  int64_t count = 0;  // it blocks the screen while this is above 0
};
extern Indicator& indicator;

/// The nodes are there to be compared, and may be gone.
struct Anchors {
  struct Tip {
    int64_t tipId;
    const NEAnimNode* node;
  };
  std::vector<Tip> gameTips;
  std::map<int64_t, const NEAnimNode*> flyTargets;  // by resourceFlyItemType
};
extern Anchors& anchors;

struct WordList {
  std::vector<std::string> invalidWords;              // found anywhere in a text, in capital or small letters
  std::u32string unavailableCharacters = U"{}<>\\|";  // beside control characters and bytes that are not UTF-8
};
extern WordList& wordFilter;

}  // namespace host::small
