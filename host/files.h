/// Files and settings: what comes with the application and what it keeps between two starts.
#pragma once
#include <cstdint>
#include <string>
#include <string_view>

namespace host::engine {

/// A relative path is looked for in the writable directory, then among the files that come with the application. Of
/// those, the game layer needs "battle.bd", without which no battle starts; "cg.mp4", the opening film; and what
/// callbackOnGameReloadTable reads.
namespace Files {
bool exists(std::string_view path);
/// Where the file is; "" when there is none.
std::string fullPath(std::string_view name);
/// Ends in a separator.
std::string writablePath();
/// Raises an error for a file that cannot be read.
std::string read(std::string_view path);
/// The file is whole or as it was before, whatever happens meanwhile. Raises an error when it cannot be written or
/// would lie outside the writable directory.
void write(std::string_view path, std::string_view data);
/// Removes a file of the writable directory; raises an error for any other path. A file that is not there is no error.
void remove(std::string_view path);
}  // namespace Files

/// A key that is absent, or holds a value of another kind, answers the fallback.
namespace Settings {
bool getBool(std::string_view key, bool fallback = false);
int64_t getInteger(std::string_view key, int64_t fallback = 0);
std::string getString(std::string_view key, std::string_view fallback = "");
void setBool(std::string_view key, bool value);
void setInteger(std::string_view key, int64_t value);
void setString(std::string_view key, std::string_view value);
}  // namespace Settings

}  // namespace host::engine
