/// The line that the host shows above every window for a moment.
#pragma once
#include "core/text/localization.h"

namespace game {

/// A refusal, with a text that is made already.
void WarnText(std::string_view text);
/// A plain message, with a text that is made already.
void InformText(std::string_view text);

/// The same by a key and its arguments: `if (level < needed) return Warn("loc_vip_unlock_tips", needed);`
template <class... Arguments> void Warn(const char* key, const Arguments&... arguments) {
  WarnText(tr(key, arguments...));
}
template <class... Arguments> void Inform(const char* key, const Arguments&... arguments) {
  InformText(tr(key, arguments...));
}

}  // namespace game
