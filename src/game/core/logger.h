/// The one logger: `logger::warn("no row {} in ct_item", itemId);`
#pragma once
#include <fmt/core.h>
#include <stdexcept>
#include "host/logger.h"

namespace game::logger {

/// From now on every line is printed behind the first letter of its level: "[W] …".
void InstallAppender();

/// What error() raises: it is in the log already.
struct LoggedError : std::runtime_error {
  using std::runtime_error::runtime_error;
};

template <class... Arguments> void debug(fmt::format_string<const Arguments&...> text, const Arguments&... arguments) {
  host::logger::log(host::logger::Level::Debug, fmt::format(text, arguments...));
}
template <class... Arguments> void info(fmt::format_string<const Arguments&...> text, const Arguments&... arguments) {
  host::logger::log(host::logger::Level::Info, fmt::format(text, arguments...));
}
template <class... Arguments> void warn(fmt::format_string<const Arguments&...> text, const Arguments&... arguments) {
  host::logger::log(host::logger::Level::Warn, fmt::format(text, arguments...));
}
/// Logs and raises, which ends the host's callback in progress.
template <class... Arguments>
[[noreturn]] void error(fmt::format_string<const Arguments&...> text, const Arguments&... arguments) {
  const std::string message = fmt::format(text, arguments...);
  host::logger::log(host::logger::Level::Error, message);
  throw LoggedError(message);
}
/// Logs at the gravest level and, unlike error(), goes on.
template <class... Arguments> void fatal(fmt::format_string<const Arguments&...> text, const Arguments&... arguments) {
  host::logger::log(host::logger::Level::Fatal, fmt::format(text, arguments...));
}

}  // namespace game::logger
