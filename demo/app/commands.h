/// What can be typed. An area adds commands of its own in demo/app/commands/<area>.cpp:
///
///     const Commands commands = {
///         {.name = "roster", .help = "the heroes with their power", .run = PrintRoster},
///     };
#pragma once
#include <fmt/format.h>
#include <chrono>
#include <functional>
#include <stdexcept>
#include <string>
#include <vector>

namespace demo {

class Console;

/// Ends a command with the reason.
template <class... Values> [[noreturn]] void Fail(fmt::format_string<const Values&...> text, const Values&... values) {
  throw std::runtime_error(fmt::format(text, values...));
}

/// What stands behind a command's name. Taking something that is not there fails the command; `what` names it then.
class Arguments {
 public:
  explicit Arguments(std::string_view text);

  bool IsEmpty() const { return rest_.empty(); }
  std::string TakeWord(std::string_view what);
  int64_t TakeNumber(std::string_view what);
  std::chrono::milliseconds TakeDuration();
  /// Only when it comes next.
  bool TakeIf(std::string_view word);
  /// All that is left, without quotes around it.
  std::string TakeText();
  /// Before a command acts: a mistyped word must not be passed over.
  void RequireEnd() const;

 private:
  std::string_view NextWord() const;
  std::string_view rest_;
};

struct Command {
  std::string name;
  std::string arguments;  // for the help; one without any is given none
  std::string help;
  std::string details;  // what `help NAME` adds
  std::function<void(Console& console, Arguments& arguments)> run;
  bool acts = false;  // replies and animations finish afterwards, and what has changed is shown
};

/// Registers them before main. A name that is there twice raises an error.
struct Commands {
  Commands(std::initializer_list<Command> commands);
};
/// In the order of the alphabet.
const std::vector<Command>& AllCommands();
/// Fails for an unknown one.
const Command& CommandNamed(std::string_view name);

}  // namespace demo
