// A finger that is put on a place, and stays there or moves.
#include <cmath>
#include "core/scenes.h"
#include "demo/app/console.h"
#include "demo/app/targets.h"
#include "demo/app/words.h"
#include "host/game_script_handler.h"
#include "host/small/screen/camera.h"
#include "host/small/screen/touch.h"
#include "host/small/world/world_map.h"

namespace demo {
namespace {

namespace small = host::small;
using host::Point;

// What a typed place comes to: a point to touch and, for a button or a node, the grip on it. For a
// tile or a building the point holds just until the camera moves.
struct Place {
  Point point;             // on the screen
  bool isInScene = false;  // the camera can bring it into sight
  small::Grip grip = {};
  // Shares ownership of the node, so the node outlives a window that closes while the camera
  // settles or the finger waits.
  std::shared_ptr<host::engine::Node> held = {};  // that of the grip
};

// x must be taken before y. Braces evaluate from left to right, unlike the arguments of a function
// call, and TakePlace relies on that too.
Point TakePoint(Arguments& arguments) {
  const auto x = static_cast<double>(arguments.TakeNumber("x"));
  return {x, static_cast<double>(arguments.TakeNumber("y"))};
}

Place PlaceOf(Tile tile) {
  const auto position = RenderPositionOf(tile);
  if (!position) Fail("only the cities and the world map have tiles");
  // The point is right for the camera as it stands now; isInScene has BringIntoSight work it out
  // again after a pan.
  return {.point = small::ToScreen(*position), .isInScene = true};
}

Place PlaceOfBuilding(int64_t id) {
  std::vector<std::string> others;
  for (const StandingBuilding& building : BuildingsOfScene()) {
    if (building.id == id) return PlaceOf(building.tile);
    others.push_back(std::to_string(building.id));
  }
  Fail("there is no such building; those here are: {}", Enumerate(others));
}

Place PlaceOfNode(const std::string& path) {
  for (host::engine::Node* node : InSight<host::engine::Node>(WindowsInReach())) {
    if (!PathOf(*node).ends_with(path)) continue;
    return {.point = small::MiddleOf(*node), .grip = {node}, .held = node->shared_from_this()};
  }
  Fail("no node \"{}\" is shown", path);
}

Place PlaceOfButton(const std::string& type, const Target& target) {
  const ButtonPlace button = FindTarget(type, target);
  // The finger goes to the middle of the node that the button stands for, if there is one, but the
  // grip stays on the button itself.
  return {.point = small::MiddleOf(button.standsFor ? *button.standsFor : *button.node),
          .grip = {button.node, type, button.id.value_or(0)},
          .held = button.node->shared_from_this()};
}

// The first word decides: a number starts a point; tile, building and node name their kinds;
// anything else is a button's type. A button whose type is one of those words or a number cannot
// be named this way.
Place TakePlace(Arguments& arguments) {
  const std::string word = arguments.TakeWord("the place");
  if (const auto x = ToInteger(word))
    return {{static_cast<double>(*x), static_cast<double>(arguments.TakeNumber("y"))}};
  if (word == "tile") return PlaceOf({arguments.TakeNumber("x"), arguments.TakeNumber("y")});
  if (word == "building") return PlaceOfBuilding(arguments.TakeNumber("the building"));
  if (word == "node") return PlaceOfNode(arguments.TakeWord("the path"));
  return PlaceOfButton(word, TakeTarget(arguments));
}

void RequireOpenScene() {
  if (const auto cover = CoverOfScene()) Fail("window {} covers the scene", NameOfWindow(cover->GetWindowID()));
}

/// A player pans there first, and the map fetches what it has there. At the edges stands what lies above the scene.
void BringIntoSight(Session& session, Place& place) {
  constexpr double edge = 70;
  if (!place.isInScene) return;
  RequireOpenScene();
  // The margin of 70 keeps clear of the edges: on a screen of 720 by 360, a point with x from 70
  // to 650 and y from 70 to 290 needs no pan.
  if (IsOnScreen(place.point, -edge)) return;
  if (small::camera.isInputLocked) Fail("it is not on the screen, and the camera is locked");
  // Turned into scene coordinates before the camera moves, since the old screen point means
  // another place afterwards. The last line turns it back with the camera as it is once things
  // have settled.
  const Point position = small::FromScreen(place.point);
  small::SetCamera({position, small::camera.scale});
  session.Settle();
  place.point = small::ToScreen(position);
}

std::optional<std::chrono::milliseconds> TakeHolding(Arguments& arguments) {
  return arguments.TakeIf("for") ? std::optional(arguments.TakeDuration()) : std::nullopt;
}

// The finger is still down on return, so the caller must end the touch. place.point may have
// changed: Drag reads its start from it after this call.
void PutFingerDown(Session& session, Place& place, std::optional<std::chrono::milliseconds> holding) {
  RequireFreeScreen();
  BringIntoSight(session, place);
  small::BeginTouch(place.point, place.grip);
  if (holding) session.Wait(*holding);
}

void TapOnMapOfOpponents(bool isLevel, int64_t id) {
  RequireFreeScreen();
  RequireOpenScene();
  if (!game::IsInScene(host::SCENE_TYPE::SCENE_WORLD_MAP)) Fail("that is on the map of computer opponents");
  if (isLevel && std::ranges::count(small::worldMap.levels, id, &host::WorldMapLevel::ctCloudId) == 0) {
    Fail("the map has no such level; show lists them");
  }
  // The screen point of the camera's own position, so a level is tapped there wherever it lies on
  // the map.
  const Point middle = small::ToScreen(small::camera.position);
  small::RunTurn("a tap", [&] { isLevel ? small::TapLevel(id, middle) : small::TapRallyPoint(id); });
}

void TapBesideCity(const std::function<void()>& open) {
  RequireFreeScreen();
  RequireOpenScene();
  if (!game::IsInScene(host::SCENE_TYPE::SCENE_MAIN_CITY)) Fail("that is beside the player's own city");
  small::RunTurn("a tap", open);
}

void Tap(Console& console, Arguments& arguments) {
  // Each word is tried in turn, and the first that fits ends the command. If neither does, the
  // words are still there for the attempts below.
  for (const auto& [place, open] : {std::pair("island", host::GameScriptHandler::callbackOnOpenInstanceList),
                                    std::pair("market", host::GameScriptHandler::callbackOnOpenShopList)}) {
    if (!arguments.TakeIf(place)) continue;
    arguments.RequireEnd();
    return TapBesideCity(open);
  }
  if (const bool isLevel = arguments.TakeIf("level"); isLevel || arguments.TakeIf("rally")) {
    const int64_t id = arguments.TakeNumber("its number");
    arguments.RequireEnd();
    return TapOnMapOfOpponents(isLevel, id);
  }
  Place place = TakePlace(arguments);
  const auto holding = TakeHolding(arguments);
  arguments.RequireEnd();
  PutFingerDown(console.session, place, holding);
  small::EndTouch();
}

void Drag(Console& console, Arguments& arguments) {
  // A double, so that step / steps is a fraction. From x 100 to x 300 the moves go to 150, 200,
  // 250 and 300.
  constexpr double steps = 4;
  Place from = TakePlace(arguments);
  const auto holding = TakeHolding(arguments);
  const bool isBy = arguments.TakeIf("by");
  if (!isBy && !arguments.TakeIf("to")) Fail("\"to\" or \"by\" is missing");
  // After by, the point is a distance and not a position; it is added to the start below.
  Place to = isBy ? Place{TakePoint(arguments)} : TakePlace(arguments);
  arguments.RequireEnd();
  // With a button, a node or a plain point as the start, PutFingerDown does not pan, so the goal
  // is brought into sight first, while no finger is down.
  if (!from.isInScene && !CoverOfScene()) BringIntoSight(console.session, to);

  // Putting the finger down may pan to the start. A goal in the scene is therefore kept in scene
  // coordinates and turned back into a screen point after that.
  const Point goalInScene = small::FromScreen(to.point);
  PutFingerDown(console.session, from, holding);
  const Point start = from.point;
  const Point goal = isBy           ? Point{start.x + to.point.x, start.y + to.point.y}
                     : to.isInScene ? small::ToScreen(goalInScene)
                                    : to.point;
  for (double step = 1; step <= steps; ++step) {
    small::MoveTouch({std::lerp(start.x, goal.x, step / steps), std::lerp(start.y, goal.y, step / steps)});
  }
  small::EndTouch();
}

void Zoom(Console&, Arguments& arguments) {
  const std::string word = arguments.TakeText();
  const auto factor = word == "in" ? 2.0 : word == "out" ? 0.5 : ToReal(word);
  // Written as a negation so that a factor that is not a number fails too, as 0 and negative ones
  // do.
  if (!factor || !(*factor > 0)) Fail("zoom in, out, or by a factor such as 0.8");
  RequireFreeScreen();
  RequireOpenScene();
  if (!small::Zoom(*factor)) Fail("the camera is locked");
}

constexpr const char* places =
    "A place is one of\n"
    "  X Y             a point of the screen, from its lower left corner; it is 720 by 360\n"
    "  tile X Y        of the world map or a city; the camera goes there if need be\n"
    "  building N      of a city, as show lists them\n"
    "  TYPE [id N] …   a button, as for press\n"
    "  node PATH       by the end of its path, such as a list\n"
    "Nodes lie on top of each other unless a places.csv says where they are.\n"
    "In the layout editor a building is tapped first, and then dragged.";

const Commands commands = {
    {.name = "tap",
     .arguments = "PLACE [for SECONDS] | island | market | level N | rally N",
     .help = "a point, a tile, a building or a button; a place beside the city; a level of the"
             " computer opponents' map",
     .details = places,
     .run = Tap,
     .acts = true},
    {.name = "drag",
     .arguments = "PLACE [for SECONDS] (to PLACE | by X Y)",
     .help = "the map, a list, a knob, a hero; after holding it, if need be",
     .details = places,
     .run = Drag,
     .acts = true},
    {.name = "zoom",
     .arguments = "in | out | FACTOR",
     .help = "about the middle of the screen",
     .run = Zoom,
     .acts = true},
};

}  // namespace
}  // namespace demo
