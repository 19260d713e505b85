/*
 * Finds out what the game needs of layout files by playing it and listening. LayoutWatch records
 * what the display reports and what buttons are on screen, while an Explorer presses its way
 * through a window or a session is played line by line. WatchCopy runs either in a copy of the
 * world and carries the findings back as lines of text. The search of the whole game spreads such
 * runs over several threads and merges their sets.
 */
#include "demo/app/layouts/needs.h"
#include <atomic>
#include <future>
#include <thread>
#include "demo/app/console.h"
#include "demo/app/examples.h"
#include "demo/app/folders.h"
#include "demo/app/screen.h"
#include "demo/app/view/buttons.h"
#include "demo/app/words.h"
#include "demo/app/world_copy.h"
#include "host/small/log.h"
#include "host/small/screen/display.h"
#include "host/small/screen/input.h"
#include "host/small/screen/node_tree.h"
#include "host/small/screen/windows.h"
#include "ui/buttons.h"

namespace demo {
namespace {

namespace small = host::small;
using host::NEAnimNode;

struct Place {
  std::string layout, path;
};

/// Nothing for a node that no file has.
std::optional<Place> PlaceInLayout(const NEAnimNode& node) {
  // A node with a file is the root of its layout. The others climb to it and add their names on
  // the way back: "left" and then "back_btn" below "popup_411.ani" give the path "left/back_btn".
  // One nameless node on the way leaves everything below it without a place.
  if (!node.getFile().empty()) return Place{node.getFile(), ""};
  const auto* parent = dynamic_cast<const NEAnimNode*>(node.getParent());
  auto place = parent && !node.getName().empty() ? PlaceInLayout(*parent) : std::nullopt;
  if (place) place->path += (place->path.empty() ? "" : "/") + node.getName();
  return place;
}

/// Listens to the game for as long as it lasts. There is one at a time.
class LayoutWatch {
 public:
  LayoutWatch() {
    // The callback holds this object's address, which is why the watch cannot be copied and why
    // its destructor takes the callback away.
    small::display.onLayoutUse = [this](const NEAnimNode& node, std::string_view use, std::string_view name) {
      if (use == "skin" && name.empty()) return;  // takes it back
      Add(node, std::string(use), std::string(name));
    };
  }
  LayoutWatch(const LayoutWatch&) = delete;
  ~LayoutWatch() { small::display.onLayoutUse = nullptr; }

  const LayoutNeeds& Needs() const { return needs_; }

  /// Of all open windows. The game only says what a button does, so somebody has to look now and then.
  void NoteButtons() {
    for (const auto& window : small::AllOpenWindows()) {
      for (const NEAnimNode* node : small::FindAll<NEAnimNode>(*window)) {
        for (const game::KnownButton& button : game::GetButtons(*node)) {
          // A button that accepts any type is noted without one. With an id, the name becomes type
          // and number, as in "xiayige 3".
          const std::string type = button.type == game::anyButton ? "" : button.type;
          Add(button.standsFor ? *button.standsFor : *node, "button",
              button.id ? fmt::format("{} {}", type, *button.id) : type);
        }
      }
    }
  }

 private:
  void Add(const NEAnimNode& node, std::string kind, std::string name) {
    const auto place = PlaceInLayout(node);
    if (!place) return;
    // This has to come before the insertion, which moves the name away.
    if (kind == "animation") AddCues(*place, name);
    needs_.insert({place->layout, place->path, std::move(kind), std::move(name)});
  }

  // An animation that is known to have cues also needs these, so they are added as needs of the
  // same node. An unknown node or animation adds nothing.
  void AddCues(const Place& place, const std::string& animation) {
    const auto facts = small::display.layoutNodes.find(small::ByFileAndPath::Key(place.layout, place.path));
    if (facts == small::display.layoutNodes.end()) return;
    const auto cues = facts->second.cues.find(animation);
    if (cues == facts->second.cues.end()) return;
    for (const std::string& cue : cues->second) needs_.insert({place.layout, place.path, "cue of " + animation, cue});
  }

  LayoutNeeds needs_;
};

std::shared_ptr<host::ScriptLayer> FindOpen(game::WindowId window, const Windows& windows) {
  const auto found = std::ranges::find(windows, static_cast<int64_t>(window), &host::ScriptLayer::GetWindowID);
  return found == windows.end() ? nullptr : *found;
}

/// Presses whatever the window offers, until nothing new turns up. In long lists and grids the first few stand for all.
class Explorer {
 public:
  Explorer(Session& session, LayoutWatch& watch, const Example& example, const Tell& tell)
      : session_(session), watch_(watch), example_(example), tell_(tell) {}

  // Presses one new button at a time and looks again, since a press may reveal others. The window
  // is opened afresh when a press has closed it or put it out of reach. What was pressed before is
  // remembered across that, so the search moves on, and the limit ends it in a window that keeps
  // offering new buttons.
  void Explore() {
    constexpr int mostPresses = 100;
    Reopen();
    for (int press = 0; press < mostPresses; ++press) {
      const auto window = FindOpen(example_.window, small::AllOpenWindows());
      const auto next = window ? FindNext(*window) : std::nullopt;
      if (!next) break;
      small::PressButton(*next->node, next->type, next->id.value_or(0));
      LookAround();
      if (!FindOpen(example_.window, WindowsInReach())) Reopen();
    }
  }

