/*
 * Plays commands in a copy of the world and makes an Outcome of the notes that come back.
 * RandomPlayer chooses the commands, Game passes them to the console and tells of them, and
 * PlayInCopy reads the notes once the copy has ended. As a command is told before it is played,
 * one that crashes the copy is still the last in the list. Shorten replays parts of that list in
 * new copies and compares signatures, and SaveFinding writes what is left as a session.
 */
#include "demo/app/random/player.h"
#include <fstream>
#include "demo/app/random/moves.h"
#include "demo/app/screen.h"
#include "demo/app/server/messages.h"
#include "demo/app/words.h"
#include "host/small/globle_func.h"
#include "host/small/platform.h"
#include "host/small/player.h"

namespace demo {
namespace {

namespace fs = std::filesystem;
namespace small = host::small;
using namespace std::chrono_literals;

// The notes of a copy are its commands, each before it is played, and these.
constexpr std::string_view wasImpossible = "?", faultFollows = "!";

/// Plays commands in the copy and tells of them.
class Game {
 public:
  Game(Console& console, const Tell& tell) : console_(console), tell_(tell) {}

  // An exit or a restart of the game ends the play too, but is no fault by itself.
  bool IsOver() const { return isOver_ || small::device.exits + small::device.restarts > 0; }
  void Play(const std::string& command) {
    if (IsOver()) return;
    tell_(command);
    const std::optional<Failure> failure = console_.PlayLine(command);
    // An example is written for the world as it is after the login. Later its hero may have been sold.
    const bool isStaleExample = command.starts_with("open") && !isAsAtLogin_;
    // Any command but "frames" ends the state after the login, even one that fails. The line above
    // has read the flag already, so an "open" that comes first still counts as fresh.
    if (!command.starts_with("frames")) isAsAtLogin_ = false;
    if (!failure) return;
    // The play goes on after a command that could not be carried out. This note only takes it out
    // of the list.
    if (failure->kind == Failure::Kind::Command) return tell_(wasImpossible);
    isOver_ = true;
    // After a stale example, a failure of another kind than Fault ends the play without a finding.
    if (failure->kind == Failure::Kind::Fault || !isStaleExample) tell_(std::string(faultFollows) + failure->reason);
  }

 private:
  Console& console_;
  const Tell& tell_;
  bool isAsAtLogin_ = true, isOver_ = false;
};

Outcome PlayInCopy(Console& console, const std::function<void(Game&)>& play) {
  Ending ending = RunInCopy([&](const Tell& tell) {
    Game game(console, tell);
    play(game);
  });
  // The crash, if any, is the fault to begin with. A note that starts with "!" replaces it.
  Outcome outcome{.fault = ending.crash, .details = ending.details, .hasHung = ending.hasHung};
  for (const std::string& note : ending.notes) {
    // Play tells this only right after the command it belongs to, so there is one to remove:
    // "back", "tap 5 9", "?" leaves "back". No command may look like one of the two marks.
    if (note == wasImpossible)
      outcome.commands.pop_back();
    else if (note.starts_with(faultFollows))
      outcome.fault = note.substr(faultFollows.size());
    else
      outcome.commands.push_back(note);
  }
  return outcome;
}

class RandomPlayer {
 public:
  RandomPlayer(Game& game, const Plan& plan) : game_(game), plan_(plan), dice_(plan.seed) {}

  // Honest moves come first, then the server changes its manner, then the further moves, and
  // "check" ends it. Once the game is over, Play ignores whatever still comes.
  void Play() {
    if (!plan_.roams || !dice_.OneIn(8)) game_.Play("frames slow");
    MakeMoves(plan_.honestMoves);
    if (plan_.manner != Manner::Honest) {
      game_.Play(fmt::format("server {} {}", NameOf(plan_.manner), plan_.seed));
      isServerHonest_ = false;
      if (plan_.roams && dice_.OneIn(2)) ChangePlayer();
    }
    MakeMoves(plan_.furtherMoves);
    game_.Play("check");
  }

