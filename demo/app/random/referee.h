/// What holds after every command of every session, whatever the player and the server do.
#pragma once
#include "demo/app/session.h"

namespace demo {

class Referee {
 public:
  explicit Referee(const Server& server) : server_(server) {}

  /// What is wrong now, or in the errors that were logged since the last time.
  std::optional<std::string> FindFault(const std::vector<std::string>& errors);

 private:
  std::optional<std::string> FindLastingBlock();

  const Server& server_;
  host::small::Duration lastFree_{0};  // when the screen was last seen not blocked
};

}  // namespace demo
