/*
 * Keeps error messages in a list of their own and sends each message on to the appender or,
 * without one, to the console buffer.
 */
#include "host/small/log.h"

namespace host::small {
Log& log = NewState<Log>();
// The exchange empties the list, so no error is handed out twice.
std::vector<std::string> TakeErrors() { return std::exchange(log.errors, {}); }
}  // namespace host::small

namespace host {
namespace {
constexpr size_t consoleLines = 1000;

struct Appender {
  std::function<void(logger::Level, std::string_view)> write;
};
Appender& appender = small::NewState<Appender>();
}  // namespace

void logger::log(Level level, std::string_view message) {
  // Errors are kept even when an appender takes the message.
  if (level == Level::Error) small::log.errors.emplace_back(message);
  if (appender.write)
    appender.write(level, message);
  else
    print(message);
}

void logger::setAppender(std::function<void(Level, std::string_view)> write) { appender.write = std::move(write); }

void logger::print(std::string_view line) {
  // Lines are added singly here, so dropping one at the limit is enough.
  if (small::log.console.size() == consoleLines) small::log.console.pop_front();
  small::log.console.emplace_back(line);
  if (small::log.onPrint) small::log.onPrint(line);
}

bool small::Log::Contains(std::string_view text) const {
  return std::ranges::any_of(console, [text](const std::string& line) { return line.find(text) != line.npos; });
}

}  // namespace host
