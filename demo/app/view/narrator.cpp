/*
 * Tells what happens in a session as lines for the printer. The constructor hooks into the
 * session, its server, the log and the host's frames; the hooks call CatchUp(), which compares the
 * host's records with what has been told already. Until the session is ready, each step and
 * exchange prints a progress bar at once. After that, lines are kept until SumUp() prints them, so
 * the caller has to call it after each command.
 */
#include "demo/app/view/narrator.h"
#include <utility>
#include "demo/app/screen.h"
#include "demo/app/targets.h"
#include "host/event_classes.h"
#include "host/small/commands.h"
#include "host/small/globle_func.h"
#include "host/small/log.h"
#include "host/small/platform.h"
#include "host/small/screen/rich_text.h"
#include "host/small/screen/windows.h"

namespace demo {
namespace {

namespace small = host::small;
using Step = Session::Step;

struct Milestone {
  Step step;
  int64_t percent;
  std::string_view text;
};
constexpr Milestone milestones[] = {
    {Step::Main, 0, "Starting the game layer (main)"},
    {Step::StartupList, 5, "Installing its callbacks (atStartup)"},
    {Step::GameInit, 10, "Installing the window factory (callbackOnGameInit)"},
    {Step::ReloadTable, 15, "Loading protocol, texts and tables (callbackOnGameReloadTable)"},
    {Step::Login, 20, "Logging in"},
    {Step::GameLoading, 25, "Fetching the player's data (callbackOnGameLoading)"},
    {Step::City, 95, "Event 1000: entering the city (callbackOnGameCityInit)"},
    {Step::Ready, 100, "Ready"},
};
// Each step needs its entry in the table, as the result of the search is used unchecked.
const Milestone& MilestoneOf(Step step) { return *std::ranges::find(milestones, step, &Milestone::step); }

/// The game does not say how many it will send.
constexpr int64_t usualLoadingRequests = 28;
constexpr int64_t barWidth = 20;

std::string Describe(const Exchange& exchange) {
  std::string text = exchange.name;
  if (!exchange.fields.empty()) text += fmt::format(" {{{}}}", exchange.fields);
  if (!exchange.purpose.empty()) text += "  " + exchange.purpose;
  if (!exchange.remark.empty()) text += fmt::format("  ({})", exchange.remark);
  return text;
}

// A node counts as being in itself; a null node is in nothing.
bool IsIn(const host::engine::Node* node, const host::engine::Node& whole) {
  while (node && node != &whole) node = node->getParent();
  return node;
}

/// How the player presses what he sees there, or where that is: a layout keeps some of its buttons to itself.
std::string Locate(const host::engine::Node& node) {
  for (const auto& window : small::AllOpenWindows()) {
    if (!IsIn(&node, *window)) continue;
    for (const ButtonPlace& place : ListButtons(*window)) {
      // The tab or cell that an id means is compared rather than the node that answers for it, so
      // an arrow at one tab yields that tab's id.
      if (IsIn(place.standsFor ? place.standsFor : place.node, node)) return WordsFor(place, *window);
    }
  }
  return PathOf(node);
}

/// What a real host answers with a screen of its own, and the small one with nothing.
std::string_view ScreenOfHost(std::string_view command) {
  struct Screen {
    std::string_view operation, text;
  };
  constexpr Screen screens[] = {
      {"askPlayerWhetherBuyDiamond", "asks whether to buy diamonds"},
      {"GameBindAccount", "binds the account"},
      {"GameExit", "ends the game"},
      {"GameLogout", "logs out"},
      {"GameRatingReview", "asks for a review in the store"},
      {"GameShowUserCenter", "shows the account's own pages"},
      {"GameSwitchAccount", "asks for another account"},
  };
  // Only the part before the bracket is compared, so "GameExit()" and "GameExit" both fit.
  const Screen* screen = std::ranges::find(screens, command.substr(0, command.find('(')), &Screen::operation);
  return screen == std::end(screens) ? "" : screen->text;
}

}  // namespace

// Takes over the hooks, replacing any that were set, so a session has room for one narrator.
// Session and printer must outlive it.
Narrator::Narrator(Session& session, Printer& printer, bool isVerbose)
    : session_(session),
      printer_(printer),
      isVerbose_(isVerbose),
      frames_(small::EveryFrame([this](double) { CatchUp(); })) {
  session.onStep = [this](Step step) { OnStep(step); };
  session.onEvent = [this](const host::Event& event) {
    // Only remembered here; SumUp() looks up where the node is, once the windows have come to
    // rest.
    if (event.Is(host::event_trigger_layer_focus_button::event))
      pointedAt_ = event.As<host::event_trigger_layer_focus_button>().m_pButtonNode;
  };
  session.server.onExchange = [this](const Exchange& exchange) { OnExchange(exchange); };
  small::log.onPrint = [this](std::string_view line) { OnLogLine(line); };
}

// The hooks hold a pointer to this object and would be called on a dead one if they stayed.
Narrator::~Narrator() {
  small::Cancel(frames_);
  session_.onStep = nullptr;
  session_.onEvent = nullptr;
  session_.server.onExchange = nullptr;
  small::log.onPrint = nullptr;
}

void Narrator::OnStep(Step step) {
  // Comes before the change of step, so that what happened earlier is judged by the old one.
  CatchUp();
  step_ = step;
  // The count would otherwise push the bar beyond the new step's own percentage.
  loadingRequests_ = 0;
  PrintProgress(MilestoneOf(step).text, step == Step::Ready ? Style::Good : Style::Plain);
}

void Narrator::OnExchange(const Exchange& exchange) {
  CatchUp();
  if (step_ == Step::Ready) return Report(exchange.isRequest ? "request" : "message", Describe(exchange));
  if (step_ == Step::GameLoading && exchange.isRequest) ++loadingRequests_;
  PrintProgress("  " + Describe(exchange), Style::Faint);
}

void Narrator::PrintProgress(std::string_view text, Style style) {
  const int64_t span = MilestoneOf(Step::City).percent - MilestoneOf(Step::GameLoading).percent;
  // Loading spans 25 to 95 percent. After 14 of the usual 28 requests that is 25 + 70 * 14 / 28 =
  // 60, which fills 12 of the bar's 20 places. Further requests beyond 28 leave it at 95.
  const int64_t percent =
      MilestoneOf(step_).percent + span * std::min(loadingRequests_, usualLoadingRequests) / usualLoadingRequests;
  const std::string bar(barWidth * percent / 100, '#');
  // Kept lines are older than this one and have to come out before it.
  PrintKept();
  printer_.Print(fmt::format("[{:.<{}}] {:3}%  {}", bar, barWidth, percent, text), style);
}

void Narrator::Report(std::string_view kind, std::string_view text, Style style) {
  kept_.push_back({fmt::format("  {:<9} {}", kind, text), style});
}

void Narrator::PrintKept() {
  // The list is emptied as it is taken, so no line is printed twice.
  for (const Line& line : std::exchange(kept_, {})) {
    if (line.isAside)
      printer_.PrintAside(line.text, line.style);
    else
      printer_.Print(line.text, line.style);
  }
}

void Narrator::OnLogLine(std::string_view line) {
  constexpr std::string_view warning = "[W] ", fatal = "[F] ";
  const auto& errors = small::log.errors;  // an error is there before it is printed
  // The log line carries a prefix, so it is matched by its end against the latest error. A warning
  // with the same words stays a warning.
  const bool isError = !errors.empty() && line.ends_with(errors.back()) && !line.starts_with(warning);
  if (isError)
    Report("error", errors.back(), Style::Error);
  else if (line.starts_with(fatal))
    Report("fatal", line.substr(fatal.size()), Style::Error);
  else if (line.starts_with(warning))
    Report("warning", line.substr(warning.size()), Style::Warning);
  else if (isVerbose_)
    kept_.push_back({fmt::format("  {}", line), Style::Faint, /*isAside=*/true});
}

void Narrator::CatchUp() {
  // The counter marks how far the list has been told, here as in the loops for pages and tips.
  for (; toasts_ < small::toasts.size(); ++toasts_) {
    const small::Toast& toast = small::toasts[toasts_];
    Report("toast", small::PlainText(toast.text), toast.isWarning ? Style::Warning : Style::Good);
  }
  CatchUpWithHost();
  CatchUpWithWindows();
}

void Narrator::CatchUpWithHost() {
  const auto& commands = small::commands;
  // The list holds only the latest commands, while total counts them all. With a total of 120 and
  // 100 still held, first is 20; a narrator that stopped at 15 skips the five that are gone.
  const size_t first = commands.total - commands.given.size();
  for (commands_ = std::max(commands_, first); commands_ < commands.total; ++commands_) {
    if (const std::string_view screen = ScreenOfHost(commands.given[commands_ - first]); !screen.empty())
      Report("host", screen);
  }
  for (; pages_ < small::device.openedUrls.size(); ++pages_) {
    Report("host", fmt::format("opens {}", small::device.openedUrls[pages_]));
  }
  for (; tips_ < small::anchors.gameTips.size(); ++tips_) {
    Report("host", fmt::format("shows its tip {}", small::anchors.gameTips[tips_].tipId));
  }
  if (clipboard_ != small::device.clipboard) {
    clipboard_ = small::device.clipboard;
    Report("host", fmt::format("copies \"{}\"", clipboard_));
  }
}

void Narrator::CatchUpWithArrow() {
  // The node may have been destroyed since, and then nothing is told. Taking it out keeps the same
  // arrow from being told again, and of several arrows only the last is left.
  if (const auto node = std::exchange(pointedAt_, {}).lock()) Report("arrow", "at " + Locate(*node));
}

void Narrator::CatchUpWithWindows() {
  std::vector<int64_t> open;
  for (const auto& window : small::AllOpenWindows()) {
    if (!window->IsDefaultShow()) open.push_back(window->GetWindowID());
  }
  // Windows are compared by their ids, so a second one with the id of an open one is not told.
  const auto reportMissing = [this](std::string_view kind, const auto& windows, const auto& others) {
    for (const int64_t window : windows) {
      if (std::ranges::count(others, window) == 0) Report(kind, NameOfWindow(window));
    }
  };
  reportMissing("closed", windows_, open);
  // The scene is stored even before the session is ready, so the scenes passed during a login are
  // not told afterwards. It stands between closed and opened windows, as a change of scene brings
  // both.
  if (const std::string scene = NameOfScene(); std::exchange(scene_, scene) != scene && step_ == Step::Ready) {
    Report("scene", scene);
  }
  reportMissing("opened", open, windows_);
  windows_ = std::move(open);
}

void Narrator::SumUp() {
  CatchUp();
  // Comes after CatchUp() and before printing, so that the arrow is the last of the kept lines.
  CatchUpWithArrow();
  PrintKept();
}

}  // namespace demo
