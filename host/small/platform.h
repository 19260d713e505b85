/// What kind of build and device the small host pretends to be, and what was asked of the device.
#pragma once
#include <vector>
#include "host/platform.h"
#include "host/small/runtime.h"

namespace host::small {

struct Build {
  std::string operatingSystem = "android";
  int64_t publishVersion = 0;
  std::string publisherName = "dulm";
  std::string channelName = "official";
  std::string packageName = "com.example.game";
  std::string serverURL = "https://web.example.com/";
  int64_t majorVersion = 1, minorVersion = 0;
  bool isOverSeas = false;
  std::string crashReportAppId = "small-host";
  bool isForRecorder = false, isShowRecorderUI = false;
};
extern Build& build;

struct Device {
  std::chrono::milliseconds clockAhead{0};  // of the server's
  std::vector<std::string> openedUrls;
  std::string clipboard;
  int64_t frameRate = 0;
  std::string audioSessionCategory;
  // How often each was asked for.
  int64_t exits = 0, restarts = 0, storageClears = 0, logsShown = 0, reviewsShown = 0;
};
extern Device& device;

/// What a report would carry if the application crashed now.
struct CrashReport {
  std::string appId;  // empty until the reporter is started
  std::string version, channel, userId;
  std::map<std::string, std::string> userValues;
};
extern CrashReport& crashReport;

/// Whether somebody wants the full frame rate now.
bool IsHighUsage();

// What the operating system does to an application, each in a turn of its own.
void Pause();
void Resume();
void WarnOfLowMemory();

}  // namespace host::small
