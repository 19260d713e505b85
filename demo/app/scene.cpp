/*
 * Puts the running scene into words and converts between its tiles and the screen. Nearly
 * everything starts from CurrentScene(), whose kind and type decide which text is built and
 * whether there are tiles at all. RenderPositionOf and TileAt undo each other, with one formula
 * for the square cells of a city and another for the isometric world map. DescribeScene joins the
 * pieces, which are read from the host's objects at each call, so this code keeps no state of its
 * own.
 */
#include "demo/app/scene.h"
#include <cmath>
#include "core/config_model_group.h"
#include "core/text/localization.h"
#include "demo/app/view/looks.h"
#include "demo/app/words.h"
#include "host/pb.h"
#include "host/scenes.h"
#include "host/small/player.h"
#include "host/small/screen/camera.h"
#include "host/small/screen/display.h"
#include "host/small/screen/node_tree.h"
#include "host/small/world/battle.h"
#include "host/small/world/city.h"
#include "host/small/world/scenes.h"
#include "host/small/world/world_map.h"
#include "records/city/data_city_layout.h"

namespace demo {
namespace {

namespace small = host::small;
using enum host::SCENE_TYPE;

// The kind chooses the description in DescribeScene. For tiles it is not enough: of the Map scenes
// only SCENE_SLG_UNION has them, so the tile functions check the type as well.
enum class Kind { Other, City, Map, Battle };
struct KnownScene {
  host::SCENE_TYPE type;
  Kind kind;
  std::string_view name;
};
// The order counts for SceneOf, which returns the first entry whose default windows include the
// number. A type that is not listed here is treated as if there were no scene.
constexpr KnownScene scenes[] = {
    {SCENE_LOGIN, Kind::Other, "login"},
    {SCENE_MAIN_CITY, Kind::City, "city"},
    {SCENE_LOADING, Kind::Other, "loading"},
    {SCENE_BATTLE, Kind::Battle, "battle"},
    {SCENE_WORLD_MAP, Kind::Map, "map of computer opponents"},
    {SCENE_REPLAY, Kind::Battle, "replay"},
    {SCENE_VISIT_CITY, Kind::City, "another player's city"},
    {SCENE_CITY_LAYOUT, Kind::City, "city layout"},
    {SCENE_CORPS_BATTLE, Kind::Map, "alliance war"},
    {SCENE_SELECT_NATION, Kind::Other, "choice of the nation"},
    {SCENE_CORPS_CARD, Kind::Map, "card war"},
    {SCENE_SLG_UNION, Kind::Map, "world map"},
    {SCENE_CORPS_BATTLE4, Kind::Map, "scuffle"},
};

KnownScene CurrentScene() {
  const host::Scene* scene = host::SceneManager::GetCurScene();
  for (const KnownScene& known : scenes) {
    if (scene && known.type == scene->GetSceneType()) return known;
  }
  // Reached without a scene and also for a type outside the table. The type is only a filler here,
  // so the name "none" is what tells this from a real login scene.
  return {SCENE_LOGIN, Kind::Other, "none"};
}

/// The world map is isometric, with tile (0, 0) at its top corner and the render position (0, 0) in its middle.
struct WorldGrid {
  // A cell of the host's tile map holds ten tiles along each side. If a cell were 1000 wide and
  // 500 high, a tile would be 100 by 50, so halfWidth is 50 and halfHeight 25.
  static constexpr double tilesPerCell = 10;
  double halfWidth = small::display.tileMap.cellSize.width / tilesPerCell / 2;
  double halfHeight = small::display.tileMap.cellSize.height / tilesPerCell / 2;
  // Half the height of the whole map, because position zero lies in its middle: 20 rows of 500 put
  // the top corner at 5000.
  double top = small::display.tileMap.cellSize.height * small::display.tileMap.cells.height / 2;
};

/// A server may put a thing anywhere, and a position of the game's need not be a number.
int64_t Floor(double number) {
  // Casting NaN or a number outside the range of int64_t is undefined, so NaN becomes 0 and the
  // rest is clamped before the cast. Rounding down instead of cutting off the fraction puts -0.5
  // in tile -1, not in tile 0.
  constexpr double farthest = 1e15;
  return std::isnan(number) ? 0 : static_cast<int64_t>(std::floor(std::clamp(number, -farthest, farthest)));
}

std::string DescribeCamera() {
  const host::Point position = small::camera.position;
  // TileAt takes a screen point and converts it back itself, so the camera's render position has
  // to be turned into one first.
  const auto tile = TileAt(small::ToScreen(position));
  const std::string place =
      tile ? fmt::format("tile {} {}", tile->x, tile->y) : fmt::format("at {:.0f} {:.0f}", position.x, position.y);
  return fmt::format("  camera  {}  zoom {:.3g}\n", place, small::camera.scale);
}

std::string DescribeBuildings() {
  std::string text;
  for (const auto& [id, modelId, level, tile] : BuildingsOfScene()) {
    const std::string name = game::tr(game::GetEntityNameKey(modelId, small::player.nation));
    text += fmt::format("  building {}  {}  level {}  tile {} {}{}\n", id, name, level, tile.x, tile.y,
                        small::placement.selected == id ? "  selected" : "");
  }
  return text;
}

/// The host draws them beside the player's own city.
std::string DescribeSurroundings() {
  return "  island  `tap island` leads to the instances\n  market  `tap market` leads to the shops\n";
}

/// The preview hides every button.
std::string DescribePreview() {
  const bool isShown = game::gCityLayoutData.viewState == game::CityLayoutMode::Preview;
  return isShown ? "  preview  `touch` ends it\n" : "";
}

std::string DescribeLevels() {
  std::string text = "  city  `leave` goes back to it\n";
  for (const host::WorldMapLevel& level : small::worldMap.levels) {
    text += fmt::format("  level {}  {}{}\n", level.ctCloudId, level.levelName, level.isOccupied ? "  held" : "");
  }
  return text;
}

/// What the game has hung on its model.
std::string DescribeBars(const host::BattleEntity& entity) {
  std::string text;
  // The units come before the check below, so those still alive show their bars even when the
  // entity above them is dead or has no node.
  for (const host::BattleEntity* unit : entity.units) text += DescribeBars(*unit);
  if (!entity.node || entity.isDead) return text;
  for (const auto& child : entity.node->getChildren()) {
    for (const std::string& line : Split(small::DescribeTree(*child, {}, IsInLookOfParent), '\n')) {
      text += "    " + line + '\n';
    }
  }
  return text;
}

std::string DescribeEntity(const host::BattleEntity& entity) {
  const host::BattleVariables& variables = entity.variables;
  // Counts the units whose isDead is false: five units with two dead read "3 of 5". Hit points are
  // printed only for an entity without units, and "fallen" goes before both.
  const auto living = std::ranges::count(entity.units, false, &host::BattleEntity::isDead);
  const std::string state = entity.isDead           ? "fallen"
                            : !entity.units.empty() ? fmt::format("{} of {}", living, entity.units.size())
                                                    : fmt::format("hp {:.0f}/{:.0f}", variables.getVarFloat("cur_hp"),
                                                                  variables.getVarFloat("max_hp"));
  return fmt::format("model {}  at {:.0f} {:.0f}  {}\n{}", variables.getVarInt("model_id"), entity.position.x,
                     entity.position.z, state, DescribeBars(entity));
}

std::string DescribeEntities() {
  using enum small::BattleList;
  constexpr std::pair<small::BattleList, std::string_view> lists[] = {
      {AttackerHeroes, "hero"},           {AttackerSquads, "squad"},           {SupportWeapons, "weapon"},
      {DefenderHeroes, "defending hero"}, {DefenderElites, "defending squad"}, {Buildings, "building"}};
  // The current scene is not checked for null, so this may be called only while the kind is
  // Battle, as DescribeScene does. The battle itself may be missing, which gives an empty text.
  const auto battle = host::SceneManager::GetCurScene()->GetGameBattle();
  std::string text;
  if (!battle) return text;
  for (const auto& [list, name] : lists) {
    const auto& entities = host::BattleWorld::State::Of(*battle).lists[list];
    for (size_t slot = 0; slot < entities.size(); ++slot) {
      // The slot is the index in the host's list and also counts those that have not entered, so
      // the number of an entity does not shift when another one enters.
      if (entities[slot]->hasEntered) text += fmt::format("  {} {}  {}", name, slot, DescribeEntity(*entities[slot]));
    }
  }
  return text;
}

}  // namespace

std::string NameOfScene() { return std::string(CurrentScene().name); }
bool IsOnMap() { return CurrentScene().kind == Kind::Map; }
bool IsInBattle() { return CurrentScene().kind == Kind::Battle; }

std::optional<host::SCENE_TYPE> SceneOf(int64_t windowId) {
  for (const KnownScene& scene : scenes) {
    if (std::ranges::count(small::DefaultWindows(scene.type), windowId) > 0) return scene.type;
  }
  return std::nullopt;
}

// Gives the middle of the tile. In a city, tile (3, 4) lies at 3.5 and 4.5 cells. On the world
// map, tile (3, 1) lies 2 half widths to the right of the middle and 5 half heights below the top.
// Tiles beyond the edge get a position too, since no range is checked.
std::optional<host::Point> RenderPositionOf(Tile tile) {
  const auto x = static_cast<double>(tile.x), y = static_cast<double>(tile.y);
  if (CurrentScene().kind == Kind::City) return host::Point{(x + 0.5) * small::cellSize, (y + 0.5) * small::cellSize};
  if (CurrentScene().type != SCENE_SLG_UNION) return std::nullopt;
  const WorldGrid grid;
  return host::Point{(x - y) * grid.halfWidth, grid.top - (x + y + 1) * grid.halfHeight};
}

std::optional<Tile> TileAt(host::Point screenPoint) {
  const host::Point point = small::FromScreen(screenPoint);
  if (CurrentScene().kind == Kind::City)
    return Tile{Floor(point.x / small::cellSize), Floor(point.y / small::cellSize)};
  if (CurrentScene().type != SCENE_SLG_UNION) return std::nullopt;
  const WorldGrid grid;
  // Solves the formula of RenderPositionOf for x and y. The middle of tile (3, 1) has across 2 and
  // down 5, which gives 3.5 and 1.5, rounded down to 3 and 1.
  const double across = point.x / grid.halfWidth, down = (grid.top - point.y) / grid.halfHeight;
  return Tile{Floor((down + across) / 2), Floor((down - across) / 2)};
}

// The edges count as inside. The margin widens the screen on all four sides, and a negative one
// would narrow it.
bool IsOnScreen(host::Point screenPoint, double margin) {
  const host::Size screen = host::engine::Screen::visibleSize();
  return screenPoint.x >= -margin && screenPoint.x <= screen.width + margin && screenPoint.y >= -margin &&
         screenPoint.y <= screen.height + margin;
}

std::vector<StandingBuilding> BuildingsOfScene() {
  std::vector<StandingBuilding> buildings;
  const auto game = CurrentScene().kind == Kind::City ? host::SceneManager::GetCurScene()->GetGame() : nullptr;
  if (!game) return buildings;
  for (const int64_t ownOrOthers : {1, 2}) {
    for (const auto& object : game->GetObjectList(ownOrOthers).m_objlist) {
      const auto bytes = object->GetObjectData();
      if (!bytes) continue;
      // Number, model and level come from the encoded record, but the tile comes from the object's
      // own origin. Objects without data are left out.
      const auto record = host::pb::decode<game::ZULBuilding>(*bytes);
      const host::Point origin = object->GetOrigin();
      buildings.push_back({record.id, record.modelId, record.level, {Floor(origin.x), Floor(origin.y)}});
    }
  }
  return buildings;
}

std::optional<host::Point> ScreenPointOnMap(const host::engine::Node& node) {
  const auto hasLayout = [](const host::engine::Node& candidate) {
    const auto* layout = dynamic_cast<const host::NEAnimNode*>(&candidate);
    return layout && !layout->getFile().empty();
  };
  if (!hasLayout(node) || !IsOnMap()) return std::nullopt;
  // Counts the layouts from the node itself upwards, without the topmost node, which has to be the
  // window.
  int64_t layouts = 0;
  const host::engine::Node* top = &node;
  for (; top->getParent(); top = top->getParent()) layouts += hasLayout(*top);
  const auto* window = dynamic_cast<const host::ScriptLayer*>(top);
  if (!window || !window->IsPlacedInScene() || !window->root || window->root.get() == &node) return std::nullopt;
  // The window's own root does not count. A unit directly on the map gives 2 - 1 = 1 and passes; a
  // layout inside that unit gives 3 - 1 = 2 and is refused as a part of it.
  if (layouts - hasLayout(*window->root) > 1) return std::nullopt;
  // A node's position is relative to its parent, so the parent has to convert it.
  return node.getParent()->convertToWorldSpace(node.getPosition());
}

// The answer is empty for scenes of the kind Other, and may be for a battle that has not begun.
// Only the player's own city gets the lines about its surroundings.
std::string DescribeScene() {
  switch (CurrentScene().kind) {
    case Kind::City:
      return DescribeCamera() + DescribeBuildings() +
             (CurrentScene().type == SCENE_MAIN_CITY     ? DescribeSurroundings()
              : CurrentScene().type == SCENE_CITY_LAYOUT ? DescribePreview()
                                                         : "");
    case Kind::Map: return DescribeCamera() + (CurrentScene().type == SCENE_WORLD_MAP ? DescribeLevels() : "");
    case Kind::Battle: return DescribeEntities();
    case Kind::Other: break;
  }
  return "";
}

}  // namespace demo
