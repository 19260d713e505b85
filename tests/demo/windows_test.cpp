// Each window is a test of its own: `./test "window 213"`. Its seed is its number and its world a fresh one, so nothing
// but a change to it, or to what it leads to, changes its play.
#include <cctype>
#include <set>
#include "demo/app/pages.h"
#include "demo/app/random/player.h"
#include "demo/app/scene.h"
#include "demo/app/screen.h"
#include "shared/hud/window_204_resources_bar.h"
#include "tests/support/screens.h"
#include "tests/support/started_console.h"

namespace demo {
namespace {

namespace small = host::small;
using game::WindowId;

/// Whether it was open at some time: a tip may be gone again before everything has come to rest, and a window that
/// closes as it opens leaves only its object.
bool OpenAndDraw(Session& session, const Example& example) {
  const auto hasObject = [&] {
    return host::WindowManager::GetCurrentWindowManager().m_WindowList.contains(static_cast<int64_t>(example.window));
  };
  const bool hadObject = hasObject();
  Open(example);
  bool wasOpen = IsWindowShow(example.window) || (hasObject() && !hadObject);
  const small::TimerId watch = small::EveryFrame([&](double) { wasOpen |= IsWindowShow(example.window); });
  session.Settle();
  small::Cancel(watch);
  return wasOpen;
}

/// The keys on the screen that stand for a text which demo/ lacks, or that were never translated.
std::set<std::string> BareKeysShown() {
  static constexpr std::string_view prefix = "loc_";
  std::set<std::string> keys;
  for (const auto& window : small::AllOpenWindows()) {
    const std::string shown = DescribeWindow(*window);
    for (size_t start = shown.find(prefix); start != shown.npos; start = shown.find(prefix, start + 1)) {
      const auto key = std::string_view(shown).substr(start);
      keys.emplace(key.begin(),
                   std::ranges::find_if(key, [](unsigned char c) { return !std::isalnum(c) && c != '_'; }));
    }
  }
  return keys;
}

constexpr const char* sceneSkin = "rockover";  // of the resource bar; no window in the city has this one

bool IsBareCity() { return NameOfScene() == "city" && !TopWindow(); }

/// What has gone wrong.
std::vector<std::string> OpenAndClose(Session& session, const Example& example) {
  std::vector<std::string> complaints;
  if (!OpenAndDraw(session, example)) complaints.push_back("it has not opened; demo/app/examples/ says how windows do");
  for (const std::string& key : BareKeysShown()) complaints.push_back("a key is shown in place of its text: " + key);

  small::RunTurn("closing", [&] { CloseWindow(example.window); });
  session.Settle();
  if (IsWindowShow(example.window)) complaints.push_back("it has not closed");
  if (game::IsScreenBlocked()) complaints.push_back("it has left the screen blocked");
  if (IsBareCity() && !SceneOf(static_cast<int64_t>(example.window)) &&
      game::Seen(WindowId::ResourcesBar).Skin() != sceneSkin)
    complaints.push_back("it has left its counters on the resource bar");
  for (const std::string& error : small::TakeErrors()) {
    complaints.push_back("logged: " + error);
    if (error.ends_with("without its parameters"))
      complaints.push_back("demo/app/examples/ says how such windows open");
  }
  return complaints;
}

/// A copy for each would be most of the test's time: there is a new one only after something has been left behind.
bool OpenAndCloseAll(std::span<const Example> examples) {
  static constexpr std::string_view isFine = "fine";
  Session& session = StartedConsole().session;
  const Ending ending = RunInCopy([&](const Tell& tell) {
    session.hasRealFrames = false;
    small::RunTurn("dressing", [] { OpenWindow(game::ResourcesBarParams{.skinName = sceneSkin}); });
    for (const Example& example : examples) {
      const auto window = static_cast<int64_t>(example.window);
      const std::vector<std::string> complaints = OpenAndClose(session, example);
      tell(complaints.empty() ? isFine : fmt::to_string(fmt::join(complaints, "\n")));
      if (!complaints.empty() || !IsBareCity() || SceneOf(window)) return;
    }
  });
  const auto fine = static_cast<size_t>(std::ranges::count(ending.notes, isFine));
  const std::string failure = fine < ending.notes.size() ? ending.notes.back() : ending.crash;
  const Example& last = examples[std::min(fine, examples.size() - 1)];
  CHECK_MESSAGE(failure.empty(), failure, "\n", ending.details, "./run, then: open ", static_cast<int>(last.window),
                " ", last.name);
  return failure.empty() && (fine == examples.size() || OpenAndCloseAll(examples.subspan(fine)));
}

void CheckPlay(const Plan& plan) {
  const Outcome outcome = PlayAtRandom(StartedConsole(), plan);
  CHECK_MESSAGE(outcome.fault.empty(), SaveFinding(Shorten(StartedConsole(), outcome), plan));
}

void TryWindow(WindowId window) {
  const std::vector<Example> examples = ExamplesOf(window);
  if (!OpenAndCloseAll(examples)) return;
  const auto seed = static_cast<uint64_t>(window);
  CheckPlay({.seed = seed,
             .examples = {examples.front()},
             .honestMoves = 8,
             .manner = manners[1 + seed % (std::size(manners) - 1)],
             .furtherMoves = 6});
}

/// Opens the hub at the page, changes to another tab and back, and leaves. Answers what has gone wrong.
std::string VisitPage(Console& console, const game::ActivityPagePlace& page) {
  const auto hub = static_cast<int64_t>(page.hub);
  std::string complaint;
  const auto play = [&](const std::string& line) {
    if (!complaint.empty()) return;
    if (const auto failure = console.PlayLine(line)) complaint = line + ": " + failure->reason;
  };
  const auto select = [&](size_t row) {
    while (complaint.empty() && TopWindow() && TopWindow()->GetWindowID() != hub) play("close");
    play(fmt::format("press yeqian row {}", row));
  };
  play(fmt::format("open {} {}", hub, page.key));
  const std::vector<std::string> keys = GetPageKeysOfTabs(page.hub);
  const auto row = static_cast<size_t>(std::ranges::find(keys, page.key) - keys.begin());
  if (row == keys.size()) return "no event of demo/ shows it";
  select(row);
  select((row + 1) % keys.size());
  select(row);
  if (complaint.empty() && !IsPageShown(page)) return "it is not on the screen";
  play(fmt::format("close {}", hub));
  play("check");
  return complaint;
}

void TryPage(const game::ActivityPagePlace& page) {
  Console& console = StartedConsole();
  const Ending ending = RunInCopy([&](const Tell& tell) {
    console.session.hasRealFrames = false;
    if (const std::string complaint = VisitPage(console, page); !complaint.empty()) tell(complaint);
  });
  const std::string failure = ending.LastWord();
  CHECK_MESSAGE(failure.empty(), failure, "\n", ending.details);
  if (failure.empty())
    CheckPlay({.seed = page.key.size(), .examples = {ExampleOf(page)}, .honestMoves = 8, .furtherMoves = 0});
}

[[maybe_unused]] const bool areListed = ListsTests([](const AddTest& add) {
  for (const WindowId window : game::GetRegisteredWindows()) {
    const std::string name = NameOfWindow(static_cast<int64_t>(window));
    add(__FILE__, fmt::format("window {} opens and bears a random player", name), [=] { TryWindow(window); });
  }
  for (const game::ActivityPagePlace& page : game::GetActivityPages()) {
    add(__FILE__,
        fmt::format("page {} of hub {} comes, goes and bears a random player", page.key, static_cast<int>(page.hub)),
        [=] { TryPage(page); });
  }
  for (const Manner manner : manners) {
    add(__FILE__, fmt::format("the game bears a random player whose server is {}", NameOf(manner)),
        [=] { CheckPlay({.manner = manner, .furtherMoves = 60, .roams = true}); });
  }
});

}  // namespace
}  // namespace demo