 private:
  void MakeMoves(int64_t count) {
    // The opening is not counted, so a count of 5 can give six commands.
    if (count > 0 && MayOpen()) Open();
    for (; count > 0 && !game_.IsOver(); --count) MakeMove();
  }

  void MakeMove() {
    if (small::indicator.count > 0) return MoveWhileBlocked();
    // An example is opened at every chance when no window is open, one time in 4 over another
    // window, and one time in 30 while the one opened last is in reach, so that he stays to try
    // it.
    if (MayOpen() && dice_.OneIn(IsAtExample() ? 30 : TopWindow() ? 4 : 1)) return Open();
    if (dice_.OneIn(16)) return LetTimePass();
    if (plan_.roams && dice_.OneIn(plan_.examples.empty() ? 2 : 10)) return Push();
    if (plan_.roams && dice_.OneIn(80)) return ChangePlayer();
    game_.Play((dice_.OneIn(8) ? "quickly " : "") + SomeInput(dice_));
  }

  void MoveWhileBlocked() {
    if (dice_.OneIn(3) && TopWindow()) return game_.Play("close");
    if (dice_.OneIn(6) && MayOpen()) return Open();
    game_.Play(fmt::format("wait {}", dice_.Pick({1, 5, 21, 21})));
  }

  void LetTimePass() {
    if (dice_.OneIn(2)) return game_.Play(fmt::format("jump {}", dice_.Pick({"2h", "1d", "1d", "8d", "40d"})));
    game_.Play(fmt::format("wait {}", plan_.roams ? dice_.Pick({1, 4, 21, 70}) : dice_.Pick({1, 4})));
  }

  bool IsAtExample() const {
    return std::ranges::any_of(WindowsInReach(),
                               [this](const auto& window) { return window->GetWindowID() == lastOpened_; });
  }

  /// With an honest server an error counts, so nothing is opened for a player whom the example was not written for.
  bool MayOpen() const { return !plan_.examples.empty() && (suitsExamples_ || !isServerHonest_); }

  void Open() {
    const Example example = dice_.Pick(plan_.examples);
    lastOpened_ = static_cast<int64_t>(example.window);
    game_.Play(CommandToOpen(example));
  }

  void ChangePlayer() {
    const std::string player = dice_.Pick(PlayerNames());
    game_.Play("login " + player);
    // Going back to the first player makes the examples fit again, also after a push.
    suitsExamples_ = player == firstPlayer;
  }

  /// An honest server sends what it has a file for, and the login's messages only at a login.
  void Push() {
    std::vector<int64_t> messages;
    for (const fs::path& file : FilesOfAreas(DemoDirectory(), "replies", ".json")) {
      const std::string name = file.stem();
      // "Message12.json" gives 12. The size of the literal includes its closing null, hence the 1
      // less.
      if (name.starts_with("Message")) messages.push_back(ToInteger(name.substr(std::size("Message") - 1)).value_or(0));
    }
    std::erase_if(messages, [](int64_t id) { return std::ranges::count(loginMessages, id) > 0; });
    // A server that is not honest may send any message it has an id for, and must when no files
    // are left.
    if (!isServerHonest_ && (messages.empty() || !dice_.OneIn(3))) messages = ServerMessageIds();
    if (!messages.empty()) game_.Play(fmt::format("push {}", dice_.Pick(messages)));
    // What was pushed may have changed the player's state, so with an honest server no example is
    // opened until the next login of the first player.
    suitsExamples_ = false;
  }

