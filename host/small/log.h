/// What was logged and printed.
#pragma once
#include <deque>
#include <string>
#include <vector>
#include "host/logger.h"
#include "host/small/runtime.h"

namespace host::small {

struct Log {
  std::deque<std::string> console;                       // its last thousand lines
  std::vector<std::string> errors;                       // every message of the level Error
  std::function<void(std::string_view line)> onPrint{};  // sees each line as it is printed

  bool Contains(std::string_view text) const;
};
extern Log& log;

/// The errors that were logged since the last call.
std::vector<std::string> TakeErrors();

}  // namespace host::small
