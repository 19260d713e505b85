/// Where the small host keeps files. Until it is given a directory, files and settings stay in memory.
#pragma once
#include "host/files.h"
#include "host/small/runtime.h"

namespace host::small {

/// Makes the directory if need be. From now on files and settings are kept there; the settings found there replace
/// those in memory.
void SetWritableDirectory(const std::filesystem::path& directory);

/// Lets a file seem to come with the application, in place of the real one of that name.
void PutFile(std::string_view name, std::string data);

/// Whether Files::write() would take the path.
bool IsWritable(std::string_view path);

}  // namespace host::small
