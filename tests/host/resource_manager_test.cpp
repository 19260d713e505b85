/*
 * Checks the cache of downloaded files: what is asked for, where it is stored and when success is
 * announced. A test first queues files with updateUrlCachedFile or updateOptionalAsset, whose
 * result tells whether a download is needed, and then starts the queue with downloadResourceFiles.
 * Success is announced once for the whole queue and not per file. Answers come from a local server
 * or from scripted ones on the simulated clock.
 */
#include "host/small/resource_manager.h"
#include "host/codecs.h"
#include "host/small/files.h"
#include "host/small/log.h"
#include "host/small/world/scenes.h"
#include "tests/support/temporary_directory.h"
#include "tests/support/web_server.h"

namespace host {
namespace {
using namespace std::chrono_literals;
using namespace ResourceManager;
using namespace engine;

struct Cache {
  Cache() { small::Reset(); }
  ~Cache() { small::Reset(); }

  // Counts since the last reset, so within a test the number only grows.
  static int64_t Successes() {
    return std::ranges::count_if(small::events.delivered, [](const Event& event) {
      return event.Is(EVENT_TYPE::e_event_resouce_download_success);
    });
  }
  // Waits for the answers first and then settles, so that the success event has been delivered
  // when it is counted.
  static void Download() {
    downloadResourceFiles();
    small::AwaitHttp();
    small::Settle();
  }
};

TEST_CASE_FIXTURE(Cache, "files are downloaded to the disk, and reused while their MD5 is the one asked for") {
  const TemporaryDirectory directory;
  small::SetWritableDirectory(directory.path());
  const WebServer server([](const httplib::Request& request, httplib::Response& response) {
    // The content follows from the path, so each MD5 can be worked out before the download.
    response.body = "content of " + request.path;
  });
  const std::string folder = getDownloadPath("replays/"), battle = server.Address("/v1/battle.bin");
  const std::string report = server.Address("/report"), md5 = codecs::md5("content of /v1/battle.bin");
  small::downloads.optionalAssets["arena.ld"] = {server.Address("/arena"), codecs::md5("content of /arena")};
  // This file exists but has another MD5, so it does not count as present. After the download the
  // new content is read in its place.
  small::PutFile("arena.ld", "as it came with the application");

  CHECK(updateUrlCachedFile(battle, md5, folder));
  // Still true, as nothing has been fetched yet, but the file is not queued twice: four accepted
  // calls lead to three requests.
  CHECK(updateUrlCachedFile(battle, md5, folder));
  CHECK(updateUrlCachedFile(report, "", folder));
  CHECK(updateOptionalAsset("arena.ld"));
  CHECK_FALSE(updateOptionalAsset("unlisted.ld"));
  downloadResourceFiles();
  Download();  // again, while the first is on its way
  CHECK(Successes() == 1);
  CHECK(small::http.requests.size() == 3);
  CHECK(std::filesystem::exists(directory.path() / "replays/battle.bin"));
  CHECK(Files::read(folder + PlatformHelper::get_file_name(battle)) == "content of /v1/battle.bin");
  CHECK(Files::read("arena.ld") == "content of /arena");

  std::string capitals = md5;
  for (char& digit : capitals) digit = static_cast<char>(std::toupper(digit));
  // The MD5 is compared without regard to upper and lower case.
  CHECK_FALSE(updateUrlCachedFile(battle, capitals, folder));
  // Without an MD5 any file already there will do.
  CHECK_FALSE(updateUrlCachedFile(report, "", folder));
  CHECK_FALSE(updateOptionalAsset("arena.ld"));
  // The file is named after the last part of the address, so this one meets the battle.bin from
  // /v1 and is refused as a match only by its MD5.
  CHECK(updateUrlCachedFile(server.Address("/v2/battle.bin"), codecs::md5("another"), folder));
}

TEST_CASE_FIXTURE(Cache, "a failed download keeps no file, is no success and does not spoil the next") {
  const std::string folder = getDownloadPath("replays");
  small::http.answers = {{"http://cdn/forged", {.body = "forged"}},
                         {"http://cdn/gone", {.status = 404, .body = "good"}},
                         {"http://cdn/good", {.body = "good"}}};
  for (const auto& [name, reason] : {std::pair<std::string, std::string>{"forged", "its MD5 differs"},
                                     {"gone", "status 404"},
                                     {"silent", "no answer"}}) {
    updateUrlCachedFile("http://cdn/" + name, codecs::md5("good"), folder);
    Download();
    CHECK_FALSE(Files::exists(folder + name));
    CHECK(small::log.Contains(name + " failed: " + reason));
  }
  CHECK(Successes() == 0);

  updateUrlCachedFile("http://cdn/good", codecs::md5("good"), folder);
  Download();
  CHECK(Successes() == 1);
  Download();  // of nothing
  // An empty queue counts as done and is announced like any other.
  CHECK(Successes() == 2);
}

TEST_CASE_FIXTURE(Cache, "a download that was given up does not answer for the next") {
  small::http.answers = {{"http://cdn/old", {.body = "old", .delay = 1s}},
                         {"http://cdn/new", {.body = "new", .delay = 5s}}};
  updateUrlCachedFile("http://cdn/old", "", "replays/");
  downloadResourceFiles();
  cleanDownloadQueue();
  updateUrlCachedFile("http://cdn/new", "", "replays/");
  downloadResourceFiles();
  // The old answer was due at 1s. If it still counted, it would have announced success for the new
  // queue, whose file comes at 5s.
  small::Advance(2s);
  CHECK(Successes() == 0);
  small::Advance(3s);
  CHECK(Successes() == 1);
  CHECK(Files::read("replays/new") == "new");
}

TEST_CASE_FIXTURE(Cache, "no address leads out of the cache's folder") {
  const std::string folder = getDownloadPath("replays/");
  // The name begins after the last slash or backslash, which leaves a and b. The percent signs are
  // not decoded, so the third stays one odd but harmless name.
  for (const char* address : {"http://cdn/../../a", "http://cdn/..\\..\\b", "http://cdn/..%2F..%2Fc"}) {
    small::http.answers[address] = {.body = address};
    CHECK(updateUrlCachedFile(address, "", folder));
  }
  Download();
  for (const char* name : {"a", "b", "..%2F..%2Fc"}) CHECK(Files::exists(folder + name));

  for (const char* address : {"http://cdn/..", "http://cdn/.", "http://cdn/", ""}) {
    CHECK_THROWS(updateUrlCachedFile(address, "", folder));
    // With a deeper folder ".." would still end inside the cache, yet it is refused there too,
    // since it names no file.
    CHECK_THROWS(updateUrlCachedFile(address, "", folder + "deeper/"));
  }
  CHECK_THROWS(updateUrlCachedFile("http://cdn/a", "", "../outside/"));
}

}  // namespace
}  // namespace host
