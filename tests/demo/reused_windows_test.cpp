// A window that is opened again and a row that comes into sight show nothing of what they have shown before: see "What
// time does to a screen" in the README.
#include <regex>
#include "demo/app/screen.h"
#include "demo/app/view/buttons.h"
#include "demo/app/view/outlook.h"
#include "host/scroll_slider.h"
#include "host/small/runtime.h"
#include "host/small/screen/display.h"
#include "host/small/screen/input.h"
#include "host/small/screen/node_tree.h"
#include "host/small/screen/windows.h"
#include "tests/demo/sweep.h"

namespace demo {
namespace {

namespace small = host::small;
using host::GUIScrollSlider;
using namespace std::chrono_literals;

std::vector<GUIScrollSlider*> ListsOf(game::WindowId window) {
  const auto layer = FindOpen(window);
  auto lists = layer ? small::FindAll<GUIScrollSlider>(*layer) : std::vector<GUIScrollSlider*>();
  std::erase_if(lists, [](const GUIScrollSlider* list) { return !small::IsShown(*list); });
  return lists;
}

// Windows

/// What may differ.
const std::pair<game::WindowId, std::regex> meant[] = {
    // Each opening draws another badge for a new alliance.
    {game::WindowId{701}, std::regex("picture badge/.*")},
    // It comes back to the switch that was chosen.
    {game::WindowId{402}, std::regex("skin (not_)?activation")},
    // The last look or movement of what is hidden now, or of a button that has been let go.
    {game::WindowId{62}, std::regex("  animation Release")},
    {game::WindowId{207}, std::regex("  animation Push.*")},
    {game::WindowId{402}, std::regex("\n *book_anim.*|  animation Push")},
    {game::WindowId{481}, std::regex("  skin star.")},
    {game::WindowId{757}, std::regex("  animation Push.*")},
    // How long ago something was.
    {game::WindowId{774}, std::regex("[0-9]+ sec")},
};

std::string WithoutMeant(game::WindowId window, std::string tree) {
  for (const auto& [where, difference] : meant) {
    if (where == window) tree = std::regex_replace(tree, difference, "");
  }
  return tree;
}

/// The bag comes back to the tab, the item and the number that were chosen. These make the choice of a new one.
std::vector<std::string> CommandsToBeginAnew(game::WindowId window) {
  if (window != game::WindowId::PlayerBag) return {};
  return {"press tab id 2", "press tab id 1"};
}

enum class Object { Reused, New };

std::string OpenAndLook(Console& console, const Example& example, Object object) {
  auto& held = host::WindowManager::GetCurrentWindowManager().m_WindowList;
  if (object == Object::New) held.erase(static_cast<int64_t>(example.window));
  Open(example);
  console.session.Settle();
  for (const std::string& command : CommandsToBeginAnew(example.window)) console.PlayLine(command);
  const auto window = FindOpen(example.window);
  return window ? WithoutMeant(example.window, DescribeWindow(*window)) : "";
}

/// The one at that distance in their order, which goes round. It is the same again where there is no other.
Example ExampleBeside(const Example& example, ptrdiff_t distance) {
  const std::vector<Example> all = ExamplesOf(example.window);
  const auto place = std::ranges::find(all, example.name, &Example::name) - all.begin();
  return all[static_cast<size_t>((place + distance + std::ssize(all)) % std::ssize(all))];
}

/// Leaves it open.
std::string CloseAndOpen(Console& console, const Example& example) {
  small::RunTurn("closing", game::CloseAllWindows);
  console.session.Settle();
  if (game::IsWindowShow(example.window)) return "";  // a scene's own, which comes and goes with it
  const Ending reused = RunInCopy([&](const Tell& tell) { tell(OpenAndLook(console, example, Object::Reused)); });
  const std::string differences = DescribeChanges(OpenAndLook(console, example, Object::New), reused.LastWord());
  if (differences.empty()) return "";
  std::vector<std::string> commands = CommandsToBeginAnew(example.window);
  commands.insert(commands.begin(), fmt::format("open {} {}", static_cast<int>(example.window), example.name));
  return fmt::format("close; {}, which then has\n{}", fmt::join(commands, "; "), differences);
}

/// As the game's art names them.
constexpr const char* tabButtons[] = {"tag", "tga", "tab", "yeqian", "dayeqian", "biaoqian"};

/// The last of each kind stays chosen.
void VisitTabs(game::WindowId window) {
  for (const char* type : tabButtons) {
    for (size_t tab = 0;; ++tab) {
      const auto layer = FindOpen(window);
      const std::vector<ButtonPlace> places = layer ? FindButtons(*layer, type) : std::vector<ButtonPlace>();
      if (tab >= places.size()) break;
      small::PressButton(*places[tab].node, type, places[tab].id.value_or(0));
    }
  }
}

void ScrollToTheEnd(game::WindowId window) {
  for (GUIScrollSlider* list : ListsOf(window)) small::ScrollList(*list, 1e6);
}

std::string OpenAnother(Console& console, const Example& earlier) {
  const Ending browsed = RunInCopy([&](const Tell& tell) {
    ScrollToTheEnd(earlier.window);
    VisitTabs(earlier.window);
    console.session.Settle();
    ScrollToTheEnd(earlier.window);
    tell(CloseAndOpen(console, ExampleBeside(earlier, -1)));
  });
  const std::string failure = browsed.LastWord();
  if (!failure.empty()) return "scroll its lists, press its tabs one after the other, scroll again; " + failure;
  PressAll(console.session, earlier);
  const std::string pressed = CloseAndOpen(console, ExampleBeside(earlier, +1));
  return pressed.empty() ? "" : "press its buttons; " + pressed;
}

// Rows

using Rows = std::map<int64_t, std::string>;

Rows DescribeRowsOf(const GUIScrollSlider& list) {
  Rows rows;
  for (const auto& row : list.getRowsOnScreen()) rows[row.number] = DescribeNode(*row.item);
  return rows;
}

void Resize(GUIScrollSlider& list, double extent, int64_t firstRow) {
  list.setContentSize(extent, extent);
  small::RunTurn("scrolling", [&] { list.jumpToRow(firstRow); });
}

/// To the end and back, in a list so small that all of them share a node.
Rows ShowOneByOne(GUIScrollSlider& list) {
  Rows rows;
  const int64_t last = list.getRowCount() - 1;
  for (int64_t row = 0; row < last; ++row) Resize(list, 1, row);
  for (int64_t row = last; row >= 0; --row) {
    Resize(list, 1, row);
    small::Advance(1s);  // for the countdowns
    rows.merge(DescribeRowsOf(list));
  }
  return rows;
}

/// Side by side, each in a node of its own.
Rows ShowAll(GUIScrollSlider& list) {
  constexpr double endless = 1e6;
  Resize(list, endless, 0);
  small::Advance(1s);
  return DescribeRowsOf(list);
}

std::vector<std::string> DescribeRows(GUIScrollSlider& list, Rows (*look)(GUIScrollSlider&)) {
  return RunInCopy([&](const Tell& tell) {
           for (const auto& [number, row] : look(list)) tell(fmt::format("row {}  {}", number, row));
         })
      .notes;
}

std::string ScrollRows(const Example& example) {
  for (GUIScrollSlider* list : ListsOf(example.window)) {
    if (list->getRowCount() < 2) continue;
    const std::string reused = fmt::to_string(fmt::join(DescribeRows(*list, ShowOneByOne), ""));
    const std::string fresh = fmt::to_string(fmt::join(DescribeRows(*list, ShowAll), ""));
    const std::string differences =
        DescribeChanges(WithoutMeant(example.window, fresh), WithoutMeant(example.window, reused), Clocks::Ignored);
    if (!differences.empty())
      return fmt::format("scroll {} to its end and back, which then has\n{}", list->getParent()->getName(),
                         differences);
  }
  return "";
}

/// With lists that show one row or two, so that nearly all can scroll.
void OpenWithShortLists(Session& session, const Example& example) {
  small::display.nodeSize = small::defaultLayoutSize;
  small::RunTurn("closing", game::CloseAllWindows);
  if (!game::IsWindowShow(example.window))
    host::WindowManager::GetCurrentWindowManager().m_WindowList.erase(static_cast<int64_t>(example.window));
  Open(example);
  session.Settle();
}

std::string Compare(Console& console, const Example& example) {
  OpenWithShortLists(console.session, example);
  const std::string failure = ScrollRows(example);
  return failure.empty() ? OpenAnother(console, example) : failure;
}

[[maybe_unused]] const bool areListed = ListsTests(
    [](const AddTest& add) { AddSweep(add, __FILE__, "shows nothing of what it has shown before", Compare); });

}  // namespace
}  // namespace demo
