/// The device, the build and the application's life.
#pragma once
#include <cstdint>
#include <functional>
#include <map>
#include <nlohmann/json_fwd.hpp>
#include <string>
#include <string_view>

namespace host {

namespace platform {
/// "ios", "android", "mac" or "win32".
std::string operatingSystem();
/// Milliseconds since 1970 by the device's clock, which the player can set.
int64_t deviceTime();
/// In the system's browser.
void openUrl(std::string_view address);
void copyToClipboard(std::string_view text);

using HttpHeaders = std::map<std::string, std::string>;
/// `onDone` runs once, in a later callback. The status is 0 when no answer has come within 10 seconds; the body is null
/// when it is not JSON.
void httpGet(std::string_view address, const HttpHeaders& headers,
             std::function<void(int64_t status, const nlohmann::json* body)> onDone);

/// Runs once, in a later callback.
void delay(double seconds, std::function<void()> run);
/// For as long as the application runs; with an interval of 0 in every frame.
void frameTimer(double interval, std::function<void()> run);

// Each adds a listener.
void onPause(std::function<void()> run);
void onResume(std::function<void()> run);
void onMemoryWarning(std::function<void()> run);

void setFrameRate(int64_t rate);
void setAudioSessionCategory(std::string_view category);
/// Asks for the application's end, and returns.
void exit();

// After an error at start-up.
void clearScriptStorage();  // throws away the updates that were downloaded
void showLog();
void restart();
}  // namespace platform

/// On phones. The version and the channel are set before init().
namespace crashReporter {
void init(std::string_view appId);
void setVersion(std::string_view version);
void setChannel(std::string_view channel);
void setUserId(std::string_view id);
void setUserValue(std::string_view name, std::string_view value);
}  // namespace crashReporter

namespace ClientVersion {
/// 0 in development builds, and where the build names none.
int64_t getPublishVersion();
/// "dulm", "dulm_overseas", "morvak", "morvak_overseas" or "fendral".
std::string getPublisherName();
std::string getChannelName();
std::string getPackageName();
/// The address of the game's web server; ends in a slash.
std::string getServerURL();
int64_t getMajorVersion();
int64_t getMinorVersion();
bool getIsOverSeas();
std::string getCrashReportAppId();
}  // namespace ClientVersion

namespace PlatformHelper {
/// "android", "ios" or, on every desktop, "win".
std::string getPlatform();
/// The last part of a path or an address.
std::string get_file_name(std::string_view path);
/// The system's review sheet.
void ShowAppReview();
}  // namespace PlatformHelper

/// Builds for recording films of the game.
namespace GameConfig {
bool IsForRecorder();
bool IsShowRecorderUI();
}  // namespace GameConfig

/// Asks for the full frame rate, which the host otherwise lowers to spare the battery.
namespace LWEnergyManager {
void beginHighUsage(std::string_view name, int64_t seconds);
/// Until the end of the same HighEnergyPairType.
void beginHighUsagePair(int64_t pairType);
void endHighUsagePair(int64_t pairType);
}  // namespace LWEnergyManager

}  // namespace host
