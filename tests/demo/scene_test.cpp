/*
 * Plays typed commands on the city, the world map and a battle, and checks what the console then
 * tells of them. The fixture's `Play` returns the failure, or "" if there was none, and leaves the
 * printed description in `output` for closer checks. Two small windows supply things to tap, hold
 * and drag; they answer with `InformText`, which the `expect` commands look for.
 */
#include "demo/app/scene.h"
#include <sstream>
#include "demo/app/console.h"
#include "demo/app/examples.h"
#include "host/event_classes.h"
#include "host/small/screen/camera.h"
#include "host/small/screen/display.h"
#include "host/small/world/battle.h"
#include "host/small/world/scenes.h"
#include "host/small/world/world_map.h"
#include "ui/drag.h"
#include "ui/host_window.h"

namespace game {
namespace {

namespace small = host::small;
using doctest::Contains;
using host::SCENE_TYPE;

/// In place of the world map's window. It has a castle on tile 48 112 and a farm far from it.
struct Atlas final : WindowBase {
  // Each thing carries a banner with the name of its layout, so that the test can tell whether a
  // tile is given for the thing alone or for its child nodes too.
  Atlas() : WindowBase("") {
    const auto put = [this](const char* layout, Offset position) {
      const View thing = Add("", layout);
      thing.Place("", position);
      thing.Add("", "banner.ani").Text("name", layout);
    };
    put("castle.ani", {-4096, 4128});
    put("farm.ani", {0, 0});
    // The click arrives in screen coordinates. Turned into those of the map, a tap on the castle's
    // tile gives the very position at which the castle was put.
    OnEvent<host::event_scene_clicked>([](const auto& click) {
      const host::Point point = small::FromScreen(click.m_posClick);
      InformText(fmt::format("clicked {:.0f} {:.0f}", point.x, point.y));
    });
  }
};

/// Has a card that is dragged onto one of two slots, and a button that is only held.
struct Board final : WindowBase {
  // The card answers at the press, thus before the drag has ended, and `onEnd` then looks for the
  // slot under the place where it was let go. The loop does not stop at the first match, so slots
  // that overlap would both answer.
  Board() : WindowBase("board.ani") {
    Row(At("card"), *this).OnButton("take", Gesture::Press, [] { InformText("taken"); });
    OnButton("peek", Gesture::Hold, [] { InformText("peeked"); });
    Text("slot1", "first");
    Text("slot2", "second");
    OnDrag({.onEnd = [this](const Drag& drag) {
      for (const int64_t slot : {1, 2}) {
        if (At("slot", slot).Contains("", drag.position)) InformText(fmt::format("dropped on {}", slot));
      }
    }});
  }
};

/// The scenes have no windows of the game's, so that these tests stay as they are when those change.
struct Scenes {
  std::ostringstream output;
  demo::Console console{output, {}};

