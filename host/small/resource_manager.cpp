/*
 * Downloads files one at a time through a single queue. The two update calls decide whether a file
 * is needed and append it, and downloadResourceFiles() sets the queue going. FetchNext() then
 * fetches the first entry, has Keep() check and write it, and goes on until the queue is empty and
 * the success event is pushed. The first failure drops all that still waits and calls the waiting
 * onFailed handlers.
 */
#include "host/small/resource_manager.h"
#include "host/codecs.h"
#include "host/event.h"
#include "host/logger.h"
#include "host/small/files.h"
#include "host/small/http.h"

namespace host::small {
Downloads& downloads = NewState<Downloads>();
}  // namespace host::small

namespace host {
namespace {
namespace Files = engine::Files;

constexpr int64_t httpOk = 200;

// Holds its own copies, so a later change to `downloads` does not reach what is already queued.
struct Download {
  small::Downloads::Source source;
  std::string path;
};
struct Queue {
  std::deque<Download> waiting;  // the first one is on its way while isRunning
  bool isRunning = false;
  int64_t round = 0;                                 // tells an answer to a queue that has been emptied since
  std::vector<std::function<void()>> onFailed = {};  // of all who wait for this run
};
Queue& queue = small::NewState<Queue>();

// An empty digest accepts any data. Otherwise letter case does not count, but the length does.
bool HasDigest(std::string_view data, std::string_view md5) {
  // Takes an unsigned char because std::tolower is undefined for negative values.
  const auto lower = [](unsigned char digit) { return std::tolower(digit); };
  return md5.empty() || std::ranges::equal(codecs::md5(data), md5, {}, lower, lower);
}

// Returns whether the file has to be downloaded, which is also true when it is already queued.
// Without a digest, any file that exists at the path counts as current.
bool EnqueueUnlessCurrent(Download download) {
  if (!small::IsWritable(download.path)) {
    throw std::invalid_argument(fmt::format("{} cannot be kept as {}", download.source.url, download.path));
  }
  if (Files::exists(download.path) && HasDigest(Files::read(download.path), download.source.md5)) return false;
  // The same path with another digest is a download of its own, and the later one overwrites the
  // earlier.
  const auto isSame = [&download](const Download& other) {
    return other.path == download.path && other.source.md5 == download.source.md5;
  };
  if (std::ranges::none_of(queue.waiting, isSame)) queue.waiting.push_back(std::move(download));
  return true;
}

/// Answers what went wrong, or "".
std::string Keep(const Download& download, const small::HttpAnswer& answer) try {
  if (answer.status != httpOk) return answer.status == 0 ? "no answer" : fmt::format("status {}", answer.status);
  if (!HasDigest(answer.body, download.source.md5)) return "its MD5 differs";
  // Written after both checks, so a bad answer leaves an existing file as it was.
  Files::write(download.path, answer.body);
  return "";
} catch (const std::exception& error) {
  // An exception becomes a failed download, so it ends the run in the ordinary way.
  return error.what();
}

void GiveUp() {
  // Moved out before the queue is emptied, which would drop them. They are called last, so a
  // handler can queue files and start a new run.
  const auto waiters = std::move(queue.onFailed);
  ResourceManager::cleanDownloadQueue();
  for (const auto& onFailed : waiters) small::Call("the failure of a download", onFailed);
}

void FetchNext() {
  queue.isRunning = !queue.waiting.empty();
  if (!queue.isRunning) {
    // Success is told by the event alone, and these handlers go uncalled. The queue is already
    // idle when the event is pushed.
    queue.onFailed.clear();
    return EventManager::PushEvent(Event::Make(EVENT_TYPE::e_event_resouce_download_success));
  }

  small::Fetch({.address = queue.waiting.front().source.url}, [round = queue.round](const small::HttpAnswer& answer) {
    // Must come before front(): after cleanDownloadQueue() the queue may be empty or hold other
    // files.
    if (round != queue.round) return;
    const Download& download = queue.waiting.front();
    if (const std::string failure = Keep(download, answer); !failure.empty()) {
      // Logged before GiveUp(), which destroys the entry that `download` refers to.
      logger::log(logger::Level::Warn, fmt::format("the download of {} failed: {}", download.source.url, failure));
      return GiveUp();
    }
    // The entry stays in front until its file is written, so an equal request in the meantime is
    // not queued twice.
    queue.waiting.pop_front();
    FetchNext();
  });
}

}  // namespace

std::string ResourceManager::getDownloadPath(std::string_view folder) {
  // The empty last part adds a separator, so that a file name can be appended directly: "w" and
  // "f" give "w/f/".
  return std::filesystem::path(Files::writablePath()) / folder / "";
}

bool ResourceManager::updateOptionalAsset(std::string_view file) {
  small::downloads.requestedAssets.emplace_back(file);
  const auto listed = small::downloads.optionalAssets.find(file);
  // False means that there is nothing to fetch: the name is not listed, or its file is current.
  return listed != small::downloads.optionalAssets.end() && EnqueueUnlessCurrent({listed->second, listed->first});
}

bool ResourceManager::updateUrlCachedFile(std::string_view url, std::string_view md5, std::string_view folder) {
  // The address comes from outside. Its last part holds no separator, and "", "." and ".." name no writable file.
  return EnqueueUnlessCurrent({.source = {std::string(url), std::string(md5)},
                               .path = getDownloadPath(folder) + PlatformHelper::get_file_name(url)});
}

void ResourceManager::downloadResourceFiles(std::function<void()> onFailed) {
  queue.onFailed.push_back(std::move(onFailed));
  // During a run this only adds the handler, which then hears of a failure of any file still to
  // come. With nothing queued, the success event is pushed at once.
  if (!queue.isRunning) FetchNext();
}

// Drops the handlers uncalled and leaves written files alone. An answer asked for in round 3 now
// meets round 4 and is ignored.
void ResourceManager::cleanDownloadQueue() { queue = {.round = queue.round + 1}; }

}  // namespace host
