/// Files that the server names and the host fetches into a folder of its cache.
#pragma once
#include "core/core.h"

namespace game {

/// Whether it names a file and no place: joined to a folder it stays in that folder, on every system.
bool IsPlainFileName(std::string_view name);

/// Where the host keeps the file of that address, given a folder such as "replays/". Nothing for an address whose last
/// part is no plain file name; such a one must not be fetched.
std::optional<std::string> GetCachedFilePath(std::string_view folder, std::string_view address);

}  // namespace game
