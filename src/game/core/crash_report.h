/// What the crash reporter is told about this build and its player. Only phones have one.
#pragma once
#include <cstdint>
#include <string_view>

namespace game {

void StartCrashReporter();
/// Adds a value to every report from now on.
void SetCrashReportValue(std::string_view name, std::string_view value);
void SetCrashReportUser(int64_t playerId);
/// To be called after an update of the content, which may have raised the version. Also prints it, on every system.
void ReportClientVersion();

}  // namespace game
