/// What the crash reporter is told about this build and its player. Only phones have one.
#pragma once
#include <cstdint>

namespace game {

void StartCrashReporter();
void SetCrashReportUser(int64_t playerId);
/// After an update of the content, which may have raised the version. Also prints it, on every system.
void ReportClientVersion();

}  // namespace game
