/*
 * Keeps a bounded log of commands as texts and searches it by whole text or by operation.
 */
#include "host/small/commands.h"

namespace host::small {

Commands& commands = NewState<Commands>();

bool Commands::Contains(std::string_view command) const { return std::ranges::find(given, command) != given.end(); }

std::vector<std::string> Commands::Named(std::string_view operation) const {
  // The bracket ends the name, so "train" does not match "trainSoldier(7, 101)".
  const std::string start = fmt::format("{}(", operation);
  std::vector<std::string> found;
  std::ranges::copy_if(given, std::back_inserter(found),
                       [&](const std::string& command) { return command.starts_with(start); });
  return found;
}

void Commands::Add(std::string command) {
  constexpr size_t kept = 1000;
  // Drops the oldest first, so the size stays within the limit while total counts on.
  if (given.size() == kept) given.pop_front();
  given.push_back(std::move(command));
  ++total;
}

}  // namespace host::small
