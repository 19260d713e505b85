/// The platform's levelled logger and its console.
#pragma once
#include <functional>
#include <string_view>

namespace host::logger {

enum class Level { Debug, Info, Warn, Error, Fatal };

void log(Level level, std::string_view message);
/// Replaces what is done with a message; at first it is printed as it is.
void setAppender(std::function<void(Level level, std::string_view message)> write);
/// Writes a line to the console.
void print(std::string_view line);

}  // namespace host::logger
