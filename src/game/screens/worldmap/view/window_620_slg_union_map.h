/// The view of the shared world map. Its parts stand in files of their own: each hears the events and frames that
/// concern it, applies what has changed at once, and reaches the others through SLGMapView.
#pragma once
#include "records/worldmap/data_slg.h"
#include "screens/worldmap/view/window_620_tiles.h"
#include "ui/window.h"

namespace game {

/// What the parts share. It lasts for one visit of the map, as they do.
struct SLGMapView {
  WindowBase& window;
  SLGMapTiles tiles{window};
  std::shared_ptr<class SLGMapCamera> camera = {};
  std::shared_ptr<class SLGMapUnits> units = {};
  std::shared_ptr<class SLGMapDecorations> decorations = {};
  std::shared_ptr<class SLGMapMarches> marches = {};
  std::shared_ptr<class SLGMapSelection> selection = {};
  std::shared_ptr<class SLGMapBattles> battles = {};
  std::shared_ptr<class SLGMapPlacing> placing = {};
  std::shared_ptr<class SLGMapClicks> clicks = {};
};

/// What lies above what on the map. To those marked, the y of the tile is added, so that the nearer ones come in front.
namespace SLGZOrder {
inline constexpr int64_t lowestGround = 9;
inline constexpr int64_t corner = 10;
inline constexpr int64_t ground = 900;
inline constexpr int64_t mountain = 1000;
inline constexpr int64_t marchLines = 9000;
inline constexpr int64_t marchCircle = 10000;
inline constexpr int64_t unit = 10000;       // + y; decorations, too
inline constexpr int64_t nameBoard = 12000;  // + y
inline constexpr int64_t bubble = 20000;     // the marker of a free tile, too
inline constexpr int64_t marches = 22000;
inline constexpr int64_t frontBoard = 22000;  // + y
inline constexpr int64_t battleMark = 29000;
inline constexpr int64_t marchName = 30000;
inline constexpr int64_t marchPanel = 32000;
inline constexpr int64_t preview = 50000;
}  // namespace SLGZOrder

/// The layouts of the names that stand beside things on the map.
namespace SLGLabelLayout {
inline constexpr const char* objText = "slg_all_building_name_grade.ani";  // cities, monsters, resources and bosses
inline constexpr const char* marchText = "slg_march_name_single.ani";
inline constexpr const char* buildSign = "slg_fortress_building_corps_name.ani";  // fronts
}  // namespace SLGLabelLayout

/// What a column of ct_slg_hv_setting says about a kind of thing. Any other text is the layout of an icon, which keeps
/// its size on the screen.
namespace SLGViewParam {
inline constexpr std::string_view full = "default", hidden = "hide";
}

}  // namespace game
