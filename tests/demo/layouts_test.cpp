// What ./run --layouts tells the engineers of a host.
#include <regex>
#include <sstream>
#include "demo/app/folders.h"
#include "demo/app/layouts/list.h"
#include "demo/app/layouts/names.h"
#include "demo/app/words.h"
#include "demo/app/world_copy.h"
#include "host/small/screen/display.h"
#include "tests/screens/heroes/hero_screens_game.h"
#include "tests/support/started_console.h"

namespace demo {
namespace {

// Compares in both directions: names that the game asks for and no list knows, and names in
// own.txt that nothing asks for any more. Either one fails, and the message carries the lines to
// add or remove.
void CheckNames() {
  const LayoutNeeds needs = FindLayoutNeeds(StartedConsole());
  const std::set<std::string> added = FindNewNames(needs), unused = FindUnusedNames(needs);
  CHECK_MESSAGE(added.empty(),
                "The game asks the layouts for new names. Those that you have chosen belong into "
                "demo/layouts/own.txt, as they stand here. Of those that come with the game's art or tables, the last "
                "word belongs into demo/layouts/game.txt.\n",
                fmt::to_string(fmt::join(added, "\n")));
  CHECK_MESSAGE(unused.empty(), "The game no longer asks for these names of demo/layouts/own.txt:\n",
                fmt::to_string(fmt::join(unused, "\n")));
}

[[maybe_unused]] const bool areListed = ListsTests([](const AddTest& add) {
  // With a sanitizer the test is not even listed.
  if (!IsSanitized()) add(__FILE__, "every name in a layout is known as the game's or as ours", CheckNames);
});

/// By the window's examples, and the sessions of its room.
std::string ListLayoutsOf(game::WindowId window, std::string_view room) {
  // A stream without a buffer drops whatever is written to it.
  std::ostream nowhere(nullptr);
  Console console(nowhere, {.showsWindows = false});
  REQUIRE_FALSE(console.Start());
  LayoutNeeds needs = FindLayoutNeeds(console, window);
  // The room's sessions are played as well, and what they ask for joins what the examples need.
  for (const auto& session : FilesOfAreas(DemoDirectory() / room, "sessions", ".txt"))
    needs.merge(FindLayoutNeeds(console, session));
  std::ostringstream list;
  PrintLayouts(list, needs);
  return list.str();
}

/// "slot1-3" stands for three.
std::vector<std::string> NamesIn(const std::string& entry) {
  // The first group has to end in something other than a digit, so "slot12-14" splits into "slot",
  // 12 and 14, and not into "slot1" and 2.
  static const std::regex range("(.*[^0-9])([0-9]+)-([0-9]+)");
  std::smatch parts;
  if (!std::regex_match(entry, parts, range)) return {entry};
  std::vector<std::string> names;
  // Both ends count: "slot1-3" gives slot1, slot2 and slot3.
  for (int number = std::stoi(parts[2]); number <= std::stoi(parts[3]); ++number)
    names.push_back(parts[1].str() + std::to_string(number));
  return names;
}

/// As an engineer would who has nothing but the list.
void MakeLayouts(const std::string& list) {
  std::string layout;
  // Holds for each level all paths of its latest line, as one line with a range stands for several
  // nodes.
  std::vector<std::vector<std::string>> pathsAbove;  // by their depth
  for (const std::string& line : Split(list, '\n')) {
    // Two spaces make one level, and level 0 names the layout itself.
    const size_t depth = line.find_first_not_of(' ') / 2;
    // The name ends at the first star or space. If there is neither, the count is far beyond the
    // line's end and substr takes the rest.
    const std::string entry = line.substr(2 * depth, line.find_first_of("* ", 2 * depth) - 2 * depth);
    // Forgets this level and those below it, so the last entry left is the parent's. After a line
    // at level 3, one at level 1 keeps only the layout's own entry.
    pathsAbove.resize(depth);
    if (depth == 0) layout = entry;
    std::vector<std::string> paths;
    // Every parent gets every name: "icon" below "slot1-2" becomes slot1/icon and slot2/icon. The
    // layout's own path is empty, so its children get no leading slash.
    for (const std::string& above : depth > 0 ? pathsAbove.back() : std::vector<std::string>{""}) {
      for (const std::string& name : NamesIn(entry))
        paths.push_back(depth == 0 ? "" : above.empty() ? name : above + '/' + name);
    }
    for (const std::string& path : paths) host::small::LayoutNode(layout, path);
    pathsAbove.push_back(paths);
  }
}

TEST_CASE("layouts that are made by the list serve a hero's detail and its tabs, whoever the hero is") {
  using G = game::HeroScreensGame;
  // Drawn up with a console of its own, before the game of this test begins.
  const std::string list = ListLayoutsOf(game::WindowId::HeroDetail, "heroes/detail");
  const G game;
  MakeLayouts(list);
  // Switched off only once the list's nodes exist, so that from here on the screens must manage
  // with those.
  host::small::display.growsNodes = false;

  game::HeroRecord awakened = G::Young(1, G::captain, 6);
  awakened.awakes = {{1, 7}, {2, 7}, {3, 7}, {4, 1}};
  G::GivenHeroes({awakened, G::Young(2, G::recruit, 2), G::Young(3, G::medic, 5)});
  for (const int64_t heroId : {1, 2, 3}) {
    const game::Seen detail = G::OpenDetail(heroId);
    // Not each hero has all six tabs, so the loop ends at the first one that is not shown.
    for (int64_t tab = 1; tab <= 6 && detail.Shows(fmt::format("left/tag_anim{}", tab)); ++tab) {
      detail.Press("biaoqian", {.id = tab});
      // The skin shows that the press arrived and that the window marked this tab.
      CHECK(detail.Skin(fmt::format("left/tag_anim{}", tab)).ends_with("_select"));
    }
  }
  G::OpenDetail(awakened.heroId, game::HeroDetailTab::Awake).Press("skill");
  CHECK(game::Seen(game::WindowId::HeroDetail).Says("awakened"));
}

}  // namespace
}  // namespace demo