 private:
  std::optional<ButtonPlace> FindNext(host::ScriptLayer& window) {
    constexpr int64_t lastRow = 4, lastId = 12;
    for (const ButtonPlace& place : ListButtons(window)) {
      const int64_t row = place.row.value_or(0), id = place.id.value_or(0);
      // The limits are tested before the insertion. Insertion succeeds once for a combination of
      // type, path, row and id, so this both asks whether a button is new and marks it as pressed.
      // A missing row or id counts as 0.
      if (row <= lastRow && id <= lastId && pressed_.insert({place.type, place.path, row, id}).second) return place;
    }
    return std::nullopt;
  }

  void Reopen() {
    small::RunTurn("closing", game::CloseAllWindows);
    Open(example_);
    LookAround();
  }

  // Lets the game come to rest, scrolls the lists to their ends and lets it rest again before the
  // buttons are noted, so that those in the last rows are seen too.
  void LookAround() {
    session_.Settle();
    for (const auto& window : small::AllOpenWindows()) {
      for (host::GUIScrollSlider* list : small::FindAll<host::GUIScrollSlider>(*window)) {
        // A list that is wholly on screen needs no scrolling. This also keeps an empty one from
        // being sent to row -1.
        if (list->getRowCount() == std::ssize(list->getRowsOnScreen())) continue;
        small::RunTurn("scrolling", [list] { list->jumpToRow(list->getRowCount() - 1); });
      }
    }
    session_.Settle();
    watch_.NoteButtons();
    small::TakeErrors();  // an example is written for the world as it is after the login
    tell_("");
  }

  Session& session_;
  LayoutWatch& watch_;
  const Example& example_;
  const Tell& tell_;
  std::set<std::tuple<std::string, std::string, int64_t, int64_t>> pressed_;
};

std::string ToLine(const LayoutNeed& need) {
  return fmt::format("{}\t{}\t{}\t{}", need.layout, need.path, need.kind, need.name);
}

LayoutNeed FromLine(std::string_view line) {
  LayoutNeed need;
  // Reverses ToLine, field by field. From "popup_411.ani", a tab and the rest, the first round
  // takes 13 characters and removes 14. The last field has no tab behind it, so the removal is
  // capped at what is left. Empty fields stay empty, but a name with a tab in it would not survive
  // the trip.
  for (std::string* part : {&need.layout, &need.path, &need.kind, &need.name}) {
    *part = line.substr(0, line.find('\t'));
    line.remove_prefix(std::min(part->size() + 1, line.size()));
  }
  return need;
}

// The watch is made inside the copy, and its needs come back as told lines, in the notes of the
// ending. They are told after the play is over. A crash raises an error instead of returning a
// part of them.
LayoutNeeds WatchCopy(const std::function<void(LayoutWatch& watch, const Tell& tell)>& play) {
  const Ending ending = RunInCopy([&](const Tell& tell) {
    LayoutWatch watch;
    play(watch, tell);
    for (const LayoutNeed& need : watch.Needs()) tell(ToLine(need));
  });
  if (!ending.crash.empty()) throw std::runtime_error(ending.crash);
  LayoutNeeds needs;
  for (const std::string& note : ending.notes) needs.insert(FromLine(note));
  return needs;
}

}  // namespace

LayoutNeeds FindLayoutNeeds(Console& console, game::WindowId window) {
  return WatchCopy([&](LayoutWatch& watch, const Tell& tell) {
    console.session.hasRealFrames = false;
    // Each example gets its own Explorer, so a button pressed in one is pressed again in the next,
    // where it may lead elsewhere.
    for (const Example& example : ExamplesOf(window)) Explorer(console.session, watch, example, tell).Explore();
  });
}

LayoutNeeds FindLayoutNeeds(Console& console, const std::filesystem::path& session) {
  return WatchCopy([&](LayoutWatch& watch, const Tell& tell) {
    for (const std::string& line : Split(ReadFile(session), '\n')) {
      console.PlayLine(line);
      // Looked at after each line, as the next one may close the window with the buttons.
      watch.NoteButtons();
      tell("");
    }
  });
}

LayoutNeeds FindLayoutNeeds(Console& console) {
  std::vector<std::packaged_task<LayoutNeeds()>> searches;
  for (const game::WindowId window : game::GetRegisteredWindows())
    searches.emplace_back([&, window] { return FindLayoutNeeds(console, window); });
  for (const auto& file : FilesOfAreas(DemoDirectory(), "sessions", ".txt"))
    searches.emplace_back([&, file] { return FindLayoutNeeds(console, file); });

  std::atomic<size_t> next = 0;
  std::vector<std::jthread> cores(std::thread::hardware_concurrency());
  for (std::jthread& core : cores) {
    core = std::jthread([&] {
      // The shared counter hands each index to one thread. With three searches the threads draw 0,
      // 1 and 2, and whoever draws 3 or more stops.
      for (size_t place = next++; place < searches.size(); place = next++) searches[place]();
    });
  }
  cores.clear();  // waits for them
  LayoutNeeds needs;
  // An error raised in a search was kept in its future and is raised again here, on the calling
  // thread.
  for (auto& search : searches) needs.merge(search.get_future().get());
  return needs;
}

}  // namespace demo
