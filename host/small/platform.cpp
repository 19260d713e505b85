/*
 * Answers the game layer's questions about platform and version from `build`, and notes what it
 * asks of the device or the crash reporter in `device` and `crashReport`. Listeners, timers and
 * high-usage marks are gathered in one `life`, so that ForgetTimersAndListeners() can drop them
 * together. Pause(), Resume() and WarnOfLowMemory() go the other way and call the listeners within
 * a turn. Delays and frame timers run on the host's own clock, so they move when Advance() does.
 */
#include "host/small/platform.h"
#include <nlohmann/json.hpp>
#include <utility>
#include "host/codecs.h"
#include "host/small/http.h"
#include "host/small/reload.h"

namespace host::small {
// NewState() keeps one object per type and Reset() assigns to it in place, so these references
// stay valid.
Build& build = NewState<Build>();
Device& device = NewState<Device>();
CrashReport& crashReport = NewState<CrashReport>();
}  // namespace host::small

namespace host {
namespace {
using Listeners = std::vector<std::function<void()>>;

struct Life {
  Listeners onPause, onResume, onMemoryWarning;
  // A moment on the Elapsed() clock, not a length. The comparison is strict, so 0 is already over
  // at the start.
  small::Duration highUsageEnd{0};
  // A set and not a count: a type that was begun twice is over after one end.
  std::set<int64_t> highUsagePairs;
  // A delay takes its id out when it fires, while the id of a frame timer stays.
  std::set<small::TimerId> timers;  // of the game layer
};
Life& life = small::NewState<Life>();

/// By value, as a listener may add another.
void Tell(std::string_view name, Listeners listeners) {
  // One turn for all listeners, so what they put off runs after the last of them.
  small::RunTurn(name, [&] {
    // Called one by one through Call(), so that one that throws does not keep the next from
    // running.
    for (const auto& listener : listeners) small::Call(name, listener);
  });
}

}  // namespace

void small::Pause() { Tell("onPause", life.onPause); }
void small::Resume() { Tell("onResume", life.onResume); }
void small::WarnOfLowMemory() { Tell("onMemoryWarning", life.onMemoryWarning); }
bool small::IsHighUsage() { return Elapsed() < life.highUsageEnd || !life.highUsagePairs.empty(); }

void small::ForgetTimersAndListeners() {
  // `life` is emptied before anything is cancelled, and the old callbacks live until the function
  // returns. Whatever their destruction sets off finds the new, empty state.
  const Life old = std::exchange(life, {});
  for (const TimerId timer : old.timers) Cancel(timer);
}

std::string platform::operatingSystem() { return small::build.operatingSystem; }
// With clockAhead at 5000 ms the device reads five seconds later than the server; a negative value
// puts it behind.
int64_t platform::deviceTime() { return (small::ServerTime() + small::device.clockAhead).count(); }
void platform::openUrl(std::string_view address) { small::device.openedUrls.emplace_back(address); }
void platform::copyToClipboard(std::string_view text) { small::device.clipboard = text; }

void platform::httpGet(std::string_view address, const HttpHeaders& headers,
                       std::function<void(int64_t, const nlohmann::json*)> onDone) {
  constexpr std::chrono::seconds timeLimit{10};
  small::Fetch({.address = std::string(address), .headers = headers, .timeLimit = timeLimit},
               [onDone = std::move(onDone)](const small::HttpAnswer& answer) {
                 // The decoded body lives for this call only, so onDone must copy what it wants to
                 // keep. A body that does not decode arrives as null, whatever the status.
                 const auto body = codecs::jsonDecode(answer.body);
                 small::Call("httpGet", onDone, answer.status, body ? &*body : nullptr);
               });
}

void platform::delay(double seconds, std::function<void()> run) {
  // The callback needs the id that Schedule() returns only after taking the callback, so both
  // share a cell. It is filled in time, as Schedule() stores the timer and does not run it.
  const auto timer = std::make_shared<small::TimerId>();
  *timer = small::Schedule(small::FromSeconds(seconds), [timer, run = std::move(run)] {
    // Taken out first, so that `life` is right even if run() throws or unloads the game.
    life.timers.erase(*timer);
    run();
  });
  life.timers.insert(*timer);
}

// Runs in the first frame at or after the due moment and counts the next interval from there, so
// missed intervals are not made up. In steady frames of 16,667 µs, 0.02 s from moment 0 is due at
// 20,000, runs at 33,334 and is next due at 53,334: every second frame.
void platform::frameTimer(double interval, std::function<void()> run) {
  // The frame's listeners are copied for each call, so what lasts is held apart from them.
  const auto due = std::make_shared<small::Duration>(small::Elapsed() + small::FromSeconds(interval));
  const auto held = std::make_shared<std::function<void()>>(std::move(run));
  life.timers.insert(small::EveryFrame([due, interval, held](double) {
    if (small::Elapsed() < *due) return;
    *due = small::Elapsed() + small::FromSeconds(interval);
    (*held)();
  }));
}

void platform::onPause(std::function<void()> run) { life.onPause.push_back(std::move(run)); }
void platform::onResume(std::function<void()> run) { life.onResume.push_back(std::move(run)); }
void platform::onMemoryWarning(std::function<void()> run) { life.onMemoryWarning.push_back(std::move(run)); }
void platform::setFrameRate(int64_t rate) { small::device.frameRate = rate; }
void platform::setAudioSessionCategory(std::string_view category) { small::device.audioSessionCategory = category; }
// Returns to the caller like the three below: the process goes on, and nothing is cleared or
// restarted.
void platform::exit() { ++small::device.exits; }
void platform::clearScriptStorage() { ++small::device.storageClears; }
void platform::showLog() { ++small::device.logsShown; }
void platform::restart() { ++small::device.restarts; }

void crashReporter::init(std::string_view appId) { small::crashReport.appId = appId; }
void crashReporter::setVersion(std::string_view version) { small::crashReport.version = version; }
void crashReporter::setChannel(std::string_view channel) { small::crashReport.channel = channel; }
void crashReporter::setUserId(std::string_view id) { small::crashReport.userId = id; }
void crashReporter::setUserValue(std::string_view name, std::string_view value) {
  // A name that is given again replaces its earlier value.
  small::crashReport.userValues[std::string(name)] = value;
}

int64_t ClientVersion::getPublishVersion() { return small::build.publishVersion; }
std::string ClientVersion::getPublisherName() { return small::build.publisherName; }
std::string ClientVersion::getChannelName() { return small::build.channelName; }
std::string ClientVersion::getPackageName() { return small::build.packageName; }
std::string ClientVersion::getServerURL() { return small::build.serverURL; }
int64_t ClientVersion::getMajorVersion() { return small::build.majorVersion; }
int64_t ClientVersion::getMinorVersion() { return small::build.minorVersion; }
bool ClientVersion::getIsOverSeas() { return small::build.isOverSeas; }
std::string ClientVersion::getCrashReportAppId() { return small::build.crashReportAppId; }

std::string PlatformHelper::getPlatform() {
  const std::string& system = small::build.operatingSystem;
  // The comparison is exact, so any other name, even "Android", gives "win".
  return system == "android" || system == "ios" ? system : "win";
}
std::string PlatformHelper::get_file_name(std::string_view path) {
  // Without a separator find_last_of() gives npos, and adding 1 wraps to 0, so the whole path is
  // the name. "a/b.png" gives "b.png" and "a/" gives "".
  return std::string(path.substr(path.find_last_of("/\\") + 1));
}
void PlatformHelper::ShowAppReview() { ++small::device.reviewsShown; }

bool GameConfig::IsForRecorder() { return small::build.isForRecorder; }
bool GameConfig::IsShowRecorderUI() { return small::build.isShowRecorderUI; }

void LWEnergyManager::beginHighUsage(std::string_view, int64_t seconds) {
  // A shorter request never cuts a longer one: 30 s asked for at 10 s lasts until 40 s, and 5 s
  // asked for at 12 s leaves it there.
  life.highUsageEnd = std::max(life.highUsageEnd, small::Elapsed() + std::chrono::seconds(seconds));
}
void LWEnergyManager::beginHighUsagePair(int64_t pairType) { life.highUsagePairs.insert(pairType); }
// Ending a type that was not begun does nothing.
void LWEnergyManager::endHighUsagePair(int64_t pairType) { life.highUsagePairs.erase(pairType); }

}  // namespace host
