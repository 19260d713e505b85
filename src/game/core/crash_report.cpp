/*
 * Passes version, channel and player to the host's crash reporter; on a system other than android
 * and ios it only prints the version. The version text is built anew at each call, so
 * ReportClientVersion can pass on a number that has changed since the start.
 */
#include "core/crash_report.h"
#include "host/logger.h"
#include "host/platform.h"

namespace game {
namespace {

constexpr std::string_view versionKey = "client_version";

bool IsPhone() {
  const std::string system = host::platform::operatingSystem();
  return system == "android" || system == "ios";
}

std::string GetVersionText() {
  // Major 3 and minor 12 give "3.12".
  return fmt::format("{}.{}", host::ClientVersion::getMajorVersion(), host::ClientVersion::getMinorVersion());
}

}  // namespace

void StartCrashReporter() {
  if (!IsPhone()) return;
  host::crashReporter::setVersion(GetVersionText());
  host::crashReporter::setChannel(host::ClientVersion::getChannelName());
  host::crashReporter::init(host::ClientVersion::getCrashReportAppId());
  host::crashReporter::setUserValue(versionKey, GetVersionText());
}

void ReportClientVersion() {
  const std::string version = GetVersionText();
  // Stands before the check for a phone, so the line is printed on every system.
  host::logger::print("++++ ClientVersion:" + version);
  if (!IsPhone()) return;
  host::crashReporter::setVersion(version);
  host::crashReporter::setUserValue(versionKey, version);
}

void SetCrashReportUser(int64_t playerId) {
  if (IsPhone()) host::crashReporter::setUserId(std::to_string(playerId));
}

void SetCrashReportValue(std::string_view name, std::string_view value) {
  if (IsPhone()) host::crashReporter::setUserValue(name, value);
}

}  // namespace game
