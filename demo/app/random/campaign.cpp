/*
 * Plays random games in several processes until the time is up, and reports the faults found. Run
 * collects the examples, starts one console and then forks, so that each child goes on with its
 * own copy of the started game. What they have in common is the Score in shared memory and the
 * folder of findings. Each play takes the next seed, turns it into a plan and plays it; a fault
 * that has no file yet is shortened and saved. The parent plays too, then waits for the children
 * and prints the sums.
 */
#include "demo/app/random/campaign.h"
#include <sys/mman.h>
#include <sys/wait.h>
#include <unistd.h>
#include <atomic>
#include <iostream>
#include "demo/app/random/dice.h"
#include "demo/app/random/player.h"
#include "demo/app/words.h"
#include "host/small/screen/windows.h"

namespace demo {
namespace {

namespace fs = std::filesystem;
using Clock = std::chrono::steady_clock;

/// In memory that the processes of all cores share.
struct Score {
  // The number of plays also serves as the distance of the next seed from the first.
  std::atomic<uint64_t> plays = 0, moves = 0, faults = 0;
  using Marks = std::array<std::atomic<bool>, 4096>;
  // Marks are set with at(), so a list with more than 4096 entries would raise an error instead of
  // writing past the end.
  Marks openedWindows{}, playedExamples{};  // by their places in the lists of them
};

int64_t Count(const Score::Marks& marks) { return std::count(marks.begin(), marks.end(), true); }

// Must be called before the fork, or the processes would not share the mapping. It is not
// unmapped, so the reference holds until the process ends.
Score& NewScore() {
  void* shared = mmap(nullptr, sizeof(Score), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
  if (shared == MAP_FAILED) Fail("no memory can be shared");
  return *new (shared) Score;
}

void MarkOpenedWindows(Score& score) {
  // The list of windows is kept in the closure, and the place in it is the place of the mark.
  // Windows that are not registered are passed over.
  host::small::windowWatch.onOpen = [&score, windows = game::GetRegisteredWindows()](int64_t id, const host::Event&) {
    const auto found = std::ranges::find(windows, static_cast<game::WindowId>(id));
    if (found != windows.end()) score.openedWindows.at(found - windows.begin()) = true;
  };
}

void MarkPlayedExamples(const Outcome& outcome, const std::vector<Example>& examples, Score& score) {
  const std::set<std::string> commands(outcome.commands.begin(), outcome.commands.end());
  for (size_t place = 0; place < examples.size(); ++place) {
    if (commands.contains(CommandToOpen(examples[place]))) score.playedExamples.at(place) = true;
  }
}

std::set<int64_t> WindowsInFolder(const fs::path& folder) {
  std::set<int64_t> windows;
  for (const fs::path& file : fs::recursive_directory_iterator(folder)) {
    // The name in the example splits into "window", "213", "shop" and "buy", and yields 213. The
    // walk also meets subfolders, whose names count in the same way.
    const std::vector<std::string> words = Split(file.stem().string(), '_');  // window_213_shop_buy
    if (words.size() > 1 && words[0] == "window" && ToInteger(words[1])) windows.insert(*ToInteger(words[1]));
  }
  return windows;
}

std::vector<Example> ExamplesAimedAt(const std::string& aim) {
  const fs::path folder = fs::is_directory(aim) ? aim : "src/game/" + aim;  // screens/shop
  // The slash is required so that a plain word is sought among the names, even if a folder is
  // called the same.
  const bool isFolder = aim.find('/') != aim.npos && fs::is_directory(folder);
  std::set<int64_t> numbers = isFolder ? WindowsInFolder(folder) : std::set<int64_t>();
  if (const auto number = ToInteger(aim)) numbers.insert(*number);
  std::vector<Example> examples;
  for (const game::WindowId window : game::GetRegisteredWindows()) {
    for (const Example& example : ExamplesOf(window)) {
      const std::string name = ToLower(fmt::format("{} {}", game::GetWindowName(window), example.name));
      // Once there are numbers, names no longer matter. A folder without window files leaves the
      // numbers empty, and its path is then tried as part of a name.
      if (numbers.contains(static_cast<int64_t>(window)) || (numbers.empty() && name.find(ToLower(aim)) != name.npos)) {
        examples.push_back(example);
      }
    }
  }
  if (examples.empty()) Fail("no window and no example fits \"{}\"", aim);
  return examples;
}

/// The seeds go through the examples in turn, so that a short time reaches them all.
Plan PlanOf(uint64_t seed, const std::vector<Example>& examples, bool isWholeGame) {
  constexpr int64_t moves = 80;
  // The same seed, examples and flag give the same plan. One more roll between those below would
  // change the plans of existing seeds.
  Dice dice(seed, "the plan");
  // With 5 examples, seed 7 begins with the one at place 2. The list must not be empty, which
  // ExamplesAimedAt sees to.
  Plan plan{.seed = seed, .examples = {examples[seed % examples.size()]}, .manner = dice.Pick(manners)};
  if (dice.OneIn(3)) plan.examples.push_back(dice.Pick(examples));
  // Honest plays have 80 honest moves and no further ones. The others have none in two of three
  // cases and otherwise 10, which leaves 80 or 70 further moves.
  plan.honestMoves = plan.manner == Manner::Honest ? moves : dice.Pick({0, 0, 10});
  plan.furtherMoves = moves - plan.honestMoves;
  plan.roams = dice.OneIn(2);
  if (isWholeGame && plan.roams && dice.OneIn(2)) plan.examples.clear();  // then half of his moves are messages
  return plan;
}

/// Whoever makes its file is the one to tell of it.
bool IsFirstToFind(const Outcome& outcome) {
  // Mode "wx" fails if the file exists, so of several processes with the same finding just one
  // succeeds.
  FILE* file = std::fopen(FileOfFinding(outcome).c_str(), "wx");
  return file && std::fclose(file) == 0;
}

void PlayUntil(Clock::time_point end, Console& console, const Campaign& campaign, const std::vector<Example>& examples,
               Score& score) {
  // The time is checked between plays, so the last one may run past the end.
  while (Clock::now() < end) {
    // The atomic increment gives each process a different seed: from 1 on, the first three plays
    // get 1, 2 and 3.
    const Plan plan = PlanOf(campaign.firstSeed + score.plays++, examples, campaign.aims.empty());
    const Outcome outcome = PlayAtRandom(console, plan);
    score.moves += outcome.commands.size();
    MarkPlayedExamples(outcome, examples, score);
    if (outcome.fault.empty() || !IsFirstToFind(outcome)) continue;
    ++score.faults;
    // Flushed at once, because a child leaves through _exit, which does not flush streams.
    std::cout << SaveFinding(Shorten(console, outcome), plan) + '\n' << std::flush;
  }
}

}  // namespace

bool Run(const Campaign& campaign) {
  std::vector<Example> examples;
  for (const std::string& aim : campaign.aims.empty() ? std::vector<std::string>{""} : campaign.aims) {
    std::ranges::copy(ExamplesAimedAt(aim), std::back_inserter(examples));
  }
  std::ostream nowhere(nullptr);
  Console console(nowhere, {.showsWindows = false});
  Score& score = NewScore();
  MarkOpenedWindows(score);
  if (const auto failure = console.Start()) Fail("{}", *failure);
  // A file from an earlier run would make IsFirstToFind pass over the same fault in this one.
  fs::remove_all(FindingsDirectory());
  fs::create_directories(FindingsDirectory());

  const Clock::time_point end = Clock::now() + campaign.time;
  // Starts at 1 because the parent plays as well: 4 cores make three children.
  for (int64_t core = 1; core < campaign.cores; ++core) {
    if (fork() != 0) continue;
    PlayUntil(end, console, campaign, examples, score);
    _exit(EXIT_SUCCESS);
  }
  PlayUntil(end, console, campaign, examples, score);
  // Gives -1 when no child is left. The sums below would be incomplete before that.
  while (wait(nullptr) > 0) {
  }

  std::cout << fmt::format(
      "{} moves in {} plays, from seed {} on, in {} of {} examples and {} of {} windows. Faults: {}.\n",
      score.moves.load(), score.plays.load(), campaign.firstSeed, Count(score.playedExamples), examples.size(),
      Count(score.openedWindows), game::GetRegisteredWindows().size(), score.faults.load());
  return score.faults == 0;
}

}  // namespace demo
