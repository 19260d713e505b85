/// The scenes: which there are, where their places are on the screen, and what stands in them.
#pragma once
#include <optional>
#include <string>
#include "host/enums.h"
#include "host/windows.h"

namespace demo {

/// "city"
std::string NameOfScene();
bool IsOnMap();
bool IsInBattle();
/// The first that opens the window as one of its own.
std::optional<host::SCENE_TYPE> SceneOf(int64_t windowId);

/// Of the shared world map, or a cell of a city.
struct Tile {
  int64_t x = 0, y = 0;
};
/// These two answer nothing in a scene without tiles.
std::optional<host::Point> RenderPositionOf(Tile tile);
std::optional<Tile> TileAt(host::Point screenPoint);
bool IsOnScreen(host::Point screenPoint, double margin = 0);

struct StandingBuilding {
  int64_t id, modelId, level;
  Tile tile;
};
/// Those of the city that is shown.
std::vector<StandingBuilding> BuildingsOfScene();

/// Where on the screen a map has put this unit, march or decoration: any layout in a window that lies in a map, unless
/// it is a part of another. Nothing for other nodes.
std::optional<host::Point> ScreenPointOnMap(const host::engine::Node& node);

/// What belongs to no window, written like a window's tree: the camera, the buildings, the entities with their bars.
std::string DescribeScene();

}  // namespace demo
