/*
 * Holds the registry of commands and takes a typed line apart word by word. Arguments keeps a view
 * of the text that is still unread, so the text has to outlive it; each Take method shortens that
 * view or fails the command.
 */
#include "demo/app/commands.h"
#include <utility>
#include "demo/app/words.h"

namespace demo {
namespace {

std::vector<Command>& Registered() {
  // Made on first use, because the Commands objects of different files are constructed in no fixed
  // order.
  static std::vector<Command> commands;
  return commands;
}

}  // namespace

Arguments::Arguments(std::string_view text) : rest_(Trim(text)) {}

std::string_view Arguments::NextWord() const { return rest_.substr(0, rest_.find_first_of(" \t")); }

std::string Arguments::TakeWord(std::string_view what) {
  if (IsEmpty()) Fail("{} is missing", what);
  const std::string word(NextWord());
  // Trimming again keeps the rest starting at a word, on which NextWord relies.
  rest_ = Trim(rest_.substr(word.size()));
  return word;
}

int64_t Arguments::TakeNumber(std::string_view what) {
  const std::string word = TakeWord(what);
  const auto number = ToInteger(word);
  if (!number) Fail("{} has to be a number, not \"{}\"", what, word);
  return *number;
}

std::chrono::milliseconds Arguments::TakeDuration() {
  const auto duration = ToDuration(IsEmpty() ? "" : TakeWord("the time"));
  if (!duration) Fail("a time is written like 2, 0.5, 90m, 3h or 1d");
  return *duration;
}

bool Arguments::TakeIf(std::string_view word) {
  // Compares the whole word, so "arenas" is not taken for "arena", and leaves the rest untouched
  // if it differs.
  if (NextWord() != word) return false;
  TakeWord(word);
  return true;
}

std::string Arguments::TakeText() {
  const std::string_view text = std::exchange(rest_, {});
  // The size keeps a lone quote from counting as both the opening and the closing one.
  const bool isQuoted = text.size() >= 2 && text.starts_with('"') && text.ends_with('"');
  return std::string(isQuoted ? text.substr(1, text.size() - 2) : text);
}

void Arguments::RequireEnd() const {
  if (!IsEmpty()) Fail("\"{}\" is not understood", rest_);
}

Commands::Commands(std::initializer_list<Command> commands) {
  for (const Command& command : commands) {
    if (std::ranges::count(Registered(), command.name, &Command::name) > 0) {
      throw std::logic_error(fmt::format("the command {} is registered twice", command.name));
    }
    Registered().push_back(command);
  }
  // Sorting moves commands about, so a reference from CommandNamed holds only while no more are
  // registered.
  std::ranges::sort(Registered(), {}, &Command::name);
}

const std::vector<Command>& AllCommands() { return Registered(); }

const Command& CommandNamed(std::string_view name) {
  const auto command = std::ranges::find(Registered(), name, &Command::name);
  if (command == Registered().end()) Fail("there is no command \"{}\"; help lists them", name);
  return *command;
}

}  // namespace demo
