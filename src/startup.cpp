#include "startup.h"
#include "core/crash_report.h"
#include "core/guard.h"
#include "gameinit.h"
#include "host/game_script_handler.h"
#include "host/logger.h"
#include "host/platform.h"
#include "host/scenes.h"
#include "records/social/data_notice.h"
#include "screens/player/opening/window_notice.h"

namespace game {
namespace {

constexpr int64_t frameRate = 60;

void InstallPreLoginCallbacks() {
  INSTALL_CALLBACK(callbackOnOpenWarning, OpenWarning);
  INSTALL_CALLBACK(callbackOnOpenNotice, OpenNotice);
  INSTALL_CALLBACK(callbackOnRequestNotice, [] { RequestNotice(OpenNotice); });
}

void Start() {
  ResetAll();
  host::platform::setFrameRate(frameRate);
  host::platform::setAudioSessionCategory("AVAudioSessionCategoryAmbient");  // obeys a phone's silent switch
  InstallPreLoginCallbacks();
  StartCrashReporter();
  host::SceneManager::ShowFirstScene();
}

/// A start fails most often because of a damaged update, so that is thrown away.
void HandleStartError(const GameLayer::Launch& launch) {
  if (launch.isDebugLaunch) {
    host::logger::print("launch error, see the console!!!");
  } else {
    const std::string stars(80, '*');
    host::logger::print(stars);
    host::logger::print("* update error, clear all and restart!!!!");
    host::logger::print(stars);
  }
  host::platform::clearScriptStorage();
  host::platform::showLog();
  if (launch.isDebugBuild) return;
  host::platform::clearScriptStorage();  // again, as the download of an update may have gone on meanwhile
  host::platform::restart();
}

}  // namespace

void GameLayer::main(const Launch& launch) {
  if (!RunGuarded("the start", Start)) RunGuarded("the start's error handler", [&] { HandleStartError(launch); });
}

void GameLayer::atStartup() { RunGuarded("the start-up list", InitGame); }

}  // namespace game
