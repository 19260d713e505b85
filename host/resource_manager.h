/// Files that are fetched when they are needed: levels, battle files and reports.
#pragma once
#include <functional>
#include <string>
#include <string_view>

namespace host::ResourceManager {

/// The path of a folder of the cache, such as "replays/" or "replays/today/"; ends in a separator. The folder need not
/// exist yet.
std::string getDownloadPath(std::string_view folder);

/// True when the file is missing or stale, and now queued.
bool updateOptionalAsset(std::string_view file);
/// The file is kept in the folder, a path that getDownloadPath() has answered, under the name that
/// PlatformHelper::get_file_name() answers for its address. True when it is not there with that MD5 (with an empty one:
/// not there at all), and now queued. Raises an error for an address that ends in no file name.
bool updateUrlCachedFile(std::string_view url, std::string_view md5, std::string_view folder);
/// Fetches what is queued. e_event_resouce_download_success follows once every file is there. When one cannot be had,
/// or has another MD5, the queue is emptied and `onFailed` runs instead.
void downloadResourceFiles(std::function<void()> onFailed = {});
/// Also gives up a download in progress, whose event would be taken for that of the next one.
void cleanDownloadQueue();

}  // namespace host::ResourceManager
