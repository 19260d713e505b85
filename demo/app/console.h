/// `./run`: a session that is played by commands and told in words.
#pragma once
#include "demo/app/commands.h"
#include "demo/app/players.h"
#include "demo/app/random/referee.h"
#include "demo/app/view/narrator.h"
#include "demo/app/view/outlook.h"

namespace demo {

struct Failure {
  enum class Kind {
    Command,      // it was mistyped, or cannot be done now
    LoggedError,  // while the server has been honest
    Fault,
  } kind;
  std::string reason;
};

class Console {
 public:
  struct Options {
    std::string player = std::string(firstPlayer);
    bool isInteractive = false;  // goes on after a command has failed, and does not repeat what was typed
    bool hasColours = false;
    bool isVerbose = false;
    bool showsWindows = true;  // after each command; a session that nobody reads is faster without
  };
  Console(std::ostream& output, Options options);

  /// Answers nothing at the end.
  using ReadLine = std::function<std::optional<std::string>()>;

  // Unless the console is interactive, these stop when something fails or the game logs an error, and answer why.

  /// Starts the game and logs in.
  std::optional<std::string> Start();
  /// A command a line, up to `quit` or the end.
  std::optional<std::string> Play(const ReadLine& readLine);
  std::optional<std::string> Play(std::istream& input);

  /// A single one, whatever has failed before.
  std::optional<Failure> PlayLine(std::string_view line);

  // For the commands

  /// Runs the command that the arguments begin with, and lets no time pass afterwards.
  const Command& Run(Arguments& arguments);
  void Login(std::string_view player);
  /// What has changed on the screen, and then what has happened.
  void PrintOutcome();
  void Quit() { hasQuit_ = true; }
  /// What the last command has told, without the windows; `expect` is passed over.
  const std::string& LastOutput() const { return printer.Remembered(); }

  Session session;
  Printer printer;

 private:
  std::optional<Failure> Attempt(const std::function<void()>& work);
  void Echo(std::string_view line);
  void Execute(std::string_view line);

  const Options options_;
  Narrator narrator_;
  Outlook outlook_;
  Referee referee_{session.server};
  bool hasQuit_ = false;
};

}  // namespace demo