  Game& game_;
  const Plan& plan_;
  Dice dice_;
  int64_t lastOpened_ = 0;
  bool isServerHonest_ = true, suitsExamples_ = true;
};

}  // namespace

std::string Outcome::Signature() const {
  std::string signature;
  bool isLineNumber = false;
  // Digits and minus signs are dropped unless they follow a colon. "has -3 gold" and "has -12
  // gold" become the same, while "a.cpp:120: bad 7" keeps its 120 and loses the 7.
  for (const char letter : fault) {
    const bool isOfNumber = std::isdigit(static_cast<unsigned char>(letter)) || letter == '-';
    if (!isOfNumber) isLineNumber = letter == ':';
    if (!isOfNumber || isLineNumber) signature += letter;
  }
  return signature;
}

std::string CommandToOpen(const Example& example) {
  // Trimmed because an example without a name would leave a space at the end.
  return std::string(Trim(fmt::format("open {} {}", game::GetWindowName(example.window), example.name)));
}

Outcome PlayAtRandom(Console& console, const Plan& plan) {
  return PlayInCopy(console, [&](Game& game) { RandomPlayer(game, plan).Play(); });
}

Outcome Shorten(Console& console, Outcome outcome, Patience patience) {
  if (outcome.hasHung) return outcome;  // every try would take as long
  using Clock = std::chrono::steady_clock;
  // The time is checked between tries, so a try that has begun is played to its end.
  const auto end =
      patience == Patience::Endless ? Clock::time_point::max() : Clock::now() + (IsSanitized() ? 60s : 10s);
  // Tries to leave out runs of commands, half as long in each round: 13 commands are tried with 8,
  // 4, 2 and 1. An empty list gives a size of 0 and no round.
  for (size_t size = std::bit_floor(outcome.commands.size()); size > 0; size /= 2) {
    for (size_t first = 0; first < outcome.commands.size() && Clock::now() < end;) {
      Outcome shorter = PlayInCopy(console, [&](Game& game) {
        for (size_t index = 0; index < outcome.commands.size(); ++index) {
          if (index < first || index >= first + size) game.Play(outcome.commands[index]);
        }
      });
      // After a success first stays where it is, as the commands behind the gap have moved up. The
      // replay's own list is taken over, so commands that became impossible in it are gone as
      // well.
      if (shorter.Signature() == outcome.Signature())
        outcome = std::move(shorter);
      else
        first += size;
    }
  }
  return outcome;
}

// Outside the preset's folder, which an update of packages begins anew.
fs::path FindingsDirectory() { return small::ResourceDirectory().parent_path().parent_path() / "findings"; }

fs::path FileOfFinding(const Outcome& outcome) {
  // Named after the signature, so the same fault with other numbers goes to the same file and
  // replaces the earlier session. The number has 24 bits, which fit the six hex digits.
  return FindingsDirectory() / fmt::format("{:06x}.txt", Dice(0, outcome.Signature()).Below(1 << 24));
}

std::string SaveFinding(const Outcome& outcome, const Plan& plan) {
  constexpr size_t lastShown = 15;
  const fs::path file = FileOfFinding(outcome);
  fs::create_directories(file.parent_path());
  std::ofstream session(file);
  // Only the first line of the fault, since the next ones would stand in the session as if they
  // were commands.
  session << "# " << Split(outcome.fault, '\n').front() << '\n';
  for (const std::string& command : outcome.commands) session << command << '\n';

  std::string text = fmt::format("The random player has found, with seed {}: {}\n", plan.seed, outcome.fault);
  const size_t count = outcome.commands.size();
  // The smaller of the two keeps the unsigned subtraction from going below 0: 4 commands are shown
  // from index 0, 20 from index 5.
  for (size_t index = count - std::min(count, lastShown); index < count; ++index) {
    text += fmt::format("  > {:.100}\n", outcome.commands[index]);
  }
  const fs::path name = file.lexically_relative(fs::canonical(DemoDirectory()).parent_path());
  return text + outcome.details +
         fmt::format("To see it again: ./run {}< {}\n", IsSanitized() ? "--sanitize " : "", name.string());
}

}  // namespace demo
