/// `./run`: a session that is played by commands and told in words.
#pragma once
#include "demo/app/commands.h"
#include "demo/app/narrator.h"
#include "demo/app/players.h"

namespace demo {

class Console {
 public:
  struct Options {
    std::string player = std::string(firstPlayer);
    bool isInteractive = false;  // prompts, and goes on after a command has failed
    bool hasColours = false;
    bool isVerbose = false;
  };
  Console(std::ostream& output, Options options);

  // Unless the console is interactive, these two stop when something fails or the game logs an error, and answer why.

  /// Starts the game and logs in.
  std::optional<std::string> Start();
  /// A command a line, up to `quit` or the end.
  std::optional<std::string> Play(std::istream& input);

  // For the commands

  void Login(std::string_view player);
  /// The rest of what has happened, and the top window.
  void PrintOutcome();
  void Quit() { hasQuit_ = true; }
  /// What the last command has printed; `expect` is passed over.
  const std::string& LastOutput() const { return printer.Remembered(); }

  Session session;
  Printer printer;

 private:
  std::optional<std::string> Attempt(const std::function<void()>& work);
  bool ReadLine(std::istream& input, std::string& line);
  void Execute(std::string_view line);

  const Options options_;
  Narrator narrator_;
  bool hasQuit_ = false;
};

}  // namespace demo
