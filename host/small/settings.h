/// Between the settings and the files in which they are kept.
#pragma once
#include <string_view>

namespace host::small {

inline constexpr std::string_view settingsFile = "settings.json";
/// A damaged file is set aside under another name, and the settings start empty.
void LoadSettings();

}  // namespace host::small
