/// What the crash reporter is told about this build and its player. Only phones have one.
#pragma once
#include <cstdint>

namespace game {

void StartCrashReporter();
void SetCrashReportUser(int64_t playerId);

}  // namespace game
