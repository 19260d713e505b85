// A connection that is lost and comes back brings the player's data anew while a window is open: see "What time does to
// a screen" in the README. `reconnect` does that in ./run.
#include <functional>
#include <regex>
#include <set>
#include "core/network.h"
#include "demo/app/screen.h"
#include "demo/app/targets.h"
#include "demo/app/words.h"
#include "host/small/reload.h"
#include "host/small/screen/input.h"
#include "host/small/screen/windows.h"
#include "tests/demo/sweep.h"

namespace demo {
namespace {

namespace small = host::small;
using namespace std::chrono_literals;

/// Every line of the window and of those over it, and what its buttons send. The HUD has a test of its own.
std::vector<std::string> LookAndTry(Session& session, const Example& example) {
  std::vector<std::string> lines;
  for (const auto& window : host::small::AllOpenWindows()) {
    const bool isOwn = window->GetWindowID() == static_cast<int64_t>(example.window);
    if (window->IsDefaultShow() && !isOwn) continue;
    lines.push_back("Window " + NameOfWindow(window->GetWindowID()));
    std::ranges::copy(Split(DescribeWindow(*window), '\n'), std::back_inserter(lines));
  }
  std::ranges::copy(PressAll(session, example), std::back_inserter(lines));
  return lines;
}

/// The stand-in server counts its times from the present, so what grows or shrinks by the second begins anew.
const std::pair<game::WindowId, const char*> meant[] = {
    {game::WindowId{352}, "exp_label"},  // of a piece that gathers experience
    {game::WindowId{353}, "Experience"},
    {game::WindowId{470}, "exp_label"},  // the battle goes on meanwhile
    {game::WindowId{621}, "collect_label"},
    {game::WindowId{750}, "integral_label"},  // the scores of the war, which its points bring
    {game::WindowId{753}, "exp_label"},
    {game::WindowId{9001}, "time_label"},
};

/// These examples show what the stand-in server does not know of, so it rightly goes with the new data: an attack, a
/// new period of the arena, a hero's rise, diamonds, a rebate, a mark on a battlefield that the player has not entered,
/// and how far a march is.
const std::pair<game::WindowId, std::string_view> madeUp[] = {
    {game::WindowId::SLGFailMask, ""},          {game::WindowId::HeroArenaGoto, ""},
    {game::WindowId::HeroSymbiosisSuccess, ""}, {game::WindowId::ResourcesBar, "diamonds"},
    {game::WindowId::PayRebateBack, ""},        {game::WindowId::CorpsBattlePointInfo, "computer"},
    {game::WindowId::CorpsBattleMarch, ""}};

bool IsMadeUp(const Example& example) {
  return std::ranges::find(madeUp, std::pair(example.window, std::string_view(example.name))) != std::end(madeUp);
}

/// A countdown at its end is a fault; any other has only gone on.
std::string WithoutClocks(const std::string& line) {
  static const std::regex clock("(?!00:00:00)[0-9]+:[0-9][0-9](:[0-9][0-9])?|[0-9]+ ?s\\b");
  return std::regex_replace(line, clock, "clock");
}

bool AreAlike(const Example& example, const std::string& one, const std::string& other) {
  if (one == other || WithoutClocks(one) == WithoutClocks(other)) return true;
  return std::ranges::any_of(meant, [&](const auto& difference) {
    return difference.first == example.window && one.find(difference.second) != one.npos;
  });
}

std::string Compare(Console& console, const Example& example) {
  if (IsMadeUp(example)) return "";
  Session& session = console.session;
  session.Wait(3s);  // until the camera has arrived, and what closes by itself has done so
  for (auto* box : InSight<host::engine::EditBox>(small::AllOpenWindows())) small::TypeText(*box, "12");
  const std::vector<std::string> before = RunInCopy([&](const Tell& tell) {
                                            for (const auto& line : LookAndTry(session, example)) tell(line);
                                          }).notes;
  session.Reconnect();
  const std::vector<std::string> after = LookAndTry(session, example);
  const auto [lost, come] = std::ranges::mismatch(before, after, std::bind_front(AreAlike, std::cref(example)));
  if (lost == before.end() && come == after.end()) return "";
  return fmt::format("reconnect\n  before: {}\n  after:  {}", lost == before.end() ? "nothing more" : *lost,
                     come == after.end() ? "nothing more" : *come);
}

// The player has gone on elsewhere meanwhile

/// What an open window rightly goes on showing, though it would show something else if it were opened now.
const std::pair<const char*, std::set<std::string_view>> staying[] = {
    {"a moment that has passed: what was won, fought or asked about, as it was then",
     {"202 attributes",
      "202 comparison",
      "202 equipment",
      "202 forge",
      "202 skill",
      "202 worn",
      "203 gift_code",
      "217",
      "296",
      "404 ten",
      "464",
      "466",
      "466 defences",
      "467",
      "469",
      "470",
      "470 expedition",
      "471",
      "471 defeat",
      "484",
      "488",
      "603",
      "603 defences",
      "604",
      "621 ally",
      "621 enemy",
      "621 front",
      "621 own",
      "629",
      "643",
      "703",
      "705",
      "706",
      "707",
      "733",
      "742",
      "757",
      "761",
      "761 enemy",
      "763",
      "771",
      "771 own",
      "896",
      "901 other",
      "909",
      "910",
      "910 expedition",
      "910 match",
      "910 stake",
      "911",
      "911 expedition",
      "911 match",
      "911 mine",
      "915",
      "989 wishing_festival",
      "1116",
      "1123",
      "1202",
      "1202 factory",
      "1205",
      "9001"}},
    {"what the screen below hands over or fetches, which the example lacks", {"465", "973"}},
    {"what the player has chosen, set or typed",
     {"468", "486", "486 defence", "486 troops", "622", "622 rally", "622 reinforce", "634", "902 castle", "913",
      "940 vip"}},
    {"that none is selected, as the piece or the mail that was has gone", {"210", "350 decompose"}},
    {"what never goes back on a real server: stars, bonuses, the tasks and cities of a war",
     {"481 troops", "512", "1111", "1115"}},
    {"nodes that a skin hides now", {"410 symbiosis", "416", "500 functions", "989 bingo_task"}},
    {"effects and figures in the middle of their way, and a badge that is drawn by lot",
     {"620", "620 boss", "701", "940 battle_pass", "1110"}},
    {"a button that comes alive after ten seconds", {"1001"}},
    {"an event that has ended: its way in is closed, and a hub goes on with the one that moves up to its place",
     {"990 convert_server", "990 corps_scuffle", "990 event_fortrees", "991 sss"}},
};

bool Stays(const Example& example) {
  std::string name = std::to_string(static_cast<int>(example.window));
  if (!example.name.empty()) name += " " + example.name;
  return std::ranges::any_of(staying, [&](const auto& group) { return group.second.contains(name); });
}

/// Ends the game, and begins it anew with that server.
std::vector<std::string> OpenAfterNewStart(Session& session, const Example& example) {
  small::AskForReload();
  session.Settle();
  Open(example);
  session.Settle();
  session.Wait(3s);
  return LookAndTry(session, example);
}

/// With its window open; `commands` have led there.
std::string CompareWithNewStart(Session& session, const Example& example, const std::string& commands) {
  session.server.Behave(Manner::MovedOn);
  const std::vector<std::string> anew = RunInCopy([&](const Tell& tell) {
                                          for (const auto& line : OpenAfterNewStart(session, example)) tell(line);
                                        }).notes;
  session.Reconnect();
  session.Wait(game::requestTimeout);                  // for whatever was on its way
  if (!game::IsWindowShow(example.window)) return "";  // what it was about has gone
  const std::vector<std::string> again = LookAndTry(session, example);
  const auto [expected, seen] = std::ranges::mismatch(anew, again, std::bind_front(AreAlike, std::cref(example)));
  if (expected == anew.end() && seen == again.end()) return "";
  return fmt::format("{}server moved-on; reconnect; wait 20\n  a new start: {}\n  shown:       {}", commands,
                     expected == anew.end() ? "nothing more" : *expected, seen == again.end() ? "nothing more" : *seen);
}

/// The type of the first button that sends something and leads nowhere else; "" for none.
std::string FindSender(Session& session, const Example& example) {
  const auto open = small::AllOpenWindows();
  for (const std::string& type : ListSenders(session, example)) {
    if (type == "yeqian") continue;  // a tab that is chosen stays so
    const Ending pressed = RunInCopy([&](const Tell& tell) {
      PressAndConfirm(example, type);
      session.Settle();
      tell(small::AllOpenWindows() == open ? "stays" : "leads away");
    });
    return pressed.notes == std::vector<std::string>{"stays"} ? type : "";
  }
  return "";
}

/// Also when a button was pressed before, and its reply is lost with the connection.
std::string ComparePlainAndPressed(Console& console, const Example& example) {
  if (IsMadeUp(example) || Stays(example)) return "";
  Session& session = console.session;
  session.Wait(3s);
  if (const std::string button = FindSender(session, example); !button.empty()) {
    const Ending lost = RunInCopy([&](const Tell& tell) {
      session.server.latency = 1h;
      PressAndConfirm(example, button);
      session.server.latency = 0s;
      tell(CompareWithNewStart(session, example, fmt::format("latency 3600; quickly press {}; latency 0; ", button)));
    });
    if (const std::string failure = lost.LastWord(); !failure.empty()) return failure;
  }
  return CompareWithNewStart(session, example, "");
}

[[maybe_unused]] const bool areListed = ListsTests([](const AddTest& add) {
  AddSweep(add, __FILE__, "outlasts a reconnection", Compare);
  AddSweep(add, __FILE__, "shows what has changed while the connection was lost", ComparePlainAndPressed);
});

}  // namespace
}  // namespace demo
