/// Playing in a copy of the process. The world stays as it was, so one login serves any number of sessions, and a crash
/// or an endless loop ends the copy alone.
#pragma once
#include <functional>
#include <span>
#include <string>
#include <vector>

namespace demo {

struct Ending {
  std::vector<std::string> notes;  // what the work has told, up to its end
  std::string crash;               // in one line; empty when the work has returned
  std::string details;             // the stack, or a sanitizer's report
  bool hasHung = false;

  /// The last note, or else the crash; empty when there is neither.
  std::string LastWord() const { return notes.empty() ? crash : notes.back(); }
};

/// Keeps the note for `Ending::notes`, and gives the work its time anew: ten seconds of the processor, more under the
/// sanitizers. An empty note only gives time.
using Tell = std::function<void(std::string_view note)>;
Ending RunInCopy(const std::function<void(const Tell& tell)>& work);

/// "name at file:line" for the calls of the project's own code, the innermost first. The stack is what backtrace() in a
/// signal's handler gives; the handler itself is left out.
std::vector<std::string> NameCalls(std::span<void* const> stack);

bool IsSanitized();

}  // namespace demo
