/// What the crash reporter is told about this build. Only phones have one.
#pragma once

namespace game {

void StartCrashReporter();

}  // namespace game