  // The maker of scene windows is set before the console starts, so that the first scene already
  // does without the game's windows. For any number but 620 it returns null.
  Scenes() {
    small::sceneWindows.make = [](int64_t number) -> std::shared_ptr<host::ScriptLayer> {
      constexpr int64_t worldMap = 620;
      if (number != worldMap) return nullptr;
      return HostWindow::Adopt(std::make_shared<Atlas>(), WindowId{worldMap}, /*fillsScene=*/true);
    };
    REQUIRE(console.Start().value_or("") == "");
  }
  // Clears the output first, so that a check on `output` sees the last call alone.
  std::string Play(const std::string& commands) {
    output.str("");
    std::istringstream input(commands);
    return console.Play(input).value_or("");
  }
};

TEST_CASE_FIXTURE(Scenes, "a building is tapped by its number or its tile, and dragged in the layout editor") {
  // The last tap is on a tile next to the headquarters' own and must take the selection away.
  CHECK(Play(R"(
    tap building 2
    expect building 2 Barracks level 8 tile 24 20 selected
    tap tile 20 20
    expect Headquarters level 12 tile 20 20 selected
    tap tile 21 21
    expect no selected)") == "");
  CHECK(Play("tap building 99").c_str() == Contains("are: 1, 2, 3"));
  CHECK(Play("open ConfirmDialog\ntap building 1").c_str() == Contains("window 201 ConfirmDialog covers the scene"));

  // Dragging a building is tried in the layout editor, not in the city itself.
  small::EnterScene(SCENE_TYPE::SCENE_CITY_LAYOUT);
  CHECK(Play("tap building 1\ndrag building 1 to tile 18 23\nexpect Headquarters level 12 tile 18 23") == "");
}

TEST_CASE_FIXTURE(Scenes, "a map's window is opened by entering it, and shows what is on the screen with its tile") {
  demo::Open(demo::ExamplesOf(WindowId{620}).front());
  // The tap also brings the camera to the castle, which puts the farm out of sight. Dragging by
  // -512 then takes the camera from tile 48 112 to 52 108: the difference of the two numbers grows
  // from -64 to -56, which is 64 units for each step. Zooming out to 0.5 brings the castle back
  // into sight.
  CHECK(Play(R"(
    wait 1
    expect Scene: world map
    expect farm.ani tile 145 145
    expect no castle.ani
    tap tile 48 112
    expect clicked -4096 4128
    expect castle.ani tile 48 112
    expect no banner.ani tile
    expect no farm.ani
    drag 600 100 by -512 0
    expect camera tile 52 108
    expect no castle.ani
    zoom out
    expect zoom 0.5
    expect castle.ani tile 48 112)") == "");
  // Printed by the same `Play`, after the drag had moved the castle off the screen.
  CHECK(output.str().c_str() == Contains("gone: castle.ani"));
}

TEST_CASE_FIXTURE(Scenes, "what lies beside the city is opened as the host does it") {
  CHECK(Play("tap market\nexpect Protocol2400") == "");
  small::EnterScene(SCENE_TYPE::SCENE_WORLD_MAP);
  CHECK(Play("tap island").c_str() == Contains("beside the player's own city"));
}

TEST_CASE_FIXTURE(Scenes, "a level of the computer opponents is tapped by its number") {
  small::worldMap.levels = {{.ctCloudId = 7, .levelName = "harbour"}};
  // The levels are there already, but the scene is still the city, so the tap is refused for the
  // scene and not for the number.
  CHECK(Play("tap level 7").c_str() == Contains("on the map of computer opponents"));
  small::EnterScene(SCENE_TYPE::SCENE_WORLD_MAP);
  // Empty layers will do, as only the opening of window 921 is checked.
  host::WindowFactory::callbackOnCreateWindow = [](int64_t) { return std::make_shared<host::ScriptLayer>(); };
  CHECK(Play("tap level 8").c_str() == Contains("no such level"));
  CHECK(Play("expect level 7 harbour\ntap level 7\nexpect opened 921") == "");
  CHECK(small::worldMap.selectedLevel == 7);
}

TEST_CASE_FIXTURE(Scenes, "a battle shows the entities on its field with their bars, and then what has changed") {
  const auto battle = std::make_shared<host::ScriptGameBattle>();
  // The hero has a model but no place on the field, and must not be described.
  battle->LoadConfig(R"({"attacker_heroes": [{"vars": {"model_id": 401}}],
                         "buildings": [{"vars": {"model_id": 7, "hp": 50, "x": 3, "y": 4}}, {"vars": {"model_id": 8}}]})");
  // Set before the scene is entered, so that the buildings have their bars in the first
  // description.
  battle->callbackOnEntityConnect = [](const auto&, host::NEAnimNode* node, const auto&) {
    View(*node).Add("", "bar.ani").Text("level", 5);
  };
  small::EnterScene(SCENE_TYPE::SCENE_BATTLE,
                    host::Event::Make(host::event_create_battle_scene{.game_battle = battle}));
  CHECK(Play("wait 0\nexpect no model 401") == "");
  CHECK(output.str().c_str() == Contains("  building 0  model 7  at 3 4  hp 50/50\n    bar.ani\n      level  \"5\"\n"));

  // 20 off 50 leaves 30/50. The second description names only this building, without its unchanged
  // bar.
  small::Damage(*battle, small::EntityAt(*battle, small::BattleList::Buildings, 0), 20);
  CHECK(Play("wait 0") == "");
  CHECK(output.str().c_str() == Contains("what has changed\n  building 0  model 7  at 3 4  hp 30/50\nScene: battle"));
}

TEST_CASE_FIXTURE(Scenes, "a button is held, or dragged to a node") {
  // The slots are 40 wide and their positions 50 apart, so a gap of 10 lies between them and a
  // drop can hit only one.
  small::LayoutNode("board.ani", "slot1") = {.size = host::Size{40, 40}, .position = host::Point{-100, -100}};
  small::LayoutNode("board.ani", "slot2") = {.size = host::Size{40, 40}, .position = host::Point{-50, -100}};
  host::WindowFactory::callbackOnCreateWindow = [](int64_t number) {
    return HostWindow::Adopt(std::make_shared<Board>(), static_cast<WindowId>(number), /*fillsScene=*/false);
  };
  OpenWindow(WindowId{9000});
  // A short tap must not set off the button that is to be held. The drag begins with a press,
  // hence "taken" as well as "dropped on 2".
  CHECK(Play(R"(
    expect [peek] (hold or drag)
    tap peek
    expect no peeked
    tap peek for 1
    expect peeked
    drag take to node slot2
    expect taken
    expect dropped on 2
    expect no dropped on 1)") == "");
}

}  // namespace
}  // namespace game
